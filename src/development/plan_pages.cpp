/*
 * Builds two panel pages of the plan: a guide to what the levels bring, and the question about
 * automatic pickup. Each function returns a row whose draw closure holds a reference to data owned
 * by the caller, so that data has to live as long as the row. The guide only displays, while the
 * question hands its answer to PlanRequests and then closes the panel.
 */
#include "development/plan_pages.h"

#include "development/plan_requests.h"
#include "development/plan_rules.h"
#include "session/systems_document.h"
#include "ui/confirmation.h"
#include "ui/ui.h"

namespace {

// Shared by both pages. The rectangles inside are absolute, not relative to it: text at 308 is 33
// from the left edge, so moving the window means moving them too.
constexpr Rect window{275, 170, 730, 380};
constexpr std::string_view nextPanel = "Következő felszerelés";

void DrawNext(const std::optional<QzProgress273>& plan) {
  Frame(window, nextPanel);
  Text({308, 237, 664, 67},
       plan ? QzProgressionRules273::Title(plan->stage)
            : LL("Szerveradatra várunk…", "Waiting for server data…"),
       22, Anchor::MiddleCenter);
  Text(
      {308, 308, 664, 140},
      LL("50. szint: a viselt vérted királyvért +0-ra vált, optokkal és kövekkel együtt. 75. szint: a viselt "
         "fegyver átváltása, az optok és kövek megtartásával. 99. szint: ékszerek, pajzs és sisak. A kezdő "
         "fegyverkosztümöket és szárnyat automatikusan kapod.\n\nA későbbi fejlesztéseknél a valódi recept "
         "anyagai és költségei érvényesek; az előnézet önmagában nem vált át tárgyat.",
         "Level 50: convert worn armour to royal +0, keeping attributes and stones. Level 75: convert your "
         "worn weapon, keeping attributes and stones. Level 99: jewellery, shield and helmet. Starter weapon "
         "costumes and wings are delivered automatically.\n\nLater upgrades use real recipe materials and "
         "costs; a preview alone never changes an item."),
      16);
  if (UiButtonV158({480, 452, 320, 49}, LL("Értem, folytatom", "Got it, continue"))) TryCloseJourneyPanel();
}

void DrawQuestion(PlanRequests& requests, Reading& reading) {
  Frame(window, firstItemPanel);
  Text({308, 240, 664, 124},
       LL("Kiesett az első tárgyad! Szeretnéd bekapcsolni az automatikus tárgyfelszedőt?\n\nA karaktered a "
          "közelében lévő, felvehető saját zsákmányt gyűjti be. Ez nem ad fizetős, nagyobb hatótávot. A "
          "beállítás később módosítható.",
          "Your first item dropped! Enable automatic item pickup?\n\nYour character collects eligible nearby "
          "loot. This does not grant a paid expanded range. You can change this setting later."),
       18);
  reading.Look(true);
  // Both buttons depend on reading.Done(), so neither answer can be given before that holds.
  const bool may = reading.Done(),
             yes = reading.Button({310, 420, 310, 55}, LL("Igen, bekapcsolom", "Yes, enable it"), may),
             no = reading.Button({640, 420, 310, 55}, LL("Most nem kérem", "Not now"), may);
  if (!yes && !no) return;
  // A refusal is sent as well. Closing the panel in another way sends nothing, so the question
  // stays open.
  requests.AnswerPickup(yes);
  TryCloseJourneyPanel();
}

}  // namespace

PanelRow NextEquipmentPage(const std::optional<QzProgress273>& plan) {
  // Held by reference, so each drawing sees the present plan, or the waiting text while there is
  // none.
  return {.names = {nextPanel},
          .draw = [&plan] { DrawNext(plan); },
          .ownWindow = true,
          .bounds = [] { return window; }};
}

PanelRow FirstItemPage(PlanRequests& requests) {
  // The closure owns the Reading and is mutable, so its state lasts from one frame to the next.
  return {.names = {firstItemPanel},
          .draw = [&requests, reading = Reading()]() mutable { DrawQuestion(requests, reading); },
          .ownWindow = true,
          .bounds = [] { return window; }};
}
