/*
 * Ties GL names to move-only owners through a template over the pair of functions that makes and
 * deletes one kind; programs fit in by way of two adapters with the same signature.
 */
#pragma once
#include <GLES3/gl3.h>

#include <memory>
#include <utility>

#include "engine/render/gl/gl_context.h"

// Owns one GL object. It goes away with its owner, unless the context went first.
template <auto Make, auto Delete>
class GlObject {
 public:
  GlObject() = default;
  // Make acts on the current context, so the one given here must be current already.
  explicit GlObject(const std::shared_ptr<GlContext>& context) : context(context) { Make(1, &name); }
  GlObject(GlObject&& other) noexcept
      : context(std::move(other.context)), name(std::exchange(other.name, 0)) {}
  // The swap passes the old object to other, which deletes it at its own end.
  GlObject& operator=(GlObject&& other) noexcept {
    std::swap(context, other.context);
    std::swap(name, other.name);
    return *this;
  }
  ~GlObject() {
    if (!name) return;
    const auto living = context.lock();
    if (!living) return;
    // Names belong to their context, so it has to be current for the deletion; afterwards drawing
    // goes on in the one that was.
    GlContext* const drawing = GlContext::Current();
    living->MakeCurrent();
    Delete(1, &name);
    if (drawing) drawing->MakeCurrent();
  }

  GLuint Name() const { return name; }
  explicit operator bool() const { return name != 0; }

 private:
  std::weak_ptr<GlContext> context;
  GLuint name = 0;
};

using GlBuffer = GlObject<glGenBuffers, glDeleteBuffers>;
using GlFramebuffer = GlObject<glGenFramebuffers, glDeleteFramebuffers>;
using GlRenderbuffer = GlObject<glGenRenderbuffers, glDeleteRenderbuffers>;
using GlTexture = GlObject<glGenTextures, glDeleteTextures>;
using GlVertexArray = GlObject<glGenVertexArrays, glDeleteVertexArrays>;

inline void MakeProgram(GLsizei, GLuint* name) { *name = glCreateProgram(); }
inline void DeleteProgram(GLsizei, const GLuint* name) { glDeleteProgram(*name); }
using GlProgramObject = GlObject<MakeProgram, DeleteProgram>;

// Whether something has gone wrong since the last time that anybody asked.
inline bool TakeGlErrors() {
  bool any = false;
  while (glGetError() != GL_NO_ERROR) any = true;
  return any;
}
