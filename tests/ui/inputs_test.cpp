/*
 * Checks that toggle and slider follow the finger, and ignore it while a tour is open.
 */
#include "ui/inputs.h"

#include <gtest/gtest.h>

#include "tests/ui/screen.h"

namespace {

TEST(Inputs, ChangeUnderTheFingerUnlessSomethingElseHoldsThePlayer) {
  Screen screen;
  bool on = false, tour = false;
  float volume = 0;
  screen.ui.overlays.Add({Overlay::Tour, [&] { return tour; }});
  screen.Show([&] {
    on = UiToggle({100, 100, 400, 48}, "Rezgés", on);
    volume = TouchSlider({100, 200, 236, 44}, volume, 0, 100);
  });
  const auto use = [&] {
    screen.probe.Press("Rezgés");
    // The knob runs from 118 to 318, so 218 means 50. The finger may leave the slider downwards.
    screen.probe.Drag({118, 220}, {218, 300});
  };
  use();
  EXPECT_TRUE(on);
  EXPECT_EQ(volume, 50);
  tour = true;
  use();
  EXPECT_TRUE(on);
  EXPECT_EQ(volume, 50);
}

}  // namespace
