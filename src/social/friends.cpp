/*
 * Turns the player's wishes about friends, blocked players and invitations into server actions and
 * finds out later whether they came true. A wish by name is checked and encoded first; blocking
 * and removals wait in review until confirmed. Send passes each action to the session and hands
 * the wish to the tracker, which compares it with every new state of the lists through AnswerTo.
 * The session accepting an action therefore isn't its outcome: only the lists are. One pause after
 * sending is shared by all actions.
 */
#include "social/friends.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "session/read_systems.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "social/chat_feed.h"
#include "social/circles.h"
#include "social/social_ui.h"
#include "ui/ui.h"

namespace {

using Answer = ServerRequest::Answer;
using Wish = Friends::Wish;

constexpr double sendPause = 0.6, patience = 8, friendsPatience = 30, logPause = 15;  // s

bool IsBlock(Wish::Change change) { return change == Wish::Block || change == Wish::Unblock; }
// True for changes after which the name should be on a list, false for those that take it off or
// leave the lists alone.
bool Adds(Wish::Change change) {
  return change == Wish::Befriend || change == Wish::Accept || change == Wish::Block;
}

ServerRequest::Terms TermsOf(const Wish& wish) {
  const auto told = [&](std::string_view text) { return Phrase(text, wish.name); };
  switch (wish.change) {
    case Wish::Befriend:
      // Waits longer than the rest, since another person has to accept.
      return {.patience = friendsPatience,
              .confirmed = told(LL("{} mostantól a barátod.", "{} is your friend now.")),
              .uncertain = told(LL("{} még nem fogadta el a barátfelkérésedet.",
                                   "{} hasn't accepted your friend request yet."))};
    case Wish::Accept:
      return {.patience = patience,
              .confirmed = told(LL("{} mostantól a barátod.", "{} is your friend now."))};
    case Wish::Block:
      return {.patience = patience,
              .confirmed = told(LL("{} tiltva van.", "{} is blocked.")),
              .uncertain = told(LL("{} még nincs a tiltólistádon. Ellenőrizd a nevet.",
                                   "{} isn't blocked yet. Check the name."))};
    case Wish::Unfriend:
      return {.patience = patience,
              .confirmed = told(LL("{} már nincs a barátaid között.", "{} is no longer your friend."))};
    case Wish::Unblock:
      return {.patience = patience,
              .confirmed = told(LL("{} tiltása feloldva.", "{} is no longer blocked."))};
    // Declining changes no list, so it carries no text of its own.
    case Wish::Decline:
      break;
  }
  return {.patience = patience};
}

// Refuses systems without both parts, which is why other code can use social224 and community226
// without testing them.
std::shared_ptr<const QzSystems> ReadWholeSystems(std::string text) {
  auto read = ReadSystems(std::move(text));
  if (!read || !read->social224 || !read->community226)
    throw InvalidDataError("A part of the systems is missing");
  return read;
}

}  // namespace

// Null means that nothing new could be read. The flag tells of each failure, while the log gets
// one line per 15 seconds at most.
std::shared_ptr<const QzSystems> Friends::ReadSocialSystems238() {
  try {
    auto read = ReadWholeSystems(game.session->ReadSystems());
    socialReadFailed238 = false;
    return read;
  } catch (const std::exception& failure) {
    socialReadFailed238 = true;
    const double now = game.GetEngine().clock.Now();
    if (now < socialLogAt238) return nullptr;
    socialLogAt238 = now + logPause;
    LogWarning("QZ_MESSENGER_SNAPSHOT_PENDING " + KindOf(failure));
    return nullptr;
  }
}

bool Friends::SocialCanSend224() const {
  // The systems are tested before canSend is read from them.
  return !game.offline && game.Stage() == "playing" && game.systems && game.systems->social224->canSend &&
         game.GetEngine().clock.Now() >= socialSentUntil224;
}

// ---- By name

void Friends::RequestSocialName224(Wish::Change change) {
  Wish wish{change, std::string(Trim(socialName224))};
  const auto name = feed.Encoded(wish.name);
  // The arguments are built here only to learn whether the name fits, so the epoch of 0 is never
  // sent.
  if (!name || !QzSocialUiV166::Peer(wish.name) || !QzSocialPolicy224::NameArguments(0, {}, *name))
    return SetMessage(
        LL("Érvényes játékosnevet adj meg, legfeljebb 23 bájtban. A nevet nem rövidítjük le "
           "automatikusan.",
           "Enter a valid player name of at most 23 bytes. Names are never silently "
           "truncated."));
  // Blocking asks for confirmation first; a friend request goes out directly.
  if (change == Wish::Block)
    review = std::move(wish);
  else
    SendName(std::move(wish));
}

void Friends::SendName(Wish wish) {
  // Encoded without a test, as names get here only after RequestSocialName224 has encoded them
  // once.
  const auto name = feed.Encoded(wish.name);
  const auto kind = IsBlock(wish.change) ? QzSocialPolicy224::Wish::Block : QzSocialPolicy224::Wish::Befriend;
  const auto arguments = QzSocialPolicy224::NameArguments(game.state->worldEpoch, kind, *name);
  // The typed name is cleared only once the request is out, so after a refusal it can be sent
  // again.
  if (Send(std::move(wish), "social_name224", *arguments)) socialName224.clear();
}

bool Friends::Send(Wish wish, std::string_view action, const std::vector<int32_t>& arguments) {
  // Counts from the attempt, so a refused action is followed by the pause too.
  socialSentUntil224 = game.GetEngine().clock.Now() + sendPause;
  if (!game.session->SystemAction(action, arguments)) {
    SetMessage(LL("A lista vagy az állapot megváltozott. Frissülés után próbáld újra.",
                  "The list or character state changed. Try again after it refreshes."));
    return false;
  }
  SetMessage(LL("A kérés elküldve. A hozzáadást a szerver és a másik játékos ellenőrzi.",
                "Request sent. Additions are checked by the server and the other player."));
  // Made before the wish is moved away, as the texts need its name.
  ServerRequest::Terms terms = TermsOf(wish);
  // What is so already would be told as its outcome.
  if (AnswerTo(wish) == Answer::None) sent.Begin(game, std::move(wish), std::move(terms));
  return true;
}

// ---- Off a list

void Friends::Remove(const QzFriend224& somebody, Wish::Change change) {
  review = Wish{change, somebody.name, somebody.key};
}

bool Friends::ReviewHolds() const {
  // A block is by name and has no row yet. A removal needs its row to be still there, since the
  // list may change while the question is open.
  return review && SocialCanSend224() && (review->change == Wish::Block || Lists(*review));
}

void Friends::ConfirmReview() {
  if (!ReviewHolds()) return;
  // Taken out before sending, so one confirmation can't send twice.
  Wish wish = *std::exchange(review, std::nullopt);
  if (wish.change == Wish::Block) return SendName(std::move(wish));
  // The revision tells the server which state of the list was meant, and the third number is 1 for
  // the blocked list and 0 for friends.
  const std::vector<int32_t> arguments{LowBits(game.state->worldEpoch), game.systems->social224->revision,
                                       IsBlock(wish.change), LowBits(wish.key)};
  Send(std::move(wish), "social_remove224", arguments);
}

bool Friends::DropReview() { return std::exchange(review, std::nullopt).has_value(); }

// ---- Who asks the player

std::vector<const QzFriendInvite224*> Friends::Invites() const {
  std::vector<const QzFriendInvite224*> waiting;
  if (!game.systems) return waiting;
  for (const QzFriendInvite224& invite : game.systems->social224->invites) {
    const auto answered = [&](Wish::Change answer) {
      // The same four values that AnswerSocialInvite224 sends, so an invitation disappears as soon
      // as its answer is on the way and returns if the tracker stops waiting while it is still
      // listed.
      return sent.Waits({answer, invite.name, invite.key, invite.serial});
    };
    if (invite.remainingMs > 0 && !answered(Wish::Accept) && !answered(Wish::Decline))
      waiting.push_back(&invite);
  }
  return waiting;
}

void Friends::AnswerSocialInvite224(const QzFriendInvite224& invite, bool yes) {
  if (!SocialCanSend224()) return;
  Send({yes ? Wish::Accept : Wish::Decline, invite.name, invite.key, invite.serial}, "social_answer224",
       {LowBits(game.state->worldEpoch), invite.serial, LowBits(invite.key), yes});
}

// ---- In the world

bool Friends::MayBefriend(const QzActorSnapshot& player) const {
  // Before any systems have arrived nobody counts as listed, so this is true.
  return !Lists({Wish::Befriend, player.name});
}

// Sends nothing: it only begins tracking, so that the outcome of a request is told as for one made
// by name.
void Friends::HasAsked(const QzActorSnapshot& player) {
  const Wish wish{Wish::Befriend, player.name};
  sent.Begin(game, wish, TermsOf(wish));
}

// ---- What came of it

bool Friends::Lists(const Wish& wish) const {
  if (!game.systems) return false;
  const QzFriends224& told = *game.systems->social224;
  return std::ranges::any_of(IsBlock(wish.change) ? told.blocked : told.friends, [&](const QzFriend224& row) {
    // An added name may be typed by hand, so "anna" finds "Anna". A removal came from a row, so
    // its key and exact name must both match.
    return Adds(wish.change) ? SameIgnoringCase(row.name, wish.name)
                             : row.key == wish.key && row.name == wish.name;
  });
}

Answer Friends::AnswerTo(const Wish& wish) const {
  if (wish.change == Wish::Decline) {
    const std::vector<QzFriendInvite224>& invites = game.systems->social224->invites;
    // A declined invitation is settled once its serial is gone.
    const bool waits = std::ranges::find(invites, wish.serial, &QzFriendInvite224::serial) != invites.end();
    return waits ? Answer::None : Answer::Confirmed;
  }
  // An addition is confirmed by being listed, a removal by not being listed: for Unfriend, false
  // equals false.
  return Lists(wish) == Adds(wish.change) ? Answer::Confirmed : Answer::None;
}

void Friends::ReadDocuments() {
  // AnswerTo reads the invitations straight from the systems, so nothing is compared until they
  // exist.
  if (game.systems) sent.Observe(game, [this](const Wish& wish) { return AnswerTo(wish); });
}

// Wishes, names and the pause belong to one world and must not reach into the next.
void Friends::ForgetWorld() {
  socialName224.clear();
  review.reset();
  sent.Forget();
  socialSentUntil224 = 0;
}
