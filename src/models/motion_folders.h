#pragma once
#include <string>
#include <string_view>
#include <vector>

std::string DefaultBase(int race);  // folder of a player's class

// Where the clips of a player character lie, by what it holds and rides. Empty: it has none of that kind.
struct MotionFolders {
  std::string MotionRoot;        // while it rides: first choice for waiting and moving
  std::string weaponMotionRoot;  // with its weapon in hand
  std::string weaponAttackRoot;  // striking with it
  std::string riderRoot;         // on any mount

  static MotionFolders For(int race, int subtype, bool mounted);

  // Files of a clip to try, in order; `root` is the model's own folder.
  std::vector<std::string> Loops(const std::string& root, std::string_view name) const;
};

struct QzPcCombatPresentation {
  static bool ClipAllowed(std::string_view path);  // one that the documents about fights may name
  static std::string BowAttackClip(int race, int weaponSubtype, bool mounted);  // empty: no bow of its own
  static std::vector<std::string> AttackCandidates(const std::string& root, const std::string& weapon);
};
