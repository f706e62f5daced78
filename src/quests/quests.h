#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>

#include "game/room.h"

class Conversation;
class BlockedArrival;
class DragonNursery;
class Journals;
class MapDrops;
class PirateChronicle;
class QuestDialogue;
class QuestLabels;
class QuestLetters;
class QuestMarkers;
class TargetDrops;
class TravelPanel;
class YonahLessons;

// Tasks, journals and those who give them; journeys, and what is to be won.
class Quests : public Room {
 public:
  explicit Quests(QzMorvGame& game);
  ~Quests() override;

  // Seals of dragons aren't used: they lead to the nursery, a panel of this name.
  static bool IsJournalDragonSeal(int64_t item);
  static constexpr std::string_view nursery = "Sárkánynevelde";

  const std::unique_ptr<BlockedArrival> arrival;
  bool HasDrops(int64_t target) const;  // a monster or a stone
  void ShowDrops();                     // of the selected one, in a panel

  void ExpectReply();          // somebody was asked for a talk
  bool DialogueShows() const;  // instead of the open panel
  void LeaveDialogue();        // if it can be left without an answer
  // The page that waits for a written answer, wherever it shows; each has another number.
  std::optional<int> AsksForText() const;
  bool Write(int page, std::string_view answer);  // false: it doesn't wait any more, or it wasn't taken

  void ReadPreferences() override;
  void Poll() override;
  void Act() override;
  void UseDocuments() override;
  void ReadDocuments() override;
  void ForgetWorld() override;
  void ForgetPlayer() override;
  void Rest() override;
  void DrawLabels() override;
  std::vector<PanelRow> Panels() override;
  std::vector<OverlayRow> Overlays() override;

 private:
  const std::unique_ptr<Journals> journals;
  const std::unique_ptr<DragonNursery> dragons;
  const std::unique_ptr<PirateChronicle> chronicle;
  const std::unique_ptr<YonahLessons> lessons;

  const std::unique_ptr<QuestLabels> labels;
  const std::unique_ptr<Conversation> talk;
  const std::unique_ptr<QuestDialogue> dialogue;
  const std::unique_ptr<QuestLetters> letters;
  const std::unique_ptr<QuestMarkers> markers;
  const std::unique_ptr<TargetDrops> targetDrops;
  const std::unique_ptr<MapDrops> mapDrops;
  const std::unique_ptr<TravelPanel> travel;
};
