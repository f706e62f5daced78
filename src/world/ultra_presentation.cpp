/*
 * Switches the world's shaders between their usual and richer programs and owns the textures made
 * for the richer ones. Configure runs the whole path: MakePrograms registers and links the richer
 * shaders, the detail limits are set, textures are made or dropped, and TellShaders publishes the
 * result as globals. That comes last, because the globals must name the textures as they are now.
 * Tier 3 with an unsupported program counts as inactive.
 */
#include "world/ultra_presentation.h"

#include <algorithm>
#include <future>

#include "assets/surface_shaders.h"
#include "engine/base/log.h"
#include "engine/render/graphics.h"
#include "world/finish_shader.h"
#include "world/grass_shader.h"
#include "world/sky_shader.h"
#include "world/ultra_textures.h"

namespace {

constexpr int usualDetail = 200, ultraDetail = 300;

struct Program {
  const char *usual, *richer;
  void (*add)(ShaderLibrary&);  // makes the usual one
};
constexpr Program programs[] = {{surfaceShader, "Qz/Ultra130Surface", AddSurfaceShaders},
                                {vegetationShader, "Qz/Ultra130Vegetation", AddSurfaceShaders},
                                {terrainShader, "Qz/Ultra130Terrain", AddSurfaceShaders},
                                {waterShader, "Qz/Ultra130Water", AddSurfaceShaders},
                                {skyShader, "Qz/Ultra130Sky", AddSkyShader},
                                {grassShader, "Qz/Ultra130Grass", AddGrassShader},
                                {finishShader, "Qz/Ultra130Finish", AddFinishShader}};

// The same stages, with what they have for the richest tier.
std::unique_ptr<Shader> RicherThan(const Shader& usual, const char* name) {
  auto shader = std::make_unique<Shader>();
  shader->name = name;
  shader->queue = usual.queue;
  shader->passes = usual.passes;
  shader->shadowPass = usual.shadowPass;
  shader->defaults = usual.defaults;
  shader->detail = ultraDetail;
  // Put in front of the source, so that ULTRA is defined for all the fragment code after it; the
  // shadow pass is copied without it.
  for (ShaderPass& pass : shader->passes) pass.fragment = "#define ULTRA\n" + pass.fragment;
  return shader;
}

}  // namespace

QzUltraPresentationV130::~QzUltraPresentationV130() = default;

bool QzUltraPresentationV130::Configure(int tier) {
  const bool active = tier == 3 && MakePrograms();
  // Runs when inactive too, to bring the limit back from 300 to 200; usual shaders that aren't
  // registered yet are passed over.
  for (const Program& program : programs)
    if (const Handle<Shader> shader = graphics.shaders.Find(program.usual))
      shader->mostDetail = active ? ultraDetail : usualDetail;
  if (active)
    MakeTextures();
  else
    for (auto* texture : {&cloudNoise, &cloudVolume, &detailTexture}) texture->reset();
  TellShaders();
  return active;
}

bool QzUltraPresentationV130::MakePrograms() {
  ShaderLibrary& shaders = graphics.shaders;
  // Stops at the first richer shader that isn't supported; the programs after it are then neither
  // made nor linked by this call.
  return std::ranges::all_of(programs, [&](const Program& program) {
    if (!shaders.Find(program.usual)) program.add(shaders);
    Shader& usual = *shaders.Find(program.usual);
    if (!shaders.Find(program.richer)) shaders.Add(RicherThan(usual, program.richer));
    usual.richer = shaders.Find(program.richer);
    return usual.richer->supported;
  });
}

// At the same time, so that the player hardly notices.
void QzUltraPresentationV130::MakeTextures() {
  // cloudNoise is assigned last and so stands for the whole set: after an exception halfway it is
  // still empty, and the next call starts again.
  if (cloudNoise) return;
  auto noise = std::async(std::launch::async, QzUltraCloudNoiseV130::Create);
  if (graphics.facts.volumeTextures)
    cloudVolume = QzUltraCloudVolumeV131::Create();
  else
    LogInfo("ULTRA_CLOUDS_ARE_FLAT the device has no 3D textures");
  detailTexture = QzUltraDetailV131::Create();
  cloudNoise = noise.get();
}

void QzUltraPresentationV130::TellShaders() {
  // Made once and kept, so that the volume's global has a 3D texture even while cloudVolume is
  // empty.
  if (graphics.facts.volumeTextures && !inactiveVolume)
    inactiveVolume = QzUltraCloudVolumeV131::Placeholder();
  const auto tell = [this](PropertyId texture, PropertyId ready, const auto& made, Texture* otherwise) {
    graphics.globals.Set(texture, Handle<Texture>(made ? made.get() : otherwise));
    graphics.globals.Set(ready, made != nullptr);
  };
  tell("_QzUltraCloudNoiseV130", "_QzUltraCloudReadyV130", cloudNoise, &graphics.Grey());
  tell("_QzUltraDetailV131", "_QzUltraDetailReadyV131", detailTexture, &graphics.Grey());
  tell("_QzUltraCloudVolumeV131", "_QzUltraCloudVolumeReadyV131", cloudVolume, inactiveVolume.get());
}
