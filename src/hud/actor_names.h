#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/gui/linear_color.h"

class QzMorvGame;
struct QzActorSnapshot;

// What monsters, stones and villagers are called in both languages, by race. The server knows one of them,
// and cuts long names short.
class QzPcMobNamesV149 {
 public:
  // Each line: language (1 Hungarian, 2 English), race and name. Other lines are passed over.
  explicit QzPcMobNamesV149(std::string_view text);

  // `wire`: as the server calls it; `fallback`: for races that aren't here. Empty: it has no name.
  std::string_view Resolve(int type, int race, std::string_view wire, std::string_view fallback,
                           bool english) const;

  static Color NameColor(int type, bool selected);
  static std::string Label(std::string_view name, bool player, int level);

 private:
  std::unordered_map<int, std::string> hu, en;
  std::unordered_map<int, std::vector<std::string>> aliases;  // all that the server may call them
};

struct Qz67DecorNamePolicy {
  static bool Hide(const QzActorSnapshot& actor);  // it only decorates the world
};

class ActorNames {
 public:
  explicit ActorNames(QzMorvGame& game) : game(game) {}

  std::string_view ActorName(const QzActorSnapshot& actor);  // never empty; doesn't last beyond the frame

 private:
  QzMorvGame& game;
  std::optional<QzPcMobNamesV149> pcMobNamesV149;  // from the first need on
};
