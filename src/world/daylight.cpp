/*
 * Turns the time and the weather into the light of the world and hands it to all that draws. Shine
 * leads: it moves the weather on, has WorldLight work out colours, fog and directions, and passes
 * them to the sky, the view, the graphics, the shaders, the water, the rain and the sun. Outdoors
 * follows the sky's clock, while Indoors is fixed. The sky is made when first needed and then
 * kept; `wetMap` and `lastWet` remember what the map was last told, to spare it small changes.
 */
#include "world/daylight.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "world/atmosphere_noise.h"
#include "world/climate_policy.h"
#include "world/graphics_tier.h"
#include "world/map.h"
#include "world/rain.h"
#include "world/sky_shader.h"
#include "world/sky_shell.h"
#include "world/water_reflection.h"
#include "world/weather.h"
#include "world/world.h"

namespace {

constexpr float fogShare = 0.94f;                      // of what can be seen: nothing ends outside the fog
constexpr float sunriseAzimuth = 75, sunPath = 210;    // degrees
constexpr float moonAzimuth = 145;                     // degrees
constexpr float moonrise = 59'400, moonTime = 48'600;  // s since midnight, s
constexpr float sunShines = 0.12f;                     // of full daylight; the moon shines in less
constexpr float lightning = 0.8f;                      // light for each part of a flash
constexpr float leastWetting = 0.015f;                 // that one sees

Vec3 SunPlace(const QzGlobalSkyV168& sky) {
  // The sun goes from 75 degrees at the start of its progress to 285 at the end, measured from +z
  // towards +x. The result has length 1.
  const float azimuth = glm::radians(sunriseAzimuth + sunPath * sky.Progress);
  const float elevation = glm::radians(sky.Elevation);
  return {std::cos(elevation) * std::sin(azimuth), std::sin(elevation),
          std::cos(elevation) * std::cos(azimuth)};
}

// It rises as the day ends and sets as the next one begins.
Vec3 MoonPlace(float clock) {
  // Hours before noon count as a continuation of the evening, so the arc doesn't break at
  // midnight. At clock 0 it is 27,000 s since moonrise and the moon stands about 56 degrees high;
  // at moonrise and at the end of its 13.5 hours it is at 12, and at noon below the horizon.
  constexpr float day = 86'400, noon = day / 2;
  const float since = clock + (clock < noon ? day : 0) - moonrise;
  const float height = 12 + 45 * std::sin(glm::pi<float>() * since / moonTime);
  return Euler(-height, moonAzimuth, 0) * Vec3(0, 0, 1);
}

// It grows from week to week.
float MoonPhase(QzWorldClimatePolicy::Utc utc) {
  const auto today = std::chrono::floor<std::chrono::days>(QzWorldClimatePolicy::Budapest(utc));
  const unsigned day = static_cast<unsigned>(std::chrono::year_month_day(today).day());
  // A quarter for days 1 to 7, a half for 8 to 14, and 1 for 22 to 28. Days 29 to 31 begin again
  // at a quarter.
  return static_cast<float>((day - 1) / 7 % 4 + 1) / 4;
}

}  // namespace

WorldLight WorldLight::Outdoors(const QzGlobalSkyV168& sky, const Weather& weather) {
  const float day = sky.Day, cloud = weather.Cloud;
  const float high = std::clamp(sky.Elevation / 25, 0.f, 1.f);  // a low sun is red
  WorldLight light;
  light.sun = Lerp({0.65f, 0.75f, 1}, {1, 0.69f + 0.27f * high, 0.43f + 0.42f * high}, day);
  light.day = day;
  light.cloud = cloud;
  light.toSun = SunPlace(sky);
  // Reaches its full value once the sun is about 11.5 degrees up, where y is 0.2. Clouds count
  // squared: half cover leaves a quarter.
  light.solarVisibility = day * std::clamp(5 * light.toSun.y, 0.f, 1.f) * (1 - cloud) * (1 - cloud);
  // Without clouds or lightning this runs from 0.4 at night to 1.1 by day; full cloud takes off 32
  // percent.
  light.intensity = (0.7f * day + 0.4f) * (1 - 0.32f * cloud) + lightning * weather.Flash;
  light.toMoon = MoonPlace(sky.Clock);
  // Light travels away from its source, hence the minus. The one directional light serves as sun
  // and as moon, and changes over where `day` passes 0.12.
  light.direction = LookRotation(-(day > sunShines ? light.toSun : light.toMoon));
  const float dull = 1 - 0.1f * cloud;
  light.ambient = {{(0.24f + 0.2f * day) * dull, (0.29f + 0.21f * day) * dull, (0.4f + 0.17f * day) * dull},
                   {0.18f + 0.16f * day, 0.22f + 0.15f * day, 0.3f + 0.09f * day},
                   {0.12f + 0.11f * day, 0.15f + 0.08f * day, 0.21f}};
  const Color mist{0.59f - 0.23f * cloud, 0.7f - 0.28f * cloud, 0.78f - 0.31f * cloud};
  light.fog = {true, Lerp({0.045f, 0.065f, 0.1f}, mist, day), 100, 315};
  if (weather.Pours()) light.fog.start = 55, light.fog.end = 205;
  // As the sky looks there, so that far hills don't stand out from grey clouds.
  const float thin = std::min(1.f, 2.08f - 1.5f * cloud);
  const Color grey{0.56f * thin, 0.58f * thin, 0.595f * thin};
  // The blue overhead gives way to grey between cloud 0.3 and 0.75.
  const Color above = Lerp({0.29f, 0.49f, 0.76f}, grey, SmoothStep((cloud - 0.3f) / 0.45f));
  light.fog.above = Lerp({0.03f, 0.05f, 0.11f}, above, day);
  return light;
}

WorldLight WorldLight::Indoors() {
  return {.sun = {0.82f, 0.88f, 1},
          .intensity = 0.72f,
          .direction = Euler(42, 145, 0),
          .ambient = {{0.4f, 0.43f, 0.48f}, {0.3f, 0.33f, 0.37f}, {0.21f, 0.23f, 0.27f}},
          .fog = {true, {0.25f, 0.29f, 0.33f}, 65, 230}};
}

Daylight::Daylight(QzMorvGame& game) : game(game), rain(std::make_unique<Rain>(game)) {}
Daylight::~Daylight() = default;

float Daylight::Altitude() const {
  const Vec2 place = game.map->ServerPlace(game.local);
  // Where the map knows no height, the player's own is taken and the altitude is 0; the same goes
  // for a place below the ground.
  return std::max(0.f, game.local.y - game.map->TryHeight(place.x, place.y).value_or(game.local.y));
}

void Daylight::Shine(float sight) {
  const bool outdoors = QzGlobalSkyV168::Outdoor(game.map->MapName);
  Engine& engine = game.GetEngine();
  const Clock::Utc now = engine.clock.UtcNow();
  const auto sky = QzGlobalSkyV168::At(now);
  Weather& weather = *game.world->weather;
  // This has to come before the light, the wetness and the drops below, which all read what it
  // leaves in `weather`.
  weather.Pass(sky, outdoors, now, engine.clock.Delta(), engine.random);
  WorldLight light = outdoors ? WorldLight::Outdoors(sky, weather) : WorldLight::Indoors();
  if (outdoors && game.view) ShowSky(light, sky);
  // Indoors the sky is hidden, not destroyed, so that going out again needn't build it anew.
  if (shell) shell->SetActive(outdoors);
  if (game.view) {
    const float altitude = outdoors ? Altitude() : 0;
    // Sight and fog move out with the height above ground, or the land would vanish below a flyer.
    // With a sight of 300 and an altitude of 40 the view reaches 340; fog from 100 to 315 then
    // starts at 140 and ends at 319.6, because 94 percent of the view is less than 355.
    game.view->farthest = sight + altitude;
    light.fog.start += altitude;
    light.fog.end = std::min(light.fog.end + altitude, fogShare * game.view->farthest);
    // Should the sky fail to build, this colour is what stands behind the world.
    game.view->background = light.fog.color;
  }
  Graphics& graphics = engine.graphics;
  graphics.ambient = light.ambient;
  graphics.fog = light.fog;
  graphics.sun = game.worldSun;
  TellShaders(light, graphics.globals);
  graphics.globals.Set("_QzClimateClock", sky.Clock);
  Wet(outdoors ? weather.Wetness : 0);
  if (game.view)
    game.view->GetNode().FindOrAdd<QzPlanarWaterReflection>().Configure(
        true, game.world->Quality(), outdoors ? skyMaterial.get() : nullptr);
  if (game.view) rain->Fall(game.view->GetNode().Position(), weather.Drops(game.world->Quality()));
  // A world without a sun node still gets its fog, ambient light, shader values and rain, which
  // are set above.
  if (!game.worldSun) return;
  game.worldSun->color = light.sun;
  game.worldSun->intensity = light.intensity;
  game.worldSun->GetNode().SetRotation(light.direction);
  game.worldSun->shadowStrength = GraphicsTier::shadowStrength;
}

void Daylight::TellShaders(const WorldLight& light, PropertySet& globals) {
  globals.Set("_QzDay", light.day);
  globals.Set("_QzCloud", light.cloud);
  globals.Set("_QzSun", Vec4(light.toSun, 0));
  globals.Set("_QzSunTint", ToLinear(light.sun));
  globals.Set("_QzSolarVisibility", light.solarVisibility);
}

void Daylight::Wet(float wetness) {
  game.GetEngine().graphics.globals.Set("_QzWetness", wetness);
  // Shaders get the exact value at each call, the map just a visible change or its first value. As
  // `lastWet` moves only when the map is told, slow drying adds up until it passes 0.015.
  if (wetMap.Get() == game.map.Get() && std::abs(wetness - lastWet) <= leastWetting) return;
  wetMap = game.map;
  lastWet = wetness;
  wetMap->SetWetness(wetness);
}

void Daylight::ShowSky(const WorldLight& light, const QzGlobalSkyV168& sky) {
  // Waits for the first call outdoors with a view, since the shell is built around that view.
  if (!shell) MakeSky();
  PropertySet& values = skyMaterial->properties;
  values.Set("_Day", light.day);
  values.Set("_Cloud", light.cloud);
  values.Set("_Clock", sky.Clock);
  values.Set("_SkyDetail", game.world->Quality() >= 2);
  values.Set("_SunDirection", Vec4(light.toSun, 0));
  values.Set("_MoonDirection", Vec4(light.toMoon, 0));
  values.Set("_Phase", MoonPhase(game.GetEngine().clock.UtcNow()));
  values.Set("_Flash", game.world->weather->Flash);
}

void Daylight::MakeSky() {
  ShaderLibrary& shaders = game.GetEngine().graphics.shaders;
  // The library may hold the shader already, for instance from an earlier Daylight, so it is added
  // just once.
  if (!shaders.Find(skyShader)) AddSkyShader(shaders);
  clouds = QzAtmosphereNoise::Create();
  skyMaterial = std::make_unique<Material>(shaders.Find(skyShader));
  // `clouds` owns the texture and the material gets a handle to it, so the texture has to stay for
  // as long as the material is drawn.
  skyMaterial->properties.Set("_QzCloudNoise", Handle<Texture>(clouds.get()));
  Node& made = game.GetNode().AddChild("Qz stabil mobilos égbolt");
  // Set before Build, so that a failure isn't repeated at each call: ShowSky finds a shell and
  // doesn't try again.
  shell = made;
  try {
    made.Add<QzMorvSkyShell>().Build(game.view.Get(), skyMaterial.get());
  } catch (const std::exception& failure) {  // then the fog's colour is the sky
    LogWarning("QZ_SKY_UNAVAILABLE " + KindOf(failure));
  }
}
