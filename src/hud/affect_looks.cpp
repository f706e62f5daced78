/*
 * Turns an affect into an icon, a name, a duration and a bonus text. The names and sprites come
 * from a catalogue that is read through LazyCatalogue, so each use must do without it. Where it
 * has no answer, the skill looks are tried, and after them a general icon or the type's number.
 */
#include "hud/affect_looks.h"

#include "assets/native_assets.h"
#include "engine/engine.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "hud/affect_rules.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "ui/ui.h"

// The second field isn't used. The last one must repeat the first behind "affect:", so type 12
// needs "affect:12"; a row that breaks this, or has a type outside 1 to 10,000, is skipped. If a
// type comes twice, the later row wins.
AffectPresentations ReadAffectPresentations(std::string_view text) {
  constexpr int highestType = 10'000;
  constexpr size_t longestName = 512;
  AffectPresentations read;
  for (std::string_view line : Lines(text)) {
    const std::vector<std::string_view> fields = Split(line, '\t');
    if (fields.size() != 5) continue;
    const auto type = ParseDigits<int32_t>(fields[0]);
    const std::string sprite = "affect:" + std::string(fields[0]);
    if (!type || *type < 1 || *type > highestType || IsLonger(fields[2], longestName) ||
        IsLonger(fields[3], longestName) || fields[4] != sprite)
      continue;
    read[*type] = {.hu = std::string(fields[2]), .en = std::string(fields[3]), .sprite = sprite};
  }
  return read;
}

// Timeless values leave first, so the sums below see 0 to 536,870,911,000 ms.
std::string TimeLeft(int64_t remainingMs) {
  if (QzMorvAffectPolicy::Timeless(remainingMs)) return std::string(LL("Időkorlát nélkül", "No time limit"));
  constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
  // Rounded up, so that 1 ms still shows as 1 second rather than 0. 59,001 ms become 60 s and thus
  // "1 min"; 90,000 s become "1 d 1 h".
  const int64_t s = (remainingMs + 999) / 1000;
  if (s >= day) return Phrase(LL("{} nap {} óra", "{} d {} h"), s / day, s % day / hour);
  if (s < minute) return Phrase(LL("{} mp", "{} sec"), s);
  if (s < hour) return Phrase(LL("{} perc", "{} min"), s / minute);
  return Phrase(LL("{} óra {} perc", "{} h {} min"), s / hour, s % hour / minute);
}

AffectLooks::AffectLooks(QzMorvGame& game)
    : game(game), affectPresentation("QZ_MORV_PC_AFFECT_PRESENTATION_PENDING", [&game] {
        return ReadAffectPresentations(game.assets->Text("ui/classic/affects.tsv"));
      }) {}

// Null means either that the catalogue isn't there yet or that it lacks the type; callers treat
// both alike.
const AffectPresentation* AffectLooks::Find(int type) {
  const AffectPresentations* known = affectPresentation.Get(game.GetEngine().clock.Now());
  if (!known) return nullptr;
  const auto found = known->find(type);
  return found == known->end() ? nullptr : &found->second;
}

// Consumables show even without a catalogue. A premium affect shows if its point has an item
// bonus, or else by the same catalogue rule as the remaining types.
bool AffectLooks::VisibleHudAffect(const QzAffect& affect) {
  return QzCombatPolicy241::Consumable(affect.type) ||
         (QzCombatPolicy241::Premium(affect.type) && QzAffectPoint241::Apply(affect.apply) > 0) ||
         QzMorvAffectPolicy::Visible(affect.type, Find(affect.type));
}

void AffectLooks::DrawAffect241(const QzAffect& affect, const Rect& rect) {
  const AffectPresentation* known = Find(affect.type);
  if (!(known && Classic(known->sprite, rect)) && !game.hud->skillLooks.DrawSkill(affect.type, 0, rect))
    Classic("affect:500", rect);
}

std::string AffectLooks::AffectDescription(const QzAffect& affect) {
  const AffectPresentation* known = Find(affect.type);
  std::string_view name;
  if (QzCombatPolicy241::Consumable(affect.type))
    name = LL("Italbónusz", "Potion bonus");
  else if (QzCombatPolicy241::Premium(affect.type))
    name = LL("Prémium bónusz", "Premium bonus");
  else if (known)
    name = LL(known->hu, known->en);
  // Also reached when the catalogue has a row whose name is empty in the chosen language.
  if (name.empty()) name = game.hud->skillLooks.SkillName236(affect.type);
  const std::string unknown =
      std::string(LL("Ismeretlen aktív hatás #", "Unknown active affect #")) + std::to_string(affect.type);
  return std::string(name.empty() ? unknown : name) + " · " + TimeLeft(affect.remainingMs);
}

// Point 6 maps to item bonus 1 and gets the items' wording. Point 7 isn't in the table, so its
// bare value is shown.
std::string AffectLooks::AffectBonus241(const QzAffect& affect) const {
  if (affect.apply == 0 && affect.value == 0)
    return std::string(LL("Aktív szolgáltatás · nincs külön számszerű bónusz.",
                          "Active service · no separate numeric bonus."));
  if (const int bonus = QzAffectPoint241::Apply(affect.apply))
    return game.items->BonusText(bonus, affect.value);
  return Phrase(LL("Szerveres bónuszérték: {}", "Server bonus value: {}"), affect.value);
}
