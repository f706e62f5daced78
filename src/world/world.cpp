/*
 * Ties weather, graphics tier and daylight together and passes the game's calls on to them, mostly
 * without adding anything. Where two of them must agree, this is where they meet: daylight gets
 * the far plane of the graphics profile in use, and the map gets the current quality.
 */
#include "world/world.h"

#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "game/settings.h"
#include "platform/platform.h"
#include "world/daylight.h"
#include "world/graphics_tier.h"
#include "world/map.h"
#include "world/weather.h"

World::World(QzMorvGame& game)
    : Room(game),
      weather(std::make_unique<Weather>()),
      graphics(std::make_unique<GraphicsTier>(game)),
      daylight(std::make_unique<Daylight>(game)) {}
World::~World() = default;

void World::ReadPreferences() {
  weather->SetMode(settings::localWeather.Read(game.GetEngine().preferences));
  graphics->ConfigureLook();
}
void World::UseStoredQuality() { graphics->UseStored(); }
void World::SetQuality(int tier) { graphics->SetQuality(tier); }
int World::Quality() const { return graphics->Quality(); }
std::string_view World::Limitation() const { return graphics->Profile().Limitation; }
const FrameStatistics* World::Frames() const { return graphics->Frames(); }
void World::ConfigureMap() { graphics->ConfigureMap(); }
void World::Show() { graphics->ShowWorld(); }
void World::Hide() { graphics->HideWorld(); }
void World::Shine() { daylight->Shine(graphics->Profile().FarPlane); }

// Centres the map on the place the server knows for the player, then sets up the objects there by
// quality and power.
void World::Surround() {
  const Vec2 place = game.control->ServerPlace();
  game.map->Around(place.x, place.y);
  game.map->ConfigureWorldObjects(Quality(), game.platform->PowerScale(), game.local);
}
