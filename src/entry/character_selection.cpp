/*
 * Shows the roster, lets the player switch between its characters and sends the request to enter
 * the world. Drawing and acting are one: VoyageSelection249 draws the panel of the chosen
 * character, then the slots, then the notice, and a press takes effect on whatever is drawn after
 * it. The chosen slot, the map and the flag for a running entry request are kept in Characters,
 * which the deletion and creation screens share. CanChoose guards switching, details, deletion and
 * creation, while entering needs CanEnter and a roster that is ready.
 */
#include "entry/character_selection.h"

#include "entry/character_creation.h"
#include "entry/character_deletion.h"
#include "entry/characters.h"
#include "entry/entry.h"
#include "entry/selection_layout.h"
#include "entry/sign_in.h"
#include "game/game.h"
#include "session/character_policy.h"
#include "session/session.h"
#include "ui/harbor.h"
#include "ui/job_names.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr LinearColor headerColor{0.006f, 0.014f, 0.022f, 0.72f};

}  // namespace

std::string_view SelectionClass(int race) {
  // Checked before the cast below, which would turn a negative race into a huge index.
  if (race < 0 || race >= characterRaces) return LL("Ismeretlen kaszt", "Unknown class");
  // Races beyond the list of names start over in it, so several share a class name: with four
  // names, race 5 gives 5 % 4 = 1.
  return LL(jobNames[size_t(race) % std::size(jobNames)]);
}

bool CharacterSelection::CanChoose() const {
  // ReviewSlot is -1 while no deletion dialog is open, so an open dialog can be told from none.
  return QzSelection233::Ready(game.state.get()) &&
         QzPcSelectionLayoutV141::CanChoose(characters.selectionEnterRequested, characters.deletion->Locked(),
                                            characters.deletion->ReviewSlot());
}

// Doesn't ask whether the roster is ready; callers must do that themselves. With nobody chosen the
// id passed is 0, and as long as no map is known the last argument is false.
bool CharacterSelection::CanEnter() const {
  const QzCharacterSlot* character = characters.PreviewCharacter();
  return QzPcSelectionLayoutV141::CanEnter(character ? character->id : 0, characters.selectionEnterRequested,
                                           characters.deletion->Locked(), characters.deletion->ReviewSlot(),
                                           characters.selectionMap && characters.selectionMap->CanEnter);
}

void CharacterSelection::ChoosePreviewCharacter(int slot) {
  // Tapping the chosen character again keeps the current message. An empty slot can't be chosen.
  if (slot == characters.selectedSlot || !characters.InSlot(slot)) return;
  characters.selectedSlot = slot;
  SetMessage("");  // it was about the other one
}

bool CharacterSelection::EnterSelection196() {
  const auto tellWaiting = [this] { SetMessage(QzSelection233::Waiting(game.state.get(), InEnglish())); };
  if (!QzSelection233::Ready(game.state.get())) {
    tellWaiting();
    return false;
  }
  // Returns without a message, since DrawNotice shows the obstacle anyway. The line below relies
  // on this check for there being a character.
  if (!CanEnter()) return false;
  // Set from the result, so a request that didn't go out leaves the choice open for another try.
  characters.selectionEnterRequested =
      game.session->SelectCharacter(characters.selectedSlot, characters.PreviewCharacter()->id);
  if (characters.selectionEnterRequested) {
    game.entry->signIn->Wait(QzLoginWait::Operation::Character);
    return true;
  }
  // The failed call may have changed the session, so the newest snapshot is taken before a reason
  // is looked for. If there is none, the old state stays.
  if (game.session->WorldSnapshot()) game.state = game.session->WorldSnapshot();
  // The most telling reason wins: first that the roster isn't ready, unless the stage is "error",
  // then the session's own error, then the state's message, and a general text only if all of
  // these are missing.
  if (game.Stage() != "error" && !QzSelection233::Ready(game.state.get()))
    tellWaiting();
  else if (!game.session->LastError().empty())
    SetMessage(game.session->LastError());
  else if (!game.state->message.empty())
    SetMessage(game.state->message);
  else
    SetMessage(LL("A belépési kérés nem küldhető el. A karaktered megmaradt.",
                  "The entry request could not be sent. Your character is safe."));
  return false;
}

// ---- Drawing

void CharacterSelection::SelectionHeader225() const {
  const QzSelectionLayout225 layout(SafeCanvas());
  const Rect full = FullCanvas();
  // The band starts at the edge of the full canvas and ends at the layout's header line, so no gap
  // shows above the safe area, where logo and text are placed.
  Fill({full.x, full.y, full.width, layout.Header() - full.y}, headerColor);
  if (Texture* logo = PcLogoV139()) gui::Picture(layout.At(18, 4, 48, 48), logo, gui::Fit::Inside);
  HarborText248(layout.At(78, 11, 380, 30), "SKELNA · HALVANOR", 27, Theme().title.normal.text, true,
                Anchor::UpperLeft);
  if (EntryButton(layout.Back(), LL("‹ Vissza", "‹ Back"))) game.LeaveLoginSession();
}

void CharacterSelection::VoyageSelection249() {
  const QzSelectionLayout225 layout(SafeCanvas());
  HarborPanel248(layout.Board(), true);
  HarborText248(layout.At(40, 98, 296, 28), LL("KARAKTERVÁLASZTÁS", "CHARACTER SELECTION"), 16, sand248,
                true);
  if (const QzCharacterSlot* character = characters.PreviewCharacter())
    DrawCharacter(layout, *character);
  else
    DrawInvitation(layout);
  // Each slot is looked up afresh, as entering from the panel above may have replaced game.state
  // and with it the roster.
  for (int slot = 0; slot < characterSlots; ++slot) DrawSlot(layout, slot);
  DrawNotice(layout);
}

void CharacterSelection::DrawCharacter(const QzSelectionLayout225& layout, const QzCharacterSlot& character) {
  CharacterName258(layout.At(40, 144, 296, 48), character.name.empty() ? "—" : character.name, false);
  HarborText248(layout.At(40, 193, 296, 43),
                std::string(SelectionClass(character.race)) + "  ·  " +
                    Phrase(LL("Szint: {}", "Level: {}"), character.level),
                18, hint248, true);
  // One value for both buttons. Entering is judged separately further down, after these presses
  // have taken effect.
  const bool canChoose = CanChoose();
  if (HarborButton248(layout.At(40, 253, 296, 49),
                      showStats235 ? LL("Részletek bezárása", "Hide details")
                                   : LL("Karakter részletei", "Character details"),
                      canChoose, false, showStats235))
    showStats235 = !showStats235;
  // Comes after the button, so a press opens or closes the details in the same frame.
  if (showStats235)
    DrawDetails(layout, character);
  else
    HarborText248(layout.At(40, 323, 296, 108),
                  LL("A portréval karaktert válthatsz. A modellt húzással forgathatod.",
                     "Choose a portrait to switch characters. Drag the model to rotate it."),
                  17, hint248, false, Anchor::UpperLeft, true);
  // This only opens the dialog. CanEnter, asked below, is then already given the slot under
  // review.
  if (HarborButton248(layout.Delete(), LL("Karakter törlése…", "Delete character…"), canChoose))
    characters.deletion->PcDeleteOpen(character);
  // A press that began before the list changed enters with nobody else.
  const Rect enter = layout.Enter();
  const gui::Item item(enter, character.id);
  const gui::Keep keep;
  gui::deliberate = !game.ui->messageText.empty();  // who taps on at a refusal hasn't read it
  // The coordinates start at 0 because the item above has set its own origin at the button's
  // corner. Ready is tested here because CanEnter leaves it out.
  if (HarborButton248({0, 0, enter.width, enter.height}, LL("Belépés a világba", "Enter the world"),
                      QzSelection233::Ready(game.state.get()) && CanEnter(), true))
    EnterSelection196();  // last: the list may be another one then
}

void CharacterSelection::DrawDetails(const QzSelectionLayout225& layout,
                                     const QzCharacterSlot& character) const {
  HarborText248(layout.At(40, 318, 296, 36), std::string(LL("Céh: ", "Guild: ")) + character.guild, 17,
                pearl248);
  // Whole hours and the rest: 135 minutes become 2 h 15 min.
  HarborText248(layout.At(40, 356, 296, 36),
                Phrase(LL("Játékidő: {} h {} min", "Play time: {} h {} min"),
                       std::to_string(character.playMinutes / 60), character.playMinutes % 60),
                16, hint248);
  HarborText248(layout.At(40, 398, 296, 65),
                Phrase("VIT {}    INT {}\nSTR {}    DEX {}", character.vitality, character.intelligence,
                       character.strength, character.dexterity),
                17, pearl248, true, Anchor::MiddleLeft, true);
}

void CharacterSelection::DrawInvitation(const QzSelectionLayout225& layout) const {
  // Until the roster is ready, having nobody to show doesn't mean that the account is empty, so
  // the invitation waits.
  const bool confirmed = QzSelection233::Ready(game.state.get());
  HarborText248(layout.At(40, 151, 296, 91),
                confirmed ? LL("Itt kezdődik a kalandod", "Your adventure starts here")
                          : LL("Karakterlista ellenőrzése", "Checking your roster"),
                26, pearl248, true, Anchor::MiddleLeft, true);
  HarborText248(
      layout.At(40, 258, 296, 143),
      confirmed ? LL("Válassz egy üres helyet, vagy koppints az Új karakter gombra. A szerver visszajelzése "
                     "után innen tudsz belépni.",
                     "Choose an empty slot or tap Create character. You can enter the world here once the "
                     "server confirms your character.")
                : QzSelection233::Waiting(game.state.get(), InEnglish()),
      18, hint248, false, Anchor::UpperLeft, true);
  // Negative if all slots are taken. The button is disabled then, so BeginCreation doesn't get
  // such a number.
  const int empty = QzSelectionLayoutV196::EmptySlot(game.state->characters);
  if (HarborButton248(layout.Create(), LL("+  Új karakter", "+  Create character"), empty >= 0 && CanChoose(),
                      true))
    characters.creation->BeginCreation(empty);
}

void CharacterSelection::DrawSlot(const QzSelectionLayout225& layout, int slot) {
  const Rect r = layout.Portrait(slot);
  // The name takes the lower part of the portrait: at a height of 100 it runs from 68 to 97, below
  // the picture, which ends at 64.
  const Rect name{r.x + 3, r.y + 0.68f * r.height, r.width - 6, 0.29f * r.height};
  const QzCharacterSlot* character = characters.InSlot(slot);
  // The chosen slot may have become empty; it is then drawn like any other empty one, without a
  // frame.
  const bool selected = character && slot == characters.selectedSlot;
  const bool confirmed = QzSelection233::Ready(game.state.get());
  HarborPanel248(r, false);
  if (character) {
    if (Texture* art = PcSelectionArtV141(selected ? "portrait-down" : "portrait-normal"))
      gui::Picture(r, art);
    Classic("portrait:" + std::to_string(character->race),
            {r.x + 0.2f * r.width, r.y + 0.04f * r.height, 0.6f * r.width, 0.6f * r.height});
    CharacterName258(name, character->name, true, selected);
  } else {
    // The plus invites a tap, so it waits for a confirmed roster; before that nobody knows whether
    // the slot is really free.
    HarborText248({r.x, r.y + 4, r.width, 0.52f * r.height}, confirmed ? "+" : "…", 26,
                  confirmed ? sand248 : hint248, true, Anchor::MiddleCenter);
    HarborText248(name, confirmed ? LL("Üres hely", "Empty slot") : "—", 15, hint248, false,
                  Anchor::MiddleCenter);
  }
  if (selected) {
    gui::Border(r, Hairline(), LinearColor::Seen(sand248));
    Fill({r.x + 4, r.y + 6, 3, r.height - 12}, gold248);
  }
  const gui::Keep keep;
  // Empty slots react only once Noticed agrees, occupied ones without it. The former value is kept
  // in the condition, so slots under a disabled screen stay dead.
  gui::enabled = gui::enabled && CanChoose() && (character || characters.Noticed());
  if (!UiHitAreaV158(r, character ? std::string_view(character->name) : LL("Üres hely", "Empty slot")))
    return;
  // The choice rests on the roster lookup above, and both functions check the slot again
  // themselves.
  character ? ChoosePreviewCharacter(slot) : characters.creation->BeginCreation(slot);
}

// What stands in the way is always told, the rest only while there is nothing else to read.
void CharacterSelection::DrawNotice(const QzSelectionLayout225& layout) const {
  std::string_view text = Obstacle();
  // No obstacle isn't enough to call it ready: Obstacle is also empty while no map is known, and
  // then the general text is shown.
  const bool ready = text.empty() && characters.selectionMap;
  // With no obstacle the message already on screen has precedence, so the two texts don't compete.
  if (text.empty() && !ServerText(game.ui->messageText).empty()) return;
  if (text.empty())
    text = ready ? LL("Készen áll a belépésre", "Ready to enter")
                 : LL("Négy karakterhely áll rendelkezésedre.", "Four character slots are available.");
  HarborText248(layout.Notice(), text, 17, ready ? sea248 : hint248, false, Anchor::MiddleLeft, true);
}

// Goes from the most to the least pressing: a running deletion, then a roster that isn't ready,
// then a map that can't be entered, with its reason.
std::string_view CharacterSelection::Obstacle() const {
  const auto& map = characters.selectionMap;
  if (characters.deletion->Locked()) return characters.deletion->Progress();
  if (!QzSelection233::Ready(game.state.get())) return QzSelection233::Waiting(game.state.get(), InEnglish());
  return map && !map->CanEnter ? ServerText(map->Reason) : std::string_view();
}
