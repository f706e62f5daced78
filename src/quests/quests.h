#pragma once
#include <cstdint>
#include <memory>
#include <string_view>

#include "game/room.h"

class DragonNursery;
class Journals;
class PirateChronicle;
class YonahLessons;

// Tasks, journals and those who give them.
class Quests : public Room {
 public:
  explicit Quests(QzMorvGame& game);
  ~Quests() override;

  // Seals of dragons aren't used: they lead to the nursery, a panel of this name.
  static bool IsJournalDragonSeal(int64_t item);
  static constexpr std::string_view nursery = "Sárkánynevelde";

  void ReadDocuments() override;
  void ForgetWorld() override;
  void Rest() override;
  std::vector<PanelRow> Panels() override;

 private:
  const std::unique_ptr<Journals> journals;
  const std::unique_ptr<DragonNursery> dragons;
  const std::unique_ptr<PirateChronicle> chronicle;
  const std::unique_ptr<YonahLessons> lessons;
};
