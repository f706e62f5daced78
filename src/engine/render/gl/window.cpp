#include "engine/render/gl/window.h"

#include <SDL.h>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/render/gl/gl_context.h"

namespace {

// SDL would rather open a window that can't be seen than none. That is for those who ask for it.
bool NobodySees() {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  return (driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER");
}

class Window final : public GlContext {
 public:
  explicit Window(const EngineOptions& options) {
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is a finger, not a mouse too
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // it arrives as a key
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("There is no display to open a window on");
    if (NobodySees()) {
      SDL_ClearError();
      Fail("There is no display to open a window on");
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the picture comes finished from a target
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              options.size.x, options.size.y, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!window) Fail("The window can't be opened");
    context = SDL_GL_CreateContext(window);
    if (!context) Fail("The window has no OpenGL ES 3");
    MakeCurrent();
    SDL_GL_SetSwapInterval(0);  // the frame's length is the engine's loop's to keep
  }
  ~Window() override { Close(); }

  IVec2 Size() const override {
    IVec2 size;
    SDL_GL_GetDrawableSize(window, &size.x, &size.y);
    return glm::max(size, IVec2(1));
  }
  bool HasWindow() const override { return true; }
  void ShowWindow() override { SDL_GL_SwapWindow(window); }
  void FillDisplay(bool on) override {
    SDL_SetWindowFullscreen(window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  }

 private:
  void Activate() override {
    SDL_GL_MakeCurrent(nullptr, nullptr);  // SDL doesn't know when an off-screen context took its place
    SDL_GL_MakeCurrent(window, context);
  }
  [[noreturn]] void Fail(const std::string& what) {
    const std::string reason = SDL_GetError();
    Close();
    throw InvalidOperationError(reason.empty() ? what : what + ": " + reason);
  }
  void Close() {
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
};

}  // namespace

std::shared_ptr<GlContext> OpenWindow(const EngineOptions& options) {
  return std::make_shared<Window>(options);
}

bool NextWindowEvent(SDL_Event& event) { return SDL_WasInit(SDL_INIT_VIDEO) && SDL_PollEvent(&event); }
