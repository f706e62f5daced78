/*
 * Opens a device with a window on SDL's offscreen driver, draws a picture into it in turn with
 * another engine, and reads the window's own framebuffer through OpenGL. A second test expects a
 * window to be refused where there is no display.
 */
#include <GLES3/gl3.h>

#include "engine/base/errors.h"
#include "engine/render/graphics_device.h"
#include "tests/engine/render/gl/stage.h"

namespace {

// Sets a variable for as long as the object lives. It keeps the pointer to the name, which must
// therefore live as long, as a literal does.
struct WithEnvironment {
  const char* name;
  WithEnvironment(const char* name, const char* value) : name(name) { setenv(name, value, 1); }
  ~WithEnvironment() { unsetenv(name); }
};

}  // namespace

TEST(Window, ShowsTheScreenInItsOwnEncoding) {
  // SDL reads this when its video starts, so it must be set before the device with the window is
  // made.
  const WithEnvironment invisible("SDL_VIDEODRIVER", "offscreen");
  Stage s;
  Graphics graphics(s.engine, MakeGraphicsDevice({.size = {40, 30}, .window = true}));
  EXPECT_EQ(graphics.ScreenSize(), IVec2(40, 30));
  Texture texture(1, 1);
  texture.Write()[0] = {200, 100, 50, 255};
  for (int frame = 0; frame < 2; ++frame) {
    // Two rounds make the window's graphics draw again after the other engine has had its turn, so
    // each has to return to its own OpenGL state.
    s.Shown();  // another engine draws in between
    graphics.Copy(texture, nullptr);
    graphics.EndFrame();
  }
  Color32 shown;
  // Framebuffer 0 is the window's own, read here without the engine's help. The numbers must equal
  // the texture's, which shows that they were encoded exactly once.
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glReadPixels(20, 15, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &shown);
  EXPECT_COLOR(shown, 200, 100, 50);
}

TEST(Window, IsRefusedWhereNobodyWouldSeeIt) {
  if (getenv("DISPLAY") || getenv("WAYLAND_DISPLAY")) GTEST_SKIP() << "there is a display";
  EXPECT_THROW(MakeGraphicsDevice({.window = true}), InvalidOperationError);
}
