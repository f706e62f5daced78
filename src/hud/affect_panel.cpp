/*
 * Shows one affect in a window and lets the player end it after a confirmation. OpenAffect241
 * copies what identifies the affect, and each frame the drawing looks it up anew in the world's
 * list. Cancel sends the request; from then on AffectPoll241 compares the documents with it
 * through Answer until there is a result, which StateText shows. The poll also closes the window
 * when the player or the world has changed.
 */
#include "hud/affect_panel.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/affect_looks.h"
#include "hud/affect_rules.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

using Result = ServerRequest::Result;

constexpr std::string_view AffectPanel241 = "Aktív bónusz";
constexpr double patience = 5.5;  // s

// At most 650 by 450, with a margin on small screens: a safe area 600 wide and 400 high gives 568
// by 370.
Rect Detail() {
  const Rect safe = SafeCanvas();
  const float width = std::min(safe.width - 32, 650.0f), height = std::min(safe.height - 30, 450.0f);
  const Vec2 center = safe.Center();
  return {center.x - width / 2, center.y - height / 2, width, height};
}

std::string_view Denied() {
  return LL("A szerver nem engedélyezte a kikapcsolást. A bónuszt nem távolítottuk el.",
            "The server denied cancellation. The bonus was not removed.");
}

std::string_view Unconfirmed() {
  return LL("Még nincs törlési visszaigazolás. A hatás megmaradt; újra megpróbálhatod.",
            "No removal confirmation yet. The effect is retained; you may retry.");
}

}  // namespace

// Needs a world with an own character, since both are read unchecked. A copy is kept instead of a
// pointer, because the affect may leave the list while the window is open. A request that is still
// waiting isn't dropped here.
void AffectPanel::OpenAffect241(const QzAffect& affect) {
  shown = {affect.type, affect.apply, affect.value};
  owner = game.state->main->playerId;
  epoch = game.state->worldEpoch;
  ending.Forget();
  outcome = Result::Nothing;
  OpenPanel(AffectPanel241);
}

void AffectPanel::AffectPoll241() {
  // This comes before the check of the panel, so that a request gets its result even after the
  // window was closed.
  if (request.Waiting()) outcome = request.Observe(game, Answer());
  if (game.panel != AffectPanel241) return;
  const bool same = game.Stage() == "playing" && game.state && game.state->main &&
                    game.state->main->playerId == owner && game.state->worldEpoch == epoch;
  if (!same) TryCloseJourneyPanel();
}

// The value isn't compared, so an affect whose strength changed is still found. A remaining time
// of 0 counts as ended, while a negative one means no time limit and is found.
const QzAffect* AffectPanel::Find(const Bonus& bonus) const {
  return FindIf(game.state->affects, [&](const QzAffect& affect) {
    return affect.type == bonus.type && affect.apply == bonus.apply && affect.remainingMs != 0;
  });
}

ServerRequest::Answer AffectPanel::Answer() const {
  using enum ServerRequest::Answer;
  if (!game.state || !game.systems) return None;
  // The affect's absence from the list is the confirmation, whatever the status says. It is looked
  // up by `asked`, since the window may show another affect by now.
  if (!Find(asked)) return Confirmed;
  const QzAffectCancel241& told = game.systems->affect241;
  // The last answer stays in the document, so it counts if its serial differs from the one noted
  // in Cancel and it names the same type, point and world. Otherwise an old refusal would end a
  // new request. The epoch is compared through LowBits, as it was sent.
  const bool meant = told.serial != serialBefore && told.type == asked.type && told.apply == asked.apply &&
                     LowBits(told.worldEpoch) == LowBits(game.state->worldEpoch);
  if (meant && told.status == "denied") return Refused;
  return meant && told.status == "timeout" ? Uncertain : None;
}

// The first case that fits wins: an affect that is gone hides all else, and a new question to
// confirm comes before the outcome of the last attempt.
std::string_view AffectPanel::StateText(const QzAffect* affect) const {
  if (!affect)
    return LL("Ez a hatás már nem aktív. A szerver frissítette a bónuszokat.",
              "This effect is no longer active. The server updated your bonuses.");
  if (request.Waiting())
    return LL("Kikapcsolás elküldve · szerveres visszaigazolásra várunk…",
              "Cancellation sent · waiting for server confirmation…");
  if (ending.Reviewed())
    return LL("Biztosan kikapcsolod? A hátralévő idő elvész, az elfogyasztott ital nem jár vissza.",
              "Deactivate this bonus? Remaining time is lost and the consumed potion is not returned.");
  if (outcome == Result::Refused) return Denied();
  if (outcome == Result::Uncertain) return Unconfirmed();
  if (!QzCombatPolicy241::CanCancel(*affect))
    return LL(
        "Ezt a hatást a PC-s szabályok szerint sem lehet itt megszüntetni. A megfelelő tárggyal vagy "
        "rendszerrel kapcsolható, illetve az idő lejártával szűnik meg.",
        "PC rules do not allow removing this effect here. Use its item or system, or wait for it to "
        "expire.");
  return LL("A bónusz neve, értéke és hátralévő ideje a szervertől kapott adatokból származik.",
            "The bonus, value and remaining time come from the server.");
}

PanelRow AffectPanel::Panel() {
  return {.names = {AffectPanel241}, .draw = [this] { AffectGUI241(); }, .ownWindow = true, .bounds = Detail};
}

void AffectPanel::AffectGUI241() {
  const Rect r = Detail();
  Tile238(r, navy238);
  GoldRule(r.x + 16, r.y + 1, r.width - 32);
  Txt238({r.x + 24, r.y + 18, r.width - 85, 40}, LL("AKTÍV BÓNUSZ", "ACTIVE BONUS"), 24, gold238);
  if (PcWindowCloseButton(r)) {
    TryCloseJourneyPanel();
    return;
  }
  const QzAffect* affect = Find(shown);
  if (affect) {
    // Kept up to date because Cancel sends this value along with the type and point.
    shown.value = affect->value;
    DrawAffect(*affect, r);
  }
  Txt238({r.x + 26, r.y + 231, r.width - 52, std::max(55.0f, r.height - 310)}, StateText(affect), 17,
         faded238, Anchor::UpperLeft);
  // While a request waits no second one can start, so `asked` and `serialBefore` keep belonging to
  // the one that runs.
  const bool allowed = affect && QzCombatPolicy241::CanCancel(*affect) && !request.Waiting() && !game.offline;
  // In a window 650 wide the first button reaches from 24 to 351.5 and the second from 357.5 to
  // 626, which leaves a gap of 6.
  const float top = r.Bottom() - 70, half = 0.55f * r.width;
  if (ending.Button({r.x + 24, top, half - 30, 48}, LL("Bónusz kikapcsolása", "Deactivate bonus"),
                    LL("Igen, kikapcsolom", "Confirm deactivation"), shown, allowed))
    return Cancel(shown);
  if (PagedButton({r.x + half, top, r.width - half - 24, 48}, LL("Bezárás", "Close"), true))
    TryCloseJourneyPanel();
}

void AffectPanel::DrawAffect(const QzAffect& affect, const Rect& r) const {
  if (gui::Repainting()) looks.DrawAffect241(affect, {r.x + 26, r.y + 78, 54, 54});
  Txt238({r.x + 102, r.y + 78, r.width - 130, 68}, looks.AffectDescription(affect), 20, paper238);
  Txt238({r.x + 26, r.y + 162, r.width - 52, 55}, looks.AffectBonus241(affect), 19, gold238,
         Anchor::UpperLeft);
}

// If the action can't be sent, the player is told and nothing is noted, so there is no wait for an
// answer. Otherwise the affect and the serial seen last are stored for Answer to compare with. No
// words are given for success, as the affect then vanishes from view.
void AffectPanel::Cancel(const Bonus& bonus) {
  if (!game.session->SystemAction("affect_cancel241",
                                  {LowBits(epoch), bonus.type, bonus.apply, LowBits(bonus.value)}))
    return SetMessage(LL("A kikapcsolás most nem küldhető. A bónusz változatlan maradt.",
                         "Cancellation cannot be sent now. The bonus remains unchanged."));
  asked = bonus;
  serialBefore = game.Told(&QzSystems::affect241).serial;
  request.Begin(
      game,
      {.patience = patience, .refused = std::string(Denied()), .uncertain = std::string(Unconfirmed())});
}
