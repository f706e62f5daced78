/*
 * Puts together a catalogue of eleven sprites, spoils the fifth, and checks which sprites can
 * still be had. The catalogue and its picture come from the screen's questions, which the test
 * answers itself.
 */
#include "ui/character_art.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "tests/ui/screen.h"

namespace {

TEST(CharacterArt, ADamagedEntryEndsTheCatalogue) {
  struct Case {
    std::string version, fifth;
    bool before, after;
  };
  const std::string sound = R"("file":"ui/pc-character-v135/a.png","left":0,"top":0,"right":9,"bottom":9})";
  // Entries before the fault stay usable and those after it don't, while a wrong version loses
  // them all. The faults are a key that was there before, a file in another folder, and a width of
  // 9 - 9 = 0.
  const Case cases[] = {
      {"135", R"({"key":"4",)" + sound, true, true},
      {"134", R"({"key":"4",)" + sound, false, false},
      {"135", R"({"key":"3",)" + sound, true, false},
      {"135", R"({"key":"4","file":"ui/else/a.png","right":9,"bottom":9})", true, false},
      {"135", R"({"key":"4","file":"ui/pc-character-v135/a.png","left":9,"right":9,"bottom":9})", true,
       false},
  };
  for (const Case& c : cases) {
    std::string rows;
    for (int i = 0; i < 11; ++i)
      rows += (i ? "," : "") + (i == 4 ? c.fifth : R"({"key":")" + std::to_string(i) + R"(",)" + sound);
    Screen screen;
    const LogCapture log;
    Texture picture(1, 1);
    screen.ui.questions.ContentText = [&](const std::string&) {
      return R"({"version":)" + c.version + R"(,"sprites":[)" + rows + "]}";
    };
    screen.ui.questions.ContentPicture = [&](const std::string&, const Rect&) { return &picture; };
    EXPECT_EQ(PcPanelTextureV135("3") != nullptr, c.before) << c.fifth;
    EXPECT_EQ(PcPanelTextureV135("5") != nullptr, c.after) << c.fifth;
    // Two sprites were asked for, but the failure is logged only once.
    EXPECT_EQ(log.Count("QZ_V135_PC_PANEL_ART_FAILED"), c.after ? 0 : 1) << c.fifth;
  }
}

}  // namespace
