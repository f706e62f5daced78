/*
 * Shows the party on the HUD as a button for a waiting invitation and a short list of members
 * below it, both of which open the party's panel. Corner first finds a place beside the skills,
 * the open tray and the plan's card, and the drawing runs down from there.
 */
#include "social/party_notices.h"

#include <algorithm>

#include "development/development.h"
#include "development/plan.h"
#include "game/game.h"
#include "hud/hud.h"
#include "hud/system_tray.h"
#include "session/party_document.h"
#include "social/party.h"
#include "social/party_panel.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr float left = 12, besideTray = 10, top = 216, width = 174, besideCard = 8;
constexpr float invitationHeight = 44, rowStep = 28, rowHeight = 25;
constexpr float stick = 440;  // which lies below
constexpr int mostRows = 8;
constexpr LinearColor life{0.65f, 0.07f, 0.12f};

}  // namespace

Vec2 PartyNotices::Corner() const {
  const Rect safe = SafeCanvas(), card = game.development->plan->Card();
  const SystemTray& tray = *game.hud->tray;
  Rect list = game.hud->BesideSkills({safe.x + left, safe.y + top, width, stick - top});
  if (tray.systemTrayOpen && tray.Rail().Overlaps(list)) list.x = tray.Rail().Right() + besideTray;
  // Tested after the tray, with the list where the tray has pushed it.
  if (card.Overlaps(list)) list.x = card.Right() + besideCard;
  return {list.x, list.y};
}

void PartyNotices::PartyNotificationsGUI() const {
  const QzPartySnapshot* told = party.Told();
  if (!told || !told->connected) return;
  Vec2 corner = Corner();
  const float end = corner.y + stick - top;
  if (told->invitation->leaderVid > 0 && game.panel != PartyPanel::panel) {
    const Rect r{corner.x, corner.y, width, invitationHeight};
    const HudTint tint = game.hud->PaintHud("party", r);
    if (UiButtonV158(r, LL("Csoportmeghívás !", "Party invitation !"))) return OpenPanel(PartyPanel::panel);
    corner.y += invitationHeight + 2;
  }
  // The full height of 224 holds 8 rows of 28. An invitation takes 46 of it, and the remaining 178
  // hold 6.
  const int room = std::min(mostRows, static_cast<int>((end - corner.y) / rowStep));
  const auto rows = std::min<size_t>(told->members->size(), static_cast<size_t>(room));
  if (rows == 0) return;
  const Rect all{corner.x, corner.y, width, rowStep * static_cast<float>(rows)};
  const HudTint tint = game.hud->PaintHud("party", all);
  for (size_t i = 0; i < rows; ++i)
    DrawMember((*told->members)[i], {all.x, all.y + rowStep * static_cast<float>(i), width, rowHeight});
  if (UiHitAreaV158(all, PartyPanel::panel)) OpenPanel(PartyPanel::panel);
}

void PartyNotices::DrawMember(const QzPartyMember& member, const Rect& r) const {
  if (!gui::Repainting()) return;
  SkinSmallFrame(r);
  // The bar is drawn only once vitals have come. Hp is used as a percentage: 50 fills 85 of the
  // 170 inside the frame.
  if (member.vitalsReceived)
    Fill({r.x + 2, r.y + 20, static_cast<float>(member.hp) * (r.width - 4) / 100, 3}, life);
  gui::Label({r.x + 5, r.y, r.width - 10, 19}, QzTextPolicy::Plain(member.name),
             Caption(11, Anchor::MiddleLeft));
}
