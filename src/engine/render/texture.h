#pragma once
#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"

enum class Wrap { Repeat, Clamp };
enum class Filter { Point, Bilinear, Trilinear };
enum class ColorSpace {
  Srgb,   // colours; the shader reads them as linear values
  Linear  // data: weights, noise, masks
};

struct TextureOptions {
  ColorSpace space = ColorSpace::Srgb;
  bool mipmaps = false;
  Wrap wrap = Wrap::Repeat;
  Filter filter = Filter::Bilinear;
  bool ignoreMipLimit = false;  // the quality setting's limit doesn't touch it
};

// A picture of 8-bit RGBA, flat or a volume. Row 0 is v = 0. Its maker owns it; others hold handles.
// The pixels live here until they are released; the graphics device takes them when it first draws.
class Texture : public Tracked {
 public:
  Texture(int width, int height, const TextureOptions& options = {}, std::string name = {});
  Texture(int width, int height, std::vector<Color32> pixels, const TextureOptions& options,
          std::string name = {});
  Texture(int width, int height, int depth, const TextureOptions& options,
          std::string name = {});  // a volume
  ~Texture() override;

  std::string name;

  int Width() const { return width; }
  int Height() const { return height; }
  int Depth() const { return depth; }
  bool IsVolume() const { return volume; }  // also with a depth of 1
  int Levels() const;                       // the picture itself and its mipmaps
  const TextureOptions& Options() const { return options; }

  bool Readable() const { return !pixels.empty() && !releaseWanted; }
  std::span<const Color32> Pixels() const { return pixels; }
  std::span<Color32> Write();  // the next frame shows what was written
  // The same for some rows of a flat texture; the others needn't go to the device again.
  std::span<Color32> WriteRows(int first, int count);
  // No longer readable; the memory goes once the device has the pixels.
  void ReleasePixels() { releaseWanted = true; }

  // For the graphics device: its own side of the texture, and what it has seen of it.
  mutable std::shared_ptr<void> deviceSide;
  unsigned PixelRevision() const { return pixelRevision; }
  struct Rows {
    int first = 0, end = 0;
  };
  Rows TakeChangedRows() { return std::exchange(changedRows, {}); }
  bool ReleaseWanted() const { return releaseWanted; }
  void DropPixels() { pixels.clear(), pixels.shrink_to_fit(); }

 protected:
  struct NoPixels {};
  Texture(NoPixels, int width, int height, int depth, const TextureOptions& options, std::string name);

 private:
  int width, height, depth;
  bool volume = false;
  TextureOptions options;
  std::vector<Color32> pixels;
  unsigned pixelRevision = 1;
  Rows changedRows;
  bool releaseWanted = false;
};

struct TargetOptions {
  bool halfFloat = false;  // else 8 bits a channel
  int depthBits = 0;       // 0, 16 or 24
  ColorSpace space = ColorSpace::Srgb;
  bool mipmaps = false;  // filled by Graphics::MakeMipmaps
  Wrap wrap = Wrap::Clamp;
  Filter filter = Filter::Bilinear;
  int samples = 1;
  bool operator==(const TargetOptions&) const = default;
};

// A texture that cameras and full-screen passes draw into.
class RenderTexture : public Texture {
 public:
  RenderTexture(int width, int height, const TargetOptions& options = {}, std::string name = {});
  const TargetOptions& Target() const { return target; }

 private:
  TargetOptions target;
};
