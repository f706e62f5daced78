#pragma once
#include "companions/asset_library/figure_file.h"
#include "engine/device/image.h"
#include "engine/scene/scene.h"
#include "models/model_kit.h"
#include "models/original_model.h"
#include "tests/support/content.h"

// A box of a man: 2 m high and 1 m wide, with a sign on his breast and a red sword in his right hand.

inline constexpr int signSide = 64;  // pixels

// The letter "L" in black on white, then the side's green and the sword's red.
inline std::string SignPicture() {
  Image picture{signSide, signSide, std::vector<Color32>(signSide * signSide)};
  for (int y = 0; y < signSide; ++y)
    for (int x = 0; x < signSide; ++x) {
      const bool letter = (x >= 8 && x < 24) || (y >= 40 && y < 56 && x >= 8 && x < 56);
      picture.pixels[size_t(y * signSide + x)] = letter ? Color32{0, 0, 0} : Color32{255, 255, 255};
    }
  return WritePng(picture);
}

inline std::string PlainPicture(Color32 color) { return WritePng({4, 4, std::vector<Color32>(16, color)}); }

// As one sees it from the side that `normal` points to: `right` and `up` span it.
inline FigurePart Wall(Vec3 center, Vec3 right, Vec3 up, const std::string& texture, uint16_t bone = 0) {
  FigurePart part{.indices = {0, 1, 2, 0, 2, 3}, .ranges = {{0, 6, texture}}};
  const Vec3 normal = Normalized(glm::cross(up, right));
  for (Vec2 corner : {Vec2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
    const Vec3 at = center + right * (corner.x - 0.5f) + up * (corner.y - 0.5f);
    part.vertices.push_back({at, normal, {corner.x, 1 - corner.y}, {bone}});
  }
  return part;
}

inline Figure Man() {
  return {.bones = {{"hip", -1, {0, 1, 0}}, {"equip_right_hand", 0, {0.75f, 0, 0}}, {"saddle", 0, {0, 1, 0}}},
          .parts = {Wall({0, 1, 0.25f}, {-1, 0, 0}, {0, 2, 0}, "sign.png"),
                    Wall({0.5f, 1, 0}, {0, 0, 0.5f}, {0, 2, 0}, "side.png"),
                    Wall({-0.5f, 1, 0}, {0, 0, -0.5f}, {0, 2, 0}, "side.png")}};
}

inline Figure Sword() {
  return {.bones = {{"grip"}}, .parts = {Wall({0, 0.5f, 0.25f}, {-0.2f, 0, 0}, {0, 1, 0}, "sword.png")}};
}

// Lifts the hip evenly, by 1 m each second.
inline Figure Lift(float seconds) {
  return {.seconds = seconds, .tracks = {{"hip", {{0, {0, 1, 0}}, {seconds, {0, 1 + seconds, 0}}}}}};
}

// Models of him, each on a node of its own.
struct Figures : Content {
  explicit Figures(bool draw = false) : Content(draw) {
    Write("man/model.gr2", WriteFigure(Man()));
    Write("sword.gr2", WriteFigure(Sword()));
    Write("sign.png", SignPicture());
    Write("side.png", PlainPicture({0, 255, 0}));
    Write("sword.png", PlainPicture({255, 0, 0}));
    for (auto [name, seconds] : {std::pair{"wait", 1.0f},
                                 {"run", 0.8f},
                                 {"attack", 0.5f},
                                 {"hit", 0.4f},
                                 {"fly", 0.3f},
                                 {"rise", 0.6f},
                                 {"dead", 2.0f}})
      Write("man/" + std::string(name) + ".gr2", WriteFigure(Lift(seconds)));
    Open();
  }

  ~Figures() {  // the kit is theirs
    for (const auto& man : men)
      if (man) man->Destroy();
    engine.Frame();
  }

  QzMorvOriginalModel& Add(const ModelLook& look = {.basePath = "man/"}) {
    Node& node = engine.scene.AddNode("man");
    men.push_back(node);
    node.SetLocalScale({-1, 1, 1});
    auto& model = node.Add<QzMorvOriginalModel>(kit);
    model.Load(look);
    return model;
  }
  void Seconds(double seconds) {
    for (double end = engine.clock.Now() + seconds; engine.clock.Now() < end - 0.001;) engine.Frame();
  }

  ModelKit kit{assets};
  std::vector<Handle<Node>> men;
};
