/*
 * Draws rain as one fixed mesh of small quads that the vertex shader moves by time alone. Fall is
 * called each frame; the first call with drops makes the shader, mesh and node, and later ones
 * only move the node to the eye and choose how many quads are drawn.
 */
#include "world/rain.h"

#include "engine/base/random.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "game/game.h"

namespace {

constexpr char rainShader[] = "Qz/Rain";
constexpr int mostDrops = 1500;
constexpr float reach = 24;  // m, each side of the air that is filled

// The wrap keeps a drop still in the world while the camera moves. With the corner at x = 100 and
// an unwrapped x of 130, mod(30, 24) = 6 puts it at 106; with the corner at 101, mod(29, 24) = 5
// gives 106 again.
constexpr char rainVertex[] = R"(
out vec2 across;  // -1..1, from edge to edge
out float strength;
void main() {
  const vec3 air = vec3(24, 20, 24), speed = vec3(2.4, -15, 0.8);  // m, m/s
  // A drop that leaves the air around the camera comes in again on the other side.
  vec3 corner = eye - air * vec3(0.5, 0.55, 0.5);
  vec3 drop = corner + mod(vertexPosition * air + speed * time - corner, air);
  vec3 along = normalize(speed), aside = normalize(cross(along, drop - eye));
  // One just before the eye would look like a plank.
  strength = smoothstep(2.0, 6.0, distance(drop, eye));
  across = 2.0 * vertexUv - 1.0;
  if (strength > 0.0) drop += along * across.y * 0.095 + aside * across.x * 0.0125;
  gl_Position = ToClip(drop);
}
)";

constexpr char rainFragment[] = R"(
in vec2 across;
in float strength;
void main() {
  vec2 inside = 1.0 - across * across;
  outColor = vec4(0.85, 0.91, 1.0, 0.65 * strength * inside.x * inside.y);
}
)";

void AddRainShader(ShaderLibrary& shaders) {
  auto rain = std::make_unique<Shader>();
  rain->name = rainShader;
  rain->queue = transparentQueue;
  rain->passes = {{.vertex = rainVertex,
                   .fragment = rainFragment,
                   .source = Blend::SourceAlpha,
                   .target = Blend::OneMinusSourceAlpha,
                   .depthWrite = false,
                   .cull = Cull::None}};
  shaders.Add(std::move(rain));
}

}  // namespace

Rain::Rain(QzMorvGame& game) : game(game) {}
Rain::~Rain() = default;

void Rain::Fall(Vec3 eye, int drops) {
  if (drops > 0 && !node) Make();
  if (!node) return;
  node->SetActive(drops > 0);
  node->SetPosition(eye);
  // Six indices make a quad, so 100 drops draw 600. `drops` mustn't exceed mostDrops, for which
  // the mesh was filled.
  mesh->parts = {{0, 6 * drops}};
}

void Rain::Make() {
  ShaderLibrary& shaders = game.GetEngine().graphics.shaders;
  if (!shaders.Find(rainShader)) AddRainShader(shaders);
  material = std::make_unique<Material>(shaders.Find(rainShader));
  mesh = std::make_unique<Mesh>("Qz finom eső");
  Random chance(1);
  for (uint32_t drop = 0; drop < mostDrops; ++drop) {
    const Vec3 place{chance.Fraction(), chance.Fraction(), chance.Fraction()};
    for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
      // All four corners share one place; the shader tells them apart by their uv and spreads
      // them.
      mesh->positions.push_back(place);
      mesh->uvs.push_back(corner);
    }
    for (uint32_t corner : {0, 2, 1, 0, 3, 2}) mesh->indices.push_back(4 * drop + corner);
  }
  // Set by hand: the stored positions run from 0 to 1 and say nothing of where the shader puts the
  // drops.
  mesh->bounds = {Vec3(0), Vec3(reach)};
  node = game.GetNode().AddChild("Qz finom eső");
  auto& renderer = node->Add<MeshRenderer>();
  renderer.mesh = mesh.get();
  renderer.materials = {material.get()};
  renderer.castsShadows = renderer.receivesShadows = false;
}
