/*
 * Arranges the HUD and reads back where its elements lie and what is stored. A layout loads from
 * the preferences, is changed through its entries or a preset and is saved as JSON, under a new
 * key that takes over from a former one. Positions count in units of a canvas 1280 wide, which a
 * wider screen extends on both sides. Most tests therefore check exact rectangles, and some the
 * stored text itself.
 */
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "hud/hud.h"
#include "tests/ui/screen.h"

namespace {

constexpr const char *key = "QzHudLayoutV062", *formerKey = "QzHudLayoutV053";

std::string Entry(const std::string& id, float x, float y) {
  return R"({"id":")" + id + R"(","x":)" + std::to_string(x) + R"(,"y":)" + std::to_string(y) +
         R"(,"scale":1,"hidden":0})";
}

struct Arranging : Screen {
  std::string Stored() { return engine.preferences.GetText(key); }
  // Writes the text past the layout and loads it at once, as if it had been left by an earlier
  // run.
  void Store(std::string_view where, const std::string& entries) {
    engine.preferences.SetText(where, R"({"entries":[)" + entries + "]}");
    layout.Load();
  }
  HudLayout layout;
};

TEST(ArrangedHud, ComesBackAsItWasLeft) {
  Arranging first;
  first.layout.EditEntry("attack").scale = 1.4f;
  first.layout.SaveLayout();
  EXPECT_EQ(first.Stored(), R"({"entries":[{"id":"attack","x":1074,"y":491,"scale":1.4,"hidden":0}]})");
  Arranging next;
  next.engine.preferences.SetText(key, first.Stored());
  next.layout.Load();
  EXPECT_EQ(next.layout.HudRect("attack"), first.layout.HudRect("attack"));
  next.layout.Reset();
  EXPECT_EQ(next.layout.HudRect("attack"), Rect(1074, 491, 147, 147));
}

TEST(ArrangedHud, PassesOverWhatIsDamaged) {
  Arranging screen;
  // An id may have 39 characters but not 40, and not none. A bad entry is left out by itself and
  // the others stay, even if no element has that id.
  screen.Store(key, Entry(std::string(39, 'a'), 5, 5) + "," + Entry(std::string(40, 'b'), 5, 5) + "," +
                        Entry("", 5, 5));
  screen.layout.SaveLayout();
  EXPECT_NE(screen.Stored().find("aaa"), std::string::npos);
  EXPECT_EQ(screen.Stored().find("bbb"), std::string::npos);
  LogCapture log;
  screen.engine.preferences.SetText(key, R"({"entries": 5})");
  screen.layout.Load();
  EXPECT_EQ(log.Count("QZ_MORV_HUD_STORE_REJECTED"), 1);
}

TEST(ArrangedHud, MovesFromItsFormerFormAndPlacesOnce) {
  Arranging screen;
  screen.Store(formerKey, Entry("quick3", 5, 5) + "," + Entry("statPlus", 14.5f, 604.2f) + "," +
                              Entry("skillPlus", 1226, 609) + "," + Entry("chat", 1104, 664) + "," +
                              Entry("minimap", 600, 12));
  EXPECT_EQ(screen.layout.HudRect("quick3").x, 578);
  EXPECT_EQ(screen.layout.HudRect("statPlus").x, 202);
  EXPECT_EQ(screen.layout.HudRect("skillPlus").x, 1100) << "the player moved it there";
  EXPECT_EQ(screen.layout.HudRect("chat").x, 608);
  EXPECT_EQ(screen.layout.HudRect("minimap").x, 600);
  // The same place for the chat as above, now under the present key. Old places are moved only
  // when they come from the former key, or the player could never put the chat there.
  screen.Store(key, Entry("chat", 1104, 664));
  EXPECT_EQ(screen.layout.HudRect("chat").x, 1104) << "this time it was the player";
}

TEST(ArrangedHud, SuitsEitherHand) {
  Arranging screen;
  screen.layout.EditEntry("attack").scale = 1.4f;
  screen.layout.UseControlPreset(false);
  EXPECT_FLOAT_EQ(screen.layout.HudRect("attack").width, 150);
  screen.layout.UseControlPreset(true);
  const std::string once = screen.Stored();
  // Applying the preset again must change nothing, so it sets fixed places and does not mirror the
  // present ones.
  screen.layout.UseControlPreset(true);
  EXPECT_EQ(screen.Stored(), once);
  EXPECT_EQ(screen.layout.HudRect("joystick"), Rect(1090, 446, 156, 156));
  EXPECT_EQ(screen.layout.HudRect("skill5").x, 8);
  EXPECT_EQ(screen.layout.HudRect("pickup").x, 8);
  EXPECT_EQ(screen.layout.HudRect("statPlus").x, 898);

  // The new size counts from the next frame on, so one has to pass before the preset is used. The
  // joystick then goes from 1090 to 1250 and the skill from 8 to -152: each keeps its distance
  // from its own edge.
  screen.engine.input.SetScreen({1600, 720});  // 160 units more at either side
  screen.engine.Frame();
  screen.layout.UseControlPreset(true);
  EXPECT_EQ(screen.layout.HudRect("joystick"), Rect(1250, 446, 156, 156));
  EXPECT_EQ(screen.layout.HudRect("skill5").x, -152);
}

TEST(ArrangedHud, AFingerPullsElementsNoFurtherThanTheEdge) {
  Arranging screen;
  screen.engine.input.SetScreen({1600, 720});
  screen.engine.input.SetSafeArea({100, 0, 1500, 720});
  screen.engine.Frame();
  QzHudEntry& entry = screen.layout.EditEntry("attack");
  // Far beyond the right edge and above the top, so both directions are held back: the element
  // ends at the safe edge, 147 wide, with its top at 0.
  screen.layout.StoreHudPosition(entry, {5000, -50}, screen.layout.HudRect("attack"));
  const Rect safe = SafeCanvas();
  EXPECT_EQ(screen.layout.HudRect("attack"), Rect(safe.Right() - 147, 0, 147, 147));
  screen.engine.input.SetSafeArea({0, 0, 1600, 720});
  screen.Seconds(1);
  EXPECT_EQ(screen.layout.HudRect("attack").Right(), SafeCanvas().Right()) << "also on another screen";
}

TEST(ArrangedHud, KeepsTheMinimapInReason) {
  Arranging screen;
  screen.layout.SetMinimapSize(5);
  EXPECT_EQ(screen.layout.HudRect("minimap").width, 320);
  EXPECT_EQ(screen.layout.MinimapSize(), 2);
  // Not a number compares as false with both limits, so a plain clamp would let it through. It has
  // to become the normal size of 1.
  screen.layout.SetMinimapSize(NAN);
  EXPECT_EQ(screen.layout.MinimapSize(), 1);
}

}  // namespace
