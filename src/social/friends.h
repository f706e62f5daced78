#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "social/open_requests.h"

class ChatFeed;
class QzMorvGame;
struct QzActorSnapshot;
struct QzFriend224;
struct QzFriendInvite224;
struct QzSystems;

// Whom the player wants as a friend, or not at all, and who asks for that. The lists are the server's: each
// change is a request.
class Friends {
 public:
  struct Wish {
    enum Change { Befriend, Block, Unfriend, Unblock, Accept, Decline } change;
    std::string name;
    int64_t key = 0;  // of the row or the invitation; 0: only the name is known
    int serial = 0;   // of the invitation
    bool operator==(const Wish&) const = default;
  };

  Friends(QzMorvGame& game, const ChatFeed& feed) : game(game), feed(feed) {}

  // The systems' document, of which the lists are a part. None: there is no whole one now.
  std::shared_ptr<const QzSystems> ReadSocialSystems238();
  bool ReadFailed() const { return socialReadFailed238; }  // at the last time: the lists may be old

  bool SocialCanSend224() const;  // the server takes such a request now

  std::string socialName224;  // of somebody to befriend or to block, as the player typed it

  // What takes somebody off a list or puts them on the blocked one is reviewed first.
  void RequestSocialName224(Wish::Change change);                 // Befriend or Block
  void Remove(const QzFriend224& somebody, Wish::Change change);  // Unfriend or Unblock
  const std::optional<Wish>& Review() const { return review; }
  bool ReviewHolds() const;  // the server still tells what the player read
  void ConfirmReview();
  bool DropReview();  // false: there was none

  // Who waits for the player's answer.
  std::vector<const QzFriendInvite224*> Invites() const;
  void AnswerSocialInvite224(const QzFriendInvite224& invite, bool yes);

  // The player has asked somebody in the world.
  bool MayBefriend(const QzActorSnapshot& player) const;  // who isn't a friend yet
  void HasAsked(const QzActorSnapshot& player);

  void ReadDocuments();
  void ForgetWorld();

 private:
  // False: the server didn't take it.
  bool Send(Wish wish, std::string_view action, const std::vector<int32_t>& arguments);
  void SendName(Wish wish);
  bool Lists(const Wish& wish) const;  // whom it is about, on the list that it changes
  ServerRequest::Answer AnswerTo(const Wish& wish) const;

  QzMorvGame& game;
  const ChatFeed& feed;
  std::optional<Wish> review;
  OpenRequests<Wish> sent;
  double socialSentUntil224 = 0;  // s; nothing more is sent before
  bool socialReadFailed238 = false;
  double socialLogAt238 = 0;  // s; no warning before
};
