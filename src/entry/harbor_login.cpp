/*
 * Draws the sign-in screen and acts on presses while it draws. The header is laid out in canvas
 * units, while the two panels below it are scaled as one from 920 x 480 units. The left panel
 * works on the fields and the SignIn of game.entry; the right one shows one of three pages, chosen
 * by entryTab248. Actions that end editing do it in one of two ways: Commit keeps what is typed,
 * Close drops the password.
 */
#include "entry/harbor_login.h"

#include "core/start_up.h"
#include "core/update_check.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/text/unicode.h"
#include "entry/channels.h"
#include "entry/entry.h"
#include "entry/entry_field.h"
#include "entry/login_fields.h"
#include "entry/rules_pages.h"
#include "entry/saved_names.h"
#include "entry/sign_in.h"
#include "entry/web_pages.h"
#include "game/game.h"
#include "session/session.h"
#include "ui/harbor.h"
#include "ui/ui.h"
#include "ui/voyage.h"

namespace {

// In units of the panels.
constexpr Vec2 design{920, 480};
constexpr Rect mainPanel{8, 5, 508, 470}, aside{528, 5, 384, 470};
constexpr Rect nameField{36, 155, 452, 53}, secretField{36, 246, 452, 53};
constexpr Rect enter{36, 326, 452, 56}, updates{36, 400, 220, 48}, test{268, 400, 220, 48};
// The last tab, index 2, runs from 780 to 894, inside the right edge of the aside at 912.
constexpr Rect Tab(int index) { return {544 + 118 * float(index), 67, 114, 46}; }
// Index 4 ends at 374 and index 5 at 423. The note under the channels starts at 391 and that under
// the accounts at 427, so five rows fit above the former and six above the latter.
constexpr Rect Row(int index) { return {548, 132 + 49 * float(index), 344, 46}; }
constexpr float smallest = 0.45f, largest = 1.3f;  // scale of the panels

}  // namespace

// The tighter of width and height decides the scale. A safe area of 1280 x 720 at the origin
// leaves 570 units of height, so the scale is the lesser of 1232 / 920 and 570 / 480, which is
// 1.1875, and the corner lands at 93.75, 78.
Mat4 QzLoginLayout225::Transform(const Rect& safe) {
  const float height = std::max(safe.height - 150, 1.0f);  // what the header and the notice leave
  const float scale =
      std::clamp(std::min(std::max(safe.width - 48, 1.0f) / design.x, height / design.y), smallest, largest);
  // The panels are centred in the band that starts 78 units below the top, not in the whole safe
  // area, so they stay clear of the header when the height sets the scale.
  const Vec2 corner = Vec2(safe.Center().x, safe.y + 78 + height / 2) - design / 2.0f * scale;
  return ::Transform(Vec3(corner, 0), noRotation, {scale, scale, 1});
}

void HarborLogin::HarborHeader248() {
  const Rect safe = SafeCanvas();
  std::string version = game.GetEngine().device.applicationVersion;
  // Cuts the suffix and whatever follows it, so 2.1-halvanor-beta is shown as 2.1. A version
  // without it stays whole.
  if (const size_t suffix = version.find("-halvanor-beta"); suffix != version.npos) version.resize(suffix);
  HarborText248({safe.x + 22, safe.y + 14, 310, 41}, "SKELNA   /   " + version, 15, pearl248, true);
  const float middle = safe.Center().x;
  if (HarborButton248({middle - 124, safe.y + 13, 119, 46}, "Magyar", true, false, !InEnglish()))
    SetLoginLanguage("hu");
  if (HarborButton248({middle + 5, safe.y + 13, 119, 46}, "English", true, false, InEnglish()))
    SetLoginLanguage("en");
}

void HarborLogin::SetLoginLanguage(std::string_view language) {
  game.language = language;
  Preferences& preferences = game.GetEngine().preferences;
  // The game takes the new language at once; the preference is written and saved in the same step,
  // so the choice doesn't hang on a later save.
  preferences.SetText("QzLoginLanguage", language);
  preferences.Save();
}

void HarborLogin::HarborLogin248() {
  const gui::Keep keep;
  // From here on, rectangles are in panel units. The scale is put on top of the matrix already
  // set, so it must come before the first panel is drawn.
  gui::SetMatrix(gui::Matrix() * QzLoginLayout225::Transform(SafeCanvas()));
  HarborPanel248(mainPanel, true);
  HarborPanel248(aside, false);
  if (Texture* logo = PcLogoV139()) gui::Picture({36, 27, 72, 72}, logo, gui::Fit::Inside);
  HarborText248({126, 21, 340, 25}, LL("SKELNA   /   KIKÖTŐ", "SKELNA   /   THE HARBOR"), 14, sand248, true);
  HarborText248({124, 45, 362, 52}, "HALVANOR", 37, pearl248, true);
  gui::Fill({36, 111, 452, Hairline()}, line248);
  DrawFields();
  DrawRequests();

  HarborText248({550, 19, 342, 38}, LL("A kikötő", "Your harbor"), 24, pearl248, true);
  const std::string_view tabs[] = {LL("Csatornák", "Channels"), LL("Fiókjaim", "Accounts"),
                                   LL("Közösség", "Community")};
  // A pressed tab changes entryTab248 before the page is picked below, so the new page shows in
  // this same pass. The highlights of the tabs follow one by one.
  for (int i = 0; i < int(std::size(tabs)); ++i)
    if (HarborButton248(Tab(i), tabs[i], true, false, i == entryTab248)) entryTab248 = i;
  // Must keep the order of the tabs above, since one index serves both. That index isn't checked,
  // so entryTab248 has to stay from 0 to 2.
  constexpr void (HarborLogin::*pages[])() = {&HarborLogin::DrawChannels, &HarborLogin::DrawAccounts,
                                              &HarborLogin::DrawCommunity};
  (this->*pages[entryTab248])();
}

// ---- The fields

void HarborLogin::DrawFields() {
  LoginFields& fields = *game.entry->fields;
  HarborText248({36, 125, 452, 26}, LL("Fióknév", "Account name"), 18, pearl248, true);
  EntryField(nameField, fields, false, eye);
  HarborText248({36, 216, 452, 25}, LL("Jelszó", "Password"), 18, pearl248, true);
  EntryField(secretField, fields, true, eye);
  // Tab goes from the account to the password. From the password, or when no editor is open,
  // Editing(false) is false and the account opens.
  if (gui::PressedKey() == Key::Tab) fields.Open(fields.Editing(false));
  HarborText248({38, 300, 448, 24},
                QzVoyage249::LoginHint(fields.account, fields.password.Reveal(),
                                       game.entry->channels->Selected(), InEnglish()),
                15, hint248);
}

// ---- What is asked of the server

void HarborLogin::DrawRequests() {
  SignIn& signIn = *game.entry->signIn;
  // The probe has three states: no result yet, failed and succeeded. Comparing with true lets the
  // first two share the label that offers a test.
  const bool newer = game.startUp->available249, tested = signIn.entryProbeSucceeded == true;
  if (HarborButton248(enter, LL("Belépés a játékba", "Enter Halvanor"), signIn.CanLogin(), true) ||
      gui::PressedKey() == Key::Return)
    Enter();
  if (HarborButton248(updates, newer ? LL("Új frissítés", "Update available") : LL("Frissítések", "Updates")))
    InspectLogin248();
  if (HarborButton248(
          test, tested ? LL("Kapcsolat rendben", "Connection OK") : LL("Kapcsolatpróba", "Test connection")))
    signIn.CheckLoginConnection();
}

void HarborLogin::Enter() {
  // When the rules don't let the player go on, the editor closes and the password is forgotten, so
  // it has to be typed again afterwards.
  game.entry->rules->ReadyToLogin237() ? game.entry->signIn->Login() : game.entry->fields->Close();
}

void HarborLogin::InspectLogin248() {
  // Takes the typed text and closes the phone's editor, which lies over the game. Commit rather
  // than Close, so the password is still there after the check.
  game.entry->fields->Commit();
  if (!game.updateCheck->Begin())
    SetMessage(LL("Az ellenőrzés még nem indítható. Próbáld újra egy pillanat múlva.",
                  "The check is not ready yet. Try again in a moment."));
}

// ---- The harbour's pages

void HarborLogin::DrawChannels() {
  struct Answer {
    std::string_view text;
    Color color;
  };
  // Indexed by the number of the channel's status, so the order here must follow that of the
  // enumeration.
  const Answer answers[] = {{LL("Ellenőrzés…", "Checking…"), hint248},
                            {LL("Elérhető", "Online"), sea248},
                            {LL("Nem válaszol", "No response"), hint248}};
  Channels& channels = *game.entry->channels;
  // Channels count from 1 and rows from 0, so channel 1 stands in Row(0).
  for (int channel = 1; channel <= QzChannels239::count; ++channel) {
    const Rect row = Row(channel - 1);
    const bool selected = channel == channels.Selected();
    // The button gets no label of its own; the channel's name and its answer are drawn over it at
    // the two ends of the row.
    if (HarborButton248(row, {}, true, false, selected)) {
      channels.Select(channel);
      // The result of a connection test held for the channel chosen before. Without the reset, the
      // test button would go on saying that the connection is OK for a channel nobody tried.
      game.entry->signIn->entryProbeSucceeded.reset();
    }
    // The zero is part of the text, so the two-digit look holds for channels 1 to 9.
    HarborText248({row.x + 15, row.y, 96, row.height}, "CH 0" + std::to_string(channel), 18,
                  selected ? sand248 : pearl248, true);
    const Answer& answer = answers[int(channels.StatusOf(channel))];
    HarborText248({row.x + 108, row.y, row.width - 124, row.height}, answer.text, 16, answer.color, false,
                  Anchor::MiddleRight);
  }
  HarborText248({550, 391, 338, 63},
                LL("A kijelölt csatornán lépsz be. Csatornát itt válthatsz.",
                   "You will enter the selected channel. You can change it here."),
                16, hint248, false, Anchor::MiddleLeft, true);
}

void HarborLogin::DrawAccounts() {
  const QzSavedAccountNames names(game.GetEngine().preferences);
  // Read once before the loop, so the plus buttons agree with each other even if a press changes
  // the account halfway through.
  const bool nameTyped = !IsBlank(game.entry->fields->account);
  for (int place = 0; place < QzSavedAccountNames::count; ++place) {
    const Rect row = Row(place);
    const std::string name = names.Read(place);
    if (HarborButton248({row.x, row.y, row.width - 53, row.height},
                        name.empty() ? LL("Üres hely", "Empty slot") : std::string_view(name), !name.empty()))
      SelectSaved249(name);
    // One button with two meanings: a free slot offers to save, which needs a typed name, and a
    // used one offers to remove, which doesn't.
    if (HarborButton248({row.Right() - 48, row.y, 48, row.height}, name.empty() ? "+" : "×",
                        !name.empty() || nameTyped))
      name.empty() ? SaveEntryAccount(place) : RemoveEntryAccount(place);
  }
  HarborText248(
      {550, 427, 338, 41},
      LL("Csak a fióknevet mentjük, a jelszót nem.", "Only the account name is saved, never the password."),
      15, hint248, false, Anchor::MiddleLeft, true);
}

void HarborLogin::SelectSaved249(std::string_view name) {
  // Ends the editor, so that Poll no longer reads its text over the chosen name, and drops the
  // password typed for the former one.
  game.entry->fields->Close();
  game.entry->fields->account = name;
  // The page was picked before this press, so the channels appear with the next drawing.
  entryTab248 = 0;
}

namespace {

// What the player reads after a change to the saved names.
std::string_view Outcome(QzSavedAccountNames::Failure failure, std::string_view success) {
  using enum QzSavedAccountNames::Failure;
  // Storage is the one case that leaves the switch, for the message at the end. A new kind of
  // failure without a case would be reported the same way.
  switch (failure) {
    case None:
      return success;
    case Blank:
      return LL("Előbb írd be a menteni kívánt felhasználónevet.",
                "Enter the account name you want to save first.");
    case Invalid:
      return InvalidAccountName();
    case TooLong:
      return LL("A felhasználónév legfeljebb 30 bájtos lehet.",
                "Account names can contain up to 30 encoded bytes.");
    case Taken:
      return LL("Ez a fiókhely már foglalt. Válassz egy üres helyet.",
                "This slot is already used. Choose an empty slot.");
    case Storage:
      break;
  }
  return LL("A fióknév mentése nem sikerült. A korábbi nevek megmaradtak.",
            "The account name could not be saved. Existing names were retained.");
}

}  // namespace

void HarborLogin::SaveEntryAccount(int place) {
  Engine& engine = game.GetEngine();
  LoginFields& fields = *game.entry->fields;
  // The newest text may still be in the phone's editor; without this, the slot would get the name
  // as it was last read.
  fields.Commit();
  // The trimmed name goes back into the field, so what the player sees is what is saved.
  fields.account = std::string(Trim(fields.account));
  // This value stands if encoding or saving throws, so the player then reads the message for a
  // failed save.
  auto failure = QzSavedAccountNames::Failure::Storage;
  try {
    failure = QzSavedAccountNames(engine.preferences)
                  .Save(fields.account, Encode1250(engine.modules, fields.account), place);
  } catch (const std::exception&) {  // nobody can tell whether the server would take it
  }
  SetMessage(Outcome(failure, LL("Fióknév elmentve. Jelszót nem tárolunk.",
                                 "Account name saved. Passwords are never stored.")));
}

void HarborLogin::RemoveEntryAccount(int place) {
  // Just the slot is emptied; a name already in the sign-in field stays there.
  const auto failure = QzSavedAccountNames(game.GetEngine().preferences).Remove(place);
  SetMessage(Outcome(failure, LL("A mentett fióknevet eltávolítottuk.", "Saved account name removed.")));
}

void HarborLogin::DrawCommunity() {
  HarborText248({550, 130, 340, 68}, LL("Játssz együtt a többiekkel", "Meet the community"), 24, pearl248,
                true, Anchor::MiddleLeft, true);
  const QzRules237* rules = game.entry->rules->Document();
  const Rect invitation = Row(2);
  // The pointer serves as the enabled flag: without a rules document the button is off. Reading
  // rules->discord below relies on a button that is off never reporting a press.
  if (HarborButton248(invitation, "Discord", rules)) {
    game.entry->fields->Commit();
    OpenInvitation(game.GetEngine(), rules->discord);
  }
  // Asked for when this page is first drawn, then kept for later drawings. It is drawn after the
  // button so that it lies on top.
  if (!discord237) discord237 = ReadPicture("ui/entry237/discord_normal.png", {});
  gui::Picture({invitation.x + 15, invitation.y + 5, 36, 36}, discord237->Get(), gui::Fit::Inside);
  if (HarborButton248(Row(3), LL("Játékszabályzat", "Game rules"))) game.entry->rules->ShowRules237();
  if (HarborButton248(Row(4), LL("Hivatalos weboldal", "Official website"))) OpenWebsite(game.GetEngine());
}
