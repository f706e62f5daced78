/*
 * Provides an OpenGL ES 3 context without a window or surface, by way of EGL. The constructor gets
 * the display, creates the context, makes it current and then installs a debug callback, which
 * needs a current context to attach to. Errors that the driver reports through it are kept as text
 * for LastFault.
 */
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

#include "engine/base/errors.h"
#include "engine/render/gl/gl_context.h"

namespace {

// The platform without surfaces needs neither a display server nor a graphics card.
EGLDisplay SurfacelessDisplay() {
  const auto getDisplay =
      reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
  // A missing entry point yields no display, and so ends in the same exception as a display that
  // fails to start.
  const EGLDisplay display =
      getDisplay ? getDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr) : EGL_NO_DISPLAY;
  if (!display || !eglInitialize(display, nullptr, nullptr))
    throw InvalidOperationError(
        "Nothing here can draw off-screen: the EGL library has no surfaceless platform (Debian: "
        "libegl-mesa0, libgl1-mesa-dri)");
  return display;
}

class OffScreen final : public GlContext {
 public:
  explicit OffScreen(IVec2 size) : size(size), display(SurfacelessDisplay()) {
    eglBindAPI(EGL_OPENGL_ES_API);
    constexpr EGLint wanted[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_OPENGL_DEBUG, EGL_TRUE, EGL_NONE};
    context = eglCreateContext(display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, wanted);
    if (!context)
      throw InvalidOperationError("The graphics driver has no OpenGL ES 3 for off-screen drawing");
    MakeCurrent();
    Listen();
  }
  ~OffScreen() override {
    // Unbinds only if this context is the current one; otherwise it would take the thread's
    // context away from another GlContext.
    if (Current() == this) eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display, context);  // the display stays: it is the whole process's
  }

  IVec2 Size() const override { return size; }
  bool HasWindow() const override { return false; }
  void ShowWindow() override {}
  void FillDisplay(bool) override {}
  std::string LastFault() const override { return fault; }

 private:
  void Activate() override { eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context); }

  void Listen() {
    const auto setListener =
        reinterpret_cast<PFNGLDEBUGMESSAGECALLBACKKHRPROC>(eglGetProcAddress("glDebugMessageCallbackKHR"));
    // Drawing works without the extension; LastFault then stays empty.
    if (!setListener) return;
    setListener(
        [](GLenum, GLenum type, GLuint, GLenum, GLsizei, const GLchar* text, const void* self) {
          // The callback gets this object's address, so the object has to stay where it is while
          // the context lives. Each error replaces the one before.
          if (type == GL_DEBUG_TYPE_ERROR_KHR) static_cast<OffScreen*>(const_cast<void*>(self))->fault = text;
        },
        this);
  }

  std::string fault;
  IVec2 size;
  EGLDisplay display;
  EGLContext context = EGL_NO_CONTEXT;
};

}  // namespace

std::shared_ptr<GlContext> OffScreenContext(IVec2 size) { return std::make_shared<OffScreen>(size); }
