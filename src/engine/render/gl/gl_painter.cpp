/*
 * Turns a thing and a material into GL draws. Begin sets the conditions for what follows; Draw and
 * DrawShadow pick the shader in force and run its passes through DrawPass. Use does the
 * preparation: it finds or compiles the program, passes on values and textures, and sets the blend
 * and depth state, after which DrawPass fetches the mesh and draws. The device's sides of shaders
 * and textures hang on the objects themselves and are made on first need, or again for another
 * context.
 */
#include "engine/render/gl/gl_painter.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/render/shader.h"

namespace {

// Keeps slanted faces from throwing specks of shadow on themselves: how many texels the soft look-up
// reaches out.
constexpr float shadowSlope = 0.7f, shadowOffset = 1;

// The device's side of a shader: a program for each pass, then one for the shadow pass.
struct GlShader {
  std::weak_ptr<GlContext> context;
  std::vector<std::unique_ptr<GlProgram>> programs;
  std::vector<std::unique_ptr<GlProgram>> rawPrograms;  // made when a target first needs them
};

GLenum Factor(Blend blend) {
  switch (blend) {
    case Blend::Zero:
      return GL_ZERO;
    case Blend::One:
      return GL_ONE;
    case Blend::TargetColor:
      return GL_DST_COLOR;
    case Blend::SourceColor:
      return GL_SRC_COLOR;
    case Blend::OneMinusTargetColor:
      return GL_ONE_MINUS_DST_COLOR;
    case Blend::SourceAlpha:
      return GL_SRC_ALPHA;
    case Blend::OneMinusSourceColor:
      return GL_ONE_MINUS_SRC_COLOR;
    case Blend::TargetAlpha:
      return GL_DST_ALPHA;
    case Blend::OneMinusTargetAlpha:
      return GL_ONE_MINUS_DST_ALPHA;
    case Blend::OneMinusSourceAlpha:
      return GL_ONE_MINUS_SRC_ALPHA;
  }
  return GL_ONE;  // a number from content that means nothing
}

GLenum Test(DepthTest test) {
  switch (test) {
    case DepthTest::Always:
      return GL_ALWAYS;
    case DepthTest::LessEqual:
      return GL_LEQUAL;
    case DepthTest::Less:
      return GL_LESS;
    case DepthTest::Equal:
      return GL_EQUAL;
    case DepthTest::GreaterEqual:
      return GL_GEQUAL;
    case DepthTest::Never:
      return GL_NEVER;
  }
  return GL_ALWAYS;
}

GLenum Culled(Cull cull) {
  if (cull == Cull::None) return GL_NONE;
  return cull == Cull::Back ? GL_BACK : GL_FRONT;
}

// The index just past the passes stands for the shadow pass, which the shader must then have.
const ShaderPass& PassOf(const Shader& shader, size_t pass) {
  return pass < shader.passes.size() ? shader.passes[pass] : *shader.shadowPass;
}

DrawMode ModeOf(const ShaderPass& pass, const PropertySet& properties, const PropertySet& defaults,
                const GlPainter::Thing& thing) {
  DrawMode mode;
  mode.source = Factor(pass.source.In(properties, defaults));
  mode.target = Factor(pass.target.In(properties, defaults));
  mode.sourceAlpha = pass.sourceAlpha ? Factor(pass.sourceAlpha->In(properties, defaults)) : mode.source;
  mode.targetAlpha = pass.targetAlpha ? Factor(pass.targetAlpha->In(properties, defaults)) : mode.target;
  // One times the source plus zero times the target is the source itself, so such a pass needs no
  // blending.
  mode.blend = mode.source != GL_ONE || mode.target != GL_ZERO || mode.sourceAlpha != GL_ONE ||
               mode.targetAlpha != GL_ZERO;
  // Flat things, such as a full-screen copy, keep DrawMode's own depth settings, whatever the pass
  // says.
  if (!thing.flat) {
    mode.depthTest = Test(pass.depthTest);
    mode.depthWrite = pass.depthWrite.In(properties, defaults);
  }
  mode.cull = thing.bothSides || thing.flat ? GL_NONE : Culled(pass.cull);
  // The visible side's corners go round clockwise, since camera space mirrors the world's depth.
  mode.front = thing.turned ? GL_CCW : GL_CW;
  mode.depthSlope = pass.depthSlope;
  mode.depthOffset = pass.depthOffset;
  return mode;
}

std::unique_ptr<GlProgram> Compile(GlState& state, Shader& shader, size_t pass, bool raw) {
  try {
    return std::make_unique<GlProgram>(state.Context(), PassOf(shader, pass), raw);
  } catch (const Error& failure) {
    // One failed pass rules out the whole shader. ShaderInForce then passes over it if it was the
    // richer one, and ProgramOf gives none for it otherwise.
    shader.supported = false;
    LogError("SHADER_UNSUPPORTED name=\"" + shader.name + "\" pass=" + std::to_string(pass) + " " +
             failure.what());
    return nullptr;
  }
}

GlShader& ShaderOnDevice(GlState& state, Shader& shader) {
  auto* side = static_cast<GlShader*>(shader.deviceSide.get());
  if (side && side->context.lock() == state.Context()) return *side;
  auto made = std::make_shared<GlShader>();
  made->context = state.Context();
  shader.deviceSide = made;
  const size_t passes = shader.passes.size() + (shader.shadowPass ? 1 : 0);
  made->rawPrograms.resize(passes);
  for (size_t pass = 0; pass < passes && shader.supported; ++pass)
    made->programs.push_back(Compile(state, shader, pass, false));
  return *made;
}

GlProgram* ProgramOf(GlState& state, Shader& shader, size_t pass, bool raw) {
  GlShader& side = ShaderOnDevice(state, shader);
  // Tested before the index is used, since programs ends at the first failure.
  if (!shader.supported) return nullptr;
  if (!raw) return side.programs[pass].get();
  std::unique_ptr<GlProgram>& program = side.rawPrograms[pass];
  if (!program) program = Compile(state, shader, pass, true);
  return program.get();
}

Shader* ShaderInForce(const Material& material) {
  Shader* shader = material.GetShader();
  Shader* richer = shader ? shader->richer.Get() : nullptr;
  // A richer shader with detail 300 steps in if mostDetail is 300 or more; at 200 the plain one
  // stays.
  return richer && richer->supported && richer->detail <= shader->mostDetail ? richer : shader;
}

}  // namespace

GlPainter::GlPainter(GlState& state) : state(state), white(1, 1), whiteVolume(1, 1, 1, {}), nothing(1, 1) {
  // One texel each, for NameOf to fall back on when a texture is missing, of the wrong kind or not
  // drawn yet.
  white.Write()[0] = whiteVolume.Write()[0] = Color32{};
  nothing.Write()[0] = Color32{0, 0, 0, 0};
}

void GlPainter::Build(Shader& shader) {
  state.Begin();
  ShaderOnDevice(state, shader);
}

void GlPainter::Begin(const Conditions& wanted) {
  state.Begin();
  // The globals are kept as a pointer, so they have to stay there until the draws are done.
  conditions = wanted;
  // Forces the next Use to bind textures again, since bindings, globals and sampling may have
  // changed.
  texturesBoundFor = nullptr;
  glVertexAttrib3f(normalAt, 0, 1, 0);  // what meshes without such streams have
  glVertexAttrib4f(colorAt, 1, 1, 1, 1);
}

void GlPainter::Draw(const Thing& thing, const Material& material) {
  const Shader* shader = ShaderInForce(material);
  for (size_t pass = 0; shader && pass < shader->passes.size(); ++pass) DrawPass(thing, material, pass);
}

void GlPainter::DrawShadow(const Thing& thing, const Material& material) {
  const Shader* shader = ShaderInForce(material);
  if (shader && shader->shadowPass) DrawPass(thing, material, shader->passes.size());
}

void GlPainter::DrawPass(const Thing& thing, const Material& material, size_t pass) {
  if (!Use(thing, material, pass)) return;
  const GlMesh& mesh = MeshOnDevice(state, *thing.mesh);
  // Bound here because MeshOnDevice returns early, without binding, when nothing has changed.
  state.BindLayout(mesh.layout.Name());
  // A range of 30 from index 90 in a mesh of 100 draws 10; one that begins past the end gives a
  // negative count and draws nothing.
  const int count = std::min(thing.range.count, mesh.indexCount - thing.range.first);
  if (count <= 0) return;
  const auto offset = static_cast<size_t>(thing.range.first) * sizeof(uint32_t);
  glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, reinterpret_cast<const void*>(offset));
}

bool GlPainter::Use(const Thing& thing, const Material& material, size_t pass) {
  // The material must have a shader; callers check that first.
  Shader& shader = *ShaderInForce(material);
  const PropertySet& properties = material.properties;
  GlProgram* program = ProgramOf(state, shader, pass, conditions.rawOutput);
  if (!program) return false;
  state.UseProgram(program->Name());
  const ValueSources sources{thing.overrides, &properties, conditions.globals, &shader.defaults};
  // SetValues comes first so that it runs even when the textures have to be bound anyway.
  if (program->SetValues(sources) || texturesBoundFor != program) BindTextures(*program, sources);
  program->SetObject(thing.place, thing.lights, thing.shadows);
  DrawMode mode = ModeOf(PassOf(shader, pass), properties, shader.defaults, thing);
  // Comes on top of the pass's own: a slope of 1 becomes 1.7, an offset of 0 becomes 1.
  if (pass == shader.passes.size()) {
    mode.depthSlope += shadowSlope;
    mode.depthOffset += shadowOffset;
  }
  state.Set(mode);
  return true;
}

void GlPainter::BindTextures(const GlProgram& program, const ValueSources& sources) {
  for (const GlProgram::Sampler& sampler : program.Samplers()) {
    const PropertyValue* value = FindValue(sampler.id, sources);
    const auto* texture = value ? std::get_if<Handle<Texture>>(value) : nullptr;
    // Samplers without a texture value get one too; otherwise the unit would keep what an earlier
    // program left there.
    state.BindTexture(sampler.unit, sampler.volume ? GL_TEXTURE_3D : GL_TEXTURE_2D,
                      NameOf(texture ? texture->Get() : nullptr, sampler.volume));
  }
  texturesBoundFor = &program;
}

GLuint GlPainter::NameOf(Texture* texture, bool volume) {
  if (!texture || texture->IsVolume() != volume) texture = volume ? &whiteVolume : &white;
  auto* picture = static_cast<GlPicture*>(texture->deviceSide.get());
  if (!picture || picture->context.lock() != state.Context()) {
    // A target that hasn't been created reads as transparent black; sampling doesn't create it.
    if (dynamic_cast<RenderTexture*>(texture)) return NameOf(&nothing, false);  // nobody has drawn into it
    const auto made = MakePicture(state, *texture);
    texture->deviceSide = made;
    picture = made.get();
  }
  if (!picture->texture) return NameOf(nullptr, volume);
  // Runs at each look-up, not just after making, because the sampling limits can change with
  // Begin.
  Refresh(state, *picture, *texture, conditions.sampling);
  return picture->texture.Name();
}
