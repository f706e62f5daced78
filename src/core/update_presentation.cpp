/*
 * Turns an update's raw state, error code and byte counts into the finished texts and numbers of
 * the progress panel, in Hungarian or English. Build is the entry: it works out the bar and the
 * step, then collects heading, detail and transfer line from the helpers above it. It keeps
 * nothing between calls, so the same input gives the same view. The states are compared as plain
 * strings, and one that no branch knows falls through to a general text.
 */
#include "core/update_presentation.h"

#include <algorithm>
#include <cmath>

#include "engine/text/numbers.h"
#include "ui/ui.h"

namespace {

using std::string;
using std::string_view;

constexpr int64_t mega = 1'000'000;
// One day.
constexpr double longestTime = 86'400;  // s; a longer remaining time says nothing

string_view Heading(string_view state, bool english) {
  if (state == "checking") return LL("Frissítések ellenőrzése…", "Checking updates…", english);
  if (state == "download") return LL("Frissítések letöltése…", "Downloading updates…", english);
  if (state == "verify") return LL("Frissítés ellenőrzése…", "Verifying update…", english);
  if (state == "applying" || state == "waiting-approval" || state == "install-requested")
    return LL("Frissítés alkalmazása…", "Applying update…", english);
  if (state == "installing") return LL("Telepítés előkészítése…", "Preparing installation…", english);
  if (state == "restarting")
    return LL("Frissítés kész · játék indítása…", "Update complete · starting game…", english);
  if (state == "install-permission")
    return LL("Telepítési engedély szükséges", "Installation permission required", english);
  // Also the heading for "apk-ready" and for any state not named above.
  return LL("Frissítés előkészítve", "Update ready", english);
}

// What the player should know or do in this state; empty where the progress says enough.
string_view Instruction(string_view state, bool english) {
  if (state == "install-permission")
    return LL("Az Android beállításaiban engedélyezd az alkalmazás saját, ellenőrzött frissítését.",
              "Allow this app to install its verified update in Android settings.", english);
  if (state == "waiting-approval")
    return LL("Ha az Android engedélyt kér, hagyd jóvá a frissítést a megjelenő ablakban.",
              "If Android asks, approve the update in its dialog.", english);
  if (state == "installing" || state == "install-requested")
    return LL("Az ellenőrzött frissítést átadjuk az Androidnak. A játékot ne távolítsd el.",
              "Handing the verified update to Android. Do not uninstall the game.", english);
  if (state == "restarting")
    return LL("Ha az Android nem nyitja meg újra a játékot, koppints az ikonjára.",
              "If Android does not reopen the game, tap its icon.", english);
  // Empty tells Build to show the progress in bytes instead.
  return {};
}

string Number(double value, bool english) {
  return Fixed(value, 1, english ? plainNumbers : hungarianNumbers);
}

string Progress(int64_t done, int64_t total, bool english) {
  // Without a known size there is no percentage, so the text speaks of connecting.
  if (total <= 0)
    return string(LL("Biztonságos kapcsolódás a Halvanor frissítési szolgáltatásához.",
                     "Connecting securely to the Halvanor update service.", english));
  // The clamp keeps the figures within 0 and 100% if the count runs past the total.
  auto shown = static_cast<double>(std::clamp<int64_t>(done, 0, total));
  auto all = static_cast<double>(total);
  // The percentage is cut, not rounded, so an unfinished download doesn't claim 100%. For
  // 45,678,900 of 120,000,000 bytes, 38.06 becomes 38%, beside 45.7 and 120.0 MB.
  return std::to_string(static_cast<int>(shown * 100 / all)) + "%  ·  " + Number(shown / mega, english) +
         " / " + Number(all / mega, english) + " MB";
}

// Rounds up at each stage, so the estimate doesn't promise too little. 59.2 s becomes 60 and shows
// as 1 min, 61 s gives (61 + 59) / 60 = 2 min, and 3601 s gives 2 h.
string Remaining(double seconds) {
  auto whole = static_cast<int64_t>(std::ceil(seconds));
  if (whole < 60) return std::to_string(whole) + " s";
  if (whole < 3600) return std::to_string((whole + 59) / 60) + " min";
  return std::to_string((whole + 3599) / 3600) + " h";
}

string Transfer(string_view state, int64_t done, int64_t total, bool english, int64_t rate) {
  if (state == "verify")
    return string(LL("Fájlok sértetlenségének ellenőrzése · nincs letöltés",
                     "Checking file integrity · no download", english));
  if (state == "applying")
    return string(LL("Ellenőrzött fájlok előkészítése a készüléken",
                     "Preparing verified files on your device", english));
  // Speed is told only for a download that moves; this also keeps the division below from dividing
  // by zero.
  if (state != "download" || rate <= 0) return {};
  auto perSecond = static_cast<double>(rate);
  // Units are decimal: 850,000 bytes a second show as 850.0 kB/s, and 2,500,000 as 2.5 MB/s.
  string text =
      rate < mega ? Number(perSecond / 1000, english) + " kB/s" : Number(perSecond / mega, english) + " MB/s";
  double seconds = static_cast<double>(total - done) / perSecond;
  // With 40 of 100 million bytes done at 2.5 million a second, 24 s remain. The estimate is left
  // out if the size is unknown, nothing remains or it exceeds a day.
  if (done >= 0 && done < total && seconds <= longestTime)
    text += "  ·  " + string(LL("kb. ", "about ", english)) + Remaining(seconds);
  return text;
}

}  // namespace

// States outside this list, such as "ready", "loading" and "error", give false.
bool QzUpdatePresentation201::Visible(string_view state) {
  constexpr string_view shown[] = {
      "checking",   "download",          "verify",           "applying",  "apk-ready", "install-permission",
      "installing", "install-requested", "waiting-approval", "restarting"};
  return std::find(std::begin(shown), std::end(shown), state) != std::end(shown);
}

QzUpdateView201 QzUpdatePresentation201::Build(string_view state, string_view error, int64_t done,
                                               int64_t total, bool english, int64_t rate) {
  QzUpdateView201 view;
  // With an unknown size the ratio stays 0, and the panel draws a moving bar instead.
  view.KnownProgress = total > 0;
  if (view.KnownProgress)
    view.Ratio = std::clamp(static_cast<double>(done) / static_cast<double>(total), 0.0, 1.0);
  // Whatever isn't one of the first three steps counts as applying, permission and restart
  // included.
  view.Step = state == "checking" ? 0 : state == "download" ? 1 : state == "verify" ? 2 : 3;

  view.Badge = LL("HALVANOR · ÉLES BÉTA", "HALVANOR · LIVE BETA", english);
  view.Heading = Heading(state, english);
  view.Detail = Instruction(state, english);
  // An instruction takes precedence over the byte count; the two don't appear together.
  if (view.Detail.empty()) view.Detail = Progress(done, total, english);
  // The error code is added below the detail and doesn't replace it.
  if (!error.empty()) {
    view.Detail += LL("\nÚjrapróbálható. Kód: ", "\nRetry is available. Code: ", english);
    view.Detail += error;
  }
  view.Transfer = Transfer(state, done, total, english, rate);
  view.Hint = LL("Karaktereid, tárgyaid és beállításaid megmaradnak.",
                 "Your characters, items and settings are kept.", english);

  bool permission = state == "install-permission";
  // An "apk-ready" without an error needs no button, since StartUp asks for the automatic
  // installation in that state.
  view.ShowAction = permission || (state == "apk-ready" && !error.empty());
  view.Action = permission ? LL("Telepítés engedélyezése", "Allow installation", english)
                           : LL("Telepítés újrapróbálása", "Retry installation", english);
  return view;
}
