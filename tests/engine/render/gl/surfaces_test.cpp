/*
 * Draws surfaces under known light and checks single pixels for colour encoding, face culling,
 * light layers, shadows, fog, sky and a mirrored view. Most tests use the backdrop 10 m away and
 * set the ambient light to black or white, so that the effect in question alone decides the
 * result. Light is added up and blended linearly and encoded at the end, which is why half the
 * light reads as 188 and not 128.
 */
#include <glm/gtc/matrix_transform.hpp>

#include "tests/engine/render/gl/stage.h"

TEST(Surfaces, ColoursArriveAsTheyWerePickedAndBlendLinearly) {
  Stage s;
  Texture texture(1, 1);
  texture.Write()[0] = {200, 100, 50, 255};
  Material& material = s.MaterialOf("Sprites/Default");
  material.properties.Set("_MainTex", Handle<Texture>(texture));
  s.AddBackdrop(material);
  // The texture's colour is decoded for the shader and encoded again for the screen, so the same
  // numbers must come out.
  EXPECT_COLOR(s.Shown(), 200, 100, 50);
  texture.Write()[0] = {255, 255, 255, 128};
  EXPECT_COLOR(s.Shown(), 188, 188, 188);  // half the light of white
}

TEST(Surfaces, OnlyTheVisibleSideIsDrawnAlsoWhenMirrored) {
  // In this table a quad is seen when it isn't turned away and inverted equals mirroredCamera. A
  // mirrored node is thus allowed for by the drawing itself, while whoever mirrors the camera has
  // to set invertFaces.
  struct {
    bool turnedAway, mirroredNode, mirroredCamera, inverted, seen;
  } const cases[] = {
      {false, false, false, false, true}, {true, false, false, false, false},
      {false, true, false, false, true},  {true, true, false, false, false},
      {false, false, true, true, true},   {true, false, true, true, false},
      {false, true, true, true, true},    {false, false, true, false, false},
  };
  Stage s;
  MeshRenderer& wall = s.AddBackdrop(s.MaterialOf("Engine/Lit"));
  s.graphics.ambient.equator = {1, 1, 1};
  for (const auto& c : cases) {
    // The side that a quad shows is decided by its triangles alone.
    wall.GetNode().SetRotation(Euler(0, c.turnedAway ? 180.0f : 0.0f, 0));
    wall.GetNode().SetLocalScale(Vec3(c.mirroredNode ? -20 : 20, 20, 20));
    // Must come before the new override, because View() would otherwise return the mirrored view
    // of the previous case and the mirroring would cancel out.
    s.camera.viewOverride.reset();
    if (c.mirroredCamera) s.camera.viewOverride = glm::scale(Mat4(1), {-1, 1, 1}) * s.camera.View();
    s.graphics.invertFaces = c.inverted;
    EXPECT_EQ(s.Shown().r > 0, c.seen) << c.turnedAway << c.mirroredNode << c.mirroredCamera << c.inverted;
  }
}

TEST(Surfaces, LightReachesItsLayersAlone) {
  Stage s;
  // With no ambient light, whatever shows comes from the two lights.
  s.graphics.ambient = {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
  MeshRenderer& wall = s.AddBackdrop(s.MaterialOf("Engine/Lit"));
  wall.GetNode().SetLayer(21);
  DirectionalLight& red = s.scene.AddNode("sun").Add<DirectionalLight>();
  red.color = {1, 0, 0};
  DirectionalLight& green = s.scene.AddNode("studio").Add<DirectionalLight>();
  green.color = {0, 1, 0};
  green.intensity = 0.5f;
  // Both lights shine straight at the wall. Green has an intensity of 0.5, which is encoded as
  // 188.
  EXPECT_COLOR(s.Shown(), 255, 188, 0);
  // Clears the bit of layer 21, the wall's own, and leaves the red light on for the others.
  red.layers = ~(1u << 21);
  EXPECT_COLOR(s.Shown(), 0, 188, 0);
  green.GetNode().SetRotation(Euler(0, 180, 0));  // from behind
  EXPECT_COLOR(s.Shown(), 0, 0, 0);
}

TEST(Surfaces, ShadowsFallWhereTheyAreWanted) {
  struct Case {
    const char* name;
    // Each case changes one thing in an otherwise equal scene. The generic lambdas name the
    // arguments they need and swallow the rest.
    std::function<void(Stage&, MeshRenderer& cube, MeshRenderer& wall, DirectionalLight&)> change;
    bool dark;
  };
  const Case cases[] = {
      {"one map", [](auto&...) {}, true},
      {"two maps", [](Stage& s, auto&...) { s.graphics.quality.shadowCascades = 2; }, true},
      {"hard", [](Stage& s, auto&...) { s.graphics.quality.shadows = ShadowMode::Hard; }, true},
      {"off", [](Stage& s, auto&...) { s.graphics.quality.shadows = ShadowMode::Off; }, false},
      {"too far", [](Stage& s, auto&...) { s.graphics.quality.shadowDistance = 8; }, false},
      {"receives none", [](Stage&, auto&, MeshRenderer& wall, auto&) { wall.receivesShadows = false; },
       false},
      {"throws none", [](Stage&, MeshRenderer& cube, auto&...) { cube.castsShadows = false; }, false},
  };
  for (const Case& c : cases) {
    Stage s;
    s.graphics.ambient = {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
    Material& material = s.MaterialOf("Engine/Lit");
    MeshRenderer& wall = s.AddBackdrop(material);
    // Above the picture; the light comes down at 45 degrees and throws its shadow into the middle.
    MeshRenderer& cube = s.Add(*s.cube, material, {0, 7, 3}, Vec3(2));
    DirectionalLight& sun = s.scene.AddNode("sun").Add<DirectionalLight>();
    sun.GetNode().SetRotation(Euler(45, 0, 0));
    sun.shadows = ShadowMode::All;
    c.change(s, cube, wall, sun);
    EXPECT_EQ(s.Shown().r < 10, c.dark) << c.name << " " << s.Middle();
    // Light at 45 degrees gives about 0.71 of its strength, which is encoded as roughly 219, hence
    // the bound of 200.
    EXPECT_GT(s.Pixel(2, 2).r, 200) << c.name;  // no specks beside it
  }
}

TEST(Surfaces, FogGrowsWithTheDistance) {
  Stage s;
  s.AddBackdrop(s.MaterialOf("Engine/Lit"));
  s.graphics.ambient = {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
  // The wall at 10 m is halfway between 5 and 15, so black turns into half white, encoded as 188.
  s.graphics.fog = {.on = true, .color = {1, 1, 1}, .start = 5, .end = 15};
  EXPECT_COLOR(s.Shown(), 188, 188, 188);
  s.graphics.fog.on = false;
  EXPECT_COLOR(s.Shown(), 0, 0, 0);
}

TEST(Surfaces, SkyStandsBehindEverything) {
  Stage s;
  // Red is on only near the z axis, so the middle and the corner differ if the shader gets a
  // proper direction for each pixel.
  s.AddShader("sky", R"(
    in vec3 position;
    void main() { outColor = vec4(normalize(position - eye).z > 0.99 ? 1.0 : 0.0, 0, 1, 1); })");
  s.camera.clear = ClearMode::Sky;
  s.camera.farthest = 20;
  s.camera.sky = s.MaterialOf("sky");
  s.camera.orthographic = false;
  EXPECT_COLOR(s.Shown(), 255, 0, 255);
  EXPECT_COLOR(s.Pixel(0, 0), 0, 0, 255);
  s.graphics.ambient.equator = {1, 1, 1};
  // Just short of the farthest distance of 20, and still the sky must not cover it.
  s.AddBackdrop(s.MaterialOf("Engine/Lit")).GetNode().SetPosition({0, 0, 19.9f});
  EXPECT_COLOR(s.Shown(), 255, 255, 255);
}

// The world upside down, without what lies below the water.
TEST(Surfaces, AWaterMirrorShowsWhatIsAboveIt) {
  Stage s;
  s.camera.GetNode().SetPosition({0, 2, 0});
  s.camera.orthographic = false;
  s.graphics.ambient = {{1, 1, 1}, {1, 1, 1}, {1, 1, 1}};
  Material &red = s.MaterialOf("Engine/Lit"), &green = s.MaterialOf("Engine/Lit");
  red.properties.Set("_Color", Color{1, 0, 0});
  green.properties.Set("_Color", Color{0, 1, 0});
  s.Add(*s.cube, red, {0, 1.5f, 10}, Vec3(2));
  s.Add(*s.cube, green, {0, -1.5f, 10}, Vec3(2));
  // Both cubes are 2 m deep and centred at z = 10, so their front faces, which are what the camera
  // sees, lie at z = 9.
  const auto above = [&] { return s.PixelAt({0, 1.5f, 9}); };
  const auto below = [&] { return s.PixelAt({0, -1.5f, 9}); };
  const Mat4 view = s.camera.View();
  s.engine.Frame();
  EXPECT_COLOR(above(), 255, 0, 0);
  EXPECT_COLOR(below(), 0, 255, 0);

  // Flips the world about y = 0 before the view is applied: the red cube from 1.5 appears at -1.5,
  // and the green one would appear at 1.5 if the water plane didn't cut it off.
  const Mat4 mirrored = view * glm::scale(Mat4(1), {1, -1, 1});
  const Vec3 normal = TransformDirection(mirrored, {0, 1, 0});
  // The plane is expressed in the mirrored view's space, with its normal towards the side that is
  // kept, and lies 3 cm above the water.
  const Plane water{normal, -glm::dot(normal, TransformPoint(mirrored, {0, 0.03f, 0}))};
  s.camera.viewOverride = mirrored;
  s.camera.projectionOverride = s.camera.ObliqueProjection(water);
  // Mirroring reverses the winding of the triangles, so without this the wrong sides would be
  // culled.
  s.graphics.invertFaces = true;
  s.engine.Frame();
  // The places of the cubes are looked up with the plain view. No new frame is drawn, so the
  // pixels are still those of the mirrored one.
  s.camera.viewOverride.reset();
  s.camera.projectionOverride.reset();
  EXPECT_COLOR(above(), 0, 0, 0);
  EXPECT_COLOR(below(), 255, 0, 0);
}
