/*
 * Plays the whole first day once for each case through a practice player's touches, each time with
 * a fresh engine, practice server and game, and passes when nothing throws.
 */
#include <gtest/gtest.h>

#include "companions/first_day.h"
#include "companions/practice_hands.h"
#include "companions/practice_phone.h"
#include "engine/device/preferences.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"

namespace {

struct Case {
  const char* language;
  IVec2 screen;
  Rect safe;  // pixels that no notch covers; empty: all
  double lateness;
};

// By touch, and in one go.
TEST(WholeWay, ANewPlayerFindsEverythingAgain) {
  const Case cases[] = {{"hu", {1280, 720}, {}, 0}, {"en", {640, 360}, {40, 0, 580, 348}, 2}};
  for (const Case& c : cases) {
    SCOPED_TRACE(c.language);
    Engine engine({.size = c.screen, .draw = false, .time = Clock::Mode::Steady});
    PracticePhone{.serverLateness = c.lateness}.AddTo(engine);
    // Language and safe area are set before the game is added, so that it finds both from its
    // start.
    engine.preferences.SetText("QzLoginLanguage", c.language);
    engine.input.SetSafeArea(c.safe);
    PracticeHands player(engine, engine.scene.AddNode("Halvanor").Add<QzMorvGame>());
    EXPECT_NO_THROW(PlayFirstDay(player, DayLength::Whole));
  }
}

}  // namespace
