#include "engine/gui/painter.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>

namespace {

constexpr float smoothRim = 0.5f;  // pixels to both sides of a slanted or round edge
constexpr int mostCorners = 96;    // of a disc

uint64_t Pack(const Color& color) {
  auto channel = [](float value) {
    return static_cast<uint16_t>(std::clamp(value, 0.0f, 1.0f) * 65535.0f + 0.5f);
  };
  return std::bit_cast<uint64_t>(
      std::array<uint16_t, 4>{channel(color.r), channel(color.g), channel(color.b), channel(color.a)});
}

GuiVertex Vertex(Vec2 position, Vec2 uv, uint64_t color) {
  GuiVertex vertex{position, uv, {}};
  std::memcpy(vertex.color, &color, sizeof color);
  return vertex;
}

bool Holds(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x && inner.y >= outer.y && inner.Right() <= outer.Right() &&
         inner.Bottom() <= outer.Bottom();
}

}  // namespace

Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x),
          std::max(0.0f, std::min(a.Bottom(), b.Bottom()) - y)};
}

// ---- Placement

Placement::Placement(const Mat4& matrix)
    : across(matrix[0]), down(matrix[1]), origin(matrix[3]), scale(glm::length(down)) {
  upright = across.y == 0 && down.x == 0 && across.x > 0 && down.y > 0;
}

Vec2 Placement::ToUnits(Vec2 pixel) const {
  const float area = across.x * down.y - across.y * down.x;
  if (area == 0) return {0, 0};
  const Vec2 from = pixel - origin;
  return {(from.x * down.y - from.y * down.x) / area, (from.y * across.x - from.x * across.y) / area};
}

Rect Placement::ToWholePixels(const Rect& rect) const {
  const float left = std::floor(origin.x + across.x * rect.x + 0.5f);
  const float top = std::floor(origin.y + down.y * rect.y + 0.5f);
  const float right = std::floor(origin.x + across.x * rect.Right() + 0.5f);
  const float bottom = std::floor(origin.y + down.y * rect.Bottom() + 0.5f);
  return {left, top, std::max(right - left, rect.width > 0 ? 1.0f : 0.0f),
          std::max(bottom - top, rect.height > 0 ? 1.0f : 0.0f)};
}

Rect Placement::PixelsAround(const Rect& rect) const {
  if (upright) return ToWholePixels(rect);
  Vec2 low = ToPixels({rect.x, rect.y}), high = low;
  for (Vec2 corner :
       {Vec2{rect.Right(), rect.y}, Vec2{rect.Right(), rect.Bottom()}, Vec2{rect.x, rect.Bottom()}}) {
    low = glm::min(low, ToPixels(corner));
    high = glm::max(high, ToPixels(corner));
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// ---- Batches

void Painter::Begin(GuiList spare, const Rect& whole) {
  if (atlas.Tidy()) texts.Clear();
  list = std::move(spare);
  list.quads.clear();
  list.batches.clear();
  depths.clear();
  target = whole;
  clip = whole;
}

GuiList Painter::Finish() {
  auto end = static_cast<uint32_t>(list.quads.size());
  for (auto batch = list.batches.rbegin(); batch != list.batches.rend(); ++batch) {
    batch->count = end - batch->first;
    end = batch->first;
  }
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

void Painter::Use(const Source& source, const Rect& batchClip, Material* material, int pass) {
  if (!list.batches.empty()) {
    const GuiBatch& last = list.batches.back();
    const bool same = source.page >= 0 ? source.page == page : last.texture.Get() == source.texture;
    if (same && last.clip == batchClip && depths.back() == depth && last.opaque == source.opaque &&
        last.material.Get() == material && last.pass == pass)
      return;
  }
  const auto first = static_cast<uint32_t>(list.quads.size());
  list.batches.push_back({source.texture, batchClip, first, 0, source.opaque, material, pass});
  depths.push_back(depth);
  page = source.page;
}

// What lies inside the clip, or is cut to it by hand, needs no clip of its own and keeps the batch.
Rect Painter::ClipFor(std::span<const Vec2> points) const {
  Vec2 low = points.front(), high = low;
  for (Vec2 point : points) low = glm::min(low, point), high = glm::max(high, point);
  const Rect rim{low.x - 1, low.y - 1, high.x - low.x + 2, high.y - low.y + 2};
  return Holds(clip, rim) ? target : clip;
}

// ---- Quads

Painter::Source Painter::White() {
  const int from = std::max(page, 0);
  return {&atlas.Page(from), Atlas::white, Atlas::white, Atlas::white, Atlas::white, from};
}

Painter::Source Painter::SourceOf(Texture& texture, const Rect& part) {
  const AtlasSpot* spot = atlas.Find(texture);
  if (!spot) return {&texture, part.x, part.Bottom(), part.Right(), part.y};
  auto x = [&](float u) { return (spot->x + u * spot->width) / Atlas::side; };
  auto y = [&](float v) { return (spot->y + v * spot->height) / Atlas::side; };
  return {&atlas.Page(spot->page), x(part.x), y(part.Bottom()), x(part.Right()), y(part.y), spot->page};
}

void Painter::Quad(const Rect& rect, const Source& source, PackedColor color) {
  if (place.Upright()) {
    Use(source, target);
    return Upright(place.ToWholePixels(rect), source, color, clip);
  }
  const std::array corners{place.ToPixels({rect.x, rect.y}), place.ToPixels({rect.Right(), rect.y}),
                           place.ToPixels({rect.Right(), rect.Bottom()}),
                           place.ToPixels({rect.x, rect.Bottom()})};
  Use(source, ClipFor(corners));
  list.quads.push_back({Vertex(corners[0], {source.left, source.top}, color),
                        Vertex(corners[1], {source.right, source.top}, color),
                        Vertex(corners[2], {source.right, source.bottom}, color),
                        Vertex(corners[3], {source.left, source.bottom}, color)});
}

inline void Painter::Push(const Rect& pixels, const Source& source, PackedColor color) {
  list.quads.push_back({Vertex({pixels.x, pixels.y}, {source.left, source.top}, color),
                        Vertex({pixels.Right(), pixels.y}, {source.right, source.top}, color),
                        Vertex({pixels.Right(), pixels.Bottom()}, {source.right, source.bottom}, color),
                        Vertex({pixels.x, pixels.Bottom()}, {source.left, source.bottom}, color)});
}

void Painter::Upright(Rect pixels, Source source, PackedColor color, const Rect& cut) {
  if (!Holds(cut, pixels)) {
    const Rect seen = Common(cut, pixels);
    if (seen.width <= 0 || seen.height <= 0) return;
    const float across = (source.right - source.left) / pixels.width;
    const float down = (source.bottom - source.top) / pixels.height;
    source.left += (seen.x - pixels.x) * across;
    source.top += (seen.y - pixels.y) * down;
    source.right += (seen.Right() - pixels.Right()) * across;
    source.bottom += (seen.Bottom() - pixels.Bottom()) * down;
    pixels = seen;
  }
  Push(pixels, source, color);
}

// Fills a convex outline, which runs clockwise, and lets its rim fade over a pixel.
void Painter::Smooth(std::span<const Vec2> outline, const Color& color) {
  const size_t count = outline.size();
  const Source white = White();
  Use(white, ClipFor(outline));
  const PackedColor full = Pack(color), none = Pack({color.r, color.g, color.b, 0});
  const Vec2 uv{Atlas::white, Atlas::white};

  std::array<GuiVertex, mostCorners> inside, outside;
  for (size_t i = 0; i < count; ++i) {
    const Vec2 before = glm::normalize(outline[i] - outline[(i + count - 1) % count]);
    const Vec2 after = glm::normalize(outline[(i + 1) % count] - outline[i]);
    const Vec2 normals = Vec2{before.y, -before.x} + Vec2{after.y, -after.x};
    const Vec2 out = normals * (2 * smoothRim / glm::dot(normals, normals));
    inside[i] = Vertex(outline[i] - out, uv, full);
    outside[i] = Vertex(outline[i] + out, uv, none);
  }
  for (size_t i = 1; i + 1 < count; i += 2)
    list.quads.push_back({inside[0], inside[i], inside[i + 1], inside[std::min(i + 2, count - 1)]});
  for (size_t i = 0; i < count; ++i) {
    const size_t next = (i + 1) % count;
    list.quads.push_back({outside[i], outside[next], inside[next], inside[i]});
  }
}

// ---- What controls consist of

void Painter::Fill(const Rect& rect, const Color& color) {
  if (rect.width <= 0 || rect.height <= 0) return;
  if (place.Upright()) return Quad(rect, White(), Pack(color));
  // A line thinner than a pixel is drawn as wide as one, and paler.
  const float width = rect.width * place.Scale(), height = rect.height * place.Scale();
  const float wider = std::max(0.0f, 1 - width) / place.Scale(),
              higher = std::max(0.0f, 1 - height) / place.Scale();
  const Rect drawn{rect.x - wider / 2, rect.y - higher / 2, rect.width + wider, rect.height + higher};
  const std::array corners{place.ToPixels({drawn.x, drawn.y}), place.ToPixels({drawn.Right(), drawn.y}),
                           place.ToPixels({drawn.Right(), drawn.Bottom()}),
                           place.ToPixels({drawn.x, drawn.Bottom()})};
  Smooth(corners, {color.r, color.g, color.b, color.a * std::min(width, 1.0f) * std::min(height, 1.0f)});
}

void Painter::Disc(const Rect& rect, const Color& color) {
  if (rect.width <= 0 || rect.height <= 0) return;
  const float radius = std::max(rect.width, rect.height) / 2 * place.Scale();
  const int corners = std::clamp(static_cast<int>(std::sqrt(radius) * 7), 12, mostCorners);
  std::array<Vec2, mostCorners> outline;
  for (int i = 0; i < corners; ++i) {
    const float angle = glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(corners);
    outline[size_t(i)] = place.ToPixels(
        rect.Center() + Vec2{std::cos(angle) * rect.width, std::sin(angle) * rect.height} / 2.0f);
  }
  Smooth({outline.data(), size_t(corners)}, color);
}

void Painter::Picture(const Rect& rect, Texture& texture, const Color& color, const Rect& part) {
  if (rect.width > 0 && rect.height > 0) Quad(rect, SourceOf(texture, part), Pack(color));
}

void Painter::OpaquePicture(const Rect& rect, Texture& texture, const Color& color) {
  if (rect.width > 0 && rect.height > 0) Quad(rect, {&texture, 0, 1, 1, 0, -1, true}, Pack(color));
}

void Painter::ShadedPicture(const Rect& rect, Texture& texture, Material& material, int pass) {
  const Source source{&texture, 0, 1, 1, 0};
  Use(source, clip, &material, pass);
  Upright(place.ToWholePixels(rect), source, Pack({}), clip);
}

void Painter::Background(const Rect& rect, Texture& texture, const Edges& border, const Color& color) {
  const PackedColor packed = Pack(color);
  const Source whole = SourceOf(texture, {0, 0, 1, 1});
  if (border == Edges{}) return Quad(rect, whole, packed);

  const float narrow = std::min(1.0f, rect.width / std::max(border.Across(), 1e-6f));
  const float low = std::min(1.0f, rect.height / std::max(border.Down(), 1e-6f));
  const float x[] = {rect.x, rect.x + border.left * narrow, rect.Right() - border.right * narrow,
                     rect.Right()};
  const float y[] = {rect.y, rect.y + border.top * low, rect.Bottom() - border.bottom * low, rect.Bottom()};
  const float texelX = (whole.right - whole.left) / static_cast<float>(texture.Width());
  const float texelY = (whole.bottom - whole.top) / static_cast<float>(texture.Height());
  const float u[] = {whole.left, whole.left + border.left * texelX, whole.right - border.right * texelX,
                     whole.right};
  const float v[] = {whole.top, whole.top + border.top * texelY, whole.bottom - border.bottom * texelY,
                     whole.bottom};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      const Rect slice{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      if (slice.width <= 0 || slice.height <= 0) continue;
      Quad(slice, {whole.texture, u[column], v[row], u[column + 1], v[row + 1], whole.page}, packed);
    }
}

Rect Painter::Text(const Rect& rect, std::string_view text, const Style& style, const Color& color,
                   const Rect& edges) {
  if (text.empty() || color.a <= 0) return {};
  const float scale = place.Scale();
  const TextPicture& picture = texts.Get(text, {rect.width * scale, rect.height * scale, scale, style.size,
                                                style.anchor, style.bold, style.wrap, ToneOf(color)});
  const PackedColor packed = Pack(color);
  const Vec2 corner = glm::floor(place.ToPixels({rect.x, rect.y}) + 0.5f);
  const Rect cut = style.clip ? Common(clip, place.ToWholePixels(edges)) : clip;
  const Rect covered = Rect{corner.x + picture.covers.x, corner.y + picture.covers.y, picture.covers.width,
                            picture.covers.height};
  if (place.Upright() && !cut.Overlaps(covered)) return covered;

  const bool whole = Holds(cut, covered);
  int from = -1;
  for (const TextPicture::Letter& letter : picture.letters) {
    const AtlasSpot& spot = letter.spot;
    constexpr float texel = 1.0f / Atlas::side;
    const Source source{
        &atlas.Page(spot.page),         spot.x * texel, spot.y * texel, (spot.x + spot.width) * texel,
        (spot.y + spot.height) * texel, spot.page};
    if (!place.Upright()) {
      Quad({rect.x + letter.x / scale, rect.y + letter.y / scale, spot.width / scale, spot.height / scale},
           source, packed);
      continue;
    }
    if (from != spot.page) Use(source, target);
    from = spot.page;
    const Rect pixels{corner.x + letter.x, corner.y + letter.y, float(spot.width), float(spot.height)};
    if (whole)
      Push(pixels, source, packed);
    else
      Upright(pixels, source, packed, cut);
  }
  return covered;
}
