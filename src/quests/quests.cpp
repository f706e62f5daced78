#include "quests/quests.h"

#include "quests/chronicle.h"
#include "quests/conversation.h"
#include "quests/dragon_catalogue.h"
#include "quests/dragon_nursery.h"
#include "quests/journals.h"
#include "quests/quest_dialogue.h"
#include "quests/quest_labels.h"
#include "quests/quest_letters.h"
#include "quests/quest_markers.h"
#include "quests/yonah_lessons.h"
#include "ui/overlays.h"

Quests::Quests(QzMorvGame& game)
    : Room(game),
      journals(std::make_unique<Journals>(game)),
      dragons(std::make_unique<DragonNursery>(game, *journals)),
      chronicle(std::make_unique<PirateChronicle>(game, *journals)),
      lessons(std::make_unique<YonahLessons>(game, *journals)),
      labels(std::make_unique<QuestLabels>(game)),
      talk(std::make_unique<Conversation>(game)),
      dialogue(std::make_unique<QuestDialogue>(game, *talk, *labels)),
      letters(std::make_unique<QuestLetters>(game, *talk, *labels)),
      markers(std::make_unique<QuestMarkers>(game)) {}
Quests::~Quests() = default;

bool Quests::IsJournalDragonSeal(int64_t item) { return FindDragonSeal(item) != nullptr; }

void Quests::ExpectReply() { talk->ExpectReply(); }
bool Quests::DialogueShows() const { return dialogue->Shows(); }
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

void Quests::ForgetWorld() {
  talk->ForgetWorld();
  letters->ForgetWorld();
  journals->ForgetWorld();
  dragons->ForgetWorld();
  chronicle->ForgetWorld();
}

void Quests::Rest() {
  journals->review.Drop();
  dragons->ReleasePreview();
  chronicle->ReleasePreview();
}

void Quests::DrawLabels() {
  if (!letters->Covered235()) markers->QuestMarkers235();
}

std::vector<PanelRow> Quests::Panels() {
  return {chronicle->Row(), dragons->Row(), lessons->Row(), journals->review.Row(), letters->Panel()};
}

std::vector<OverlayRow> Quests::Overlays() { return {dialogue->Row(), letters->Banner()}; }
