/*
 * Builds the parts of the quest room and passes the room's calls on to those concerned. Letters
 * and dialogue share one conversation and one set of labels, and several panels share the
 * journals, so these are created here and lent by reference.
 */
#include "quests/quests.h"

#include "quests/blocked_arrival.h"
#include "quests/chronicle.h"
#include "quests/conversation.h"
#include "quests/dragon_catalogue.h"
#include "quests/dragon_nursery.h"
#include "quests/journals.h"
#include "quests/map_drops.h"
#include "quests/quest_dialogue.h"
#include "quests/quest_labels.h"
#include "quests/quest_letters.h"
#include "quests/quest_markers.h"
#include "quests/target_drops.h"
#include "quests/travel_panel.h"
#include "quests/yonah_lessons.h"
#include "ui/overlays.h"

// Members are created in the order of their declaration in the class, not of this list. Journals,
// labels, talk and mapDrops must stay declared before the parts that receive them, or a reference
// is taken through a pointer that isn't set yet.
Quests::Quests(QzMorvGame& game)
    : Room(game),
      arrival(std::make_unique<BlockedArrival>(game)),
      journals(std::make_unique<Journals>(game)),
      dragons(std::make_unique<DragonNursery>(game, *journals)),
      chronicle(std::make_unique<PirateChronicle>(game, *journals)),
      lessons(std::make_unique<YonahLessons>(game, *journals)),
      labels(std::make_unique<QuestLabels>(game)),
      talk(std::make_unique<Conversation>(game)),
      dialogue(std::make_unique<QuestDialogue>(game, *talk, *labels)),
      letters(std::make_unique<QuestLetters>(game, *talk, *labels)),
      markers(std::make_unique<QuestMarkers>(game)),
      targetDrops(std::make_unique<TargetDrops>(game)),
      mapDrops(std::make_unique<MapDrops>(game)),
      travel(std::make_unique<TravelPanel>(game, *mapDrops)) {}
// Defined here because the header only declares the parts' types, and unique_ptr needs them
// complete to delete them.
Quests::~Quests() = default;

bool Quests::IsJournalDragonSeal(int64_t item) { return FindDragonSeal(item) != nullptr; }

void Quests::ExpectReply() { talk->ExpectReply(); }
bool Quests::DialogueShows() const { return dialogue->Shows(); }
std::optional<int> Quests::AsksForText() const {
  return talk->AsksForText() ? std::optional(talk->Turn()) : std::nullopt;
}
// An empty optional equals no number, so nothing is written when no page waits. An answer for page
// 3 is also refused once the talk is at page 4, before it reaches the conversation.
bool Quests::Write(int page, std::string_view answer) { return AsksForText() == page && talk->Write(answer); }
void Quests::LeaveDialogue() { dialogue->BackQuestV157(); }

void Quests::ReadPreferences() {
  letters->ReadPreferences();
  markers->ReadPreferences();
}

void Quests::Poll() { talk->Poll(); }
void Quests::Act() { letters->Act(); }

void Quests::ReadDocuments() {
  journals->ProgressionPoll();
  letters->ReadDocuments();
}

bool Quests::HasDrops(int64_t target) const { return targetDrops->CanOpen(target); }
void Quests::ShowDrops() { targetDrops->OpenTargetLoot(); }

void Quests::UseDocuments() { targetDrops->TargetLootPoll(); }

// Travel isn't cleared here; it is told only when the player is forgotten.
void Quests::ForgetWorld() {
  talk->ForgetWorld();
  letters->ForgetWorld();
  targetDrops->ForgetWorld();
  journals->ForgetWorld();
  dragons->ForgetWorld();
  chronicle->ForgetWorld();
}

void Quests::ForgetPlayer() { travel->ForgetPlayer(); }

// Lets go of the review and the previews only; letters and talk keep their state.
void Quests::Rest() {
  journals->review.Drop();
  dragons->ReleasePreview();
  chronicle->ReleasePreview();
}

void Quests::DrawLabels() {
  // The same test that holds back a letter's banner hides the arrows.
  if (!letters->Covered235()) markers->QuestMarkers235();
}

std::vector<PanelRow> Quests::Panels() {
  return {chronicle->Row(), dragons->Row(), lessons->Row(),  journals->review.Row(),
          letters->Panel(), travel->Row(),  mapDrops->Row(), targetDrops->Row()};
}

std::vector<OverlayRow> Quests::Overlays() { return {dialogue->Row(), letters->Banner()}; }
