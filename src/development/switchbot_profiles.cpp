/*
 * Keeps named sets of goals and draws the panel where the player saves, loads and deletes them.
 * The profiles as last read are held in `switchProfiles161`; the list is drawn from them, and
 * changes are made to a copy that `Commit` writes and then takes over. Loading reads the file
 * again, compares its token with the one held, and passes the goals to `bot`, which saves them
 * with the server without starting anything. Deleting first marks a profile, and the panel then
 * asks for confirmation before it touches the file.
 */
#include "development/switchbot_profiles.h"

#include <algorithm>

#include "development/switch_button.h"
#include "engine/engine.h"
#include "game/game.h"
#include "ui/ui.h"

namespace {

using Policy = QzSwitchPolicyV160;
using Store = QzSwitchProfilesV161;

constexpr std::string_view panel = "Switchbot profilok", nameField = "qz_switch_profile_name_161";
// With gaps of 4, five profiles fill the list exactly: 5 * 60 + 4 * 4 = 316.
constexpr float rowHeight = 60;

bool BigButton(const Rect& rect, std::string_view text, bool allowed) {
  return SwitchButton160(rect, text, "btn_big", allowed);
}

// Goals of both alternatives are in one list, so they are told apart here; entries without a type
// don't count.
auto Targets(const QzNamedSwitchProfileV161& profile, int alternative) {
  return std::ranges::count_if(profile.goals, [&](const QzSwitchTarget& goal) {
    return goal.alternative == alternative && goal.type > 0;
  });
}

}  // namespace

SwitchbotProfiles::SwitchbotProfiles(QzMorvGame& game, Switchbot& bot)
    : game(game), bot(bot), confirmation(BigButton) {}

PanelRow SwitchbotProfiles::Row() {
  return {.names = {panel}, .draw = [this] { SwitchbotProfilesGUI161(); }};
}

void SwitchbotProfiles::ResetSwitchProfiles161() {
  // The next drawing reads the profiles again. Without a data folder this was their only copy, so
  // they are gone.
  switchProfiles161.reset();
  switchProfileName161.clear();
  switchProfileDelete161 = -1;
  list = {};
}

void SwitchbotProfiles::OpenSwitchProfiles161() {
  gui::ClearFocus();
  bot.ObserveSwitch160();
  bot.Disarm();
  // Read anew at each opening, so that changes made to the file in the meantime show up.
  switchProfiles161 = Read();
  switchProfileDelete161 = -1;
  OpenPanel(panel);
}

// ---- The file; a client that writes none keeps them as long as the panel does

QzSwitchProfileReadV161 SwitchbotProfiles::Read() const {
  const std::string& folder = game.GetEngine().dataFolder;
  if (!folder.empty()) return Store::Read(folder + '/' + std::string(Store::file));
  // Without a folder, what is held counts as the file. The first time there is nothing, so it
  // starts as an empty document that can be used.
  return switchProfiles161.value_or(QzSwitchProfileReadV161{.usable = true, .document = {.schema = 1}});
}

bool SwitchbotProfiles::Commit(const std::optional<QzSwitchProfileDocumentV161>& document) {
  // Callers pass on the result of an edit unchecked: if the edit was refused, there is no
  // document, and nothing is written.
  if (!document || !switchProfiles161) return false;
  const std::string& folder = game.GetEngine().dataFolder;
  if (folder.empty()) {
    switchProfiles161->document = *document;
    return true;
  }
  // The store gets the read that the edit was based on as well as the new document. What it
  // returns replaces that read, so the next edit builds on the new state; if it refuses, the old
  // one stays.
  auto accepted = Store::Commit(folder + '/' + std::string(Store::file), *switchProfiles161, *document);
  if (!accepted) return false;
  switchProfiles161 = std::move(accepted);
  return true;
}

void SwitchbotProfiles::SaveNamedSwitchProfile161() {
  const SwitchView view = bot.Look();
  const auto plan = bot.SwitchPlan160();
  // The order of the tests matters: a fresh view and a plan must be certain before they are
  // dereferenced. `Add` then has its own say about the name and the number of profiles.
  const auto document = view.fresh && plan && Policy::Plan(*view.bot, *view.slot, view.item, *plan)
                            ? Store::Add(switchProfiles161->document, switchProfileName161, *plan)
                            : std::nullopt;
  if (!document)
    return SetMessage(
        LL("Adj 1–32 karakteres nevet egy érvényes célbeállításhoz. Legfeljebb 128 profil menthető.",
           "Use a valid target plan and a 1–32 character name; up to 128 profiles."));
  if (!Commit(document))
    return SetMessage(
        LL("A profil nem menthető, vagy a fájl közben megváltozott. Frissítsd a listát; a korábbi "
           "mentést nem írtuk felül.",
           "Cannot save, or the file changed. Refresh the list; previous data was preserved."));
  gui::ClearFocus();
  // Reached after a successful save alone; a refused name stays in the field to be corrected.
  switchProfileName161.clear();
  SetMessage(LL("Névvel mentett profil elkészült. Forgatás és optolófogyasztás nem indult.",
                "Named profile saved. No reroll or consumption started."));
}

void SwitchbotProfiles::LoadNamedSwitchProfile161(int id) {
  const QzSwitchProfileReadV161 now = Read();
  // The player clicked a row of the list as it was drawn. If the file has another token by now,
  // the same id could stand for other goals, so loading is refused until the list is refreshed.
  if (!now.usable || !switchProfiles161 || now.token != switchProfiles161->token)
    return SetMessage(LL("A profilfájl megváltozott vagy nem olvasható. Frissítsd a listát.",
                         "The profile file changed or cannot be read. Refresh the list."));
  const SwitchView view = bot.Look();
  const auto& profiles = now.document.profiles;
  const auto profile = std::ranges::find(profiles, id, &QzNamedSwitchProfileV161::id);
  // The row has been checked when drawn, but the item may have changed, so the plan is tested
  // again against the current view.
  if (profile == profiles.end() || !view.fresh ||
      !Policy::Plan(*view.bot, *view.slot, view.item, profile->goals))
    return SetMessage(
        LL("Ez a profil nem illik a kijelölt tárgy meglévő bónuszhelyeihez, vagy a tárgy éppen nem "
           "szerkeszthető.",
           "This profile does not match the existing bonus rows, or this item cannot be edited."));
  bot.SetGoals(profile->goals);
  // False means that the server doesn't have exactly these goals. The request has told the player
  // why, so the panel stays open without the message of success.
  if (!bot.SaveSwitch160()) return;
  gui::ClearFocus();
  SetMessage(LL("Profil betöltve. A forgatáshoz külön Indítás szükséges.",
                "Profile loaded. Use Start separately to begin rerolling."));
  OpenPanel(Switchbot::panel);
}

void SwitchbotProfiles::DeleteNamedSwitchProfile161(int id) {
  // On failure the mark stays, and with it the question, so the player can confirm again or
  // cancel.
  if (!Commit(Store::Delete(switchProfiles161->document, id)))
    return SetMessage(LL("A törlés nem hajtható végre. Frissítsd a profillistát.",
                         "Cannot delete. Refresh the profile list."));
  switchProfileDelete161 = -1;
  SetMessage(LL("A kijelölt helyi profil törölve; tárgy és optoló nem változott.",
                "Selected local profile deleted; no item or switcher changed."));
}

// ---- The panel

void SwitchbotProfiles::SwitchbotProfilesGUI161() {
  // None are held after a reset. What is drawn below, and saving and deleting, rely on this being
  // filled.
  if (!switchProfiles161) switchProfiles161 = Read();
  const SwitchView view = bot.ObserveSwitch160();
  // Comes before the list, so a profile saved here is in it in the same pass.
  DrawName(view);
  const auto& profiles = switchProfiles161->document.profiles;
  const auto id = [&](size_t i) { return profiles[i].id; };
  list.Draw({346, 242, 564, 316}, {.count = profiles.size(), .height = rowHeight, .gap = 4, .idOf = id},
            [&](size_t i, const Rect& r) { DrawProfile(profiles[i], r, view); });
  if (gui::CurrentEvent() == gui::Event::Used) return;
  // The question and its two buttons take the place of the status, Back and Refresh, at the same
  // coordinates.
  if (Deletes()) return DrawDeletion();
  DrawStatus();
  if (BigButton({346, 612, 278, 40}, LL("Vissza", "Back"), true)) {
    gui::ClearFocus();
    OpenPanel(Switchbot::panel);
  }
  // Takes over the token of the file as it is now, which lets loading work again after the file
  // was changed elsewhere.
  if (BigButton({632, 612, 278, 40}, LL("Frissítés", "Refresh"), true)) switchProfiles161 = Read();
}

void SwitchbotProfiles::DrawName(const SwitchView& view) {
  Text({346, 88, 564, 26}, LL("PROFIL NEVE · legfeljebb 32 karakter", "PROFILE NAME · up to 32 characters"),
       13);
  {
    const gui::Keep keep;
    gui::enabled = gui::enabled && !Deletes();
    gui::NameNext(nameField);
    switchProfileName161 =
        gui::TextField({346, 122, 392, 44}, switchProfileName161, Store::longestName, Theme().input);
  }
  // The goals aren't tested here; an invalid plan or name is answered with a message after the
  // press.
  if (BigButton({746, 122, 164, 44}, LL("Profil mentése", "Save profile"),
                !Deletes() && switchProfiles161->usable && view.fresh))
    SaveNamedSwitchProfile161();
  Text(
      {346, 178, 564, 48},
      LL("Az A és B célváltozatot menti ezen a készüléken. Nem indít forgatást és nem ad bónuszt a tárgyhoz.",
         "Saves alternatives A and B on this device. Does not start rerolling or add item bonuses."),
      18, Anchor::UpperLeft);
}

void SwitchbotProfiles::DrawProfile(const QzNamedSwitchProfileV161& profile, const Rect& r,
                                    const SwitchView& view) {
  SystemSection(r, profile.id == switchProfileDelete161);
  LiteralCaption258(profile.name, Caption(14, Anchor::MiddleLeft), {r.x + 10, r.y + 2, 376, 28},
                    Theme().label.normal.text, 376);
  Text({r.x + 10, r.y + 31, 376, 22},
       Phrase(LL("A: {} · B: {} cél", "A: {} · B: {} targets"), Targets(profile, 0), Targets(profile, 1)),
       11);
  const bool fits = view.fresh && Policy::Plan(*view.bot, *view.slot, view.item, profile.goals);
  // The icons are 64 wide and 8 apart: one runs from 144 to 80 before the right edge, the other
  // from 72 to 8.
  const float x = r.Right() - 144;
  if (SwitchIcon160({x, r.y + 8, 64, 44}, "load_attr", LL("Profil betöltése", "Load profile"),
                    !Deletes() && fits))
    return LoadNamedSwitchProfile161(profile.id);
  if (!SwitchIcon160({x + 72, r.y + 8, 64, 44}, "delete_attr", LL("Profil törlése", "Delete profile"),
                     !Deletes() && switchProfiles161->usable))
    return;
  gui::ClearFocus();
  // Just marks the profile. `confirmation` forgets what it had, so that an earlier press doesn't
  // count for this one.
  switchProfileDelete161 = profile.id;
  confirmation.Forget();
}

void SwitchbotProfiles::DrawStatus() const {
  constexpr Rect below{346, 568, 564, 36}, inside{346, 254, 564, 52};
  // The gravest state wins: a file that can't be used hides the note about the backup, and that
  // one the hint for an empty list.
  if (!switchProfiles161->usable)
    Text(below,
         LL("A profilfájl hibás vagy újabb formátumú; nem írjuk felül.",
            "The profile file is damaged or newer; it will not be overwritten."),
         12, Anchor::MiddleCenter);
  else if (switchProfiles161->recovered)
    Text(below,
         LL("A profilok a biztonsági másolatból olvashatók.", "Profiles were recovered from the backup."), 12,
         Anchor::MiddleCenter);
  else if (switchProfiles161->document.profiles.empty())
    Text(inside,
         LL("Még nincs mentett profil. Adj nevet a jelenlegi céloknak.",
            "No saved profiles yet. Name the current targets."),
         12, Anchor::MiddleCenter);
}

void SwitchbotProfiles::DrawDeletion() {
  Text({346, 568, 564, 36}, LL("Biztosan törlöd ezt a helyi profilt?", "Delete this local profile?"), 14,
       Anchor::MiddleCenter);
  // What is confirmed is the profile together with the token of the read it was listed from, not
  // the id alone.
  if (confirmation.Button({346, 612, 278, 40}, LL("Igen, törlöm", "Confirm delete"),
                          {switchProfileDelete161, switchProfiles161->token}))
    return DeleteNamedSwitchProfile161(switchProfileDelete161);
  if (BigButton({632, 612, 278, 40}, LL("Mégsem", "Cancel"), true)) switchProfileDelete161 = -1;
}
