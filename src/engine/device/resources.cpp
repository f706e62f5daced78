/*
 * Reads files from the engine's resource folder and turns them into a texture or a text. Both
 * loaders go through one template, which appends the ending to the name and settles what a failure
 * gives.
 */
#include "engine/device/resources.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/device/image.h"
#include "engine/engine.h"
#include "engine/text/utf8.h"

namespace {

// Made is whatever make returns, so a failure gives a null picture or an empty text. Since make
// runs inside the try, an Error from decoding ends like a missing file.
template <class Make>
auto Load(const Engine& engine, const std::string& name, const char* kind, Make make) {
  using Made = decltype(make(std::string()));
  if (engine.resourceFolder.empty()) return Made();
  try {
    return make(ReadFile(engine.resourceFolder + '/' + name + kind));
  } catch (const Error& error) {
    LogInfo("RESOURCE_MISSING name=" + name + " type=" + error.Kind());
    return Made();
  }
}

}  // namespace

std::unique_ptr<Texture> LoadResourcePicture(const Engine& engine, const std::string& name) {
  return Load(engine, name, ".png", [&](const std::string& file) {
    Image image = ReadImage(file);
    FlipRows(image);
    auto texture =
        std::make_unique<Texture>(image.width, image.height, TextureOptions{.wrap = Wrap::Clamp}, name);
    std::ranges::copy(image.pixels, texture->Write().begin());
    return texture;
  });
}

std::string LoadResourceText(const Engine& engine, const std::string& name) {
  return Load(engine, name, ".txt", RepairUtf8);
}
