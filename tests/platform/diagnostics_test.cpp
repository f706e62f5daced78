/*
 * Checks the diagnostic report twice: first as text built from given values, then as the page that
 * shows and copies it. The first test compares the whole text, so a changed word, line or order
 * fails it. The second holds the clipboard against the screen and makes sure that the player's
 * name isn't in it.
 */
#include <cmath>

#include "engine/device/device.h"
#include "platform/diagnostic_report.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

using Policy = QzMobileDiagnosticPolicy;

TEST(DiagnosticReport, TellsEachThingOnItsLine) {
  // Odd values are put right on the way: the line break and tab in the device's name vanish, 300
  // letters are cut to 160, a height of -1 becomes 0, tier 5 becomes 3, weather -1 becomes 0 and
  // wetness -0.5 becomes 0.00. A mean that is not a number shows as a dash. What isn't given
  // appears as a dash, 0 or False, as with the map, the Arctic models and the chest's icon.
  EXPECT_EQ(Policy::Build({.version = "1.2",
                           .device = "Pixel\n\t7",
                           .operatingSystem = "Android 14",
                           .gpu = std::string(300, 'G'),
                           .api = "OpenGLES3",
                           .stage = "playing",
                           .width = 2400,
                           .height = -1,
                           .graphicsTier = 5,
                           .actors = 7,
                           .renderable = 6,
                           .mounted = 2,
                           .loadedMounts = 1,
                           .weather = -1,
                           .buffers = 3,
                           .parseCount = 12345,
                           .meanMs = NAN,
                           .p95Ms = 33.333f,
                           .wetness = -0.5f,
                           .essentials = "verified",
                           .criticalFiles = 17,
                           .contentRoot = true,
                           .arcticRaces = 5,
                           .chestName = true}),
            "QZ MOBILE DIAGNOSTIC V065\nVersion: 1.2\nDevice: Pixel7\nOS: Android 14\nGPU: " +
                std::string(160, 'G') +
                "\nAPI: OpenGLES3\nResolution: 2400 × 0\nGraphics tier: 3\nStage: playing\nMap: —\n"
                "Frame mean ms: —\nFrame P95 ms: 33.33\nActors total / visible: 7 / 6\n"
                "Mounted actors / loaded mounts: 2 / 1\nWorld JSON parses: 12345\nPost-process buffers: 3\n"
                "Season: —\nWeather mode: 0\nWetness: 0.00\n"
                "No account, character name, credentials, messages or device identifiers collected. "
                "No automatic upload.\n"
                "Qz72 essential content: verified / 17 original files\nContent root configured: True\n"
                "Arctic races registered: 5\nArctic models loaded: 0\n"
                "Pirates Chest name/icon ready: True / False");
}

TEST(DiagnosticsPage, CopiesWhatItShowsAndNothingOfThePlayer) {
  InTheVillage client;
  // A name that is easy to find, so that its absence from the copied text below means something.
  client.game.state->main->name = "Vándor";
  OpenPanel("Mobilos hibajelentés");
  client.Seconds(0.5);
  client.Press("Jelentés másolása");
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("Kimásolva ✓"));
  const std::string copied = client.engine.device.Clipboard();
  // The copied text must be on the screen as it is, so the player can read beforehand what he
  // passes on.
  EXPECT_TRUE(client.Shows(copied));
  EXPECT_NE(copied.find("\nStage: playing\nMap: kelvor2_map_a1\n"), copied.npos) << copied;
  EXPECT_EQ(copied.find("Vándor"), copied.npos);

  client.Press("Mérés frissítése");
  client.Frames(2);
  // A new measurement takes back the "copied" label and offers copying again, while the clipboard
  // keeps the old report.
  EXPECT_TRUE(client.Shows("Jelentés másolása"));
  EXPECT_EQ(client.engine.device.Clipboard(), copied) << "nobody has asked for the new one";
}

}  // namespace
