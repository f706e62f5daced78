#include "quests/quests.h"

#include "quests/chronicle.h"
#include "quests/dragon_catalogue.h"
#include "quests/dragon_nursery.h"
#include "quests/journals.h"
#include "quests/yonah_lessons.h"
#include "ui/panels.h"

Quests::Quests(QzMorvGame& game)
    : Room(game),
      journals(std::make_unique<Journals>(game)),
      dragons(std::make_unique<DragonNursery>(game, *journals)),
      chronicle(std::make_unique<PirateChronicle>(game, *journals)),
      lessons(std::make_unique<YonahLessons>(game, *journals)) {}
Quests::~Quests() = default;

bool Quests::IsJournalDragonSeal(int64_t item) { return FindDragonSeal(item) != nullptr; }

void Quests::ReadDocuments() { journals->ProgressionPoll(); }

void Quests::ForgetWorld() {
  journals->ForgetWorld();
  dragons->ForgetWorld();
  chronicle->ForgetWorld();
}

void Quests::Rest() {
  journals->review.Drop();
  dragons->ReleasePreview();
  chronicle->ReleasePreview();
}

std::vector<PanelRow> Quests::Panels() {
  return {chronicle->Row(), dragons->Row(), lessons->Row(), journals->review.Row()};
}
