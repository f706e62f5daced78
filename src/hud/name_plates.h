#pragma once
#include <array>
#include <memory>
#include <optional>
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

  void WorldNamesGUI(const std::vector<Rect>& captions);  // which they keep off
  void Forget();                                          // the world

 private:
  struct Named {
    int64_t id = 0;
    bool player = false, villager = false, hostile = false;
    bool always = false;  // wherever it stands, and however many there are: the own character and the target
    int priority = 0;
    float away = 0;  // m
    NamePlate plate;
  };

  void PutInOrder();
  void Classify(Named& named, const Actor& actor) const;
  static bool Near(const Named& named);
  void Describe(Named& named, const Actor& actor);
  Texture* Flag(int language);
  std::optional<Vec2> Head(const Named& named) const;

  QzMorvGame& game;
  std::unordered_map<int64_t, Named> actors;
  std::vector<Named*> nameOrder;
  // Target, own character, number of actors, and whether they are named in English.
  std::tuple<int64_t, int64_t, size_t, bool> sortedFor{};
  double nextNameOrder = 0;          // s; until then the order stays, unless those change
  std::vector<Rect> nameplateRects;  // of this picture
  std::array<std::unique_ptr<Texture>, 2> flagTextures;
};
