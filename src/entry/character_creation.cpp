/*
 * Takes a new character through two steps: while creationPlan is empty the choices can be changed,
 * and Review freezes them into a plan that can only be confirmed, sent or dropped. The drawing
 * functions act on presses straight away, so a choice made early in a frame shows in what is drawn
 * after it. CreationPoll takes over the typed name, compares a sent plan with the roster and
 * closes the screen when the session's stage no longer fits. A sent plan has a wait running in the
 * sign-in: Send starts it and DropPlan ends it, so a plan is given up through DropPlan and not by
 * resetting creationPlan elsewhere.
 */
#include "entry/character_creation.h"

#include "assets/catalogues.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "entry/character_selection.h"
#include "entry/characters.h"
#include "entry/creation_layout.h"
#include "entry/entry.h"
#include "entry/entry_field.h"
#include "entry/entry_previews.h"
#include "entry/keyboard_card.h"
#include "entry/sign_in.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "platform/platform.h"
#include "session/character_policy.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "ui/harbor.h"
#include "ui/ui.h"

namespace {

// longestName only limits what the keyboard takes. ValidateText judges the name again, and the
// hint in DrawReview spells out the same 24.
constexpr int longestName = 24, jobs = 4;
constexpr LinearColor choiceColor{0.02f, 0.04f, 0.05f, 0.93f}, chosenMark{1, 0.77f, 0.36f, 1};

void Hint(std::string_view text) {  // above the main button
  Text({48, 526, 272, 28}, text, 13, Anchor::UpperLeft);
}

}  // namespace

// ---- Open and closed

void CharacterCreation::BeginCreation(int slot) {
  // An occupied slot or a roster that isn't ready leaves everything as it is, even a creation
  // screen that is already open.
  if (game.offline || characters.selectionEnterRequested || !QzSelection233::Ready(game.state.get()) ||
      characters.InSlot(slot))
    return;
  // Must come before the slot is set, since it puts creationSlot back to -1, which means closed.
  ResetCreationUI();
  creationSlot = slot;
  creationJob = 0;
  creationFemale = false;
  creationBodyIndex = creationHairIndex = creationMountIndex = 0;
  SetMessage("");
}

void CharacterCreation::ResetCreationUI() {
  creationKeyboard.reset();
  DropPlan();
  creationSlot = -1;
  creationName.clear();
  characters.previews->starterMountExpanded = false;
}

void CharacterCreation::DropPlan() {
  // Only a sent plan has begun a wait, so only that one ends it. Sent has to be read before the
  // plan is reset.
  if (creationPlan && creationPlan->Sent) game.entry->signIn->EndWait();
  creationPlan.reset();
  confirmation.Forget();
}

bool CharacterCreation::Waiting() const {
  // The stage alone is not enough: after the request it can be back at "select" while the roster
  // doesn't show the character yet. Sent bridges that time.
  return game.Stage() == "creating" || (creationPlan && creationPlan->Sent);
}

void CharacterCreation::GoBack() {
  if (Waiting()) return;
  // From the first step this closes the screen. From the second it only drops the plan, so name
  // and choices are still there to be edited.
  if (!creationPlan) return ResetCreationUI();
  DropPlan();
  SetMessage("");
}

QzCharacterSlot CharacterCreation::Character() const {
  // The name is that of the class, not the typed one, and no id is given. The hair is turned into
  // its shape for the preview, whereas the plan carries the plain starterHairs value.
  return {.slot = creationSlot,
          .race = Race(),
          .armor = starterBodies[creationBodyIndex],
          .hair = game.catalogues->StarterShape(starterHairs[creationHairIndex]),
          .name = std::string(SelectionClass(Race()))};
}

void CharacterCreation::CreationPoll() {
  if (creationKeyboard) {
    // The text is copied before a finished keyboard is released, or the last letters typed would
    // be lost.
    creationName = creationKeyboard->Text();
    if (!creationKeyboard->Active()) creationKeyboard.reset();
  }
  if (!Open()) return;
  // WatchPlan may drop the plan or close the screen, which is why creationPlan is tested again
  // below.
  if (creationPlan && creationPlan->Sent && game.Stage() == "select") WatchPlan();
  const std::string_view stage = game.Stage();
  // After a creation the roster is fetched again, and the stage goes through "connecting-game"
  // meanwhile. Without this exception the screen would close there and the wait would end before
  // WatchPlan had seen the result.
  const bool listIsReadAgain =
      creationPlan && creationPlan->Sent && stage == "connecting-game" && game.state->selection233.refreshing;
  if (!QzSnapshotPolicy::ChoosesCharacter(stage) && stage != "creating" && !listIsReadAgain)
    ResetCreationUI();
}

void CharacterCreation::WatchPlan() {
  if (!QzSelection233::Ready(game.state.get())) return;
  const QzCharacterSlot* made = characters.InSlot(creationPlan->Slot);
  // Slot, name and race must all match and the id must be positive, so somebody else in that slot
  // doesn't pass for success. Body, hair and mount are not compared.
  if (made && made->id > 0 && made->name == creationPlan->Name && made->race == creationPlan->Race) {
    characters.selectedSlot = made->slot;
    ResetCreationUI();
    SetMessage(LL("A szerver visszaigazolta a karaktert. Most kiválaszthatod a belépéshez.",
                  "The server confirmed the character. You can now select it."));
  } else if (QzFirstCharacter235::Rejected(createBaseline235, game.state->selection233)) {
    // Only the plan goes. The player is back at the first step with the choices kept and the
    // server's reason in view.
    DropPlan();
    SetMessage(game.state->message);
  }
}

// ---- What is asked of the server

bool CharacterCreation::Occupied() const { return characters.InSlot(creationSlot) != nullptr; }

void CharacterCreation::Review() {
  // The button may be pressed before the next CreationPoll, so the latest text is fetched here
  // once more.
  if (creationKeyboard) creationName = creationKeyboard->Text();
  creationKeyboard.reset();
  // A copy of everything chosen, with a key of the roster as it is now. DrawPlan hands CanSend the
  // current key beside it, so the two can be compared.
  QzCharacterCreationPlan plan{.Slot = creationSlot,
                               .Race = Race(),
                               .Mount = static_cast<int>(Mount()),
                               .Body = starterBodies[creationBodyIndex],
                               .Hair = starterHairs[creationHairIndex],
                               .Name = creationName,
                               .Roster = RosterKey(game.state->characters)};
  try {
    // Encoding at this point rather than in Send means that a name which can't be encoded is met
    // while it can still be edited. On an exception nameBytes stays as it was and Valid has the
    // last word; only the kind of failure is logged, not the name.
    plan.nameBytes = Encode1250(game.GetEngine().modules, creationName);
  } catch (const std::exception& failure) {  // then the name can't be sent
    LogWarning("QZ_CREATION_NAME_ENCODING_FAILED type=" + KindOf(failure));
  }
  // Returning here leaves creationPlan empty, so the first step stays open.
  if (!plan.Valid())
    return SetMessage(LL("Ellenőrizd a karakter nevét.", "Please check the character name."));
  creationPlan = std::move(plan);
  SetMessage("");
}

// Needs a plan; DrawPlan, which calls it, is only reached with one.
void CharacterCreation::Send() {
  QzCharacterCreationPlan& plan = *creationPlan;
  // Taken before the request goes out. WatchPlan hands it to Rejected, to tell an answer to this
  // request from one that was there before.
  createBaseline235 = game.state->selection233.attempt235;
  plan.Sent =
      game.session->CreateStarter(plan.Slot, plan.Race, plan.nameBytes, plan.Mount, plan.Body, plan.Hair);
  if (plan.Sent) {
    game.entry->signIn->Wait(QzLoginWait::Operation::Creation);
    return SetMessage(LL("A kérés elküldve. Várjuk a szerver visszaigazolását.",
                         "Request sent. Waiting for the server to confirm it."));
  }
  // Sent is false here, so no wait is ended. The reference plan is dead after this call.
  DropPlan();
  SetMessage(LL("A kérés nem indult el. Ellenőrizd újra a választásokat.",
                "Request was not sent. Review the choices again."));
}

// ---- Drawing

void CharacterCreation::CreationHeader249() const {
  const Rect safe = SafeCanvas();
  Fill({safe.x, safe.y, safe.width, 66}, night248);
  if (Texture* logo = PcLogoV139()) gui::Picture({safe.x + 17, safe.y + 7, 50, 50}, logo, gui::Fit::Inside);
  HarborText248({safe.x + 80, safe.y + 7, 366, 46},
                "HALVANOR  /  " + std::string(LL("Új karakter", "New character")), 22, pearl248, true);
  // Starts 70 left of the middle and ends 30 short of the right edge: with a safe width of 1280 it
  // runs from 570 for 680 units, to 1250.
  HarborText248({safe.x + safe.width / 2 - 70, safe.y + 7, safe.width / 2 + 40, 46},
                creationPlan ? LL("2 / 2   ·   Áttekintés és létrehozás", "2 / 2   ·   Review and create")
                             : LL("1 / 2   ·   Név és felszerelés", "1 / 2   ·   Name and equipment"),
                17, sand248, true, Anchor::MiddleRight);
}

void CharacterCreation::PcEntryCreationGUI() {
  EntryBoard(QzPcEntryLayout::CreateBoard, false);
  FieldLabel({48, 124, 272, 31}, LL("KARAKTER LÉTREHOZÁSA", "CREATE CHARACTER"));
  {
    const gui::Keep keep;
    // Joined with the former value, so controls that were disabled from outside stay so. The block
    // ends before the main button, which must work although there is a plan.
    gui::enabled = gui::enabled && !creationPlan && !Waiting();
    DrawName();
    DrawSexes();
    PcEntryChoice(0, LL("KOSZTÜM", "COSTUME"), starterBodies, creationBodyIndex);
    PcEntryChoice(1, LL("FRIZURA", "HAIRSTYLE"), starterHairs, creationHairIndex);
    PcEntryChoice(2, LL("HÁTAS", "MOUNT"), starterMounts, creationMountIndex);
    DrawClasses();
  }
  creationPlan ? DrawPlan() : DrawReview();

  const gui::Keep keep;
  // Asked again after the main button: if DrawPlan has just sent the plan, going back is already
  // blocked in this same frame.
  gui::enabled = gui::enabled && !Waiting();
  if (EntryButton(QzPcEntryLayout::CreateBack,
                  creationPlan ? LL("Választás módosítása", "Edit choices")
                               : LL("Vissza a karakterválasztáshoz", "Back to character selection")))
    GoBack();
}

void CharacterCreation::DrawName() {
  const std::string_view hint = LL("Karakter neve", "Character name");
  Text({48, 157, 272, 23}, hint, 13, Anchor::UpperLeft);
  if (!UiButtonV158(QzPcEntryLayout::CreateName, creationName, Theme().input)) return;
  game.platform->ConfigureMobileScreen();
  // The keyboard starts with the present name, so tapping the field again continues it instead of
  // beginning anew.
  creationKeyboard = game.GetEngine().input.OpenKeyboard(
      creationName, {.placeholder = std::string(hint), .limit = longestName});
}

void CharacterCreation::DrawSexes() {
  const auto button = [this](float x, std::string_view text, bool female) {
    const std::string mark = female == creationFemale ? "✓ " : "";
    // The job is kept. Race() follows from both, and the portraits drawn later in this frame
    // already show the new sex.
    if (EntryButton({x, 242, 130, 43}, mark + std::string(text))) creationFemale = female;
  };
  button(48, LL("Férfi", "Male"), false);
  button(190, LL("Nő", "Female"), true);
}

void CharacterCreation::DrawClasses() {
  for (int job = 0; job < jobs; ++job) {
    const Rect r = QzPcEntryLayout::CreatePortrait(job);
    const int race = QzCharacterCreationPlan::RaceFor(job, creationFemale);
    EntryBoard(r, false);
    Classic("portrait:" + std::to_string(race), {r.x + 24, r.y + 5, 54, 54});
    Text({r.x + 5, r.y + 65, r.width - 10, 29}, SelectionClass(race), 13, Anchor::MiddleCenter);
    if (job == creationJob) Fill({r.x, r.y, 3, r.height}, chosenMark);
    // The hit area covers the whole card. The mark was drawn before it, so it moves to the new
    // card in the next frame.
    if (UiHitAreaV158(r)) creationJob = job;
  }
}

// Steps through a list in a circle and writes the new position straight into the caller's index.
// The list must not be empty, as its size is the divisor.
template <class Items>
void CharacterCreation::PcEntryChoice(int row, std::string_view caption, const Items& items, size_t& index) {
  const Rect r = QzPcEntryLayout::Choice(row);
  FieldLabel({r.x, r.y - 25, r.width, 23}, Phrase("{} · {} / {}", caption, index + 1, items.size()));
  // The size is added before 1 is taken away because index is unsigned: with 5 items, 0 becomes (0
  // + 5 - 1) % 5 = 4. The other arrow leads from 4 back to 0.
  if (EntryButton({r.x, r.y, 48, r.height}, "‹")) index = (index + items.size() - 1) % items.size();
  Fill({r.x + 49, r.y, r.width - 98, r.height}, choiceColor);
  Text({r.x + 52, r.y + 2, r.width - 104, r.height - 4}, game.items->ItemName(items[index]), 16,
       Anchor::MiddleCenter);
  if (EntryButton({r.Right() - 48, r.y, 48, r.height}, "›")) index = (index + 1) % items.size();
}

// The first step: everything can still be changed.
void CharacterCreation::DrawReview() {
  std::string_view hint =
      LL("Ellenőrizhető · az előnézet még tölthet", "Ready to review · preview may still load");
  // A bad name comes first, as it has to be put right. Unfinished previews only change the hint;
  // they don't hold back the button.
  if (!QzCharacterCreationPlan::ValidateText(creationName))
    hint = LL("Név: 2–24 betű, szám vagy _", "Name: 2–24 letters, digits or _");
  else if (characters.previews->Complete())
    hint = LL("✓ A választásaid ellenőrizhetők", "✓ Ready to review your choices");
  Hint(hint);
  // Worked out anew each frame, so it follows a stage that changes or a slot that is filled in the
  // meantime.
  const bool complete = QzCharacterCreationPlan::CanReview(
      game.Stage(), creationSlot, Occupied(), creationName, static_cast<int>(Mount()),
      starterBodies[creationBodyIndex], starterHairs[creationHairIndex]);
  if (EntryMainButton(QzPcEntryLayout::CreateEnter, LL("ELLENŐRZÉS", "REVIEW CHOICES"), complete)) Review();
}

// The second step
void CharacterCreation::DrawPlan() {
  const QzCharacterCreationPlan& plan = *creationPlan;
  Hint(plan.Sent ? LL("A szerver visszaigazolására várunk…", "Waiting for server confirmation…")
                 : LL("A jobb oldali választásokat kapod meg.", "The choices on the right will be sent."));
  EntryBoard({887, 105, 346, 118}, false);
  std::string choices = plan.Name + " · " + std::string(SelectionClass(plan.Race));
  // The plan's values are shown, not the current indices, so the player confirms exactly what Send
  // passes on.
  for (const int item : {plan.Body, plan.Hair, plan.Mount}) choices += '\n' + game.items->ItemName(item);
  Text({901, 114, 318, 101}, choices, 16);

  // The confirmation is given for this plan, and stage, roster and slot are checked as they are
  // now. Send comes last because it may drop the plan that the reference above points to.
  if (confirmation.Button(QzPcEntryLayout::CreateEnter, LL("LÉTREHOZÁS", "CREATE CHARACTER"), plan,
                          plan.CanSend(game.Stage(), RosterKey(game.state->characters), Occupied())))
    Send();
}
