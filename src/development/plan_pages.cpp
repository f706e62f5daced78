#include "development/plan_pages.h"

#include "development/plan_requests.h"
#include "development/plan_rules.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

constexpr Rect window{275, 160, 730, 400};

void DrawNext(const std::optional<QzProgress273>& plan) {
  Text({308, 232, 664, 54},
       plan ? QzProgressionRules273::Title(plan->stage)
            : LL("Szerveradatra várunk…", "Waiting for server data…"),
       23, Anchor::MiddleCenter);
  Text(
      {308, 290, 664, 200},
      LL("50. szint: a viselt vérted királyvért +0-ra vált, optokkal és kövekkel együtt. 75. szint: a viselt "
         "fegyver átváltása, az optok és kövek megtartásával. 99. szint: ékszerek, pajzs és sisak. A kezdő "
         "fegyverkosztümöket és szárnyat automatikusan kapod.\n\nA későbbi fejlesztéseknél a valódi recept "
         "anyagai és költségei érvényesek; az előnézet önmagában nem vált át tárgyat.",
         "Level 50: convert worn armour to royal +0, keeping attributes and stones. Level 75: convert your "
         "worn weapon, keeping attributes and stones. Level 99: jewellery, shield and helmet. Starter weapon "
         "costumes and wings are delivered automatically.\n\nLater upgrades use real recipe materials and "
         "costs; a preview alone never changes an item."),
      17, Anchor::UpperLeft);
  if (UiButtonV158({480, 498, 320, 49}, LL("Értem, folytatom", "Got it, continue"))) TryCloseJourneyPanel();
}

void DrawQuestion(PlanRequests& requests) {
  Text({308, 235, 664, 200},
       LL("Kiesett az első tárgyad! Szeretnéd bekapcsolni az automatikus tárgyfelszedőt?\n\nA karaktered a "
          "közelében lévő, felvehető saját zsákmányt gyűjti be. Ez nem ad fizetős, nagyobb hatótávot. A "
          "beállítás később módosítható.",
          "Your first item dropped! Enable automatic item pickup?\n\nYour character collects eligible nearby "
          "loot. This does not grant a paid expanded range. You can change this setting later."),
       19, Anchor::UpperLeft);
  const bool yes = PagedButton({310, 470, 310, 55}, LL("Igen, bekapcsolom", "Yes, enable it"), true),
             no = PagedButton({660, 470, 310, 55}, LL("Most nem kérem", "Not now"), true);
  if (!yes && !no) return;
  requests.AnswerPickup(yes);
  TryCloseJourneyPanel();
}

}  // namespace

PanelRow NextEquipmentPage(const std::optional<QzProgress273>& plan) {
  return {.names = {"Következő felszerelés"},
          .draw = [&plan] { DrawNext(plan); },
          .bounds = [] { return window; }};
}

PanelRow FirstItemPage(PlanRequests& requests) {
  return {.names = {firstItemPanel},
          .draw = [&requests] { DrawQuestion(requests); },
          .bounds = [] { return window; }};
}
