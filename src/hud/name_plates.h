#pragma once
#include <array>
#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/render/texture.h"
#include "hud/name_plate.h"

class QzMorvGame;
struct Actor;

// Names over heads: of players, the target, villagers, monsters and stones. They never cover each other, and
// the near ones go before the far ones.
class NamePlates {
 public:
  explicit NamePlates(QzMorvGame& game) : game(game) {}

  void WorldNamesGUI(std::span<const Rect> hud);  // they keep off its elements, and off banners
  void Forget();                                  // the world

 private:
  static constexpr float hidden = std::numeric_limits<float>::infinity();

  struct Named {
    int64_t id = 0;
    bool player = false, villager = false, hostile = false;
    bool always = false;  // wherever it stands, and however many there are: the own character and the target
    int priority = 0;
    float away = 0;  // m
    NamePlate plate;
    float lift = hidden;       // in the last picture
    double settled = -hidden;  // s; when nothing better than that was possible
    float above = 0;           // its head, when it last had a place
    float strength = 0;        // 0 to 1: names come and go softly
  };

  bool PutInOrder();  // true: it was time to, and hidden names may come back
  void Classify(Named& named, const Actor& actor) const;
  static bool Near(const Named& named);
  void Describe(Named& named, const Actor& actor);
  Texture* Flag(int language);
  std::optional<Vec2> Head(const Named& named) const;
  // Where its plate stands; none: it isn't shown.
  std::optional<Vec2> Place(Named& named, std::optional<Vec2> head, std::span<const Rect> hud);
  std::optional<float> Room(const Rect& rect, bool hostile, std::span<const Rect> hud, float least) const;

  QzMorvGame& game;
  std::unordered_map<int64_t, Named> actors;
  std::vector<Named*> nameOrder;
  // Target, own character, number of actors, and whether they are named in English.
  std::tuple<int64_t, int64_t, size_t, bool> sortedFor{};
  double drawn = 0;                  // s; the last picture
  double nextNameOrder = 0;          // s; until then the order stays, unless those change
  std::vector<Rect> nameplateRects;  // of this picture
  std::array<std::unique_ptr<Texture>, 2> flagTextures;
};
