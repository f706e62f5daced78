/*
 * Shows the game rules one section at a time and tracks whether the player has accepted exactly
 * this text. The rules are parsed from an asset on first use and their fingerprint is compared
 * with the receipt read from the phone's module; acceptance is nothing but the equality of those
 * two strings. Two flags steer the display: review237 shows the pages even after acceptance, while
 * defer237 hides them before it. The buttons change this state while they are drawn, and the
 * queries that the sign-in asks see the result afterwards.
 */
#include "entry/rules_pages.h"

#include "assets/native_assets.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/modules/modules.h"
#include "entry/entry.h"
#include "entry/login_fields.h"
#include "entry/web_pages.h"
#include "game/game.h"
#include "ui/harbor.h"
#include "ui/ui.h"

namespace {

constexpr const char* receiptModule = "hu.skelna.mobile.QzRulesReceipt237";
constexpr bool fixture237 = false;  // what the receipt module also knows; players have none
constexpr const char* registration = "?p=register&server=halvanor";  // page of the website
constexpr Color bodyColor{0.89f, 0.91f, 0.91f};

// At most 842 x 510, centred across and placed in the space below a strip of 69. A safe area of
// 1280 x 720 at the origin gives x = 640 - 421 = 219 and y = 69 + (640 - 510) / 2 = 134.
Rect Frame(const Rect& safe) {
  const float width = std::min(safe.width - 28, 842.0f), height = std::min(safe.height - 90, 510.0f);
  return {safe.Center().x - width / 2, safe.y + 69 + (safe.height - 80 - height) / 2, width, height};
}

Rect MainButton(const Rect& frame) {
  const float width = std::min(frame.width / 2, 350.0f);
  return {frame.Right() - width - 22, frame.Bottom() - 62, width, 48};
}

// The button itself gets no label; the text is drawn over it, so that it can have its own size and
// a paler colour when off. `on` can only narrow gui::enabled, never revive a button in a disabled
// interface.
bool PageButton(const Rect& rect, std::string_view text, bool on) {
  const gui::Keep keep;
  gui::enabled = gui::enabled && on;
  const bool pressed = EntryButton(rect, {});
  HarborText248(rect, text, 26, on ? pearl248 : hint248, false, Anchor::MiddleCenter);
  return pressed;
}

}  // namespace

// ---- What is accepted

void RulesPages::Load237() {
  // Set before the attempt, so a failed load isn't repeated in every frame; only "Try again"
  // clears it.
  if (std::exchange(loaded237, true)) return;
  try {
    rules237 = QzRules237::Parse(game.assets->Text("ui/entry237/registration.json"));
    digest237 = rules237->Fingerprint();
    // Saved237 catches its own errors, so a failing phone module costs the receipt but not the
    // rules, which can still be read.
    receipt237 = Saved237();
  } catch (const std::exception&) {
    // Without rules Accepted() is false whatever the receipt says, so a failed load can't pass for
    // an acceptance.
    rules237.reset();
    LogWarning("QZ_ENTRY237_RULES_UNAVAILABLE");
  }
}

// The receipt that the phone holds now, after it was given the new one, if any. Empty: it has none.
std::string RulesPages::Saved237(std::string_view accepted) {
  try {
    const auto module = game.GetEngine().modules.Find(receiptModule);
    // A receipt is read back only after the module has reported that it took the new one.
    if (!accepted.empty() && !module->Call<bool>("accept", PhoneObject::Activity, fixture237, accepted))
      return {};
    return module->Call<std::string>("read", PhoneObject::Activity, fixture237);
  } catch (const std::exception&) {
    return {};
  }
}

bool RulesPages::showing237() {
  Load237();
  // Missing rules show their error page even if the player has put them off, because deferral
  // counts only in the last condition.
  return !rules237 || review237 || (!Accepted() && !defer237);
}

bool RulesPages::ReadyToLogin237() {
  Load237();
  if (Accepted() && !review237) return true;
  // With the deferral gone, showing237 is true again, whichever condition failed above.
  defer237 = false;
  return false;
}

const QzRules237* RulesPages::Document() {
  Load237();
  return rules237 ? &*rules237 : nullptr;
}

void RulesPages::ShowRules237() {
  game.entry->fields->Close();
  // Has to come before the flag is set, because Leave clears review237.
  Leave();
  review237 = true;
  defer237 = false;
}

void RulesPages::TurnTo(int section) {
  section237 = section;
  scroll237 = {};
}

void RulesPages::Accept() {
  // Rules already accepted aren't written again, so the same button can serve as "Back to
  // sign-in". Otherwise the receipt is what the phone returns, not what was sent: if the two
  // differ, the pages stay open with the error.
  if (!Accepted()) receipt237 = Saved237(digest237);
  rulesWriteError237 = !Accepted();
  if (!rulesWriteError237) Leave();
}

// The pages begin anew the next time.
void RulesPages::Leave() {
  review237 = rulesWriteError237 = false;
  TurnTo(0);
}

// ---- The pages

void RulesPages::DrawRules237() {
  const Rect f = Frame(SafeCanvas());
  EntryPanel225(f);
  HarborText248({f.x + 24, f.y + 10, f.width - 48, 43}, LL("Játékszabályzat", "Game rules"), 25,
                Theme().label.normal.text, true);
  Text({f.x + 24, f.y + 52, f.width - 48, 26},
       Accepted() ? LL("A szabályzatot ezen a készüléken már elfogadtad.",
                       "You have accepted these rules on this device.")
                  : LL("Az első belépés előtt olvasd el a regisztrációnál szereplő szabályokat.",
                       "Before your first sign-in, read the same rules shown at registration."),
       16);
  // DrawPage and DrawAnswers come only after this check, since DrawPage uses the rules without
  // testing for them.
  if (!rules237) return DrawMissing(f);
  DrawPage(f);
  DrawAnswers(f);
}

void RulesPages::DrawMissing(const Rect& f) {
  HarborText248({f.x + 24, f.y + 104, f.width - 48, 82},
                LL("A szabályzat nem tölthető be. A fiókod és a beállításaid megmaradtak.",
                   "The rules could not be loaded. Your account and settings are unchanged."),
                21, bodyColor, false, Anchor::UpperLeft, true);
  if (EntryButton({f.x + 24, f.Bottom() - 62, f.width * 0.36f, 48},
                  LL("Szabályzat a weben", "Rules on website")))
    OpenWebsite(game.GetEngine(), registration);
  // Nothing is loaded here; the next call that goes through Load237 makes the new attempt.
  if (EntryButton(MainButton(f), LL("Újrapróbálom", "Try again"), true)) loaded237 = false;
}

void RulesPages::DrawPage(const Rect& f) {
  const int count = static_cast<int>(rules237->sections.size());
  // Needs at least one section, as clamp requires an upper bound that isn't below the lower one.
  section237 = std::clamp(section237, 0, count - 1);
  const QzRulePart237& section = rules237->sections[size_t(section237)];
  Text({f.x + 24, f.y + 82, f.width - 180, 41},
       Phrase("{} / {}   ·   {}", section237 + 1, count, LL(section.ht, section.et)), 16);
  if (PageButton({f.Right() - 136, f.y + 80, 52, 42}, "‹", section237 > 0)) TurnTo(section237 - 1);
  if (PageButton({f.Right() - 76, f.y + 80, 52, 42}, "›", section237 + 1 < count)) TurnTo(section237 + 1);

  std::string text(LL(section.hb, section.eb));
  if (section237 == 0) text = std::string(LL(rules237->huIntro, rules237->enIntro)) + "\n\n" + text;
  // Ends 82 above the frame's bottom, which keeps the text clear of the buttons that begin at 62.
  // A frame 510 high leaves 294 for it.
  const Rect view{f.x + 24, f.y + 134, f.width - 48, f.height - 216};
  const Style& style = Caption(21, Anchor::UpperLeft);
  // Measured with the size and width used for drawing, so the scrolled area fits the wrapped text.
  // A short text still fills the view.
  const float width = view.width - 24, height = std::max(view.height, gui::HeightOf(text, style, width) + 14);
  const gui::ScrollView scrolled(view, scroll237, {width, height});
  HarborText248({0, 0, width, height}, text, 21, bodyColor, false, Anchor::UpperLeft, true);
}

void RulesPages::DrawAnswers(const Rect& f) {
  // In the widest frame, 842, this is 193; "Not now" then spans 225 to 348 from the left edge and
  // the main button starts at 470.
  const float web = std::min(f.width * 0.25f, 193.0f);
  if (rulesWriteError237)
    Text({f.x + 24, f.Bottom() - 85, f.width - 48, 22},
         LL("Az elfogadás mentése nem sikerült. Próbáld újra.",
            "Could not save your acceptance. Please try again."),
         16);
  if (EntryButton({f.x + 24, f.Bottom() - 62, web, 48}, LL("Weboldal ↗", "Website ↗")))
    OpenWebsite(game.GetEngine(), registration);
  if (!Accepted() && EntryButton({f.x + 32 + web, f.Bottom() - 62, std::min(f.width * 0.17f, 123.0f), 48},
                                 LL("Most nem", "Not now"))) {
    // Leave resets the review and the error first, then the deferral hides the pages. Returning at
    // once keeps the main button from acting on the changed state.
    Leave();
    defer237 = true;
    return;
  }
  if (EntryButton(MainButton(f),
                  Accepted() ? LL("Vissza a belépéshez", "Back to sign-in")
                             : LL("Elfogadom a játékszabályzatot", "I accept the game rules"),
                  true))
    Accept();
}
