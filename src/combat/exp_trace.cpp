/*
 * Keeps a short history of places and draws it as a ribbon that faces the camera. Add appends a
 * point and drops those older than the tail; Render rebuilds one dynamic mesh from all that
 * remain, a hexagon for each pair of neighbours. The colour is the same throughout, so the tail
 * thins out by width alone, unless the spec asks for an even one. The material's shader is shared
 * through the library under its name.
 */
#include "combat/exp_trace.h"

#include <algorithm>
#include <iterator>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/shader_stages.h"
#include "engine/scene/node.h"

namespace {

constexpr char traceShader[] = "Qz/OriginalExpTrace232";
constexpr float metre = 100;                        // of the content's units
constexpr float longestTail = 1, widestTail = 100;  // s, and in those units
constexpr int worldLayer = 0;

// A segment is a hexagon with its tips at two corners of the picture. Only what is between its shoulders is
// drawn, or neighbours would cover each other there.
constexpr Vec2 corners[] = {{0, 0}, {0, 0.5f}, {0.5f, 0}, {0.5f, 1}, {1, 0.5f}, {1, 1}};
// Four triangles over six corners: one tip, the two halves of the body, the other tip.
constexpr uint32_t triangles[] = {0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5};
// Along is 0.25 at the newer shoulders and 0.75 at the older, so the discard cuts off both tips.
// Inside is 1 on the middle line and 0 at the edges, and its square softens the border.
constexpr char traceFragment[] = R"(
in vec3 position;
in vec2 uv;
in vec4 color;
void main() {
  float along = 0.5 * (uv.x + uv.y), inside = 1.0 - 2.0 * abs(uv.x - uv.y);
  if (along < 0.25 || along > 0.75) discard;
  outColor = vec4(ToLinear(color.rgb) * (1.0 - FogAt(position)), color.a * inside * inside);
}
)";

// 0x80FF4000 gives red 1, green 0.25, blue 0 and alpha 0.5. The shift binds tighter than the mask.
Color TraceColor(uint32_t argb) {
  const auto channel = [&](int shift) { return static_cast<float>(argb >> shift & 255) / 255; };
  return {channel(16), channel(8), channel(0), channel(24)};
}

Handle<Shader> TraceShader(ShaderLibrary& shaders) {
  // A second shader under this name would be made for each ribbon without this search.
  if (Handle<Shader> known = shaders.Find(traceShader)) return known;
  auto shader = std::make_unique<Shader>();
  shader->name = traceShader;
  shader->queue = transparentQueue;
  // The light is added to what lies behind it, so segments need no sorting among themselves and
  // write no depth.
  shader->passes = {{.vertex = surfaceVertex,
                     .fragment = traceFragment,
                     .source = Blend::SourceAlpha,
                     .target = Blend::One,
                     .depthWrite = false,
                     .cull = Cull::None}};
  return shaders.Add(std::move(shader));
}

}  // namespace

QzExpTrace232::QzExpTrace232(Engine& engine, const QzExpSpec222& spec)
    : engine(engine),
      spec(spec),
      mesh(std::make_unique<Mesh>("Original PC EXP trace")),
      material(std::make_unique<Material>(TraceShader(engine.graphics.shaders))) {
  // Written as a negated range so that NaN is refused too. A length above 0 also keeps the
  // division in Width sound.
  if (!(spec.tailLength > 0 && spec.tailLength <= longestTail) ||
      !(spec.tailSize > 0 && spec.tailSize <= widestTail))
    throw ArgumentError("Invalid original EXP trace");
  mesh->dynamic = true;
}
// Stands here because the header only declares Mesh and Material, and unique_ptr needs their full
// types to delete them.
QzExpTrace232::~QzExpTrace232() = default;

void QzExpTrace232::Add(float time, Vec3 position) {
  // With a tail of 0.5 s, a point added at 2 s removes those from before 1.5 s.
  std::erase_if(points, [&](const Point& point) { return point.time + spec.tailLength < time; });
  points.push_back({time, position});
}

float QzExpTrace232::Width(const Point& point) const {
  // In a tail of 0.5 s, a point 0.25 s older than the newest has half the width: a size of 20
  // gives 0.1 m there and 0.2 m at the head.
  const float left = spec.tailRect ? 1 : 1 - (points.back().time - point.time) / spec.tailLength;
  return spec.tailSize / metre * std::clamp(left, 0.f, 1.f);
}

void QzExpTrace232::AddSegment(const Point& newer, const Point& older, const Camera& camera) {
  const Vec3 forward = camera.GetNode().Forward(), eye = camera.GetNode().Position();
  // Perpendicular to both the segment and the line to the eye. Crossed with the view direction it
  // gives along, which lies in the picture plane and points from the older place to the newer.
  const Vec3 side = glm::cross(older.position - newer.position, eye - newer.position);
  Vec3 along = Normalized(glm::cross(forward, side));
  // A segment that points straight at the eye, or has no length, gives no direction; any fixed one
  // keeps the corners finite.
  if (along == Vec3(0)) along = {0, 1, 0};
  const Vec3 across = glm::cross(forward, along);
  const float w1 = Width(newer), w2 = Width(older);
  // Indices count from the start of the whole mesh, so the second segment begins at 6.
  const auto first = static_cast<uint32_t>(mesh->positions.size());
  for (uint32_t corner : triangles) mesh->indices.push_back(first + corner);
  mesh->uvs.insert(mesh->uvs.end(), std::begin(corners), std::end(corners));
  mesh->positions.insert(mesh->positions.end(), {newer.position + along * w1, newer.position - across * w1,
                                                 newer.position + across * w1, older.position - across * w2,
                                                 older.position + across * w2, older.position - along * w2});
}

void QzExpTrace232::Render(Camera& camera) {
  if (points.size() < 2) return;
  mesh->positions.clear();
  mesh->uvs.clear();
  mesh->indices.clear();
  for (size_t i = points.size() - 1; i > 0; --i) AddSegment(points[i], points[i - 1], camera);
  mesh->colors.assign(mesh->positions.size(), ToColor32(TraceColor(spec.tailColor)));
  mesh->RecalculateBounds();
  mesh->VerticesChanged();
  mesh->IndicesChanged();
  // The points are in world space already, hence the identity matrix.
  engine.graphics.DrawMesh(*mesh, Mat4(1), *material, worldLayer, &camera);
}
