/*
 * Turns the game's current message into a short history and a toast that fades by the clock, and
 * sifts which lines are worth showing. `Observe` is given the message again and again and acts
 * when it changes or when the player has done something; `Visible` then answers from the time at
 * which the toast began. The policy's two tests share one table of routine texts, for toasts and
 * for system lines of the chat.
 */
#include "ui/notice_feed.h"

#include <algorithm>
#include <unordered_set>

#include "engine/text/unicode.h"
#include "ui/english.h"
#include "ui/text_policy.h"

namespace {

// The newest stands first, so the seventeenth entry pushes out the last.
constexpr size_t mostEntries = 16;
constexpr double toastLasts = 8;  // s
constexpr int channels = 5;

// Only that a request was sent. They are kept, but not worth a toast.
const std::unordered_set<std::string_view> routine = {
    "Ellenőrzöm az átváltást…",
    "Checking the conversion…",
    "Az eredeti pálya betöltése…",
    "Loading the original map…",
    "Kapcsolódás az éles Halvanorhez…",
    "Connecting to live Halvanor…",
    "Visszatérés a karakterválasztáshoz…",
    "Returning to the character selection…",
    "Képességváltás elküldve; szerverválaszra várunk.",
    "Kérés elküldve; szerverválaszra várunk.",
    "Request sent; waiting for server confirmation.",
    "Kérés elküldve; szerveres igazolásra várunk.",
    "Request sent; awaiting server confirmation.",
    "Elküldve; szerveres igazolásra várunk.",
    "Sent. Waiting for the server.",
    "Elküldve. A szerveres eredményre várunk.",
    "Sent. Waiting for the server result.",
    "Szerverválaszra várunk…",
    "Waiting for the server…",
    "Friss adatokat kérünk…",
    "Asking for new data…",
    "Uriel ellenőrzi a választ…",
    "Uriel is checking the answer…",
    "Yonah válaszára várunk…",
    "Waiting for Yonah's answer…",
    "Beszélgetés megnyitása… Az NPC válaszára várunk.",
    "Opening conversation… Waiting for the NPC's reply.",
    "Teleportkérés elküldve. A biztonságos célpontot a szerver választja ki.",
    "Teleport requested. The server selects a safe landing point.",
    "A teleportkérést a szerver ellenőrzi.",
    "The server is checking the teleport request.",
    "Gyorshely-módosítás elküldve. Szerveres visszaigazolásra várunk.",
    "Quick-slot request sent. Waiting for server confirmation.",
    "Törlés elküldve; visszaigazolásra várunk.",
    "Clear sent; waiting for confirmation.",
    "Választás elküldve; a szerver válaszára várunk.",
    "Choice sent; waiting for the server.",
    "Olvasás elküldve; az eredményt a szerver jelzi.",
    "Reading sent; the server confirms the result.",
    "Egy olvasás elküldve. Az eredményt a szerver igazolja.",
    "One reading sent. The server confirms the result.",
    "Automatikus olvasás elküldve. A szerver fejleszt a meglévő segédtárgyakkal; nem küldünk ismételt "
    "indítást.",
    "Automatic reading sent once. The server uses available materials; no repeated start is sent.",
    "Vásárlás elküldve; szerveres visszaigazolásra várunk.",
    "Purchase sent; awaiting server confirmation.",
    "Vásárlás elküldve; a szerver igazolja a tárgyat és a levonást.",
    "Purchase sent; the server confirms items and payment.",
    "Eladás elküldve; szerverválaszra várunk.",
    "Sale sent; waiting for the server.",
    "Ajánlatkérés elküldve. Még nem történt fejlesztés.",
    "Offer requested. Nothing was refined yet.",
    "Fejlesztési kérés elküldve; a szerveres tárgy- és pénzváltozásra várunk.",
    "Forgatás elküldve. A bónuszt és a tárgyfogyást a szerver igazolja vissza.",
    "Roll sent. The server confirms bonuses and consumption.",
    "A kérést elküldtük. A rendezést és a halmok összevonását a szerver végzi.",
    "Request sent. The server handles sorting and stacking.",
    "A kérés elküldve. A hozzáadást a szerver és a másik játékos ellenőrzi.",
    "Request sent. Additions are checked by the server and the other player.",
    "Barátfelkérés elküldve.",
    "Friend request sent.",
    "Párbajkérelem elküldve.",
    "Duel request sent.",
    "Csoportmeghívás elküldve.",
    "Party invitation sent.",
    "Elfogadás elküldve; a szerver visszaigazolására várunk.",
    "Acceptance sent; waiting for the server.",
    "Érzelem elküldve.",
    "Emotion sent.",
    "Leállítás elküldve.",
    "Stop requested.",
};

}  // namespace

// The same text seen again changes nothing, or its toast would start afresh with each call and
// never end. After an action of the player it does start afresh, so that a second refusal in the
// same words is noticed.
void QzNoticeFeed::Observe(std::string_view untrimmed, double now, bool playerActed) {
  const std::string text(Trim(untrimmed));
  if (text == observed && !playerActed) return;
  observed = text;
  // An empty message ends the toast but leaves the history. The same text after it counts as new
  // and gets a toast again.
  if (text.empty()) {
    current.clear();
    return;
  }
  // A repeat of the newest entry isn't listed twice, and the entry keeps its first time.
  if (entries.empty() || entries.front().text != text) {
    entries.insert(entries.begin(), {text, now});
    if (entries.size() > mostEntries) entries.pop_back();
  }
  // A routine text leaves here after it has been listed, so a toast from before it stays for the
  // rest of its time.
  if (!QzMobileNoticePolicy281::Toast(text)) return;
  current = text;
  shown = now;
}

// Moves the toast's beginning later, for time in which it should not run out. Begun at 10 and held
// for 0.5 s, it ends at 18.5 instead of 18. The beginning can't pass `now`, since the toast would
// be hidden until then.
void QzNoticeFeed::Wait(double now, double seconds) { shown = std::min(now, shown + seconds); }

// The view points into `current`, so it has to be used before the next `Observe`. A toast begun at
// 10 is there at 10 and gone at 18.
std::string_view QzNoticeFeed::Visible(double now) const {
  return now >= shown && now < shown + toastLasts ? std::string_view(current) : std::string_view();
}

bool QzMobileNoticePolicy281::Toast(std::string_view text) {
  text = Trim(text);
  // The whole text has to match, down to the ellipsis; one with a name or a number put in counts
  // as news.
  return !text.empty() && !routine.contains(text);
}

// Says whether a line belongs in the chat. What players write on other channels passes untouched,
// even if it reads like a routine text.
bool QzMobileNoticePolicy281::Chat(int lineType, std::string_view line) {
  if (!QzEnglish222::IsSystemChannel(lineType)) return true;
  const std::string plain = QzTextPolicy::Plain(line);
  // This is a view into `plain`, which therefore has to stay a variable of its own.
  const std::string_view text = Trim(plain);
  if (!Toast(text)) return false;
  for (int channel = 1; channel <= channels; ++channel)
    for (const char* zero : {"", "0"}) {
      // Both ways of writing a channel are tried: for 3 these are "CH3" and "CH03", each in two
      // languages. A line about channel 6 would be shown.
      const std::string number = zero + std::to_string(channel);
      if (text == "Csatlakoztál CH" + number + "-re." || text == "Connected to CH" + number + ".")
        return false;
    }
  return true;
}
