/*
 * Draws the interface from one vertex buffer that is filled anew for each list. Draw uploads the
 * quads, then goes through the batches: the painter sets program, textures and blending, the
 * scissor takes the batch's clip, and a slice of a shared index buffer is drawn. The indices are
 * kept between lists and extended when a list has more quads than were indexed so far.
 */
#include "engine/render/gl/gl_gui.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstddef>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/shader_stages.h"

namespace {

enum Pass : size_t { blended, opaque };

constexpr char blendedFragment[] = R"(
uniform sampler2D _MainTex;
in vec2 uv;
in vec4 color;
void main() { outColor = texture(_MainTex, uv) * color; }
)";

constexpr char opaqueFragment[] = R"(
uniform sampler2D _MainTex;
in vec2 uv;
in vec4 color;
void main() { outColor = vec4(texture(_MainTex, uv).rgb * color.rgb, 1); }
)";

// Clips count from the top, glScissor from the bottom: in a target 600 high, 100 to 150 gives y =
// 450 and height 50. Edges are rounded instead of sizes, so that clips which share an edge still
// meet.
void SetClip(const Rect& clip, IVec2 size) {
  const auto edge = [](float at, int most) { return std::clamp(static_cast<int>(std::lround(at)), 0, most); };
  const int left = edge(clip.x, size.x), right = edge(clip.Right(), size.x);
  const int top = edge(clip.y, size.y), bottom = edge(clip.Bottom(), size.y);
  glScissor(left, size.y - bottom, std::max(0, right - left), std::max(0, bottom - top));
}

// Pixels from the top left to clip space.
Mat4 PixelsToClip(IVec2 size) {
  // In a target 800 wide, x = 400 becomes 400 * 2 / 800 - 1 = 0; y is turned over, so 0 lands at
  // 1.
  return glm::scale(glm::translate(Mat4(1), {-1, 1, 0}), Vec3(2.0f / Vec2(size) * Vec2(1, -1), 1));
}

}  // namespace

GlGui::GlGui(GlState& state, GlPainter& painter) : state(state), painter(painter), plain(shader) {
  shader.name = "the interface";
  // Alpha adds up as coverage: 0.5 drawn over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75, where SourceAlpha
  // as the factor would give 0.5.
  shader.passes = {{.vertex = pictureVertex,
                    .fragment = blendedFragment,
                    .source = Blend::SourceAlpha,
                    .target = Blend::OneMinusSourceAlpha,
                    .sourceAlpha = Blend::One},
                   {.vertex = pictureVertex, .fragment = opaqueFragment}};
}

void GlGui::Draw(const GuiList& gui, IVec2 targetSize) {
  if (gui.quads.empty()) return;
  Upload(gui.quads);
  glEnable(GL_SCISSOR_TEST);
  const Mat4 place = PixelsToClip(targetSize);
  static const PropertyId mainTexture = "_MainTex";
  PropertySet picture;
  for (const GuiBatch& batch : gui.batches) {
    const Material* material = batch.material ? batch.material.Get() : &plain;
    if (!batch.texture || !material->GetShader()) continue;
    const size_t pass = batch.material ? static_cast<size_t>(batch.pass) : batch.opaque ? opaque : blended;
    picture.Set(mainTexture, batch.texture);
    // Use instead of DrawPass, which would need a Mesh.
    if (!painter.Use({.place = place, .overrides = &picture, .flat = true}, *material, pass)) continue;
    SetClip(batch.clip, targetSize);
    state.BindLayout(layout.Name());
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(batch.first * 6 * sizeof(uint32_t)));
  }
  glDisable(GL_SCISSOR_TEST);
}

void GlGui::Upload(const std::vector<GuiQuad>& quads) {
  if (!layout) {
    layout = GlVertexArray(state.Context());
    vertices = GlBuffer(state.Context());
    indices = GlBuffer(state.Context());
  }
  state.BindLayout(layout.Name());
  glBindBuffer(GL_ARRAY_BUFFER, vertices.Name());
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(quads.size() * sizeof(GuiQuad)), quads.data(),
               GL_STREAM_DRAW);
  // The layout remembers pointers and index buffer, and the buffers keep their names, so new
  // vertices need no more while the indices suffice.
  if (quads.size() <= quadsIndexed) return;

  const auto describe = [](Attribute at, int components, GLenum type, size_t offset) {
    glEnableVertexAttribArray(at);
    glVertexAttribPointer(at, components, type, type != GL_FLOAT, sizeof(GuiVertex),
                          reinterpret_cast<const void*>(offset));
  };
  describe(positionAt, 2, GL_FLOAT, offsetof(GuiVertex, position));
  describe(uvAt, 2, GL_FLOAT, offsetof(GuiVertex, uv));
  describe(colorAt, 4, GL_UNSIGNED_SHORT, offsetof(GuiVertex, color));

  // Rounding up to a power of two spares rebuilding as a list grows: 5 quads index 8, and the next
  // change comes at 9.
  quadsIndexed = std::bit_ceil(quads.size());
  std::vector<uint32_t> corners;
  corners.reserve(quadsIndexed * 6);
  for (uint32_t quad = 0; quad < quadsIndexed; ++quad)
    for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) corners.push_back(quad * 4 + corner);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices.Name());
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(uint32_t)),
               corners.data(), GL_STATIC_DRAW);
}
