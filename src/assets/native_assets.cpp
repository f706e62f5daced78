/*
 * Fetches content files and pictures through a native library and turns the pictures into textures
 * and materials. Reading goes through Open, which first has the asset module set up with the
 * active root and then loads the library; what the library lends by handle is copied out, and a
 * Loan gives it back. Textures are cached by path, and the key ending ":UI" decides which of them
 * survive the release of the world's textures. Materials take their textures from the same cache.
 */
#include "assets/native_assets.h"

#include <vector>

#include "assets/surface_shaders.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/image.h"
#include "engine/engine.h"
#include "engine/modules/modules.h"
#include "engine/modules/native_library.h"
#include "engine/render/graphics.h"
#include "engine/render/material.h"
#include "engine/render/texture.h"
#include "engine/text/utf8.h"

namespace {

constexpr int largestFile = 134'217'728;       // bytes
constexpr int largestTexture = 33'554'432;     // pixels
// Lies between alpha 0 and the next 8-bit step, 1/255 or about 0.0039, so just an alpha of 0 is
// below it.
constexpr float characterCutoff = 0.5f / 255;  // alpha; half of one step

// What the library lent; it goes back on every path.
class Loan {
 public:
  // Callers pass the handle through Checked first, so giveBack isn't called with 0.
  Loan(int64_t handle, void (*giveBack)(int64_t)) : handle(handle), giveBack(giveBack) {}
  ~Loan() { giveBack(handle); }
  Loan(const Loan&) = delete;
  Loan& operator=(const Loan&) = delete;
  operator int64_t() const { return handle; }

 private:
  int64_t handle;
  void (*giveBack)(int64_t);
};

}  // namespace

// The library's functions, looked up once by name. `file` stands first because the initializers
// below use it, and so it is destroyed last.
struct QzMorvNativeAssets::Library {
  NativeLibrary file{"qzmorv_assets"};
  int64_t (*read)(const char*) = file.Find<int64_t(const char*)>("QzMorvRead");
  int32_t (*readSize)(int64_t) = file.Find<int32_t(int64_t)>("QzMorvReadSize");
  const char* (*readData)(int64_t) = file.Find<const char*(int64_t)>("QzMorvReadData");
  void (*readFree)(int64_t) = file.Find<void(int64_t)>("QzMorvReadFree");
  int64_t (*image)(const char*) = file.Find<int64_t(const char*)>("QzMorvImage");
  int32_t (*imageWidth)(int64_t) = file.Find<int32_t(int64_t)>("QzMorvImageWidth");
  int32_t (*imageHeight)(int64_t) = file.Find<int32_t(int64_t)>("QzMorvImageHeight");
  const uint8_t* (*imageData)(int64_t) = file.Find<const uint8_t*(int64_t)>("QzMorvImageData");
  void (*imageFree)(int64_t) = file.Find<void(int64_t)>("QzMorvImageFree");
  const char* (*error)() = file.Find<const char*()>("QzMorvError");

  // Turns the library's 0 for failure into an exception with the library's own error text.
  int64_t Checked(int64_t handle) const {
    if (handle == 0) throw InvalidOperationError(error());
    return handle;
  }
};

// A decoded picture in the library's memory, the top row first.
struct QzMorvNativeAssets::Picture {
  const Library& library;
  // The order of these members matters: they are initialized as declared, and width and height are
  // asked for with the handle.
  Loan handle;
  int width, height;

  Picture(const Library& library, const std::string& path)
      : library(library),
        handle(library.Checked(library.image(path.c_str())), library.imageFree),
        width(library.imageWidth(handle)),
        height(library.imageHeight(handle)) {}

  // The product is taken in 64 bits, so two large sides can't overflow it. 8192 by 4096 gives
  // 33,554,432, just what largestTexture allows.
  bool HasSoundSize(int mostPixels) const {
    return width >= 1 && width <= largestImageSide && height >= 1 && height <= largestImageSide &&
           int64_t{width} * height <= mostPixels;
  }

  // Of the part between two corners.
  std::vector<Color32> Pixels(int left, int top, int right, int bottom, bool upright) const {
    const auto* all = reinterpret_cast<const Color32*>(library.imageData(handle));
    if (!all) throw InvalidOperationError("Hiányzó képadat.");
    std::vector<Color32> pixels;
    pixels.reserve(size_t(right - left) * (bottom - top));
    for (int row = top; row < bottom; ++row) {
      // Upright turns the rows of the cut round: with top 2 and bottom 5 they come as 4, 3, 2.
      // Rows must follow each other without padding, and the corners must be checked by the
      // caller.
      const Color32* from = all + size_t(upright ? top + bottom - 1 - row : row) * width;
      pixels.insert(pixels.end(), from + left, from + right);
    }
    return pixels;
  }
};

QzMorvNativeAssets::QzMorvNativeAssets(Engine& engine) : engine(engine) {
  AddSurfaceShaders(engine.graphics.shaders);
}
QzMorvNativeAssets::~QzMorvNativeAssets() = default;

void QzMorvNativeAssets::Initialize(bool refreshVerifiedRoot) {
  if (ready && !refreshVerifiedRoot) return;
  const auto root = engine.modules.Find("hu.skelna.mobile.QzMobileUpdate")->Call<std::string>("activeRoot");
  // The module has to know the root before Open loads the library.
  engine.modules.Find("hu.skelna.mobile.MorvAssetsNative")->Call("setup", PhoneObject::AssetManager, root);
  hasContentRoot272 = !root.empty();
  // Set last, so that a first call which throws is tried again by the next one.
  ready = true;
}

QzMorvNativeAssets::Library& QzMorvNativeAssets::Open() {
  Initialize(false);
  if (!library) library = std::make_unique<Library>();
  return *library;
}

std::string QzMorvNativeAssets::Read(const std::string& path) {
  const Library& from = Open();
  const Loan file(from.Checked(from.read(path.c_str())), from.readFree);
  const int size = from.readSize(file);
  if (size < 1 || size > largestFile) throw InvalidOperationError("Hibás erőforrásméret.");
  // The bytes are copied before the Loan ends and hands the file back.
  return std::string(from.readData(file), size);
}

std::string QzMorvNativeAssets::Text(const std::string& path) { return RepairUtf8(Read(path)); }

Texture& QzMorvNativeAssets::Texture(const std::string& path, bool displayUI) {
  if (path.empty()) return engine.graphics.White();
  // A picture used both ways is kept twice, as its row order, wrap and mipmaps differ.
  std::string key = displayUI ? path + ":UI" : path;
  if (auto known = textures.find(key); known != textures.end()) return *known->second;

  const Picture picture(Open(), path);
  if (!picture.HasSoundSize(largestTexture)) throw InvalidOperationError("Érvénytelen képméret.");
  const TextureOptions options{.mipmaps = !displayUI, .wrap = displayUI ? Wrap::Clamp : Wrap::Repeat};
  // `::` is needed because inside this class the plain name means the method.
  auto texture = std::make_unique<::Texture>(picture.width, picture.height,
                                             picture.Pixels(0, 0, picture.width, picture.height, displayUI),
                                             options, path);
  texture->ReleasePixels();
  // The map holds a pointer to the texture, so the reference stays good while the map grows.
  return *textures.emplace(std::move(key), std::move(texture)).first->second;
}

Texture& QzMorvNativeAssets::SubImage(const std::string& path, int left, int top, int right, int bottom) {
  std::string key = path + ":sub:" + std::to_string(left) + ':' + std::to_string(top) + ':' +
                    std::to_string(right) + ':' + std::to_string(bottom) + ":UI";
  if (auto known = textures.find(key); known != textures.end()) return *known->second;

  const Picture picture(Open(), path);
  // The corners are compared with the real picture here because Pixels would read past the data
  // otherwise.
  if (!picture.HasSoundSize(mostImagePixels) || left < 0 || top < 0 || left >= right || top >= bottom ||
      right > picture.width || bottom > picture.height)
    throw InvalidOperationError("Érvénytelen eredeti ikonrészlet.");
  auto texture =
      std::make_unique<::Texture>(right - left, bottom - top, picture.Pixels(left, top, right, bottom, true),
                                  TextureOptions{.wrap = Wrap::Clamp}, key);
  texture->ReleasePixels();
  return *textures.emplace(std::move(key), std::move(texture)).first->second;
}

void QzMorvNativeAssets::ReleaseWorldTextures() {
  // References given out earlier for these textures end here.
  const size_t count =
      std::erase_if(textures, [](const auto& entry) { return !entry.first.ends_with(":UI"); });
  if (count) LogInfo("QZ_MORV_WORLD_TEXTURES_RELEASED count=" + std::to_string(count));
}

std::unique_ptr<Material> QzMorvNativeAssets::Material(const std::string& texture) {
  auto material = std::make_unique<::Material>(engine.graphics.shaders.Find(surfaceShader));
  // Asked for with displayUI false, so this texture goes with the world's; an empty path gives the
  // white one.
  material->properties.Set("_MainTex", Handle<::Texture>(Texture(texture, false)));
  return material;
}

std::unique_ptr<Material> QzMorvNativeAssets::CharacterMaterial(const std::string& texture, bool cutout) {
  auto material = Material(texture);
  material->properties.Set("_AlphaClip", cutout ? 1 : 0);
  material->properties.Set("_AlphaCutoff", characterCutoff);
  return material;
}

std::unique_ptr<Material> QzMorvNativeAssets::WorldMaterial(const std::string& texture, bool cutout) {
  auto material = Material(texture);
  material->properties.Set("_AlphaClip", cutout ? 1 : 0);
  material->properties.Set("_WorldSurface", 1);
  return material;
}
