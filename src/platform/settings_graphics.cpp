// The pages about the world's picture.
#include <array>

#include "engine/engine.h"
#include "game/game.h"
#include "platform/mobile_power.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "platform/settings_layout.h"
#include "platform/settings_pages.h"
#include "ui/display_language.h"
#include "ui/ui.h"
#include "world/frame_statistics.h"
#include "world/weather.h"
#include "world/world.h"

namespace {

using Layout = QzSettingsLayout246;

// Qualities start at -1, so button i stands for quality i - 1 and the five buttons cover -1 to 3.
// `performance` is the place of PerformancePage among the graphics pages in settings_pages.cpp and
// has to follow the order there.
constexpr int lowestTier = -1, tiers = 5, performance = 2;  // the page

// Shows where the value lies between the two bounds, not the value itself: with bounds of 0.5 and
// 1.5, a value of 0.75 would read 25 %. The bounds must differ, as their distance is the divisor.
std::string BrightnessShown(float value) {
  const auto& [key, usual, darkest, brightest] = settings::brightness;
  return Pc246((value - darkest) / (brightest - darkest));
}

// The lowest quality has its Hungarian text here, with the world's own text as the English one.
// Above it, the world's text goes through ServerText.
std::string_view WhatIsMissing(const World& world) {
  const std::string_view text = world.Limitation();
  if (world.Quality() > lowestTier) return ServerText(text);
  return LL("Fű, valós idejű árnyék, tükröződés és erős utóeffekt nélkül. A fényerő állítható marad.", text);
}

}  // namespace

// Takes the button's place from 0 to 4, not the quality: quality 3 is named by GradeName246(4),
// Ultra. The grade indexes the arrays directly, so it must stay in that range.
std::string_view GradeName246(int grade) {
  static constexpr std::string_view GradeHu246[] = {"Minimum", "Alacsony", "Normál", "Magas", "Ultra"},
                                    GradeEn246[] = {"Minimum", "Low", "Normal", "High", "Ultra"};
  return LL(GradeHu246[grade], GradeEn246[grade]);
}

void QualityPage(SettingsDesk& desk, const Layout& at) {
  World& world = *desk.game.world;
  Intro246(at, LL("A világ részletei", "World detail"),
           LL("Válassz a takarékos megjelenítés és a részletesebb látvány között.",
              "Choose how much detail your device draws."));
  for (int i = 0; i < tiers; ++i) {
    const bool chosen = world.Quality() == lowestTier + i;
    // The button call stands first because && can skip its right side: with the test for `chosen`
    // in front, the chosen button would not be drawn.
    if (Choice246(Layout::Cell(i, tiers, at.Row(94, 60), 8), GradeName246(i), chosen) && !chosen)
      world.SetQuality(lowestTier + i);
  }
  desk.Level(at.Row(177, 100), LL("Világ fényereje", "World brightness"), settings::brightness, 0.0875f,
             world, BrightnessShown);
  Text246(at.Row(387, 48), WhatIsMissing(world), 17, Soft246);
  if (Link246(at.Row(300, 79), LL("Képkockák és energia", "Frames and power"),
              LL("Képkockakorlát, adaptív felbontás és a telefon állapota.",
                 "Frame limit, adaptive resolution and device status."),
              LL("Megnyitás", "Open")))
    desk.Page246(SettingsDesk::graphics, performance);
}

void LightPage(SettingsDesk& desk, const Layout& at) {
  World& world = *desk.game.world;
  const Preferences& preferences = desk.game.GetEngine().preferences;
  Intro246(at, LL("Fény és időjárás", "Light & weather"),
           LL("Ez csak a látványt módosítja; a szerver idejét nem.",
              "These choices affect the view, not the server clock."));
  // The place in this list is the number that is stored and compared, so a change of order would
  // give saved choices another meaning.
  const std::string_view looks[] = {LL("Realisztikus", "Realistic"), LL("Filmes", "Cinematic"),
                                    LL("Élénk", "Vivid")};
  for (int i = 0; i < 3; ++i)
    if (Choice246(Layout::Cell(i, 3, at.Row(91, 55)), looks[i], settings::colorLook.Read(preferences) == i))
      desk.Choose(settings::colorLook, i, world);

  Text246(at.Row(163, 41), LL("Helyi időjárás", "Local weather"), 21, Bright246, true);
  // -1 is stored for automatic weather and 0 to 3 for the entries of `kinds`. What is lit comes
  // from the world's weather, not from the preferences as with the looks above.
  const int weather = world.weather->SelectedMode246();
  if (Choice246(at.Row(210, 55), LL("Automatikus · Budapest ideje szerint", "Automatic · Budapest time"),
                world.weather->Automatic()))
    desk.Choose(settings::localWeather, -1, world);
  const std::string_view kinds[] = {LL("Derült", "Clear"), LL("Szitálás", "Drizzle"), LL("Eső", "Rain"),
                                    LL("Vihar", "Storm")};
  for (int i = 0; i < 4; ++i)
    if (Choice246(Layout::Cell(i, 4, at.Row(280, 56)), kinds[i], weather == i))
      desk.Choose(settings::localWeather, i, world);
}

void PerformancePage(SettingsDesk& desk, const Layout& at) {
  MobilePower& power = *desk.game.platform->power;
  Intro246(at, LL("Teljesítmény", "Performance"),
           LL("A beállított korlát felső határ, nem garantált képkockaszám.",
              "The limit is a ceiling, not a guaranteed frame rate."));
  const std::string_view limits[] = {LL("30 FPS · takarékos", "30 FPS · efficient"),
                                     LL("60 FPS · folyamatos", "60 FPS · smooth")};
  for (int i = 0; i < 2; ++i) {
    const bool chosen = power.PreferredFrames() == 30 * (i + 1);
    // With two limits, one step of the cycle leads from the chosen one to the pressed one; a third
    // button would break that. The test for `chosen` keeps a press on the current limit from
    // switching away from it.
    if (Choice246(Layout::Cell(i, 2, at.Row(90, 55)), limits[i], chosen) && !chosen)
      power.CycleMobileFrameLimit();
  }
  if (Switch246(at.Row(162, 76), LL("Adaptív 3D-felbontás", "Adaptive 3D resolution"),
                LL("Lassulásnál a játékvilág élességét igazítja, a felületét nem.",
                   "Scales the world during slow frames; the interface stays sharp."),
                power.AdaptiveResolution()))
    power.ToggleAdaptiveResolution();

  const Rect card = at.Row(258, 118);
  // The statistics may be null, and the average may still be 0; both are tested before the
  // division. An average of 16 ms gives 62.5, which rounds half to even and reads 62 FPS.
  const FrameStatistics* frames = desk.game.world->Frames();
  Card246(card);
  Text246({card.x + 17, card.y + 6, card.width - 34, 40},
          frames && frames->AverageMs > 0
              ? Phrase("{} FPS     ·     P95 {} ms", RoundHalfEven(1000 / frames->AverageMs),
                       DecimalNumber(frames->P95Ms, 1))
              : LL("Képkockamérés folyamatban…", "Measuring frame times…"),
          22, Parchment246, true);
  Text246({card.x + 17, card.y + 47, card.width - 34, 66}, power.MobilePowerStatus(), 17, Soft246);
}
