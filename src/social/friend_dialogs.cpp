/*
 * Puts two questions over the game: the review of a change that Friends holds, and an invitation
 * picked here. Poll chooses the invitation each frame and remembers only its serial; the
 * invitation itself is looked up again in the current list whenever it is needed. Both are drawn
 * in the same window, and their answers go to Friends, which does the sending. Serials already
 * mentioned or put off are kept until the world is forgotten.
 */
#include "social/friend_dialogs.h"

#include <algorithm>

#include "engine/base/find.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "social/community_art.h"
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
// The two buttons leave 25 at either edge of the 600 and 18 between them: 25 to 291 and 309 to
// 575.
Rect Left(const Rect& window) { return {window.x + 25, window.y + 214, 266, 48}; }
Rect Right(const Rect& window) { return {window.x + 309, window.y + 214, 266, 48}; }

void DrawWindow(const Rect& w) {
  Fill(FullCanvas(), dimmed);
  MobileFrame(w, {});
  gui::Label(QzPcWindowLayout::Caption(w), LL("BARÁTLISTA", "FRIENDS"), Theme().frameTitle);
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

// Each row is drawn only while its own condition holds, which is what lets the draw methods use
// the review and the invitation without testing them.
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
           .back = [this] { PutOff(); }}};
}

// Another question or overlay that holds the player comes first.
bool FriendDialogs::MayAsk() const {
  return HandsFree() && friends.SocialCanSend224() && !game.ui->overlays.HoldPlayer() &&
         !game.ui->questions.HoldsThePlayer();
}

void FriendDialogs::Poll() {
  // An invitation on screen stays until it is answered, runs out or can't be answered, even if
  // another arrives.
  if (Invite()) return;
  asked.reset();
  for (const QzFriendInvite224* invite : friends.Invites()) {
    if (putOff.contains(invite->serial)) continue;
    if (MayAsk()) {
      asked = invite->serial;
      return;
    }
    // Goes on through the whole list, so a fighting player hears of each one that isn't put off.
    if (game.ui->questions.Fighting()) Tell(*invite);
  }
}

void FriendDialogs::Tell(const QzFriendInvite224& invite) {
  // Inserting succeeds only the first time, so a serial is mentioned once although Poll comes by
  // each frame.
  if (told.insert(invite.serial).second)
    SetMessage(Phrase(LL("{} szeretne felvenni a barátai közé.", "{} would like to add you as a friend."),
                      QzTextPolicy::Plain(invite.name)));
}

// The player sees all of them in the list, and isn't asked again.
void FriendDialogs::PutOff() {
  // Takes in those that haven't been shown yet, or the next one would pop up right over the list.
  for (const QzFriendInvite224* invite : friends.Invites()) putOff.insert(invite->serial);
  asked.reset();
  OpenPanel(MessengerWindow::requests);
}

void FriendDialogs::ForgetWorld() {
  asked.reset();
  told.clear();
  putOff.clear();
}

// While the server takes no answer, nobody is asked for one.
const QzFriendInvite224* FriendDialogs::Invite() const {
  // The messenger window lists the invitations itself, so none is asked about over it.
  if (!asked || game.panel == MessengerWindow::panel) return nullptr;
  const auto waiting = friends.Invites();
  const auto* found = FindIn(waiting, *asked, &QzFriendInvite224::serial);
  return found && game.systems->social224->canSend ? *found : nullptr;
}

void FriendDialogs::DrawReview() {
  // A copy, because confirming or dropping empties what Friends holds.
  const Wish review = *friends.Review();
  const Rect w = Window();
  DrawWindow(w);
  Txt238({w.x + 25, w.y + 54, 550, 65},
         Phrase("{}\n{}", QuestionOf(review.change), QzTextPolicy::Plain(review.name)), 19, communityText);
  if (confirmation.Button(Left(w), LL("Igen, megerősítem", "Confirm"), review, friends.ReviewHolds()))
    return friends.ConfirmReview();
  if (PagedButton(Right(w), LL("Mégse", "Cancel"), true)) friends.DropReview();
}

void FriendDialogs::DrawInvitation() {
  const QzFriendInvite224& invite = *Invite();
  const Rect w = Window();
  // During the pause after sending, the question stays visible with its buttons off and the hint
  // says why.
  const bool free = friends.SocialCanSend224();
  DrawWindow(w);
  Txt238({w.x + 25, w.y + 55, 550, 79},
         Phrase("{}\n{}", QzTextPolicy::Plain(invite.name),
                LL("Szeretne felvenni a barátai közé. Elfogadod?",
                   "Would like to add you as a friend. Accept?")),
         19, communityText);
  Txt238({w.x + 25, w.y + 141, 550, 35},
         free ? LL("A döntés a szervernek lesz elküldve.", "Your answer will be sent to the server.")
              : LL("Várd meg az aktuális művelet végét.", "Wait for the current action to finish."),
         13, communityHint);
  // Comes before Done, so that the reading counts for this invitation and not for the one shown
  // before.
  reading.LookAt(invite.serial);
  const bool may = free && reading.Done();
  if (reading.Button(Left(w), LL("Elfogadom", "Accept"), may))
    return friends.AnswerSocialInvite224(invite, true);
  if (reading.Button(Right(w), LL("Elutasítom", "Decline"), may))
    friends.AnswerSocialInvite224(invite, false);
}
