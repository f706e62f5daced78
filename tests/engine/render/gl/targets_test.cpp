/*
 * Checks where drawing ends up and in what form: encoded or plain numbers, parts of the screen
 * shared by several cameras, multisampled edges, mipmaps of a target, and sizes the device can't
 * make. Results are read back from the screen or from a render texture that Copy has filled
 * through a material. The last test runs a camera's command buffers around the transparent things,
 * so that these can read the colour and depth of what lies behind them.
 */
#include "engine/base/errors.h"
#include "engine/render/command_buffer.h"
#include "engine/render/graphics_device.h"
#include "tests/engine/render/gl/stage.h"

TEST(Targets, NumbersAreEncodedOnlyWhereColoursAreKept) {
  // The number 0.5 becomes 188 when it is encoded and stays 0.5 * 255 = 128 when it isn't. Linear
  // and half-float targets stay plain even if encoding is asked for.
  struct {
    TargetOptions options;
    bool encode;
    uint8_t half;  // what 0.5 is read back as
  } const cases[] = {
      {{}, true, 188},
      {{}, false, 128},
      {{.space = ColorSpace::Linear}, true, 128},
      {{.halfFloat = true}, true, 128},
  };
  // Some phones can't leave the encoding out by themselves.
  for (const char* missing : {"", "-GL_EXT_sRGB_write_control"}) {
    // Mesa reads this when the context is made, so it has to be set before the stage. It is taken
    // away again at once to leave later stages alone.
    setenv("MESA_EXTENSION_OVERRIDE", missing, 1);
    Stage s;
    unsetenv("MESA_EXTENSION_OVERRIDE");
    s.AddShader("half", "void main() { outColor = vec4(0.5); }", pictureVertex);
    Material& half = s.MaterialOf("half");
    for (const auto& c : cases) {
      RenderTexture target(4, 4, c.options);
      s.graphics.encodeSrgb = c.encode;
      s.graphics.Copy(s.graphics.White(), &target, &half);
      EXPECT_NEAR(s.graphics.ReadPixels(target)[5].g, c.half, 1) << c.encode << missing;
    }
  }
}

TEST(Targets, CamerasDrawIntoPartsAndKeepTheRest) {
  for (int samples : {1, 4}) {
    Stage s;
    s.graphics.quality.samples = samples;
    s.camera.background = {1, 0, 0, 1};
    Camera& second = s.AddCamera();
    second.order = 1;
    second.background = {0, 1, 0, 1};
    second.viewport = {0.5f, 0, 0.5f, 1};
    Camera& third = s.AddCamera();
    third.order = 2;
    // Drawn last and over the whole screen, this camera may clear the depth but must leave the red
    // and green of the others.
    third.clear = ClearMode::DepthOnly;
    s.engine.Frame();
    // The right half begins at 0.5 * 64 = 32, so these two pixels lie on either side of the seam.
    EXPECT_COLOR(s.Pixel(31, 10), 255, 0, 0);
    EXPECT_COLOR(s.Pixel(32, 10), 0, 255, 0);
  }
}

TEST(Targets, NothingOfTheLastFrameStaysOnTheScreen) {
  Stage s;
  s.camera.background = {1, 0, 0, 1};
  EXPECT_COLOR(s.Shown(), 255, 0, 0);
  s.camera.SetEnabled(false);
  // No camera is left to clear the screen, yet the old red must be gone.
  EXPECT_COLOR(s.Shown(), 0, 0, 0);
}

TEST(Targets, SamplesSmoothEdges) {
  Stage s;
  s.graphics.ambient.equator = {1, 1, 1};
  // The tilt makes the edges cut through pixels. Without extra samples these are either black or
  // white, which makes two shades; with four, partly covered ones add shades in between.
  s.Add(*s.quad, s.MaterialOf("Engine/Lit"), {0, 0, 10}, Vec3(4)).GetNode().SetRotation(Euler(0, 0, 20));
  const auto shades = [&] {
    s.engine.Frame();
    std::set<int> found;
    for (const Color32& pixel : s.graphics.ReadScreen()) found.insert(pixel.r);
    return found.size();
  };
  EXPECT_EQ(shades(), 2u);
  s.graphics.quality.samples = 4;
  EXPECT_GT(shades(), 3u);
}

TEST(Targets, MipmapsAreMadeWhenAsked) {
  Stage s;
  // From 64 down to 1 by halves takes six steps, so level 6 is the single texel that holds the
  // mean of the whole picture.
  RenderTexture target(64, 64, {.mipmaps = true, .filter = Filter::Trilinear});
  s.AddShader("halves", "in vec2 uv; void main() { outColor = vec4(step(0.5, uv.x)); }", pictureVertex);
  s.AddShader("smallest",
              "uniform sampler2D _MainTex; void main() { outColor = textureLod(_MainTex, vec2(0.5), 6.0); }",
              pictureVertex);
  RenderTexture smallest(1, 1);
  s.graphics.Copy(s.graphics.White(), &target, &s.MaterialOf("halves"));
  s.graphics.MakeMipmaps(target);
  s.graphics.Copy(target, &smallest, &s.MaterialOf("smallest"));
  // Half the picture is white with alpha 1 and half is zero, so the mean is 0.5: encoded as 188 in
  // the colours, but 128 in alpha, which isn't encoded.
  EXPECT_COLOR(s.graphics.ReadPixels(smallest)[0], 188, 188, 188, 128);
}

TEST(Targets, ATargetBeyondTheDeviceIsRefused) {
  Stage s;
  RenderTexture huge(s.graphics.facts.largestTexture + 1, 1);
  EXPECT_FALSE(s.graphics.Create(huge));
  EXPECT_FALSE(s.graphics.IsCreated(huge));
  EXPECT_THROW(s.graphics.Copy(s.graphics.White(), &huge), Error);
  // A frame throws if OpenGL has an error waiting, so this shows that the refusal left none
  // behind.
  s.engine.Frame();  // without a word of OpenGL's about it
}

// What water does: it sees the solid things behind it, and how far away they are.
TEST(Targets, TransparentThingsSeeTheSolidOnes) {
  for (int samples : {1, 4}) {
    Stage s;
    s.graphics.quality.samples = samples;
    s.graphics.ambient.equator = {1, 0, 0};
    s.AddBackdrop(s.MaterialOf("Engine/Lit"));
    // Each channel answers one question: red whether the picture behind has the wall, green
    // whether the first commands have run, blue whether the depth is the wall's 10 m and not the
    // water's own 5.
    s.AddShader("water", R"(
      uniform sampler2D _Behind;
      uniform float _Ready;
      void main() {
        vec2 uv = gl_FragCoord.xy * targetSize.zw;
        outColor = vec4(texture(_Behind, uv).r, _Ready, abs(SceneDepth(uv) - 10.0) < 0.01, 1);
      })")
        .queue = transparentQueue;
    s.Add(*s.quad, s.MaterialOf("water"), {0, 0, 5}, Vec3(20));
    // The first buffer takes the picture before transparent things are drawn, the second clears up
    // after them. The second points _Behind at the black texture before it gives the temporary one
    // back, so the global doesn't go on naming a texture that may be reused.
    CommandBuffer before("before"), after("after");
    before.GetTemporary("_Behind", 32, 16, {});
    before.CopyActiveTargetTo("_Behind");
    before.SetGlobal("_Ready", 1.0f);
    after.SetGlobal("_Ready", 0.0f);
    after.SetGlobal("_Behind", Handle<Texture>(s.graphics.Black()));
    after.ReleaseTemporary("_Behind");
    s.camera.AddCommands(CameraEvent::BeforeForwardAlpha, before);
    s.camera.AddCommands(CameraEvent::AfterForwardAlpha, after);
    s.camera.wantsDepth = true;
    EXPECT_COLOR(s.Shown(), 255, 255, 255);
    // The commands have changed the real globals, so after the frame these must hold what the
    // second buffer set.
    EXPECT_EQ(s.graphics.globals.Float("_Ready", -1), 0);
    EXPECT_EQ(s.graphics.globals.GetTexture("_Behind"), &s.graphics.Black());
  }
}
