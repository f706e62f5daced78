/*
 * Turns rectangles, discs, pictures and texts into quads, gathered in batches. Begin takes over an
 * old list with its memory, Use opens a batch when the texture, clip, depth or way of drawing
 * changes, and Finish counts and sorts the batches. Use must come before the quads are added, as
 * it notes where they start. Upright shapes are cut to the clip by hand, so they can share a batch
 * that spans the target; turned ones that reach over the clip leave the cutting to their batch.
 */
#include "engine/gui/painter.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>

#include "engine/gui/gui.h"

namespace {

constexpr float smoothRim = 0.5f;  // pixels to both sides of a slanted or round edge
constexpr int mostCorners = 96;    // of a disc
constexpr Sides wholeTexture{0, 1, 1, 0};

// Channels are cut to 0 to 1 and rounded: 0.5 becomes 32768.
uint64_t Pack(const LinearColor& color) {
  auto channel = [](float value) {
    return static_cast<uint16_t>(std::clamp(value, 0.0f, 1.0f) * 65535.0f + 0.5f);
  };
  return std::bit_cast<uint64_t>(
      std::array<uint16_t, 4>{channel(color.r), channel(color.g), channel(color.b), channel(color.a)});
}

// Thousands of times in a frame: four numbers at once, which compilers don't find by themselves.
void Write(GuiQuad& quad, const Sides& at, const Sides& uv, uint64_t color) {
  using Four = float __attribute__((vector_size(16)));
  static_assert(sizeof(Sides) == sizeof(Four) && offsetof(GuiVertex, color) == sizeof(Four));
  // Both lie as left, top, right, bottom. In the shuffles 0 to 3 pick from the place and 4 to 7
  // from the uv, so 2 1 6 5 is the right top corner with its uv.
  const Four place = std::bit_cast<Four>(at), part = std::bit_cast<Four>(uv);
  const auto write = [color](GuiVertex& corner, Four placeAndPart) {
    std::memcpy(&corner, &placeAndPart, sizeof placeAndPart);
    std::memcpy(corner.color, &color, sizeof color);
  };
  write(quad.corners[0], __builtin_shufflevector(place, part, 0, 1, 4, 5));  // left top
  write(quad.corners[1], __builtin_shufflevector(place, part, 2, 1, 6, 5));
  write(quad.corners[2], __builtin_shufflevector(place, part, 2, 3, 6, 7));
  write(quad.corners[3], __builtin_shufflevector(place, part, 0, 3, 4, 7));
}

GuiVertex Vertex(Vec2 position, Vec2 uv, uint64_t color) {
  GuiVertex vertex{position, uv, {}};
  std::memcpy(vertex.color, &color, sizeof color);
  return vertex;
}

bool HasSize(const Rect& rect) { return rect.width > 0 && rect.height > 0; }

Sides SidesOf(const Rect& rect) { return {rect.x, rect.y, rect.Right(), rect.Bottom()}; }

std::array<Vec2, 4> CornersOf(const Rect& rect, const Placement& place) {
  return {place.ToPixels({rect.x, rect.y}), place.ToPixels({rect.Right(), rect.y}),
          place.ToPixels({rect.Right(), rect.Bottom()}), place.ToPixels({rect.x, rect.Bottom()})};
}

}  // namespace

// ---- Batches

void Painter::Begin(GuiList spare) {
  // Kept texts hold pages and uv of the atlas, which may no longer be right once it has been
  // tidied.
  if (atlas.Tidy()) texts.Clear();
  texts.BeginRepaint();
  list = std::move(spare);
  // The old quads stay, to be written over; Finish cuts off those behind `used`.
  used = 0;
  list.batches.clear();
  depths.clear();
  page = -1;
}

GuiList Painter::Finish() {
  list.quads.resize(used);
  // Batches note where they start, so their counts are found from the end: starts 0, 10 and 25
  // with 40 quads give 15, 15 and 10, the last batch first. This must come before the sorting,
  // while the starts still rise.
  auto end = static_cast<uint32_t>(used);
  for (auto batch = list.batches.rbegin(); batch != list.batches.rend(); ++batch) {
    batch->count = end - batch->first;
    end = batch->first;
  }
  // Greater depths are drawn first: 0 0 5 becomes 5 0 0. Batches of the same depth keep their
  // order, so what came later stays on top. The quads needn't move, as batches find them by
  // `first`.
  if (std::ranges::adjacent_find(depths, std::less()) != depths.end()) {
    std::vector<size_t> order(depths.size());
    for (size_t i = 0; i < order.size(); ++i) order[i] = i;
    std::ranges::stable_sort(order, std::greater(), [this](size_t i) { return depths[i]; });
    std::vector<GuiBatch> sorted;
    for (size_t i : order) sorted.push_back(std::move(list.batches[i]));
    list.batches = std::move(sorted);
  }
  return std::move(list);
}

void Painter::Use(const Source& source, const Rect& batchClip) {
  if (!list.batches.empty()) {
    const GuiBatch& last = list.batches.back();
    const bool same = source.page >= 0 ? source.page == page : last.texture.Get() == source.texture;
    if (same && depths.back() == gui::depth && last.clip == batchClip && last.opaque == source.opaque &&
        last.material.Get() == source.material && last.pass == source.pass)
      return;
  }
  const auto first = static_cast<uint32_t>(used);
  list.batches.push_back({source.texture, batchClip, first, 0, source.opaque, source.material, source.pass});
  // Runs beside the batches, one for one; Finish sorts by it.
  depths.push_back(gui::depth);
  page = source.page;
}

// For a shape that can't be cut by hand: false when nothing of it would be seen. What lies inside the
// clip needs none of its own, and keeps the batch.
bool Painter::UseFor(std::span<const Vec2> outline, const Source& source) {
  Vec2 low = outline.front(), high = low;
  for (const Vec2& point : outline) low = glm::min(low, point), high = glm::max(high, point);
  // A pixel more on each side makes room for the rim that Smooth lays around the outline: 10 to 20
  // becomes 9 to 21.
  const Rect around{low.x - 1, low.y - 1, high.x - low.x + 2, high.y - low.y + 2};
  if (!clip.Overlaps(around)) return false;  // nor does a place that is no number
  Use(source, Holds(clip, around) ? target : clip);
  return true;
}

// ---- Quads

Painter::Source Painter::White() {
  // Takes the white spot of the page in use, so that a fill between letters needn't start a new
  // batch; with no page in use it is page 0.
  const int from = std::max(page, 0);
  return {&atlas.Page(from), {Atlas::white, Atlas::white, Atlas::white, Atlas::white}, from};
}

Painter::Source Painter::SourceOf(Texture& texture, const Rect& part) {
  const Sides uv{part.x, part.Bottom(), part.Right(), part.y};  // its first row is the lowest one
  const AtlasSpot* spot = atlas.Find(texture);
  if (!spot) return {&texture, uv};
  // A u of 0.5 in a spot 64 wide at x 100 lies at 132, which is then divided by the side of a
  // page.
  auto x = [&](float u) { return (spot->x + u * spot->width) / Atlas::side; };
  auto y = [&](float v) { return (spot->y + v * spot->height) / Atlas::side; };
  return {&atlas.Page(spot->page), {x(uv.left), y(uv.top), x(uv.right), y(uv.bottom)}, spot->page};
}

void Painter::Quad(const Rect& rect, const Source& source, PackedColor color) {
  if (!HasSize(rect)) return;
  if (place.Upright()) {
    Use(source, target);
    return Upright(place.ToWholePixels(rect), source.uv, color, clip);
  }
  const std::array corners = CornersOf(rect, place);
  if (!UseFor(corners, source)) return;
  GuiQuad& quad = *Add(1);
  Write(quad, {}, source.uv, color);
  for (size_t i = 0; i < corners.size(); ++i) quad.corners[i].position = corners[i];
}

void Painter::Upright(const Rect& pixels, Sides uv, PackedColor color, const Rect& cut) {
  if (Holds(cut, pixels)) return Write(*Add(1), SidesOf(pixels), uv, color);
  if (!cut.Overlaps(pixels)) return;
  const Rect seen = Common(cut, pixels);
  // Cutting moves the uv in proportion: when a quad 100 wide with u from 0 to 1 loses 25 at the
  // left, u starts at 0.25. For a uv that runs backwards the step is negative, and the same sums
  // hold.
  const float across = (uv.right - uv.left) / pixels.width, down = (uv.bottom - uv.top) / pixels.height;
  uv = {uv.left + (seen.x - pixels.x) * across, uv.top + (seen.y - pixels.y) * down,
        uv.right + (seen.Right() - pixels.Right()) * across,
        uv.bottom + (seen.Bottom() - pixels.Bottom()) * down};
  Write(*Add(1), SidesOf(seen), uv, color);
}

// Fills a convex outline, which runs clockwise, and lets its rim fade over a pixel.
void Painter::Smooth(std::span<const Vec2> outline, const LinearColor& color) {
  const size_t count = outline.size();
  if (!UseFor(outline, White())) return;
  // The faded end keeps its red, green and blue, so that alpha alone changes across the rim.
  const PackedColor full = Pack(color), none = Pack({color.r, color.g, color.b, 0});
  const Vec2 uv{Atlas::white, Atlas::white};

  std::array<GuiVertex, mostCorners> inside, outside;
  // The edge that leads into the first corner. Neighbouring corners must not lie on the same
  // point, or the edge between them has no direction.
  Vec2 after = glm::normalize(outline[0] - outline[count - 1]);
  for (size_t i = 0; i < count; ++i) {
    const Vec2 before = after;
    after = glm::normalize(outline[(i + 1) % count] - outline[i]);
    const Vec2 normals = Vec2{before.y, -before.x} + Vec2{after.y, -after.x};
    // Scaled so that both edges at the corner move by half a pixel: on a straight top edge this is
    // (0, -0.5), at the right top corner of a rectangle (0.5, -0.5).
    const Vec2 out = normals * (2 * smoothRim / glm::dot(normals, normals));
    inside[i] = Vertex(outline[i] - out, uv, full);
    outside[i] = Vertex(outline[i] + out, uv, none);
  }
  auto add = [&](const GuiVertex& a, const GuiVertex& b, const GuiVertex& c, const GuiVertex& d) {
    GuiQuad& quad = *Add(1);
    quad.corners[0] = a, quad.corners[1] = b, quad.corners[2] = c, quad.corners[3] = d;
  };
  // A fan around the first corner, two triangles to a quad. Four corners take one quad; with five,
  // the second quad has its last corner twice, and that triangle is empty.
  for (size_t i = 1; i + 1 < count; i += 2)
    add(inside[0], inside[i], inside[i + 1], inside[std::min(i + 2, count - 1)]);
  for (size_t i = 0; i < count; ++i) {
    const size_t next = (i + 1) % count;
    add(outside[i], outside[next], inside[next], inside[i]);
  }
}

// ---- What controls consist of

void Painter::Fill(std::span<const Rect> rects, const LinearColor& color) {
  if (!place.Upright()) {
    for (const Rect& rect : rects) FillTurned(rect, color);
    return;
  }
  const Source white = White();
  const PackedColor packed = Pack(color);
  Use(white, target);
  for (const Rect& rect : rects)
    if (HasSize(rect)) Upright(place.ToWholePixels(rect), white.uv, packed, clip);
}

void Painter::FillTurned(const Rect& rect, const LinearColor& color) {
  if (!HasSize(rect)) return;
  // A line thinner than a pixel is drawn as wide as one, and paler.
  const Vec2 size = Vec2{rect.width, rect.height} * place.Scale();
  const Vec2 missing = glm::max(Vec2(1) - size, Vec2(0)) / place.Scale();
  const Rect drawn{rect.x - missing.x / 2, rect.y - missing.y / 2, rect.width + missing.x,
                   rect.height + missing.y};
  // A line a quarter of a pixel wide is drawn one pixel wide around the same middle, with a
  // quarter of its alpha.
  const float strength = std::min(size.x, 1.0f) * std::min(size.y, 1.0f);
  Smooth(CornersOf(drawn, place), color * LinearColor{1, 1, 1, strength});
}

void Painter::Disc(const Rect& rect, const LinearColor& color) {
  if (!HasSize(rect)) return;
  const float radius = std::max(rect.width, rect.height) / 2 * place.Scale();
  // With the root, sides stray from the arc by about a tenth of a pixel whether the disc is small
  // or large: a radius of 16 pixels gets 28 corners. From a radius of about 189 the limit of 96
  // holds.
  const int corners = std::clamp(static_cast<int>(std::sqrt(radius) * 7), 12, mostCorners);
  const float angle = glm::two_pi<float>() / static_cast<float>(corners);
  const Vec2 turn{std::cos(angle), std::sin(angle)}, half = Vec2(rect.width, rect.height) / 2.0f;
  std::array<Vec2, mostCorners> outline;
  Vec2 way{1, 0};
  for (Vec2& corner : std::span(outline).first(size_t(corners))) {
    corner = place.ToPixels(rect.Center() + way * half);
    // Turns the direction by one step, so that sine and cosine are taken once. It runs clockwise,
    // as Smooth needs it, because y points down.
    way = {way.x * turn.x - way.y * turn.y, way.x * turn.y + way.y * turn.x};
  }
  Smooth({outline.data(), size_t(corners)}, color);
}

void Painter::Picture(const Rect& rect, Texture& texture, const LinearColor& color, const Rect& part) {
  Quad(rect, SourceOf(texture, part), Pack(color));
}

void Painter::OpaquePicture(const Rect& rect, Texture& texture, const LinearColor& color) {
  Source source{&texture, wholeTexture};
  source.opaque = true;
  Quad(rect, source, Pack(color));
}

void Painter::ShadedPicture(const Rect& rect, Texture& texture, Material& material, int pass,
                            const LinearColor& color) {
  // Not looked up in the atlas: the material gets the batch's texture as `_MainTex`, and the uv
  // run over the whole of it.
  Source source{&texture, wholeTexture};
  source.material = &material;
  source.pass = pass;
  Quad(rect, source, Pack(color));
}

// Corners keep their size, edges are stretched one way, and the middle both ways.
void Painter::Background(const Rect& rect, Texture& texture, const Edges& border, const LinearColor& color) {
  const PackedColor packed = Pack(color);
  const Source whole = SourceOf(texture, {0, 0, 1, 1});
  if (border == Edges{}) return Quad(rect, whole, packed);

  // Whole pixels, so that all sides of a frame look alike.
  const float scale = place.Scale();
  auto inPixels = [&](float width) {
    // A border that exists keeps at least one pixel, and none stays none. 5 units at a scale of
    // 1.5 are 7.5 pixels, which become 8.
    return width > 0 ? std::max(1.0f, std::round(width * scale)) / scale : 0;
  };
  Sides fixed{inPixels(border.left), inPixels(border.top), inPixels(border.right), inPixels(border.bottom)};
  const float tooWide = (fixed.left + fixed.right) / rect.width,
              tooHigh = (fixed.top + fixed.bottom) / rect.height;
  // One factor for both directions, so that corners keep their shape: borders of 30 and 30 on a
  // width of 40 shrink to 20 each, and nothing is left for the middle.
  if (std::max(tooWide, tooHigh) > 1) fixed = fixed * (1 / std::max(tooWide, tooHigh));

  const Sides& uv = whole.uv;
  const Vec2 texel{(uv.right - uv.left) / static_cast<float>(texture.Width()),
                   (uv.bottom - uv.top) / static_cast<float>(texture.Height())};
  const float x[] = {rect.x, rect.x + fixed.left, rect.Right() - fixed.right, rect.Right()};
  const float y[] = {rect.y, rect.y + fixed.top, rect.Bottom() - fixed.bottom, rect.Bottom()};
  // Here a border counts in texels of the picture, while in `x` and `y` the same number is in
  // units of the interface.
  const float u[] = {uv.left, uv.left + border.left * texel.x, uv.right - border.right * texel.x, uv.right};
  const float v[] = {uv.top, uv.top + border.top * texel.y, uv.bottom - border.bottom * texel.y, uv.bottom};
  Placement::Span columns[3], rows[3];  // slices have their edges in common
  for (int i = 0; i < 3; ++i) {
    columns[i] = place.Across(x[i], x[i + 1] - x[i]);
    rows[i] = place.Down(y[i], y[i + 1] - y[i]);
  }
  if (place.Upright()) Use(whole, target);
  Source slice = whole;
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      slice.uv = {u[column], v[row], u[column + 1], v[row + 1]};
      const Rect pixels{columns[column].start, rows[row].start, columns[column].length, rows[row].length};
      if (!place.Upright())
        Quad({x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]}, slice, packed);
      else if (HasSize(pixels))
        Upright(pixels, slice.uv, packed, clip);
    }
}

Rect Painter::Text(const Rect& rect, std::string_view text, const Style& style, const LinearColor& color) {
  const float scale = place.Scale();
  // Written this way round, an alpha or a scale that is no number ends here too.
  if (text.empty() || !(color.a > 0) || !(scale > 0)) return {};
  // The picture depends on sizes, style and tone, but not on the place or the exact colour, so
  // those can change without a new one.
  const TextPicture& picture =
      texts.Get(text, {rect.width * scale, rect.height * scale, scale, style.size, style.anchor, style.bold,
                       style.wrap, style.clip, ToneOf(color)});
  if (!place.Upright()) return TurnedText(rect, picture, Pack(color));
  const Vec2 corner = glm::floor(place.ToPixels({rect.x, rect.y}) + 0.5f);
  const Rect covered{corner.x + picture.covers.x, corner.y + picture.covers.y, picture.covers.width,
                     picture.covers.height};
  // The extent is returned even when nothing is drawn, and it isn't cut to the clip.
  if (!clip.Overlaps(covered)) return covered;
  const Rect* cut = Holds(clip, covered) ? nullptr : &clip;
  const Print print{corner, Pack(color)};
  if (!(style.outline.a > 0)) {
    Letters(picture, {&print, 1}, cut);
    return covered;
  }
  const float wide = std::max(1.0f, std::round(scale));
  // Takes the alpha of the text as well, so that both fade together.
  const PackedColor around = Pack(LinearColor::Seen(style.outline) * LinearColor{1, 1, 1, color.a});
  // Four copies around the text, shifted by whole pixels, 2 at a scale of 1.5; the text itself
  // comes last, to lie on top.
  const Print prints[] = {{corner + Vec2(-wide, 0), around},
                          {corner + Vec2(wide, 0), around},
                          {corner + Vec2(0, -wide), around},
                          {corner + Vec2(0, wide), around},
                          print};
  Letters(picture, prints, cut);
  return covered;
}

// The same letters, printed over each other.
void Painter::Letters(const TextPicture& picture, std::span<const Print> prints, const Rect* cut) {
  auto first = picture.letters.begin();
  for (const auto& [page, count] : picture.runs) {
    const std::span letters(first, size_t(count));
    first += count;
    Use({&atlas.Page(page), {}, page}, target);
    // Without a cut the number is known beforehand: 10 letters with an outline take 50 quads, got
    // at once. With one, Upright adds a quad where something of the letter is left.
    GuiQuad* quad = cut ? nullptr : Add(letters.size() * prints.size());
    // One print is finished before the next begins, so that within a run the outline of a letter
    // doesn't cover its neighbour.
    for (const auto& [corner, color] : prints)
      for (const auto& [place, uv] : letters) {
        const Sides at{corner.x + place.left, corner.y + place.top, corner.x + place.right,
                       corner.y + place.bottom};
        if (cut)
          Upright({at.left, at.top, at.right - at.left, at.bottom - at.top}, uv, color, *cut);
        else
          Write(*quad++, at, uv, color);
      }
  }
}

Rect Painter::TurnedText(const Rect& rect, const TextPicture& picture, PackedColor color) {
  const float unit = 1 / place.Scale();  // of a pixel
  auto letter = picture.letters.begin();
  for (const auto& [page, count] : picture.runs)
    for (const auto end = letter + count; letter != end; ++letter) {
      // The picture is in pixels from the corner of the text, but Quad wants units: at a scale of
      // 2, a letter at 30 goes back to 15.
      const Sides& at = letter->place;
      Quad({rect.x + at.left * unit, rect.y + at.top * unit, (at.right - at.left) * unit,
            (at.bottom - at.top) * unit},
           {&atlas.Page(page), letter->uv, page}, color);
    }
  // This is the extent of the whole rectangle, not of the letters as for upright texts.
  return place.PixelsAround(rect);
}
