#include "hud/affect_panel.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "hud/affect_looks.h"
#include "hud/affect_rules.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view AffectPanel241 = "Aktív bónusz";
constexpr double patience = 5.5;  // s

Rect Detail() {
  const Rect safe = SafeCanvas();
  const float width = std::min(safe.width - 32, 650.0f), height = std::min(safe.height - 30, 450.0f);
  const Vec2 center = safe.Center();
  return {center.x - width / 2, center.y - height / 2, width, height};
}

}  // namespace

void AffectPanel::OpenAffect241(const QzAffect& affect) {
  type = affect.type;
  apply = affect.apply;
  value = affect.value;
  owner = game.state->main->playerId;
  epoch = game.state->worldEpoch;
  confirms = false;
  request = {};
  OpenPanel(AffectPanel241);
}

void AffectPanel::AffectPoll241() {
  if (game.panel != AffectPanel241) return;
  const bool same = game.Stage() == "playing" && game.state && game.state->main &&
                    game.state->main->playerId == owner && game.state->worldEpoch == epoch;
  if (!same) {
    TryCloseJourneyPanel();
    return;
  }
  const QzAffect* affect = SelectedAffect241();
  if (!affect || std::exchange(value, affect->value) == affect->value) return;
  confirms = false;
  request = {};
}

const QzAffect* AffectPanel::SelectedAffect241() const {
  const auto found = std::ranges::find_if(game.state->affects, [this](const QzAffect& affect) {
    return affect.type == type && affect.apply == apply && affect.remainingMs != 0;
  });
  return found == game.state->affects.end() ? nullptr : &*found;
}

std::string_view AffectPanel::Status() const {
  if (!request || !game.systems || game.systems == request->knownBefore) return {};
  const QzAffectCancel241& answer = game.systems->affect241;
  const bool meant =
      answer.type == type && answer.apply == apply && LowBits(answer.worldEpoch) == LowBits(epoch);
  return meant ? std::string_view(answer.status) : std::string_view();
}

bool AffectPanel::Waiting() const {
  const std::string_view status = Status();
  return request && status != "denied" && status != "timeout" &&
         game.GetEngine().clock.Now() - request->sentAt < patience;
}

std::string_view AffectPanel::StateText(const QzAffect* affect) const {
  if (!affect)
    return LL("Ez a hatás már nem aktív. A szerver frissítette a bónuszokat.",
              "This effect is no longer active. The server updated your bonuses.");
  if (Status() == "denied")
    return LL("A szerver nem engedélyezte a kikapcsolást. A bónuszt nem távolítottuk el.",
              "The server denied cancellation. The bonus was not removed.");
  if (Waiting())
    return LL("Kikapcsolás elküldve · szerveres visszaigazolásra várunk…",
              "Cancellation sent · waiting for server confirmation…");
  if (request)
    return LL("Még nincs törlési visszaigazolás. A hatás megmaradt; újra megpróbálhatod.",
              "No removal confirmation yet. The effect is retained; you may retry.");
  if (!QzCombatPolicy241::CanCancel(*affect))
    return LL(
        "Ezt a hatást a PC-s szabályok szerint sem lehet itt megszüntetni. A megfelelő tárggyal vagy "
        "rendszerrel kapcsolható, illetve az idő lejártával szűnik meg.",
        "PC rules do not allow removing this effect here. Use its item or system, or wait for it to "
        "expire.");
  if (confirms)
    return LL("Biztosan kikapcsolod? A hátralévő idő elvész, az elfogyasztott ital nem jár vissza.",
              "Deactivate this bonus? Remaining time is lost and the consumed potion is not returned.");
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
  const QzAffect* affect = SelectedAffect241();
  if (affect) DrawAffect(*affect, r);
  Txt238({r.x + 26, r.y + 231, r.width - 52, std::max(55.0f, r.height - 310)}, StateText(affect), 17,
         faded238, Anchor::UpperLeft);
  const bool allowed = affect && QzCombatPolicy241::CanCancel(*affect) && !Waiting() && !game.offline &&
                       !game.state->main->dead;
  const float top = r.Bottom() - 70, half = 0.55f * r.width;
  if (SystemTab({r.x + 24, top, half - 30, 48},
                confirms ? LL("Igen, kikapcsolom", "Confirm deactivation")
                         : LL("Bónusz kikapcsolása", "Deactivate bonus"),
                confirms, allowed))
    return Cancel(*affect);
  if (SystemTab({r.x + half, top, r.width - half - 24, 48}, LL("Bezárás", "Close"), false))
    TryCloseJourneyPanel();
}

void AffectPanel::DrawAffect(const QzAffect& affect, const Rect& r) const {
  if (gui::Repainting()) looks.DrawAffect241(affect, {r.x + 26, r.y + 78, 54, 54});
  Txt238({r.x + 102, r.y + 78, r.width - 130, 68}, looks.AffectDescription(affect), 20, paper238);
  Txt238({r.x + 26, r.y + 162, r.width - 52, 55}, looks.AffectBonus241(affect), 19, gold238,
         Anchor::UpperLeft);
}

// Asks first.
void AffectPanel::Cancel(const QzAffect& affect) {
  request = {};
  confirms = !confirms;
  if (confirms) return;
  if (game.session->SystemAction("affect_cancel241",
                                 {LowBits(epoch), affect.type, affect.apply, LowBits(affect.value)}))
    request = {.sentAt = game.GetEngine().clock.Now(), .knownBefore = game.systems};
  else
    SetMessage(LL("A kikapcsolás most nem küldhető. A bónusz változatlan maradt.",
                  "Cancellation cannot be sent now. The bonus remains unchanged."));
}
