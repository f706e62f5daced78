#pragma once
#include <set>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "session/world_document.h"

class PracticeInventory;
class PracticeSession;
class PracticeWorld;
struct PracticeBeing;
struct QzSkills;

// The player's blows. They follow each other as long as the client asks for more, and the client tells whom
// the blade touches.
class PracticeMelee {
 public:
  PracticeMelee(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory);
  void Describe(QzSkills& skills) const;
  const std::vector<QzPendingPush>& Pushes() const { return pushes; }

 private:
  using Arguments = std::span<const int32_t>;

  bool Strike(int64_t target);
  bool Touch(int serial, int group, int64_t victim);
  bool MoveAlong(int serial, Vec2 place);
  bool Yield(int serial);
  void AskToPush(const PracticeBeing& being);
  bool Push(int64_t victim, Vec2 place);
  void Shoot(const PracticeBeing& target);
  float Reach() const;  // cm
  bool Lasts() const;   // the player does nothing else since
  double Age() const;

  PracticeSession& server;
  PracticeWorld& world;
  PracticeInventory& inventory;
  int serial = 0;  // of the newest blow
  int step = 0;    // of the combo that it belongs to
  std::string clip;
  double began = -100;
  int action = 0;                             // of the player
  std::set<std::pair<int, int64_t>> touched;  // groups of its contacts, and whom they met
  std::vector<QzPendingPush> pushes;          // the client will tell where they end
};
