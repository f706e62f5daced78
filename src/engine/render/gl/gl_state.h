#pragma once
#include <array>
#include <optional>

#include "engine/render/gl/gl_objects.h"

inline constexpr int textureUnits = 16;  // every device has so many
inline constexpr int uploadUnit = textureUnits - 1;

// How triangles meet the target.
struct DrawMode {
  bool blend = false;
  GLenum source = GL_ONE, target = GL_ZERO, sourceAlpha = GL_ONE, targetAlpha = GL_ZERO;
  GLenum depthTest = GL_ALWAYS;
  bool depthWrite = false;
  GLenum cull = GL_NONE;
  GLenum front = GL_CW;  // how the visible side's corners go round on the screen
  float depthSlope = 0, depthOffset = 0;
  bool operator==(const DrawMode&) const = default;
};

// Remembers what the context is set to, so that only changes reach the driver. Whatever binds programs,
// layouts or textures does it here.
class GlState {
 public:
  explicit GlState(std::shared_ptr<GlContext> context) : context(std::move(context)) {}
  const std::shared_ptr<GlContext>& Context() const { return context; }

  // Before each list: another engine may have drawn since, and names of deleted objects may have come back.
  void Begin();
  void UseProgram(GLuint program);
  void BindLayout(GLuint vertexArray);
  void BindTexture(int unit, GLenum kind, GLuint texture);
  void BindForUpload(GLenum kind, GLuint texture);
  void Set(const DrawMode& mode);
  void AllowDepthWrite();  // for clearing

 private:
  void Activate(int unit);

  std::shared_ptr<GlContext> context;
  GLuint program = 0, layout = 0;
  std::array<GLuint, textureUnits> textures{};
  int activeUnit = -1;
  std::optional<DrawMode> modeSet;
};
