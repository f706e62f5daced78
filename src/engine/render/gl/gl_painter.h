#pragma once
#include "engine/render/gl/gl_mesh.h"
#include "engine/render/gl/gl_picture.h"
#include "engine/render/gl/gl_program.h"
#include "engine/render/material.h"

// Draws meshes with materials into whatever target is bound.
class GlPainter {
 public:
  explicit GlPainter(GlState& state);

  void Build(Shader& shader);

  // What holds for all drawing until the next call.
  struct Conditions {
    const PropertySet* globals;
    SamplingLimits sampling;
    bool rawOutput = false;  // the target's encoding is left out
  };
  void Begin(const Conditions& conditions);

  struct Thing {
    Mesh* mesh = nullptr;
    IndexRange range{};
    Mat4 place{1};
    const PropertySet* overrides = nullptr;
    uint32_t lights = 0;
    bool shadows = false;
    bool turned = false;  // its triangles go round the other way on the screen
    // Whatever the shader says:
    bool bothSides = false;
    bool flat = false;  // both sides, and no depth
  };
  void Draw(const Thing& thing, const Material& material);  // all its passes
  void DrawPass(const Thing& thing, const Material& material, size_t pass);
  void DrawShadow(const Thing& thing, const Material& material);

  // Makes everything ready for triangles that don't come from a mesh; false: there is no program.
  bool Use(const Thing& thing, const Material& material, size_t pass);

 private:
  void BindTextures(const GlProgram& program, const ValueSources& sources);
  GLuint NameOf(Texture* texture, bool volume);

  GlState& state;
  Conditions conditions{};
  const GlProgram* texturesBoundFor = nullptr;
  Texture white, whiteVolume, nothing;
};
