#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/render/gl/gl_state.h"
#include "engine/render/shader.h"

// Texture units that the device fills itself; a shader's own textures come after them.
enum FixedUnit { shadowMapUnit, cameraDepthUnit, firstFreeUnit, lastFreeUnit = uploadUnit - 1 };

inline constexpr GLuint viewBlockBinding = 0;

// Where values are looked up, the first that has one wins; any may be none.
using ValueSources = std::array<const PropertySet*, 4>;
const PropertyValue* FindValue(PropertyId id, const ValueSources& sources);

// One pass of a shader, linked, and the values that it asks for.
class GlProgram {
 public:
  struct Sampler {
    PropertyId id;
    int unit;
    bool volume;
  };

  // `rawOutput`: the target encodes what is written, although it should take the numbers as they are.
  // Throws an Error with the driver's words.
  GlProgram(const std::shared_ptr<GlContext>& context, const ShaderPass& pass, bool rawOutput);

  GLuint Name() const { return program.Name(); }
  const std::vector<Sampler>& Samplers() const { return samplers; }

  // The program has to be in use. Gives false when these very values were the last ones set.
  bool SetValues(const ValueSources& sources);
  void SetObject(const Mat4& place, uint32_t lights, bool shadows);

 private:
  struct Value {
    PropertyId id;
    GLint location;
    GLenum type;
    int count;
  };
  void FindUniforms();
  void AddUniform(const std::string& name, GLenum type, int count);

  GlProgramObject program;
  std::vector<Value> values;
  std::vector<Sampler> samplers;
  std::array<unsigned, 4> valuesSet{~0u};
  GLint place = -1, objectLights = -1, objectShadows = -1;
  uint32_t lightsSet = 0;
  float shadowsSet = 0;
};
