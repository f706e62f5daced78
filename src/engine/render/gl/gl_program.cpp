/*
 * Compiles and links one shader pass, finds out which uniforms the linked program has, and fills
 * them from property sets. The constructor sorts them into samplers with fixed units, plain
 * values, and the few per-object ones that are kept apart. At drawing time `SetValues` looks up
 * the plain values through `FindValue`, and `SetObject` writes those of one object. Both write to
 * the program in use and remember what they wrote, to spare repeated writes.
 */
#include "engine/render/gl/gl_program.h"

#include <glm/gtc/type_ptr.hpp>

#include "engine/base/errors.h"
#include "engine/render/gl/prelude.h"

namespace {

// Stands around a fragment stage's own main where the target can't be told to leave the numbers alone.
constexpr char rawStart[] = "\n#define main ShadeNormally\n";
// Undoing the define makes this second `main` the real entry. It converts the colours beforehand
// so that the target's encoding cancels out; alpha is left alone because sRGB encoding doesn't
// touch it.
constexpr char rawEnd[] = R"(
#undef main
void main() {
  ShadeNormally();
  outColor.rgb = ToLinear(outColor.rgb);
}
)";

// `Get` and `GetLog` are the functions for shaders or for programs.
std::string LogOf(GLuint object, decltype(glGetShaderiv) get, decltype(glGetShaderInfoLog) getLog) {
  GLint length = 0;
  get(object, GL_INFO_LOG_LENGTH, &length);
  // At least one character, so that the search for the ending zero below finds one even when the
  // driver reports no log.
  std::string log(static_cast<size_t>(std::max(length, 1)), '\0');
  getLog(object, length, nullptr, log.data());
  log.resize(log.find('\0'));
  return log;
}

void Attach(GLuint program, GLenum stage, std::initializer_list<const char*> texts) {
  const GLuint shader = glCreateShader(stage);
  glShaderSource(shader, static_cast<GLsizei>(texts.size()), texts.begin(), nullptr);
  glCompileShader(shader);
  GLint compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  const std::string log = compiled ? "" : LogOf(shader, glGetShaderiv, glGetShaderInfoLog);
  glAttachShader(program, shader);
  glDeleteShader(shader);  // lives on with the program
  // Thrown last, once the shader belongs to the program and is marked for deletion, so a failed
  // compile leaves no loose shader object.
  if (!compiled) throw FormatError((stage == GL_VERTEX_SHADER ? "vertex stage: " : "fragment stage: ") + log);
}

// Any number serves any uniform: a float fills a vector's first place, a vector's first place a float.
Vec4 AsVector(const PropertyValue* value) {
  // Nothing, a matrix or an array all end as zeros. A float 0.5 becomes (0.5, 0, 0, 0), so it
  // doesn't fill all four places of a vec4.
  if (!value) return Vec4(0);
  if (const float* number = std::get_if<float>(value)) return {*number, 0, 0, 0};
  const Vec4* vector = std::get_if<Vec4>(value);
  return vector ? *vector : Vec4(0);
}

int Components(GLenum type) {
  switch (type) {
    case GL_FLOAT:
      return 1;
    case GL_FLOAT_VEC2:
      return 2;
    case GL_FLOAT_VEC3:
      return 3;
    default:
      return 4;
  }
}

void SetFloats(GLint location, int components, int count, const std::vector<float>& numbers) {
  switch (components) {
    case 1:
      return glUniform1fv(location, count, numbers.data());
    case 2:
      return glUniform2fv(location, count, numbers.data());
    case 3:
      return glUniform3fv(location, count, numbers.data());
    default:
      return glUniform4fv(location, count, numbers.data());
  }
}

void SetArray(GLint location, GLenum type, int count, const PropertyValue* value) {
  const auto* given = value ? std::get_if<std::vector<Vec4>>(value) : nullptr;
  const int components = Components(type);
  std::vector<float> numbers(static_cast<size_t>(count * components));  // zero where nothing is given
  // For three vec3 places and two given vectors there are nine floats: 0 to 5 take x, y and z of
  // each, 6 to 8 stay zero. Vectors past the count are dropped.
  for (size_t i = 0; given && i < std::min(given->size(), static_cast<size_t>(count)); ++i)
    std::copy_n(glm::value_ptr((*given)[i]), components, &numbers[i * static_cast<size_t>(components)]);
  SetFloats(location, components, count, numbers);
}

}  // namespace

const PropertyValue* FindValue(PropertyId id, const ValueSources& sources) {
  for (const PropertySet* source : sources)
    if (const PropertyValue* value = source ? source->Find(id) : nullptr) return value;
  return nullptr;
}

GlProgram::GlProgram(const std::shared_ptr<GlContext>& context, const ShaderPass& pass, bool rawOutput)
    : program(context) {
  // The line count restarts after the preludes, so that the driver's messages count from the
  // shader's own first line.
  Attach(Name(), GL_VERTEX_SHADER, {commonPrelude, vertexPrelude, "\n#line 1\n", pass.vertex.c_str()});
  Attach(Name(), GL_FRAGMENT_SHADER,
         {commonPrelude, fragmentPrelude, rawOutput ? rawStart : "", "\n#line 1\n", pass.fragment.c_str(),
          rawOutput ? rawEnd : ""});
  glLinkProgram(Name());
  GLint linked = 0;
  glGetProgramiv(Name(), GL_LINK_STATUS, &linked);
  if (!linked)
    throw FormatError("the stages don't fit: " + LogOf(Name(), glGetProgramiv, glGetProgramInfoLog));
  FindUniforms();
}

void GlProgram::FindUniforms() {
  if (const GLuint view = glGetUniformBlockIndex(Name(), "View"); view != GL_INVALID_INDEX)
    glUniformBlockBinding(Name(), view, viewBlockBinding);
  place = glGetUniformLocation(Name(), "place");
  objectLights = glGetUniformLocation(Name(), "objectLights");
  objectShadows = glGetUniformLocation(Name(), "objectShadows");

  // `AddUniform` sets texture units with glUniform1i, which writes to the program in use.
  glUseProgram(Name());
  GLint count = 0;
  glGetProgramiv(Name(), GL_ACTIVE_UNIFORMS, &count);
  for (GLint i = 0; i < count; ++i) {
    char name[256];
    GLint size = 0;
    GLenum type = 0;
    glGetActiveUniform(Name(), static_cast<GLuint>(i), sizeof name, nullptr, &size, &type, name);
    const std::string whole = name;
    // Arrays are reported with their first index, so "weights[0]" is stored as "weights".
    AddUniform(whole.substr(0, whole.find('[')), type, size);
  }
}

void GlProgram::AddUniform(const std::string& name, GLenum type, int count) {
  const GLint location = glGetUniformLocation(Name(), name.c_str());
  // Members of the View block are listed as uniforms too but have no location, so they drop out
  // here.
  if (location < 0 || location == place || location == objectLights || location == objectShadows) return;
  if (name == "shadowMaps") return glUniform1i(location, shadowMapUnit);
  if (name == "_CameraDepthTexture") return glUniform1i(location, cameraDepthUnit);
  if (type == GL_SAMPLER_2D || type == GL_SAMPLER_3D) {
    const int unit = firstFreeUnit + static_cast<int>(samplers.size());
    // Free units run from 2 to 14: the thirteenth texture gets unit 14, and a fourteenth is
    // refused.
    if (count > 1 || unit > lastFreeUnit) throw FormatError("too many textures at " + name);
    samplers.push_back({PropertyId(name), unit, type == GL_SAMPLER_3D});
    return glUniform1i(location, unit);
  }
  const bool numbers =
      type == GL_FLOAT || type == GL_FLOAT_VEC2 || type == GL_FLOAT_VEC3 || type == GL_FLOAT_VEC4;
  const bool single = type == GL_FLOAT_MAT4 || type == GL_INT || type == GL_BOOL;
  if (!numbers && !(single && count == 1)) throw FormatError("no property can fill the uniform " + name);
  values.push_back({PropertyId(name), location, type, count});
}

bool GlProgram::SetValues(const ValueSources& sources) {
  std::array<unsigned, 4> revisions;
  // An absent source counts as revision 0. `valuesSet` starts with ~0u in its first place, so the
  // first call writes even if all four are absent.
  for (size_t i = 0; i < sources.size(); ++i) revisions[i] = sources[i] ? sources[i]->Revision() : 0;
  if (revisions == valuesSet) return false;
  valuesSet = revisions;

  for (const Value& wanted : values) {
    const PropertyValue* value = FindValue(wanted.id, sources);
    if (wanted.count > 1) {
      SetArray(wanted.location, wanted.type, wanted.count, value);
      continue;
    }
    const Vec4 v = AsVector(value);
    switch (wanted.type) {
      case GL_FLOAT:
        glUniform1f(wanted.location, v.x);
        break;
      case GL_FLOAT_VEC2:
        glUniform2f(wanted.location, v.x, v.y);
        break;
      case GL_FLOAT_VEC3:
        glUniform3f(wanted.location, v.x, v.y, v.z);
        break;
      case GL_FLOAT_VEC4:
        glUniform4fv(wanted.location, 1, glm::value_ptr(v));
        break;
      case GL_FLOAT_MAT4: {
        // A missing matrix becomes the identity, where other missing values become zeros.
        const Mat4* matrix = value ? std::get_if<Mat4>(value) : nullptr;
        glUniformMatrix4fv(wanted.location, 1, GL_FALSE, glm::value_ptr(matrix ? *matrix : Mat4(1)));
        break;
      }
      default:
        // The fraction is cut off: 2.9 gives 2, and 0.5 gives 0, which a bool takes as false.
        glUniform1i(wanted.location, static_cast<GLint>(v.x));  // int and bool
    }
  }
  return true;
}

void GlProgram::SetObject(const Mat4& objectPlace, uint32_t lights, bool shadows) {
  if (place >= 0) glUniformMatrix4fv(place, 1, GL_FALSE, glm::value_ptr(objectPlace));
  // A freshly linked program holds zeros, as `lightsSet` and `shadowsSet` do at the start, so an
  // object without lights or shadows needs no write.
  if (objectLights >= 0 && lights != lightsSet)
    glUniform1i(objectLights, static_cast<GLint>(lightsSet = lights));
  if (const float shadowsWanted = shadows; objectShadows >= 0 && shadowsWanted != shadowsSet)
    glUniform1f(objectShadows, shadowsSet = shadowsWanted);
}
