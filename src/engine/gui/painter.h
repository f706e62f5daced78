#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/gui/atlas.h"
#include "engine/gui/gui_list.h"
#include "engine/gui/style.h"
#include "engine/gui/text.h"

// How the units of rectangles become pixels.
class Placement {
 public:
  Placement() = default;
  explicit Placement(const Mat4& matrix);

  Vec2 ToPixels(Vec2 point) const { return origin + across * point.x + down * point.y; }
  Vec2 ToUnits(Vec2 pixel) const;
  bool Upright() const { return upright; }
  float Scale() const { return scale; }  // pixels for a unit, downwards

  // Of an upright one. Edges land on whole pixels, and what has a size keeps at least one.
  Rect ToWholePixels(const Rect& rect) const;
  Rect PixelsAround(const Rect& rect) const;  // also of a turned one

 private:
  Vec2 across{1, 0}, down{0, 1}, origin{0, 0};
  float scale = 1;
  bool upright = true;
};

Rect Common(const Rect& a, const Rect& b);  // empty when they don't meet

// Turns what controls look like into quads. Whatever can be cut to size by hand is, so that scroll
// views and groups don't end a batch.
class Painter {
 public:
  Painter() : texts(atlas) {}

  void Begin(GuiList spare, const Rect& whole);
  GuiList Finish();
  const Rect& Whole() const { return target; }

  Placement place;
  Rect clip;      // pixels, whole ones
  int depth = 0;  // what has more is drawn behind

  void Fill(const Rect& rect, const Color& color);
  void Disc(const Rect& rect, const Color& color);
  void Picture(const Rect& rect, Texture& texture, const Color& color, const Rect& part = {0, 0, 1, 1});
  void OpaquePicture(const Rect& rect, Texture& texture, const Color& color);
  void ShadedPicture(const Rect& rect, Texture& texture, Material& material, int pass);
  void Background(const Rect& rect, Texture& texture, const Edges& border, const Color& color);
  // `rect`: without padding. `edges`: what a clipping style cuts the text to.
  // Gives the pixels that the letters cover.
  Rect Text(const Rect& rect, std::string_view text, const Style& style, const Color& color,
            const Rect& edges);

  Atlas atlas;

 private:
  using PackedColor = uint64_t;  // the four channels of a vertex
  struct Source {                // where a quad's picture comes from
    Texture* texture;
    float left, top, right, bottom;  // texture coordinates
    int page = -1;                   // of the atlas; -1: a texture of its own
    bool opaque = false;
  };

  Source White();
  Source SourceOf(Texture& texture, const Rect& part);
  void Use(const Source& source, const Rect& batchClip, Material* material = nullptr, int pass = 0);
  void Quad(const Rect& rect, const Source& source, PackedColor color);
  void Push(const Rect& pixels, const Source& source, PackedColor color);
  void Upright(Rect pixels, Source source, PackedColor color, const Rect& cut);
  void Smooth(std::span<const Vec2> outline, const Color& color);
  Rect ClipFor(std::span<const Vec2> points) const;

  TextPictures texts;
  GuiList list;
  std::vector<int> depths;  // of the batches
  int page = -1;            // of the atlas, when the last batch draws from it
  Rect target;
};
