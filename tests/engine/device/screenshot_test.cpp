/*
 * Checks that a screenshot is taken by the next frame and not by the call that asks for it, and
 * that it lands in the data folder at the engine's size.
 */
#include "engine/device/screenshot.h"

#include <gtest/gtest.h>

#include "engine/device/files.h"
#include "engine/device/image.h"
#include "engine/engine.h"
#include "tests/engine/device/scratch_folder.h"

TEST(Screenshot, ShowsTheFrame) {
  const ScratchFolder folder;
  EngineOptions options;
  options.size = {64, 36};
  options.draw = false;
  options.dataFolder = folder / "";
  Engine engine(options);
  engine.TakeScreenshot("tier-0.png");
  EXPECT_FALSE(std::filesystem::exists(folder / "tier-0.png"));
  engine.Frame();
  const Image picture = ReadImage(ReadFile(folder / "tier-0.png"));
  EXPECT_EQ(picture.width, 64);
  EXPECT_EQ(picture.height, 36);
}
