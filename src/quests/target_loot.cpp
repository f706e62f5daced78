/*
 * Holds the rules of the drop list, apart from drawing and sending: which targets qualify, whether
 * an answer is complete and belongs to the request, where one can page to, and how a row reads in
 * the player's language. Matches has to come first, since Status reads the rows without testing
 * the pointer. QzTargetBrowse245 remembers a wanted page turn until a request is allowed: Offer
 * notes it, and Take hands it out once or drops it.
 */
#include "quests/target_loot.h"

#include <algorithm>
#include <limits>

#include "engine/text/numbers.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

// Chances are in millionths, so everything is 100%. allFlags has nine bits, one for each of the
// conditions below; a new condition needs a further bit here, or rows that carry it are refused.
constexpr int mostRows = 2048, everything = 1'000'000, allFlags = 0x1FF;

// Codes 4 and 5 have no name but are accepted; Status gives them its default text.
enum Code { Gone = 0, Listed = 1, Raid = 2, ListedToo = 3, LastCode = 6 };
enum Flag { Shared = 0x001, Varies = 0x040 };

// row.source is the position in this table, so the order is part of what is agreed with the
// server. IsSound takes its limit from the table's size.
constexpr Wording sources[] = {
    {"Szerverdrop", "Server drop"},
    {"Szintfeltételes drop", "Level-dependent drop"},
    {"Tolvajkesztyűs drop", "Thief's glove drop"},
    {"Súlyozott dropcsoport", "Weighted drop group"},
    {"A célpont szellemköve", "Target's spirit stone"},
    {"Mágia / pénzjutalom", "Magic / currency reward"},
    {"Erdei jutalom", "Forest reward"},
    {"Felszerelésdobás", "Equipment roll"},
    {"Tanulási jutalom", "Learning reward"},
    {"Alapanyagdobás", "Upgrade material"},
    {"Bosskulcs", "Boss key"},
    {"Orkfog", "Orc tooth"},
    {"Ital helyetti harmat", "Potion replacement"},
    {"Közvetlen dungeonjutalom", "Direct dungeon reward"},
    {"Farmküldetés", "Farm quest"},
};
constexpr Wording conditions[] = {
    // by flag, from the lowest
    {"\nEgy közös jutalomkészlet egyik lehetséges tárgya. A felsorolt tárgyak nem külön-külön dobások.",
     "\nOne possible item in a shared reward pool. The listed items are not independent rolls."},
    {"Aktív kesztyű / dropprémium ellenőrizve.", "Active glove / drop premium verified."},
    {"Játékosszint-feltétel ellenőrizve.", "Player level condition verified."},
    {"Közvetlen résztvevői jutalom, nem normál földre eső drop.",
     "Direct participant reward, not normal ground loot."},
    {"A futam közös alapanyagkerete korlátozza.", "Limited by the run's shared material quota."},
    {"Csak ténylegesen eltávolított ital helyettesítője.",
     "Only replaces a potion actually removed from drops."},
    {"A végső mennyiséget a szerver plafonja módosíthatja.", "Final amount may vary with server limits."},
    {"Megtelt leltárnál késhet az átadás.", "Full inventory may delay delivery."},
    {"Eventtérképi bossjutalom.", "Event-map boss reward."},
};

// Raid lies between the two codes that list rows, so all three count as bringing some.
bool HasRows(int code) { return code >= Listed && code <= ListedToo; }

// A single row that fails makes Matches refuse the whole answer.
bool IsSound(const QzTargetLootRow& row) {
  return row.vnum >= 1 && row.low >= 1 && row.high >= row.low && row.source >= 0 &&
         row.source < int(std::size(sources)) && row.chance >= 0 && row.chance <= everything &&
         row.flags >= 0 && row.flags <= allFlags;
}

// How many rows an answer has to bring.
int Share(const QzTargetLootSnapshot& page) {
  using Policy = QzTargetLootPolicy;
  if (page.phase != Policy::Answered || !HasRows(page.code)) return 0;
  // The last page brings the remainder: if 8 rows made a page, a total of 19 would require 3 on
  // page 2, counted from 0. A page past the end requires none.
  return std::clamp(page.total - page.page * Policy::onPage, 0, Policy::onPage);
}

}  // namespace

bool QzTargetLootPolicy::Eligible(int64_t own, int64_t target, int type, bool dead) {
  // The upper limit keeps the id whole when it is later sent as its low bits.
  return own > 0 && target > 0 && target <= std::numeric_limits<int32_t>::max() && own != target && !dead &&
         (type == ActorType::monster || type == ActorType::stone);
}

// The first half ties the answer to this request, the second checks its content. The pointer is
// tested before the size is read, and the row count must be exactly what total and page call for,
// so a partly filled page isn't shown.
bool QzTargetLootPolicy::Matches(const QzTargetLootSnapshot& page, const QzTargetLootRequest& request) {
  const bool answers = page.revision > request.afterRevision && page.epoch == request.epoch &&
                       page.vid == request.target && page.race == request.race && page.page == request.page &&
                       page.token > 0;
  return answers && page.phase >= Pending && page.phase <= Failed && page.code >= Gone &&
         page.code <= LastCode && page.total >= 0 && page.total <= mostRows && page.rows &&
         int(page.rows->size()) == Share(page) && std::ranges::all_of(*page.rows, IsSound);
}

bool QzTargetLootPolicy::CanPage(const QzTargetLootSnapshot* page, int step) {
  if (!page || page->phase != Answered || !HasRows(page->code)) return false;
  // A negative step goes back; any other is treated as forward, which is limited by both lastPage
  // and the total.
  if (step < 0) return page->page > 0;
  return page->page < lastPage && (page->page + 1) * onPage < page->total;
}

// Low 1 and high 3 give "1–3 pcs", and equal bounds give one number. If the amount varies, the
// bounds aren't shown at all.
std::string QzTargetLootPolicy::Count(const QzTargetLootRow& row) {
  if (row.flags & Varies) return std::string(LL("Változó mennyiség", "Variable amount"));
  std::string amount = Number(row.low);
  if (row.high != row.low) amount += "–" + Number(row.high);
  return amount.append(LL(" db", " pcs"));
}

std::string QzTargetLootPolicy::Chance(const QzTargetLootRow& row) {
  // Zero doesn't mean that the item never drops, but that no number can be given.
  if (row.chance == 0)
    return std::string(LL("Az esély a szerver szabályaitól és a dropbónuszoktól függ.",
                          "Chance depends on server rules and drop bonuses."));
  std::string chance(row.flags & Shared ? LL("Közös jutalomdobás: ", "Shared reward roll: ")
                                        : LL("Szerveres dobás: ", "Server roll: "));
  // Millionths become percent: 25,000 is 2.5. The smallest chance, 1, is 0.0001, hence four
  // decimals.
  return chance + AtMost(row.chance / 10'000.0, 4) + '%';
}

std::string_view QzTargetLootPolicy::Source(int source) {
  return source >= 0 && source < int(std::size(sources)) ? LL(sources[source]) : std::string_view();
}

std::string QzTargetLootPolicy::Details(const QzTargetLootRow& row) {
  std::string details = std::string(Source(row.source)) + "\n\n" + Chance(row);
  for (size_t flag = 0; flag < std::size(conditions); ++flag)
    if (row.flags >> flag & 1) details.append("\n").append(LL(conditions[flag]));
  return details;
}

std::string_view QzTargetLootPolicy::Status(const QzTargetLootSnapshot& page) {
  switch (page.code) {
    case Gone:
      return LL("A célpont már nem érhető el.", "The target is no longer available.");
    case Raid:
      return LL("A speciális raid külön jutalomlistája még nem igazolt.",
                "The special raid's separate reward list is not yet verified.");
    case Listed:
    case ListedToo:
      // With rows to show there is nothing to explain, so the text is empty.
      if (!page.rows->empty()) return {};
      return LL("Most nincs megjeleníthető normál drop ehhez a célponthoz.",
                "There are no normal drops to display for this target now.");
    case LastCode:
      return LL("A szerver rövid várakozást kért. Próbáld újra.",
                "The server requested a short wait. Try again.");
    default:
      return LL("A szerver nem tudta átadni ezt az oldalt.", "The server could not supply this page.");
  }
}

// A later offer replaces an earlier one. The revision ties the turn to the page the player was
// looking at.
void QzTargetBrowse245::Offer(const QzTargetLootSnapshot* page, int wanted) {
  if (!QzTargetLootPolicy::CanPage(page, wanted)) return;
  step = wanted;
  revision = page->revision;
}

std::optional<int> QzTargetBrowse245::Take(const QzTargetLootSnapshot* page, bool ready) {
  if (step == 0) return {};
  const bool fits = page && page->revision == revision && QzTargetLootPolicy::CanPage(page, step);
  // A turn that still fits is kept while the server can't be asked yet. One whose page was
  // replaced or is gone is dropped below, ready or not.
  if (fits && !ready) return {};
  // Cleared as it is read, so one offer leads to one request at most: page 2 with step 1 gives 3
  // once, then nothing.
  const int wanted = std::exchange(step, 0);
  return fits ? std::optional(page->page + wanted) : std::nullopt;
}
