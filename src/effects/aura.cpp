/*
 * Simulates an aura's particles and draws them as flat pictures that face the camera. Load builds
 * the emitters from a file and gives each of them one mesh, material and renderer per texture. In
 * each LateUpdate, Live ages, removes and adds particles, and Draw then rebuilds the meshes from
 * those that are left. Everything is computed in the space of the aura's node, so the particles
 * move along with it.
 */
#include "effects/aura.h"

#include <algorithm>

#include "assets/native_assets.h"
#include "effects/effect_material.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"

namespace {
// Limits what a long frame can do: after a pause of 0.5 s, a rate of 30 brings 3 particles and not
// 15.
constexpr double longestStep = 0.1;  // s
constexpr EffectLook usual{.rgbScale = 1, .operation = 4};
}  // namespace

QzMorvAura::QzMorvAura(QzMorvNativeAssets& assets) : assets(assets) {}
QzMorvAura::~QzMorvAura() = default;

void QzMorvAura::Load(const std::string& file) {
  std::vector<QzAuraEmitter> read = ReadAura(assets.Read(file));
  emitters = std::vector<Emitter>(read.size());
  for (size_t i = 0; i < read.size(); ++i) {
    emitters[i].of = std::move(read[i]);
    AddSurfaces(emitters[i]);
  }
}

void QzMorvAura::AddSurfaces(Emitter& emitter) {
  // A material has one texture, so particles with different textures need separate meshes.
  for (const std::string& texture : emitter.of.textures) {
    EffectLook look = usual;
    look.src = emitter.of.src;
    look.dest = emitter.of.dest;
    Surface& surface =
        emitter.surfaces.emplace_back(std::make_unique<Mesh>("Eredeti aura"),
                                      EffectMaterial(assets, GetEngine().graphics.shaders, texture, look));
    surface.mesh->dynamic = true;
    auto& renderer = GetNode().AddChild("Eredeti aura").Add<MeshRenderer>();
    // The renderer merely refers to the mesh. The surface owns it through a pointer, so it stays
    // in place when the vector of surfaces grows.
    renderer.mesh = *surface.mesh;
    renderer.materials = {*surface.material};
    renderer.castsShadows = renderer.receivesShadows = false;
  }
}

void QzMorvAura::LateUpdate() {
  const Camera* camera = preview ? preview.Get() : GetEngine().graphics.mainCamera.Get();
  // Without a camera nothing can be faced, and the particles do not age either.
  if (!camera) return;
  const Mat4 toLocal = GetNode().WorldToLocal();
  // Brought into the node's space, because the vertices are in it. Normalising takes the node's
  // scale out again, which would otherwise count twice.
  const Vec3 right = Normalized(TransformDirection(toLocal, camera->ScreenRight())),
             up = Normalized(TransformDirection(toLocal, camera->GetNode().Up()));
  const auto delta = static_cast<float>(std::min(GetEngine().clock.Delta(), longestStep));
  for (Emitter& emitter : emitters) {
    Live(emitter, delta);
    Draw(emitter, right, up);
  }
}

void QzMorvAura::Live(Emitter& emitter, float delta) {
  const QzAuraEmitter& of = emitter.of;
  const float before = std::exchange(emitter.time, emitter.time + delta);
  for (Particle& particle : emitter.particles) particle.age += delta;
  std::erase_if(emitter.particles, [&](const Particle& particle) { return particle.age >= of.life; });
  if (emitter.time <= of.start) return;
  // Counts just the time after the start and carries fractions over. With start 0.5, a step from
  // 0.45 to 0.55 and rate 30, the credit is 1.5: one particle is born and 0.5 remains.
  emitter.credit += (emitter.time - std::max(before, of.start)) * of.rate;
  const int born = static_cast<int>(emitter.credit);
  emitter.credit -= static_cast<float>(born);
  // Births beyond the maximum are lost, not put off, as their credit has already been taken.
  for (int i = 0; i < std::min(born, of.max) && std::ssize(emitter.particles) < of.max; ++i)
    emitter.particles.push_back({++emitter.serial, 0});
}

void QzMorvAura::Draw(Emitter& emitter, Vec3 right, Vec3 up) {
  const QzAuraEmitter& of = emitter.of;
  // Surfaces without particles are cleared too, or they would keep showing their last pictures.
  for (Surface& surface : emitter.surfaces) {
    Mesh& mesh = *surface.mesh;
    mesh.positions.clear();
    mesh.uvs.clear();
    mesh.colors.clear();
    mesh.indices.clear();
  }
  for (const auto& [seed, age] : emitter.particles) {
    Mesh& mesh = *emitter.surfaces[of.TextureAt(seed, age)].mesh;
    const auto value = [&, t = age / of.life](int curve) {
      return ValueAt(of.curves[static_cast<size_t>(curve)], t);
    };
    // These are half extents: the corners lie at -1 and +1 times them, so a picture is twice as
    // wide and high.
    const Vec3 aside = right * of.size.x * value(QzAuraEmitter::Width),
               high = up * of.size.y * value(QzAuraEmitter::Height);
    const Color32 color = ToColor32({value(QzAuraEmitter::Red), value(QzAuraEmitter::Green),
                                     value(QzAuraEmitter::Blue), value(QzAuraEmitter::Alpha)});
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    for (const auto& [x, y] : {std::pair{-1.f, -1.f}, {1.f, -1.f}, {-1.f, 1.f}, {1.f, 1.f}}) {
      mesh.positions.push_back(of.position + high * y + aside * x);
      // The picture lies turned by a quarter: u follows the height and v runs against the width.
      mesh.uvs.push_back({(y + 1) / 2, (1 - x) / 2});
      mesh.colors.push_back(color);
    }
    for (const uint32_t corner : {0, 1, 2, 2, 1, 3}) mesh.indices.push_back(first + corner);
  }
  for (Surface& surface : emitter.surfaces) {
    // The vertices have moved, so bounds from the last frame could get the aura culled while it is
    // in view.
    surface.mesh->RecalculateBounds();
    surface.mesh->VerticesChanged();
    surface.mesh->IndicesChanged();
  }
}
