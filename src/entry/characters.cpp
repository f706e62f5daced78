/*
 * Runs the screens between the sign-in and the world. Each frame Poll settles whose character is
 * selected, takes up a refusal from the server, looks at the place where that character waits, and
 * only then polls the figures, so that they follow the same frame's selection. Drawing goes to the
 * creation while it is open and to the selection otherwise. The parts share selectedSlot,
 * selectionEnterRequested and selectionMap; a request to enter hides the screens, and dropping it
 * brings them back.
 */
#include "entry/characters.h"

#include <algorithm>

#include "actors/appearance_preview.h"
#include "assets/native_assets.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "entry/character_creation.h"
#include "entry/character_deletion.h"
#include "entry/character_selection.h"
#include "entry/creation_layout.h"
#include "entry/entry.h"
#include "entry/entry_previews.h"
#include "entry/selection_layout.h"
#include "entry/sign_in.h"
#include "game/game.h"
#include "session/snapshot_policy.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {
// Noticed needs the screens up for `glance`; an unchanged message counts as a refusal only after
// `patience`.
constexpr double glance = 0.8, patience = 5;  // s
}

Characters::Characters(QzMorvGame& game)
    : selection(std::make_unique<CharacterSelection>(game, *this)),
      creation(std::make_unique<CharacterCreation>(game, *this)),
      deletion(std::make_unique<CharacterDeletion>(game, *this)),
      previews(std::make_unique<EntryPreviews>(game, *this)),
      game(game) {}
Characters::~Characters() = default;

const QzCharacterSlot* Characters::InSlot(int slot) const {
  if (!game.state) return nullptr;
  return FindIn(game.state->characters, slot, &QzCharacterSlot::slot);
}

bool Characters::Choosing() const {
  const std::string_view stage = game.Stage();
  return QzSnapshotPolicy::ChoosesCharacter(stage) || (stage == "creating" && creation->Open());
}

bool Characters::Shown() const { return Choosing() && !selectionEnterRequested; }

// `unseen` moves along in Poll while the screens are hidden, so it holds their last hidden moment:
// hidden until 10.0 s, they count as noticed from 10.8 s.
bool Characters::Noticed() const { return game.GetEngine().clock.Now() >= unseen + glance; }

void Characters::Poll() {
  if (!Shown()) unseen = game.GetEngine().clock.Now();
  creation->CreationPoll();
  deletion->Poll();
  if (!Choosing()) {
    // With `heard` emptied, the first message of the next visit counts as new. selectedSlot stays,
    // so that a return finds the same character if the slot is still filled.
    previews->Forget();
    selectionMap.reset();
    heard.clear();
    return;
  }
  KeepSomebodySelected();
  HearRefusal();
  CheckMap();
  previews->Poll();
}

void Characters::KeepSomebodySelected() {
  // A slot that has become empty, or -1, gives way to the first character of the list, in the
  // list's own order.
  if (PreviewCharacter()) return;
  const auto& all = game.state->characters;
  selectedSlot = all.empty() ? -1 : all.front().slot;
}

void Characters::CheckMap() {
  const QzCharacterSlot* character = PreviewCharacter();
  // The key may stay behind: without a result the next check looks again, even for the same key.
  if (!character) return selectionMap.reset();
  const std::string key = QzAppearancePreviewV167::SelectionKey(*character);
  if (selectionMap && selectionMapKeyV167 == key) return;
  selectionMapKeyV167 = key;
  StopEntering();  // it was somebody else who wanted to, or the server has refused that
  selectionMap = QzCharacterMapPreflight::Inspect(
      character->x, character->y, [this](const std::string& path) { return game.assets->Read(path); });
}

void Characters::StopEntering() {
  // The exchange lets EndWait run once for a request, and not at all when there was none.
  if (std::exchange(selectionEnterRequested, false)) game.entry->signIn->EndWait();
}

// Whoever may enter leaves the list, so what is said there to somebody who waits is a refusal. It may be the
// same one again.
void Characters::HearRefusal() {
  const double now = game.GetEngine().clock.Now();
  const std::string& word = game.state->message;
  // Taken over before any return, so a message that came while nobody waited is already old when a
  // request begins. New text is a refusal at once; for a request made at 10 s, the same text
  // becomes one at 15 s.
  const bool isNew = std::exchange(heard, word) != word;
  if (!selectionEnterRequested) quiet = now;
  if (word.empty() || !selectionEnterRequested || (!isNew && now < quiet + patience)) return;
  StopEntering();
  SetMessage(word);
}

void Characters::Draw() {
  const gui::Keep keep;
  // Behind the enlarged mount nothing takes presses. Its own close button is drawn by DrawOver,
  // outside this scope.
  gui::enabled = gui::enabled && !previews->starterMountExpanded;
  creation->Open() ? creation->CreationHeader249() : selection->SelectionHeader225();
  if (!Shown()) return;  // a press has just led back to the sign-in
  previews->PcEntryPreviewGUI();
  creation->Open() ? creation->PcEntryCreationGUI() : selection->VoyageSelection249();
  deletion->PcDeleteGUI();
}

Rect Characters::Notice() const {
  return creation->Open() ? QzPcEntryLayout::Notice : QzSelectionLayout225(SafeCanvas()).Alert();
}

void Characters::DrawOver() { previews->StarterMountExpandedGUI(); }

ScreenKeyboard* Characters::Keyboard() const {
  for (ScreenKeyboard* keyboard : {creation->NameKeyboard(), deletion->CodeKeyboard()})
    if (keyboard && keyboard->Active()) return keyboard;
  return nullptr;
}

bool Characters::AnythingOpen() const { return Shown() && (deletion->Open() || creation->Open()); }

void Characters::GoBack() {
  // One layer for each call: the enlarged mount closes first, the creation under it on the next. A
  // locked deletion stays as it is.
  if (previews->starterMountExpanded)
    previews->starterMountExpanded = false;
  else if (creation->Open())
    creation->GoBack();
  else if (!deletion->Locked())
    deletion->ResetDeleteReview();
}

void Characters::Leave() {
  deletion->Forget();
  creation->ResetCreationUI();
  previews->Forget();
  selectionEnterRequested = false;
  selectedSlot = -1;
}
