/*
 * Hands out the taskbar's pictures by key, and copies of them recoloured for the chosen colour
 * design. The catalogues are read at the first request, and everything read or made is kept in the
 * kit's TaskbarArtState. A recoloured copy is made when a repainting pass first asks for it.
 * Copies are kept by key and not by design, so ReleaseTaskbarTheme has to run when the design
 * changes, or the old colours stay.
 */
#include "ui/taskbar_art.h"

#include <algorithm>
#include <vector>

#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/json/record.h"
#include "engine/render/graphics.h"
#include "ui/color_design.h"
#include "ui/kit.h"

namespace {

// A later one replaces what an earlier one has under the same key.
constexpr const char* folders[] = {"ui/pc-v069/", "ui/pc-v080/", "ui/pc-v100/"};

constexpr int64_t largestPicture = 2'097'152;       // pixels that are recoloured
constexpr float darkest = 0.35f, brightest = 0.7f;  // between them the ground fades out

struct QzTaskbarSprite {
  std::string key, file;
  std::vector<int> crop;  // left, top, right, bottom; anything but four numbers: the whole picture
};
struct QzTaskbarSprites {
  std::vector<QzTaskbarSprite> sprites;
};

// Two kinds of nothing: an empty Rect stands for the whole picture, while none makes ReadCatalogue
// skip the entry.
std::optional<Rect> PartOf(const std::vector<int>& crop) {
  return crop.size() == 4 ? PartBetween(crop[0], crop[1], crop[2], crop[3]) : Rect();
}

// A failure costs only this folder's pictures, as the exception ends here and the next folder is
// still read. An entry that is skipped leaves one from an earlier folder in place under the same
// key.
void ReadCatalogue(const UiKit& kit, const std::string& folder, TaskbarArtState& art) {
  const std::string path = folder + "catalog.json";
  try {
    const auto catalogue = ReadRecord<QzTaskbarSprites>(kit.questions.ContentText(path));
    if (!catalogue) return;
    for (const QzTaskbarSprite& sprite : catalogue->sprites)
      if (const auto part = PartOf(sprite.crop);
          part && !sprite.key.empty() && IsInFolder(sprite.file, folder))
        art.taskbarSprites[sprite.key] = {.file = sprite.file, .part = *part};
  } catch (const std::exception& failure) {
    LogWarning("QZ_TASKBAR_CATALOG_UNAVAILABLE " + path + ' ' + KindOf(failure));
  }
}

// The pixels went to the graphics device long ago, so they come back from there.
std::vector<Color32> PixelsOf(Graphics& graphics, Texture& picture) {
  // Gives the target back on every way out, also when copying or reading throws, and only after
  // the pixels have been read.
  struct Loan {
    Graphics& graphics;
    RenderTexture& target;
    ~Loan() { graphics.GiveBack(target); }
  } copy{graphics, graphics.TakeTemporary(picture.Width(), picture.Height())};
  graphics.Copy(picture, &copy.target);
  return graphics.ReadPixels(copy.target);
}

std::unique_ptr<Texture> Recolour(std::string_view key, Texture& original) {
  const int width = original.Width(), height = original.Height();
  // Multiplied in 64 bits, as 50000 by 50000 would overflow an int. 2048 by 1024 is just allowed;
  // the exception is caught in ThemedTaskbarTexture.
  if (int64_t{width} * height > largestPicture) throw InvalidOperationError("Taskbar image bounds");
  const std::string design(colorDesigns[PcUiDesign()].key);
  auto themed = std::make_unique<Texture>(width, height, TextureOptions{.wrap = Wrap::Clamp},
                                          "Qz taskbar · " + design + " · " + std::string(key));
  const std::vector<Color32> from = PixelsOf(UiKit::Now().GetEngine().graphics, original);
  const std::span<Color32> to = themed->Write();
  const QzPcRuntimePalette& colors = PcUiPalette();
  for (int row = 0; row < height; ++row) {
    // Row 0 is the bottom. Five rows give 0, 0.25, 0.5, 0.75 and 1; a single row would divide by
    // zero and takes 0.
    const double up = height > 1 ? double(row) / (height - 1) : 0;
    const Color ground =
        QzPcRuntimePalette::RawColorOf(QzPcRuntimePalette::Blend(colors.Bottom, colors.Top, up));
    for (size_t i = size_t(row) * size_t(width), end = i + size_t(width); i < end; ++i)
      to[i] = ToColor32(QzTaskbarThemePolicy::Pixel(ToColor(from[i]), ground));
  }
  themed->ReleasePixels();
  return themed;
}

}  // namespace

Color QzTaskbarThemePolicy::Pixel(const Color& original, const Color& ground) {
  const float brightness = std::max({original.r, original.g, original.b});
  // A brightness of 0.525 lies halfway between the limits and keeps half of the original, mixed in
  // linear light. At either end the colour is taken as it is, without a conversion there and back.
  const float kept = SmoothStep((brightness - darkest) / (brightest - darkest));
  Color color = original;
  if (kept < 1) color = kept > 0 ? ToGamma(Lerp(ToLinear(ground), ToLinear(original), kept)) : ground;
  // The outline and soft edges of the picture stay, whatever happened to its colour.
  color.a = original.a;
  return color;
}

Texture* PcTaskbarTexture(std::string_view key) {
  UiKit& kit = UiKit::Now();
  TaskbarArtState& art = kit.taskbarArt;
  // The flag is set before the reading, so catalogues that fail aren't read and logged again in
  // every pass.
  if (!std::exchange(art.taskbarRead, true))
    for (const char* folder : folders) ReadCatalogue(kit, folder, art);
  const auto found = art.taskbarSprites.find(key);
  return found == art.taskbarSprites.end() ? nullptr : found->second.Picture();
}

Texture* ThemedTaskbarTexture(std::string_view key, Texture* original) {
  TaskbarArtState& art = UiKit::Now().taskbarArt;
  if (!original || PcUiDesign() == 0 || art.taskbarThemeFailed) return original;
  const auto known = art.themedTaskbarImages.find(key);
  if (known != art.themedTaskbarImages.end()) return known->second.get();
  // Making a copy waits for a pass that paints; until then the original stands in.
  if (!gui::Repainting()) return original;
  try {
    // Recolour runs before anything is inserted, so a failure leaves no empty entry behind.
    return art.themedTaskbarImages.emplace(key, Recolour(key, *original)).first->second.get();
  } catch (const std::exception& failure) {
    // One failure switches all keys back to their originals, which also keeps the attempt and its
    // warning from being repeated in each pass.
    art.taskbarThemeFailed = true;
    LogWarning("QZ_TASKBAR_THEME_UNAVAILABLE " + KindOf(failure));
    return original;
  }
}

// Destroys the copies, so no pointer from ThemedTaskbarTexture may be used after this. Recolouring
// gets another try, too.
void ReleaseTaskbarTheme() {
  TaskbarArtState& art = UiKit::Now().taskbarArt;
  art.themedTaskbarImages.clear();
  art.taskbarThemeFailed = false;
}
