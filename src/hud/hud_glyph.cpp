/*
 * Enlarges a small skill icon into a 256 by 256 picture with mipmaps, and corrects the part of a
 * class sheet from which an icon is cut. Create draws the whole source through a shader that is
 * made on first use and then found by its name in the graphics' library. SourceRectV140 works on
 * numbers alone and needs no graphics.
 */
#include "hud/hud_glyph.h"

#include <array>

#include "engine/base/errors.h"
#include "engine/render/graphics.h"
#include "engine/render/material.h"
#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

constexpr float cell = 32;
constexpr int side = 256, leastSource = 8, mostSource = 2048;

// Six beginnings bound five rows: the last number serves only as the end of the fifth.
struct Sheet {
  std::string_view file;
  std::array<float, 6> rows;  // where they begin
};
constexpr Sheet sheets[] = {
    {"ui/classic/746d65e49952580caf994e65.dds", {0, 31, 61, 92, 122, 153}},   // warriors
    {"ui/classic/dd1daf32e32d5a50af1fdd86.dds", {0, 31, 63, 94, 126, 157}},   // shamans
    {"ui/classic/128779c89fddeb781f7553ea.dds", {0, 32, 63, 95, 126, 158}},   // assassins
    {"ui/classic/6a7b17251c7dde1b39470624.dds", {0, 31, 62, 94, 126, 157}}};  // suras

constexpr char glyphShader[] = "Qz/HudGlyph";

// Smooth between the source's pixels, but steeper than a plain enlargement, and without its halos.
constexpr char glyphFragment[] = R"(
uniform sampler2D _MainTex;
in vec2 uv;

vec4 Weights(float t) {
  vec4 powers = vec4(1.0, t, t * t, t * t * t);
  return vec4(dot(powers, vec4(0.0, -0.5, 1.0, -0.5)), dot(powers, vec4(1.0, 0.0, -2.5, 1.5)),
              dot(powers, vec4(0.0, 0.5, 2.0, -1.5)), dot(powers, vec4(0.0, 0.0, -0.5, 0.5)));
}

void main() {
  ivec2 size = textureSize(_MainTex, 0);
  vec2 place = uv * vec2(size) - 0.5;
  ivec2 corner = ivec2(floor(place));
  vec4 across = Weights(fract(place.x)), down = Weights(fract(place.y));
  vec4 sum = vec4(0), low = vec4(1), high = vec4(0);
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x) {
      vec4 pixel = texelFetch(_MainTex, clamp(corner + ivec2(x, y) - 1, ivec2(0), size - 1), 0);
      pixel.rgb *= pixel.a;
      sum += pixel * across[x] * down[y];
      if (x == 1 || x == 2) if (y == 1 || y == 2) low = min(low, pixel), high = max(high, pixel);
    }
  sum = clamp(sum, low, high);
  outColor = vec4(sum.rgb / max(sum.a, 0.001), sum.a);
}
)";

Handle<Shader> GlyphShader(ShaderLibrary& shaders) {
  if (Handle<Shader> known = shaders.Find(glyphShader)) return known;
  auto shader = std::make_unique<Shader>();
  shader->name = glyphShader;
  // The fragment stage weighs 4 by 4 source pixels with colours multiplied by alpha, so
  // transparent ones lend no colour, and clamps the sum to the range of the nearest four, which
  // cuts the overshoot at edges.
  shader->passes = {{.vertex = pictureVertex,
                     .fragment = glyphFragment,
                     .depthWrite = false,
                     .depthTest = DepthTest::Always,
                     .cull = Cull::None}};
  return shaders.Add(std::move(shader));
}

}  // namespace

// A 32 by 32 part at a multiple of 32 is read as a row number and gets that sheet's real row. In
// the first sheet {64, 64, 32, 32} is row 2 and becomes {64, 61, 32, 31}. Other files, sizes and
// rows past the fifth come back unchanged.
Rect QzHudGlyph::SourceRectV140(std::string_view file, const Rect& part) {
  const int index = static_cast<int>(part.y / cell);
  // The test for a negative y has to stay: -32 would pass as a multiple and index the rows with
  // -1.
  if (part.width != cell || part.height != cell || part.y < 0 || part.y != cell * static_cast<float>(index))
    return part;
  for (const auto& [name, rows] : sheets)
    if (name == file && index + 1 < int(rows.size())) {
      const auto row = static_cast<size_t>(index);
      return {part.x, rows[row], cell, rows[row + 1] - rows[row]};
    }
  return part;
}

std::unique_ptr<RenderTexture> QzHudGlyph::Create(Graphics& graphics, Texture& source) {
  if (std::min(source.Width(), source.Height()) < leastSource ||
      std::max(source.Width(), source.Height()) > mostSource)
    throw ArgumentError("HUD glyph source");
  // Most buttons are smaller than the picture.
  auto glyph =
      std::make_unique<RenderTexture>(side, side, TargetOptions{.mipmaps = true, .filter = Filter::Trilinear},
                                      "Original full skill · HD UI reconstruction");
  if (!graphics.Create(*glyph)) throw InvalidOperationError("HUD glyph render target unavailable");
  Material material(GlyphShader(graphics.shaders));
  graphics.Copy(source, glyph.get(), &material);
  // After the copy, since the smaller levels are made from the picture just drawn.
  graphics.MakeMipmaps(*glyph);
  return glyph;
}
