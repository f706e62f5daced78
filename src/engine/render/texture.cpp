/*
 * Keeps a picture's pixels in memory and notes which rows were handed out for writing, so that the
 * device can tell what to fetch again. The public constructors go through the NoPixels one, which
 * checks the size before any memory is sized by it. A render texture stops there and holds no
 * pixels, so it is never readable here.
 */
#include "engine/render/texture.h"

#include <algorithm>
#include <bit>

#include "engine/base/errors.h"

namespace {

TextureOptions SamplingOf(const TargetOptions& target) {
  return {.space = target.space,
          .mipmaps = target.mipmaps,
          .wrap = target.wrap,
          .filter = target.filter,
          .ignoreMipLimit = true};
}

}  // namespace

Texture::Texture(int width, int height, const TextureOptions& options, std::string name)
    : Texture(NoPixels(), width, height, 1, options, std::move(name)) {
  pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
}

Texture::Texture(int width, int height, std::vector<Color32> all, const TextureOptions& options,
                 std::string name)
    : Texture(NoPixels(), width, height, 1, options, std::move(name)) {
  if (all.size() != static_cast<size_t>(width) * static_cast<size_t>(height))
    throw ArgumentRangeError("texture pixels");
  pixels = std::move(all);
}

Texture::Texture(int width, int height, int depth, const TextureOptions& options, std::string name)
    : Texture(NoPixels(), width, height, depth, options, std::move(name)) {
  volume = true;
  pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * static_cast<size_t>(depth));
}

Texture::Texture(NoPixels, int width, int height, int depth, const TextureOptions& options, std::string name)
    : name(std::move(name)), width(width), height(height), depth(depth), options(options) {
  if (width <= 0 || height <= 0 || depth <= 0) throw ArgumentRangeError("texture size");
}

Texture::~Texture() = default;

int Texture::Levels() const {
  // A longest side of 256 gives 9 levels, down to a single pixel; 300 gives 9 as well.
  return options.mipmaps ? std::bit_width(static_cast<unsigned>(std::max({width, height, depth}))) : 1;
}

std::span<Color32> Texture::Write() {
  // Called for its check and its marks; the span returned below covers all layers of a volume.
  WriteRows(0, height);
  return pixels;
}

std::span<Color32> Texture::WriteRows(int first, int count) {
  if (!Readable()) throw InvalidOperationError("The pixels of \"" + name + "\" were released");
  ++pixelRevision;
  // Changes not yet taken merge into one range: rows 2 to 4 and then 10 to 11 become 2 to 11. An
  // end of 0 means that none are waiting, so the old first row mustn't count.
  const bool more = changedRows.end > 0;
  changedRows = {more ? std::min(changedRows.first, first) : first, std::max(changedRows.end, first + count)};
  const auto row = static_cast<size_t>(width);
  return std::span(pixels).subspan(static_cast<size_t>(first) * row, static_cast<size_t>(count) * row);
}

RenderTexture::RenderTexture(int width, int height, const TargetOptions& target, std::string name)
    : Texture(NoPixels(), width, height, 1, SamplingOf(target), std::move(name)), target(target) {}
