#pragma once
#include <algorithm>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/gui/atlas.h"
#include "engine/gui/gui_list.h"
#include "engine/gui/placement.h"
#include "engine/gui/style.h"
#include "engine/gui/text.h"

// Turns what controls look like into quads. Whatever can be cut to size by hand is, so that scroll
// views and groups don't end a batch.
class Painter {
 public:
  Painter() : texts(atlas) {}

  void SetTarget(const Rect& pixels) { target = pixels; }
  const Rect& Target() const { return target; }
  void Begin(GuiList spare);
  GuiList Finish();

  Placement place;
  Rect clip;  // pixels, whole ones

  void Fill(std::span<const Rect> rects, const LinearColor& color);
  void Fill(const Rect& rect, const LinearColor& color) { Fill({&rect, 1}, color); }
  void Disc(const Rect& rect, const LinearColor& color);
  void Picture(const Rect& rect, Texture& texture, const LinearColor& color, const Rect& part = {0, 0, 1, 1});
  void OpaquePicture(const Rect& rect, Texture& texture, const LinearColor& color);
  void ShadedPicture(const Rect& rect, Texture& texture, Material& material, int pass,
                     const LinearColor& color);
  void Background(const Rect& rect, Texture& texture, const Edges& border, const LinearColor& color);
  // `rect`: without padding. Gives the pixels that the letters cover.
  Rect Text(const Rect& rect, std::string_view text, const Style& style, const LinearColor& color);

  Atlas atlas;

 private:
  using PackedColor = uint64_t;  // the four channels of a vertex
  struct Source {                // where a quad's picture comes from, and how it is drawn
    Texture* texture;
    Sides uv;
    int page = -1;  // of the atlas; -1: a texture of its own
    bool opaque = false;
    Material* material = nullptr;
    int pass = 0;
  };

  Source White();
  Source SourceOf(Texture& texture, const Rect& part);
  void Use(const Source& source, const Rect& batchClip);
  bool UseFor(std::span<const Vec2> outline, const Source& source);

  GuiQuad* Add(size_t count) {
    if (used + count > list.quads.size()) list.quads.resize(std::max(used + count, 2 * used));
    return list.quads.data() + std::exchange(used, used + count);
  }
  void Quad(const Rect& rect, const Source& source, PackedColor color);
  void Upright(const Rect& pixels, Sides uv, PackedColor color, const Rect& cut);
  void FillTurned(const Rect& rect, const LinearColor& color);
  void Smooth(std::span<const Vec2> outline, const LinearColor& color);
  struct Print {
    Vec2 corner;  // of the text's box, pixels
    PackedColor color;
  };
  void Letters(const TextPicture& picture, std::span<const Print> prints, const Rect* cut);
  Rect TurnedText(const Rect& rect, const TextPicture& picture, PackedColor color);

  TextPictures texts;
  GuiList list;
  size_t used = 0;          // quads of the list; it has room for more
  std::vector<int> depths;  // of the batches
  int page = -1;            // of the atlas, when the last batch draws from it
  Rect target;
};
