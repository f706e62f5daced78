#pragma once
#include <cstdint>
#include <optional>

class EquipmentCatalogue;
class QzMorvGame;
struct QzCubeRecipe;
struct QzCubeState;

// Equipment that was given for its successor. What came of it shows in the bags; numbers are as they were
// when it was asked for.
struct QzCubeReceipt278 {
  int64_t owner = 0, world = 0;
  int source = 0, target = 0;                  // items
  int64_t sourceBefore = 0, targetBefore = 0;  // that the player had
  int npc = 0, cubeRevision = 0, inventoryRevision = 0;
  double deadline = 0;  // s; nothing counts after it

  // How things stand now
  struct Now {
    int64_t player = 0, world = 0;
    int npc = 0, phase = 0, cubeRevision = 0, inventoryRevision = -1;
    int64_t source = 0, target = 0;
    double time = 0;  // s
  };
  enum class Outcome { Open, Upgraded, Over };
  Outcome Observe(const Now& now) const;
};

class CubeUpgrade {
 public:
  CubeUpgrade(QzMorvGame& game, EquipmentCatalogue& equipment) : game(game), equipment(equipment) {}

  // The player has asked for `amount` of these. Only one piece for its one successor is followed.
  void Capture(const QzCubeState& cube, const QzCubeRecipe& recipe, int64_t amount);
  std::optional<QzCubeReceipt278> Observe();  // with each document; once it has arrived
  void Forget() { pending.reset(); }

 private:
  int SourceOf(const QzCubeRecipe& recipe) const;  // 0: none, or several
  int64_t OwnedCount278(int item) const;

  QzMorvGame& game;
  EquipmentCatalogue& equipment;
  std::optional<QzCubeReceipt278> pending;
};
