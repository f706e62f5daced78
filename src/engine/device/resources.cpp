#include "engine/device/resources.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/device/image.h"
#include "engine/engine.h"

std::unique_ptr<Texture> LoadResourcePicture(const Engine& engine, const std::string& name) {
  if (engine.resourceFolder.empty()) return nullptr;
  try {
    Image image = ReadImage(ReadFile(engine.resourceFolder + '/' + name + ".png"));
    FlipRows(image);
    auto texture =
        std::make_unique<Texture>(image.width, image.height, TextureOptions{.wrap = Wrap::Clamp}, name);
    std::ranges::copy(image.pixels, texture->Write().begin());
    return texture;
  } catch (const Error& error) {
    LogInfo("RESOURCE_MISSING name=" + name + " type=" + error.Kind());
    return nullptr;
  }
}
