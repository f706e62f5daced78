/*
 * Reads the screen back, flips it, makes it opaque and writes it as a PNG.
 */
#include "engine/device/screenshot.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/device/image.h"
#include "engine/render/graphics.h"

bool SaveScreenshot(Graphics& graphics, const std::string& path) {
  const IVec2 size = graphics.ScreenSize();
  Image picture{size.x, size.y, graphics.ReadScreen()};
  FlipRows(picture);
  for (Color32& pixel : picture.pixels) pixel.a = 255;  // what the frame left there means nothing
  // Only encoding and writing are guarded; an Error from reading the screen would go on to the
  // caller.
  try {
    WriteFile(path, WritePng(picture));
    return true;
  } catch (const Error& failure) {
    LogWarning("SCREENSHOT_NOT_SAVED " + std::string(failure.what()));
    return false;
  }
}
