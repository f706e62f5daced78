/*
 * Builds a small scene from the engine's shapes, painted textures and a few shaders, and offers
 * its pixels to a test. The constructor fills the scene; Run then moves the orb through the frames
 * that its trail needs and draws both cameras in the last; PixelAt reads the screen after that.
 * The main camera sees all but the studio layer, while the second sees only that layer and draws
 * into the portrait. Textures come from pixel coordinates and a fixed hash, so they are the same
 * on every run.
 */
#pragma once
#include <array>
#include <cmath>
#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/engine.h"
#include "engine/render/command_buffer.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/render/shader_stages.h"
#include "engine/scene/scene.h"

// A village square at noon, seen through a mirrored camera: something of everything that the engine draws.

inline constexpr IVec2 screenSize{960, 540};
inline constexpr int studioLayer = 21;
// Fog and the bottom of the sky share the haze, so distant ground fades into the horizon.
inline constexpr Color skyBlue{0.36f, 0.56f, 0.82f}, haze{0.82f, 0.84f, 0.84f};
inline constexpr Color stone{0.72f, 0.69f, 0.64f}, wood{0.55f, 0.37f, 0.22f}, leaves{0.36f, 0.52f, 0.22f};

// Haze at and below the horizon turns into full blue at towards.y = 0.5, 30 degrees up.
// _SunDirection has to point to the sun, since the glow grows with the dot product.
inline constexpr char skyFragment[] = R"(
in vec3 position;
uniform vec4 _Haze, _Blue;
uniform vec4 _SunDirection;
void main() {
  vec3 towards = normalize(position - eye);
  vec3 color = mix(ToLinear(_Haze.rgb), ToLinear(_Blue.rgb), smoothstep(0.0, 0.5, towards.y));
  float glow = max(dot(towards, _SunDirection.xyz), 0.0);
  outColor = vec4(color + vec3(1.0, 0.75, 0.45) * 0.3 * pow(glow, 8.0), 1);
}
)";

// Shows what lies below, bent by the waves, and the more of the sky the flatter one looks.
inline constexpr char waterFragment[] = R"(
in vec3 position;
uniform sampler2D _Below;
uniform vec4 _Blue;
void main() {
  vec2 wave = vec2(sin(position.x * 9.0 + position.z * 3.0), cos(position.z * 11.0 - position.x * 2.0));
  vec3 normal = normalize(vec3(wave.x * 0.05, 1, wave.y * 0.05));
  vec3 below = texture(_Below, gl_FragCoord.xy * targetSize.zw + wave * 0.006).rgb;
  vec3 towards = normalize(eye - position);
  float mirror = 0.05 + 0.95 * pow(1.0 - max(dot(towards, normal), 0.0), 4.0);
  vec3 glint = lightColors[0].rgb * pow(max(dot(normal, normalize(towards + lightDirections[0].xyz)), 0.0), 300.0);
  outColor = vec4(mix(below * vec3(0.35, 0.7, 0.75), ToLinear(_Blue.rgb), mirror) + glint, 1);
}
)";

// What stands on the sign, and the margin around it.
inline constexpr std::array signRows = {
    "#...#..###..#.....#...#..###..#...#..###..####.", "#...#.#...#.#.....#...#.#...#.##..#.#...#.#...#",
    "#...#.#...#.#.....#...#.#...#.#.#.#.#...#.#...#", "#####.#####.#.....#...#.#####.#.#.#.#...#.####.",
    "#...#.#...#.#.....#...#.#...#.#..##.#...#.#.#..", "#...#.#...#.#......#.#..#...#.#...#.#...#.#..#.",
    "#...#.#...#.#####...#...#...#.#...#..###..#...#",
};
// 47 columns and 7 rows of letters, plus a margin of 2 on either side.
inline constexpr int signWidth = 51, signHeight = 11, signMargin = 2;

inline bool IsLetter(int x, int y) {  // from the sign's bottom left
  // Rows are stored from the top but y counts from the bottom: y = 8 gives 10 - 8 - 2 = 0, the top
  // row. The range checks come first, so the margin and places beyond it return false without
  // reading the array.
  const int row = signHeight - 1 - y - signMargin, column = x - signMargin;
  return row >= 0 && row < 7 && column >= 0 && column < 47 && signRows[size_t(row)][column] == '#';
}

// Scrambles a pair of numbers into a value from 0 to 1, the same for the same pair each time. The
// mixing relies on unsigned arithmetic, which wraps on overflow.
inline float Noise(int x, int y) {
  uint32_t h = uint32_t(x) * 0x9E3779B9u ^ uint32_t(y) * 0x85EBCA6Bu;
  h = (h ^ h >> 15) * 0x2C1B3C6Du;
  return float(h >> 8 & 0xffff) / 65535;
}

inline Color Times(const Color& color, float light) { return color * Color{light, light, light}; }

// Shows its camera's picture left to right.
struct MirroredView : Component {
  Camera& camera;
  explicit MirroredView(Camera& camera) : camera(camera) {}
  void BeforeCull(Camera& drawn) override {
    if (&drawn != &camera) return;
    // Without the reset, View would start from the last frame's mirrored matrix, and the second
    // flip would undo the first.
    camera.viewOverride.reset();
    camera.viewOverride = glm::scale(Mat4(1), {-1, 1, 1}) * camera.View();
  }
  // Mirroring reverses the winding of the triangles, so front and back faces trade places, for
  // this camera only.
  void BeforeRender(Camera& drawn) override { GetEngine().graphics.invertFaces = &drawn == &camera; }
  void AfterRender(Camera&) override { GetEngine().graphics.invertFaces = false; }
};

// Members are built in the order they are declared and destroyed in reverse: the engine comes
// first because the camera needs its scene, and the meshes, textures and materials are gone before
// it. All are ready when the constructor's body runs.
class Village {
 public:
  Engine engine{{.size = screenSize, .time = Clock::Mode::Steady}};
  Camera& camera = engine.scene.AddNode("eye").Add<Camera>();
  RenderTexture portrait{150, 190, {.depthBits = 16, .samples = 4}, "portrait"};
  static constexpr Vec3 hero{-0.9f, 0, -1.6f};
  Node* sign = nullptr;
  DirectionalLight* sun = nullptr;

  Village() {
    SetWeather();
    AddCamera();
    AddGround();
    AddGate();
    AddPond();
    for (Vec3 place : {Vec3{-6.4f, 0, 5.5f}, {6.8f, 0, 6.5f}, {-9.5f, 0, 11}, {10, 0, 13}, {3, 0, 17}})
      AddTree(place);
    // x, y and z place the crate and w is its turn in degrees; the third is centred at 1.5 and so
    // rests on the other two.
    for (Vec4 crate : {Vec4{-4.6f, 0.5f, 1.2f, 12}, {-3.5f, 0.5f, 1.9f, -8}, {-4.2f, 1.5f, 1.5f, 31}})
      Add(*cube, Surface(wood, planks.get()), Vec3(crate)).SetRotation(Euler(0, crate.w, 0));
    AddHero(hero, 0);
    AddRing(hero + Vec3{0, 0.04f, 0});
    AddStudio();
    orb = &AddOrb();
  }

  // The orb flies for a while; only the last frame is drawn.
  void Run() {
    constexpr int frames = 16;
    for (int i = 0; i < frames; ++i) {
      // Grows to 3 radians, nearly half a circle, while the orb climbs from 1.3 to 2.05.
      const float angle = float(i) * 0.2f;
      orb->SetPosition(hero + Vec3{1.2f * std::cos(angle), 1.3f + 0.05f * float(i), 1.2f * std::sin(angle)});
      // Frames without a camera still let the trail collect its points.
      for (Camera* eye : {&camera, preview}) eye->SetEnabled(i == frames - 1);
      engine.Frame();
    }
  }

  Color32 PixelAt(Vec3 point) {
    // The screen is read once and kept, so call this only after Run; frames drawn later would not
    // show. The point must lie on the screen: (412.7, 88.2) becomes index 88 * 960 + 412 = 84892.
    if (pixels.empty()) pixels = engine.graphics.ReadScreen();
    const IVec2 at(camera.WorldToScreen(point));
    return pixels.at(size_t(at.y * screenSize.x + at.x));
  }

 private:
  void SetWeather() {
    Graphics& graphics = engine.graphics;
    graphics.quality = {.shadowResolution = 2048,
                        .shadowCascades = 2,
                        .shadowDistance = 45,
                        .samples = 4,
                        .mostAnisotropy = 8};
    graphics.ambient = {{0.50f, 0.57f, 0.68f}, {0.45f, 0.46f, 0.47f}, {0.30f, 0.27f, 0.23f}};
    graphics.fog = {.on = true, .color = haze, .start = 12, .end = 120};
    sun = &engine.scene.AddNode("sun").Add<DirectionalLight>();
    sun->GetNode().SetRotation(Euler(42, 38, 0));
    sun->color = {1, 0.93f, 0.80f};
    sun->intensity = 1.25f;
    sun->shadows = ShadowMode::All;
    sun->layers = ~(1u << studioLayer);
    Material& sky = MaterialOf("Picture/Sky", skyFragment, geometryQueue);
    sky.properties.Set("_Haze", haze);
    sky.properties.Set("_Blue", skyBlue);
    // Forward runs with the light, away from the sun; the shader needs the way back to it.
    sky.properties.Set("_SunDirection", Vec4(-sun->GetNode().Forward(), 0));
    graphics.sky = sky;
  }

  void AddCamera() {
    Node& eye = camera.GetNode();
    eye.SetPosition({0.4f, 2.9f, -8.6f});
    eye.LookAt({0, 1.75f, 2});
    camera.fieldOfView = 48;
    camera.layers = ~(1u << studioLayer);
    eye.Add<MirroredView>(camera);
  }

  Material& MaterialOf(const char* name, const char* fragment, int queue) {
    auto shader = std::make_unique<Shader>();
    shader->name = name;
    shader->queue = queue;
    shader->passes = {{.vertex = surfaceVertex, .fragment = fragment}};
    return Keep(std::make_unique<Material>(engine.graphics.shaders.Add(std::move(shader))));
  }
  // Each material has its own allocation, so references handed out earlier stay valid when the
  // vector grows.
  Material& Keep(std::unique_ptr<Material> material) { return *materials.emplace_back(std::move(material)); }

  Material& Surface(const Color& color, Texture* texture = nullptr, const char* shader = "Engine/Lit") {
    Material& material = Keep(std::make_unique<Material>(engine.graphics.shaders.Find(shader)));
    material.properties.Set("_Color", color);
    if (texture) material.properties.Set("_MainTex", Handle<Texture>(texture));
    return material;
  }

  Node& Add(Mesh& mesh, Material& material, Vec3 position, Vec3 scale = Vec3(1), int layer = 0) {
    Node& node = engine.scene.AddNode(mesh.name);
    node.SetPosition(position);
    node.SetLocalScale(scale);
    node.SetLayer(layer);
    MeshRenderer& renderer = node.Add<MeshRenderer>();
    renderer.mesh = mesh;
    renderer.materials = {material};
    return node;
  }

  // Calls shade once for each pixel, row by row: in a texture 64 wide, i = 130 is x = 2, y = 2.
  // LetterAt takes row 0 as the bottom one.
  template <class Shade>
  static std::unique_ptr<Texture> Paint(int width, int height, const TextureOptions& options, Shade shade) {
    auto texture = std::make_unique<Texture>(width, height, options);
    for (int i = 0; Color32 & pixel : texture->Write()) {
      pixel = ToColor32(shade(i % width, i / width));
      ++i;
    }
    return texture;
  }

  // Stones of different sizes in rows that are shifted against each other.
  static Color PavingAt(int x, int y) {
    // Odd rows are shifted by 11 pixels. The remainder by 126, six stones of 21, lets a stone cut
    // by the right edge go on at the left: in row 1, x = 120 gives 131 % 126 = 5 and x = 0 gives
    // 11, both in column 0.
    const int row = y / 16, across = (x + row % 2 * 11) % 126, column = across / 21;
    const bool gap = y % 16 == 0 || across % 21 == 0;
    const float light = gap ? 0.62f : 0.9f + 0.14f * Noise(column, row) + 0.06f * Noise(x, y);
    return Times({0.66f, 0.63f, 0.56f}, light);
  }
  static Color PlankAt(int x, int y) {
    const float grain = 0.85f + 0.15f * Noise(x / 9, y) + 0.1f * Noise(0, y / 8);
    return Times({}, y % 16 == 0 ? 0.5f : grain);
  }
  static Color LetterAt(int x, int y) {
    const bool edge = x == 0 || y == 0 || x == signWidth - 1 || y == signHeight - 1;
    return IsLetter(x, y) ? Color{1, 0.86f, 0.5f}
           : edge         ? Color{0.62f, 0.45f, 0.2f}
                          : Color{0.16f, 0.1f, 0.08f};
  }
  static Color GlowAt(int x, int y) {
    // Distance from the middle, 0 to almost 1 on each axis. The larger one counts, so the glow is
    // square; at 0.5 its alpha is 0.5 ^ 0.7 * 0.8, about 0.49.
    const Vec2 from = glm::abs((Vec2(x, y) + 0.5f) / 32.0f - 1.0f);
    return {1, 1, 1, std::pow(std::max(0.0f, 1 - std::max(from.x, from.y)), 0.7f) * 0.8f};
  }

  void AddGround() {
    // ground is a quad of its own, so that stretching its uvs leaves the sign and the portal
    // alone. 130 units hold 26 repeats, one for every 5 units.
    for (Vec2& uv : ground->uvs) uv *= 26.0f;
    Add(*ground, Surface({}, paving.get()), Vec3(0), {130, 130, 1}).SetRotation(Euler(90, 0, 0));
    // x and y are the place on the ground, z the width and w the height: the first hill is centred
    // 1 below the ground and rises to -1 + 15 / 2 = 6.5.
    for (Vec4 hill : {Vec4{-34, 50, 46, 15}, {12, 62, 60, 17}, {46, 44, 40, 11}})
      Add(*sphere, Surface(Times(leaves, 0.9f)), {hill.x, -1, hill.y}, {hill.z, hill.w, 24});
  }

  void AddGate() {
    Material& pillar = Surface(stone);
    // The cylinder is 2 high before scaling, so a scale of 2 reaches from the ground to 4. The
    // upper plate ends at 4.1, where the beam begins.
    for (const float x : {-2.7f, 2.7f}) {
      Add(*cylinder, pillar, {x, 2, 4}, {0.6f, 2, 0.6f});
      for (const float y : {0.15f, 3.95f}) Add(*cube, pillar, {x, y, 4}, {0.95f, 0.3f, 0.95f});
    }
    Add(*cube, Surface(wood, planks.get()), {0, 4.3f, 4}, {7, 0.4f, 0.6f});
    // Mirrored, so that it reads well in the mirrored picture.
    sign = &Add(*quad, Surface({}, lettering.get()), {0, 3.64f, 3.8f},
                {-4.3f, 4.3f * signHeight / signWidth, 1});
    Material& portal = Surface({0.45f, 0.75f, 1, 0.85f}, glow.get(), "Sprites/Default");
    Add(*quad, portal, {0, 1.55f, 4}, {5.2f, 3.6f, 1}).Find<MeshRenderer>()->castsShadows = false;
  }

  void AddPond() {
    const Vec3 middle{3.3f, 0, -0.6f};
    Material& rim = Surface(Times(stone, 0.9f));
    for (int i = 0; i < 20; ++i) {
      const float angle = float(i) / 20 * glm::two_pi<float>();
      // The turn lays each stone's long side along the circle: at angle 0 it stands at x = 1.75
      // and turns 90 degrees, so its width runs along z.
      Add(*cube, rim, middle + Vec3{std::cos(angle), 0.08f, std::sin(angle)} * Vec3(1.75f, 1, 1.75f),
          {0.5f, 0.42f, 0.36f})
          .SetRotation(Euler(0, 90 - glm::degrees(angle), 0));
    }
    Add(*cylinder, Surface({0.35f, 0.42f, 0.38f}), middle, {3.4f, 0.02f, 3.4f});
    for (int i = 0; i < 9; ++i)
      Add(*sphere, Surface(i % 3 ? Times(stone, 0.8f) : Color{0.95f, 0.45f, 0.15f}),
          middle + Vec3{Noise(i, 1) - 0.5f, 0.02f, Noise(i, 2) - 0.5f} * Vec3(2.2f, 1, 2.2f),
          {0.34f, 0.1f, 0.2f});
    Material& water = MaterialOf("Picture/Water", waterFragment, transparentQueue);
    water.properties.Set("_Blue", skyBlue);
    Add(*cylinder, water, middle + Vec3{0, 0.18f, 0}, {3.3f, 0.001f, 3.3f});
    // Copies the picture at half size before the transparent things are drawn, so _Below shows the
    // pond without its water. The texture has to be there before the copy, and only the main
    // camera gets these commands.
    seeBelow.GetTemporary("_Below", screenSize.x / 2, screenSize.y / 2, {});
    seeBelow.CopyActiveTargetTo("_Below");
    camera.AddCommands(CameraEvent::BeforeForwardAlpha, seeBelow);
  }

  void AddTree(Vec3 place) {
    Add(*cylinder, Surface(Times(wood, 0.8f)), place + Vec3{0, 1, 0}, {0.45f, 1.1f, 0.45f});
    for (int i = 0; i < 5; ++i) {
      // Steps of 2.4 radians, about 137 degrees, spread the crowns around the trunk; each is
      // higher, smaller and lighter than the one before.
      const Vec3 offset{std::cos(float(i) * 2.4f) * 0.75f, 2.5f + float(i) * 0.35f,
                        std::sin(float(i) * 2.4f) * 0.75f};
      Add(*sphere, Surface(Times(leaves, 0.85f + 0.1f * float(i))), place + offset,
          Vec3(2.3f - float(i) * 0.25f));
    }
  }

  // place is where the feet stand and the parts are set relative to it, so the square and the
  // studio get the same figure. It faces -z, the side on which both cameras stand.
  void AddHero(Vec3 place, int layer) {
    const auto add = [&](Mesh& mesh, const Color& color, Vec3 at, Vec3 scale) -> Node& {
      return Add(mesh, Surface(color), place + at, scale, layer);
    };
    constexpr Color red{0.72f, 0.16f, 0.14f}, skin{0.93f, 0.74f, 0.60f}, steel{0.70f, 0.74f, 0.80f},
        dark{0.20f, 0.17f, 0.18f};
    for (const float x : {-0.14f, 0.14f}) add(*cylinder, dark, {x, 0.3f, 0}, {0.2f, 0.3f, 0.2f});
    add(*sphere, red, {0, 0.85f, 0}, {0.62f, 0.9f, 0.5f});
    add(*cylinder, steel, {0, 0.68f, 0}, {0.6f, 0.05f, 0.5f});
    for (const float x : {-0.36f, 0.36f}) add(*sphere, steel, {x, 1.08f, 0}, {0.28f, 0.24f, 0.3f});
    add(*sphere, skin, {0, 1.48f, 0}, Vec3(0.42f));
    add(*sphere, dark, {0, 1.56f, 0.04f}, {0.46f, 0.36f, 0.44f});
    for (const float x : {-0.08f, 0.08f}) add(*sphere, dark, {x, 1.46f, -0.195f}, Vec3(0.05f));
    add(*cube, steel, {0.5f, 0.95f, -0.12f}, {0.06f, 1.2f, 0.03f}).SetRotation(Euler(-12, 0, -8));
  }

  void AddRing(Vec3 middle) {
    LineRenderer& ring = engine.scene.AddNode("ring").Add<LineRenderer>();
    // The last point stops one step short of the full circle, as closed joins it to the first.
    for (int i = 0; i < 48; ++i) {
      const float angle = float(i) / 48 * glm::two_pi<float>();
      ring.points.push_back(middle + Vec3{std::cos(angle), 0, std::sin(angle)} * 0.75f);
    }
    ring.closed = true;
    ring.startWidth = ring.endWidth = 0.07f;
    ring.startColor = ring.endColor = {1, 0.82f, 0.25f};
    ring.materials = {Surface({}, nullptr, "Sprites/Default")};
    ring.castsShadows = false;
  }

  Node& AddOrb() {
    Node& node = Add(*sphere, Surface({0.8f, 1, 1}, nullptr, "Sprites/Default"), Vec3(0), Vec3(0.16f));
    TrailRenderer& trail = node.Add<TrailRenderer>();
    trail.time = 0.6f;
    trail.startWidth = 0.16f;
    // The orb moves about 0.24 in each frame of Run, well over this, so each frame can lay a
    // point.
    trail.shortestStep = 0.02f;
    trail.startColor = {0.65f, 0.95f, 1, 0.9f};
    trail.endColor = {0.2f, 0.4f, 1, 0};
    trail.materials = {Surface({}, nullptr, "Sprites/Default")};
    trail.castsShadows = false;
    return node;
  }

  // The same hero far away, on a layer with lights of its own, for the interface.
  void AddStudio() {
    const Vec3 place{100, -1000, 0};
    AddHero(place, studioLayer);
    // The stronger warm light falls on the hero's front, the weaker cool one comes from behind.
    // Naming the tuple in the first entry lets the second be plain braces.
    for (const auto& [turn, color, intensity] : {std::tuple{Euler(30, -32, 0), Color{1, 0.91f, 0.78f}, 1.15f},
                                                 {Euler(12, 150, 0), Color{0.66f, 0.8f, 1}, 0.7f}}) {
      DirectionalLight& light = engine.scene.AddNode("studio light").Add<DirectionalLight>();
      light.GetNode().SetRotation(turn);
      light.color = color;
      light.intensity = intensity;
      light.layers = 1u << studioLayer;
    }
    preview = &engine.scene.AddNode("preview").Add<Camera>();
    preview->GetNode().SetPosition(place + Vec3{0.8f, 1.35f, -3.3f});
    preview->GetNode().LookAt(place + Vec3{0, 1.0f, 0});
    // Clearing to alpha 0 leaves the portrait transparent around the hero, so what lies behind it
    // in the interface shows.
    preview->clear = ClearMode::Color;
    preview->background = {0, 0, 0, 0};
    preview->fieldOfView = 30;
    preview->layers = 1u << studioLayer;
    preview->target = portrait;
  }

  static constexpr TextureOptions fine{.mipmaps = true, .filter = Filter::Trilinear};
  std::unique_ptr<Mesh> cube = CubeMesh(), sphere = SphereMesh(), cylinder = CylinderMesh(),
                        quad = QuadMesh(), ground = QuadMesh();
  std::vector<std::unique_ptr<Material>> materials;
  // Point filtering keeps each texel of the lettering one flat colour, so that a probe at its
  // centre finds either letter or background.
  std::unique_ptr<Texture> paving = Paint(126, 128, fine, PavingAt), planks = Paint(64, 64, fine, PlankAt),
                           lettering = Paint(signWidth, signHeight,
                                             {.wrap = Wrap::Clamp, .filter = Filter::Point}, LetterAt),
                           glow = Paint(64, 64, {.wrap = Wrap::Clamp}, GlowAt);
  CommandBuffer seeBelow{"see below the water"};
  Node* orb = nullptr;
  Camera* preview = nullptr;
  std::vector<Color32> pixels;
};
