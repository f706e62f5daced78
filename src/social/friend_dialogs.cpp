#include "social/friend_dialogs.h"

#include <algorithm>

#include "engine/base/find.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "social/messenger_window.h"
#include "ui/kit.h"
#include "ui/text_policy.h"
#include "ui/ui.h"
#include "ui/window_layout.h"

namespace {

using Wish = Friends::Wish;

constexpr LinearColor dimmed{0, 0, 0, 0.68f};
constexpr Vec2 size{600, 286};

Rect Window() {
  const Vec2 corner = SafeCanvas().Center() - size / 2.0f;
  return {corner.x, corner.y, size.x, size.y};
}
Rect Left(const Rect& window) { return {window.x + 25, window.y + 214, 266, 48}; }
Rect Right(const Rect& window) { return {window.x + 309, window.y + 214, 266, 48}; }

void DrawQuestion(const Rect& w, std::string_view name, std::string_view question, std::string_view hint) {
  if (!gui::Repainting()) return;
  Fill(FullCanvas(), dimmed);
  MobileFrame(w, {});
  gui::Label(QzPcWindowLayout::Caption(w), LL("BARÁTLISTA", "FRIENDS"), Theme().frameTitle);
  Text({w.x + 25, w.y + 62, 550, 42}, QzTextPolicy::Plain(name), 25, Anchor::MiddleCenter);
  Text({w.x + 25, w.y + 106, 550, 52}, question, 19, Anchor::MiddleCenter);
  Txt238({w.x + 25, w.y + 164, 550, 34}, hint, 15, faded238, Anchor::MiddleCenter);
}

std::string_view QuestionOf(Wish::Change change) {
  switch (change) {
    case Wish::Unblock:
      return LL("Feloldod ennek a játékosnak a tiltását?", "Unblock this player?");
    case Wish::Block:
      return LL("Biztosan tiltod ezt a játékost?", "Block this player?");
    default:
      return LL("Eltávolítod ezt a játékost a barátok közül?", "Remove this player from your friends?");
  }
}

}  // namespace

std::vector<OverlayRow> FriendDialogs::Rows() {
  return {{.place = Overlay::Dialog,
           .there = [this] { return friends.Review().has_value(); },
           .draw = [this] { DrawReview(); },
           .holdsPlayer = true,
           .back = [this] { friends.DropReview(); }},
          {.place = Overlay::Invitation,
           .there = [this] { return Invite() != nullptr; },
           .draw = [this] { DrawInvitation(); },
           .holdsPlayer = true,
           .back = [] { OpenPanel(MessengerWindow::requests); }}};
}

bool FriendDialogs::MayAsk() const {
  return HandsFree() && game.panel.empty() && !game.ui->overlays.HoldPlayer() &&
         !game.ui->questions.HoldsThePlayer();
}

void FriendDialogs::Poll() {
  if (Invite()) return;
  const auto waiting = friends.Invites();
  asked.reset();
  if (!waiting.empty() && MayAsk()) asked = waiting.front()->serial;
}

const QzFriendInvite224* FriendDialogs::Invite() const {
  if (!asked || game.panel == MessengerWindow::panel) return nullptr;
  const auto waiting = friends.Invites();
  const auto* found = FindIn(waiting, *asked, &QzFriendInvite224::serial);
  return found ? *found : nullptr;
}

void FriendDialogs::DrawReview() {
  const Wish review = *friends.Review();
  const Rect w = Window();
  const bool holds = friends.ReviewHolds();
  DrawQuestion(w, review.name, QuestionOf(review.change), holds ? "" : Friends::Busy());
  if (confirmation.Button(Left(w), LL("Igen, megerősítem", "Confirm"), review, holds))
    return friends.ConfirmReview();
  if (PagedButton(Right(w), LL("Mégse", "Cancel"), true)) friends.DropReview();
}

void FriendDialogs::DrawInvitation() {
  const QzFriendInvite224& invite = *Invite();
  const Rect w = Window();
  const bool free = friends.SocialCanSend224();
  DrawQuestion(
      w, invite.name,
      LL("Szeretne felvenni a barátai közé. Elfogadod?", "Would like to add you as a friend. Accept?"),
      free ? LL("A döntés a szervernek lesz elküldve.", "Your answer will be sent to the server.")
           : Friends::Busy());
  const gui::Keep keep;
  gui::deliberate = true;  // who taps on at what was there before answers nobody
  const auto pressed = [&](const Rect& r, std::string_view answer) {
    const gui::Item asksOnce(r, invite.serial);
    return PagedButton({0, 0, r.width, r.height}, answer, free);
  };
  if (pressed(Left(w), LL("Elfogadom", "Accept"))) return friends.AnswerSocialInvite224(invite, true);
  if (pressed(Right(w), LL("Elutasítom", "Decline"))) friends.AnswerSocialInvite224(invite, false);
}
