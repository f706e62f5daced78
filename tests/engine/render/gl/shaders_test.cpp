#include "engine/base/log.h"
#include "tests/engine/render/gl/stage.h"

TEST(Shaders, AValueComesFromTheNearestSource) {
  Stage s;
  Shader& shader =
      s.AddShader("plain", "uniform vec4 _Tint; void main() { outColor = vec4(ToLinear(_Tint.rgb), 1); }");
  Material& material = s.MaterialOf("plain");
  MeshRenderer& wall = s.AddBackdrop(material);
  // Without a value from anywhere the uniform reads as zero.
  EXPECT_COLOR(s.Shown(), 0, 0, 0);
  const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, white;
  // The values set below are never taken away again, so each check shows that the new source
  // outranks those before it: the shader's defaults, the globals, the material, then the
  // renderer's overrides.
  shader.defaults.Set("_Tint", red);
  EXPECT_COLOR(s.Shown(), 255, 0, 0);
  s.graphics.globals.Set("_Tint", green);
  EXPECT_COLOR(s.Shown(), 0, 255, 0);
  material.properties.Set("_Tint", blue);
  EXPECT_COLOR(s.Shown(), 0, 0, 255);
  PropertySet overrides;
  overrides.Set("_Tint", white);
  // The renderer is given a pointer, so the set has to live at least until the frame is drawn.
  wall.overrides = &overrides;
  EXPECT_COLOR(s.Shown(), 255, 255, 255);
}

TEST(Shaders, EveryKindOfPropertyArrives) {
  Stage s;
  // The conditions are joined into one bool, so a single wrong value turns the picture black. The
  // sampler named missing gets no texture and must read as white.
  s.AddShader("all", R"(
    uniform float number;
    uniform int count;
    uniform bool on;
    uniform vec2 pair;
    uniform mat4 matrix;
    uniform vec4 list[3];
    uniform float numbers[2];
    uniform sampler2D flatPicture, missing;
    uniform sampler3D volume;
    void main() {
      bool right = number == 0.5 && count == 3 && on && pair == vec2(1, 2) && matrix[3].x == 7.0 &&
                   list[0].y == 4.0 && list[1].x == 5.0 && list[2] == vec4(0) && numbers[1] == 5.0 &&
                   texture(flatPicture, vec2(0.5)).a == 0.0 && texture(missing, vec2(0.5)) == vec4(1) &&
                   texture(volume, vec3(0.5, 0.5, 0.75)).r == 1.0 && texture(volume, vec3(0.5, 0.5, 0.25)).r == 0.0;
      outColor = vec4(right);
    })");
  Texture picture(1, 1), volume(1, 1, 2, {.filter = Filter::Point});
  picture.Write()[0].a = 0;
  // Only the first of the two layers is changed. It is sampled at z = 0.25 and must be 0, while
  // the untouched one at 0.75 must be 1.
  volume.Write()[0].r = 0;
  PropertySet& values = s.MaterialOf("all").properties;
  values.Set("number", 0.5f);
  values.Set("count", 3);
  values.Set("on", 1);
  values.Set("pair", Vec4{1, 2, 3, 4});
  values.Set("matrix", glm::translate(Mat4(1), {7, 0, 0}));
  // Two entries for an array of three: the last one must read as zero.
  values.Set("list", std::vector<Vec4>{{0, 4, 0, 0}, {5, 0, 0, 0}});
  // A float array takes the x of each vector, so numbers[1] is 5. The third entry is beyond the
  // array's two and must do no harm.
  values.Set("numbers", std::vector<Vec4>{{0, 4, 0, 0}, {5, 0, 0, 0}, {6, 0, 0, 0}});
  values.Set("flatPicture", Handle<Texture>(picture));
  values.Set("volume", Handle<Texture>(volume));
  s.AddBackdrop(*s.materials.back());
  EXPECT_COLOR(s.Shown(), 255, 255, 255);
}

TEST(Shaders, OneThatCannotBeBuiltIsLoggedOnceAndLeftOut) {
  Stage s;
  LogCapture log;
  const Shader& broken = s.AddShader("broken", "void main() { outColor = nonsense; }");
  // GLSL accepts a mat3, yet the shader must count as unsupported. The uniform is used in the
  // output so that the compiler can't drop it.
  const Shader& unfillable =
      s.AddShader("unfillable", "uniform mat3 m; void main() { outColor = vec4(m[0], 1); }");
  EXPECT_FALSE(broken.supported);
  EXPECT_FALSE(unfillable.supported);
  s.graphics.ambient.equator = {1, 1, 1};
  s.AddBackdrop(s.MaterialOf("Engine/Lit"));
  // This quad stands in front of the white one, so it would hide it if it were drawn with anything
  // at all.
  s.Add(*s.quad, s.MaterialOf("broken"), {0, 0, 5}, Vec3(20));
  EXPECT_COLOR(s.Shown(), 255, 255, 255);
  // The second frame gives a repeated message the chance to appear, which the count below would
  // notice.
  EXPECT_COLOR(s.Shown(), 255, 255, 255);
  EXPECT_EQ(log.Count("SHADER_UNSUPPORTED name=\"broken\""), 1);
}

TEST(Shaders, TheRicherOneIsDrawnWhereItMayAndCan) {
  Stage s;
  Shader& terrain = s.AddShader("terrain", "void main() { outColor = vec4(1, 0, 0, 1); }");
  Shader& richer = s.AddShader("richer", "void main() { outColor = vec4(0, 1, 0, 1); }");
  // The blend factor comes from a property of the material, which isn't set at first.
  richer.passes[0].target = PropertyId("_DstBlend");
  richer.detail = 300;
  terrain.richer = richer;
  // The richer shader asks for 300, above the 200 allowed here, so terrain draws itself in red
  // until the limit is raised.
  terrain.mostDetail = 200;
  Material& material = s.MaterialOf("terrain");
  s.camera.background = {0, 0, 1, 1};
  s.AddBackdrop(material);
  EXPECT_COLOR(s.Shown(), 255, 0, 0);
  terrain.mostDetail = 300;
  EXPECT_COLOR(s.Shown(), 0, 255, 0);
  // Now the green is added to the blue background. This shows that the richer shader reads the
  // properties of the material it stands in for.
  material.properties.Set("_DstBlend", static_cast<int>(Blend::One));
  EXPECT_COLOR(s.Shown(), 0, 255, 255);
  richer.supported = false;
  EXPECT_COLOR(s.Shown(), 255, 0, 0);
}
