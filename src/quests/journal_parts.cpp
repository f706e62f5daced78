/*
 * Turns journal data into what the panels show: a task's numbers into a bar or a line of text, and
 * a server's error code into a sentence in the player's language. Nothing is kept between calls.
 * JournalError looks the code up in a table and has a general answer for those it doesn't find.
 */
#include "quests/journal_parts.h"

#include <algorithm>

#include "engine/base/find.h"
#include "quests/progression_policy.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

constexpr LinearColor track{0.13f, 0.16f, 0.18f};

struct Failure {
  std::string_view code, hungarian, english;
};
// These texts stand apart because two codes share each of them; a change here reaches both.
constexpr std::string_view notReady =
                               "A feladat vagy a várakozási idő még nem teljesült. Frissítsd a naplót.",
                           notReadyEnglish =
                               "The task or the waiting time isn't over yet. Refresh the journal.",
                           stepDown =
                               "A próbához szállj le, lépj ki a csoportból és zárd be a többi ablakot.",
                           stepDownEnglish =
                               "For the trial get off your mount, leave your party and close other windows.";
// Codes must match the server's exactly. A new one without an entry still gets JournalError's
// general text.
constexpr Failure failures[] = {
    {"nearby", "Lépj közelebb Yonahhoz, és nyisd meg újra a tanulmányt.",
     "Go closer to Yonah and open the lesson again."},
    {"timeout", "Nem érkezett teljes szerverválasz. Frissítsd az adatokat; nincs automatikus ismétlés.",
     "The server's answer didn't come whole. Refresh; nothing is repeated by itself."},
    {"test_only", "Ezen a tesztfiókon a szerver még nem engedélyezte a rendszert.",
     "The server doesn't offer this to your test account yet."},
    {"not_ready", notReady, notReadyEnglish},
    {"requirements", notReady, notReadyEnglish},
    {"bad_response", "Hiányos vagy eltérő szerveradat érkezett. A műveletek letiltva; frissítsd a naplót.",
     "The server's data are incomplete or don't fit. Nothing can be done now; refresh the journal."},
    {"capture_party", "A befogás egyéni próba. Előbb lépj ki a csoportból.",
     "You face the capture trial alone. Leave your party first."},
    {"capture_entry", stepDown, stepDownEnglish},
    {"dismount_first", stepDown, stepDownEnglish},
    {"inventory_full", "Nincs megfelelő szabad leltárhely a pecsét számára.",
     "Your bags have no room for the seal."},
    {"landing_blocked", "Nincs biztonságos leszállóhely. Menj nyílt területre.",
     "There is no safe place to land. Go to open ground."},
    {"campaign_changed", "Új sorozat indult. Nyisd meg újra a krónikát.",
     "A new campaign has begun. Open the chronicle again."},
    {"insufficient_coins", "Nincs elegendő SÉ: az aktuális sorozat prémiumrésze 7500 SÉ.",
     "You need more Dragon Coins: this campaign's premium costs 7,500."}};

}  // namespace

// The track is filled first and the tinted part over it, so the order matters. Values outside 0 to
// 1 are cut off: 1.5 fills the whole width and -1 nothing, so the bar can't leave its frame.
void JournalBar(const Rect& r, double value, const LinearColor& tint) {
  Fill(r, track);
  Fill({r.x, r.y, r.width * static_cast<float>(std::clamp(value, 0.0, 1.0)), r.height}, tint);
}

std::string JournalProgress(const QzJournalTask& task, bool timed) {
  using Policy = QzProgressionPolicy;
  constexpr std::string_view progress = "{}\u00a0/\u00a0{}";  // it stays in one line
  // A timed task holds seconds in both numbers, so both go through Clock; others are shown as
  // plain counts, such as 3 / 10.
  return timed ? Phrase(progress, Policy::Clock(task.done), Policy::Clock(task.total))
               : Phrase(progress, task.done, task.total);
}

std::string_view JournalError(std::string_view code) {
  // An unknown code gives a null pointer here and falls through to the general text.
  if (const auto* known = FindIn(failures, code, &Failure::code)) return LL(known->hungarian, known->english);
  return LL("A szerver nem engedélyezte a műveletet. Ellenőrizd az állapotodat és frissíts.",
            "The server didn't allow this. Check how you are doing, and refresh.");
}
