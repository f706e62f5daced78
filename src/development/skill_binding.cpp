/*
 * Draws the skill journal: the list on the left, and on the right either the details of the
 * selected skill or the choice of a quick slot for it. `skillBindId` decides between the two:
 * `Begin()` sets it, and `End()` clears it after a successful binding, on the way back, or when a
 * row is pressed. Reading and developing go through the shared `SkillGrowth`, whose
 * `skillReadConfirm` marks the skill whose reading awaits confirmation.
 */
#include "development/skill_binding.h"

#include "control/control.h"
#include "development/development.h"
#include "development/skill_answer.h"
#include "development/skill_growth.h"
#include "engine/engine.h"
#include "entry/character_selection.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

// Rounds up, so that a skill with 1 ms left still shows 1 s and not 0. 61,200 ms become 62 s,
// shown as 1 min 2 s.
std::string Remaining(int64_t milliseconds) {
  if (milliseconds <= 0) return std::string(LL("Használatra kész", "Ready to use"));
  const int64_t seconds = (milliseconds + 999) / 1000;
  return seconds < 60 ? Phrase(LL("{} mp", "{} s"), seconds)
                      : Phrase(LL("{} p {} mp", "{} min {} s"), seconds / 60, seconds % 60);
}

}  // namespace

// The list is given the same ids that the page draws, so that it can turn to this skill.
void SkillBinding::Begin(int skill) {
  skillBindId = skill;
  list.Choose(Ids(), skill);
  slot.Begin();
}

// A skill that hasn't been learned, or for which the policy has no position, can't go on the quick
// bar.
bool SkillBinding::Takes(const QzSkill& skill) const {
  return !game.offline && skill.level > 0 && QzQuickSlotPolicy::SkillPosition(skill.id) > 0;
}

// The order is that of the document, and a row's index in the list is an index into this vector.
// Supporting skills from the document's other list are left out; without a document the result is
// empty.
std::vector<int64_t> SkillBinding::Ids() const {
  std::vector<int64_t> ids;
  if (game.skills)
    for (const QzSkill& skill : game.skills->skills)
      if (skill.id > 0) ids.push_back(skill.id);
  return ids;
}

SwipeSurface SkillBinding::Swiped() { return list.Swiped(Ids().size()); }

void SkillBinding::LegacySkillJournalGUIV135(int& selected) {
  const QzCharacterInfo& info = game.state->character;
  const bool ready = game.skills && game.skills->ready;
  const int race = QzItemActionPolicyV149::CharacterRace(*game.state->main);
  Text({282, 151, 420, 34}, Phrase(LL("Képességek · {}", "Skills · {}"), SelectionClass(race)), 20);
  // The skill document is preferred; until it is ready the character's own data fill in, and a
  // dash stands for neither.
  Text({714, 151, 310, 34},
       Phrase(LL("Szabad pont: {}", "Available points: {}"), ready        ? Number(game.skills->skillPoints)
                                                             : info.ready ? Number(info.skillPoints)
                                                                          : std::string("—")),
       16, Anchor::MiddleRight);
  Text({282, 190, 742, 34},
       LL("Válassz képességet: ugyanitt használhatod és fejlesztheted is.",
          "Select a skill: use and development are available in this same window."),
       15);
  const std::vector<int64_t> ids = Ids();
  // `FindSkill()` can be dereferenced here because the ids were taken from the same document just
  // above. A pressed row also withdraws a reading that awaited confirmation and leaves the
  // binding, even if it is the row already chosen.
  const auto chosen = list.Draw(ids, [&](size_t i, const Rect& row, bool isChosen) {
    if (!DrawRow(*FindSkill(*game.skills, int(ids[i])), row, isChosen)) return false;
    growth.skillReadConfirm = 0;
    End();
    return true;
  });
  SystemSection({654, 229, 370, 340});
  if (!chosen) {
    Text({674, 250, 330, 200},
         LL("A készségadatok még nem érkeztek meg. A lap a szerver válasza után automatikusan frissül.",
            "Waiting for the server's skill list. This window refreshes automatically."),
         17, Anchor::UpperLeft);
  } else {
    const QzSkill& skill = *FindSkill(*game.skills, int(ids[*chosen]));
    // `selected` belongs to the caller and is updated here. When it changes, the confirmation
    // begun for the previous skill is dropped.
    if (std::exchange(selected, skill.id) != skill.id) development.Forget();
    // The slot choice appears only beside the skill it was begun for; any other skill shows its
    // details.
    if (skill.id == skillBindId)
      SkillQuickBindingGUI(skill);
    else
      DrawDetails(skill);
  }
  CharacterTabsGUI();
  SystemFooter(
      LL("Kijelölés a bal oldalon, használat vagy fejlesztés a jobb oldalon. A szerver dönti el az "
         "eredményt.",
         "Select on the left, use or develop on the right. The server determines the result."));
}

bool SkillBinding::DrawRow(const QzSkill& skill, const Rect& r, bool chosen) const {
  SystemSection(r, chosen);
  game.hud->skillLooks.JournalSkillIcon(skill, {r.x + 7, r.y + 5, 38, 38});
  const std::string_view name = game.hud->skillLooks.SkillName236(skill.id);
  Text({r.x + 54, r.y + 2, 225, 44},
       name.empty() ? Phrase(LL("Képesség #{}", "Skill #{}"), skill.id) : std::string(name), 15);
  Text({r.x + 281, r.y + 2, 68, 44}, game.hud->skillLooks.Grade(skill), 14, Anchor::MiddleRight);
  return UiHitAreaV158(r);
}

void SkillBinding::DrawDetails(const QzSkill& skill) {
  const bool confirms = growth.skillReadConfirm == skill.id;
  game.hud->skillLooks.JournalSkillIcon(skill, {674, 250, 64, 64});
  Text({752, 242, 252, 75}, game.development->SkillName(skill.id), 20);
  Text({674, 326, 330, 30}, Phrase(LL("Fokozat: {}", "Grade: {}"), game.hud->skillLooks.Grade(skill)), 17);
  Text({674, 361, 330, 30},
       skill.active ? std::string(LL("● A képesség hatása aktív", "● Skill effect is active"))
                    : Remaining(skill.remainingMs),
       16);
  // The warning about what a reading uses up gives way to the reason from `growth` as soon as the
  // skill is being worked on.
  Text({674, 397, 330, 64},
       confirms && skill.upgradeReason != QzSkillDevelopment::waits
           ? LL("Egy olvasást kérsz. A szerver könyvet/lélekkövet és segédtárgyakat is felhasználhat; a "
                "siker nem garantált.",
                "One reading attempt. The server may consume a book/stone and reading aids. Success is not "
                "guaranteed.")
           : growth.Reason(skill),
       14);
  // A press returns at once, so the buttons below are not drawn or tested in the same pass.
  if (PagedButton({674, 463, 158, 42}, LL("Használat", "Use skill"),
                  !game.offline && !growth.HasJustRead() && skill.canUse))
    return game.control->casting.Cast(skill.id, true);
  if (PagedButton({840, 463, 164, 42}, LL("Gyorspanel…", "Quick bar…"), Takes(skill))) return Begin(skill.id);
  const Rect develop{674, 511, 330, 44};
  // A reading takes an extra step because it uses up items: the first button only sets
  // `skillReadConfirm`, which brings up the warning above and the confirming button below. A skill
  // that can't be read goes straight to that second button, and `canRead` then tells
  // `DevelopSkill()` which of the two requests to send.
  if (skill.canRead && !confirms) {
    if (PagedButton(develop, LL("Fejlesztés könyvvel / lélekkővel…", "Develop with book / stone…"),
                    growth.CanRequest(skill))) {
      growth.skillReadConfirm = skill.id;
      development.Forget();
    }
  } else if (development.Button(develop,
                                skill.canRead ? LL("Megerősítem · 1 olvasás", "Confirm · 1 reading")
                                              : LL("Fejlesztés", "Develop"),
                                skill.id, growth.CanRequest(skill))) {
    growth.DevelopSkill(skill.id, skill.canRead);
  }
}

void SkillBinding::SkillQuickBindingGUI(const QzSkill& skill) {
  Text({674, 242, 330, 60}, LL("Gyorspanel · válassz helyet", "Quick bar · choose a slot"), 20);
  const QzQuickSlot content{.type = QuickSlotType::skill,
                            .skill = skill.id,
                            .position = QzQuickSlotPolicy::SkillPosition(skill.id)};
  // The choice closes only if the slot was really bound. After a refusal it stays open, and the
  // player can try another slot.
  if (const auto pressed = slot.Draw({674, 308});
      pressed && game.items->quickSlots.BindQuick(content, *pressed))
    End();
  if (PagedButton({674, 508, 330, 44}, LL("Vissza a készséghez", "Back to skill"), true)) End();
}
