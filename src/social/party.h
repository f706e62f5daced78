#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "social/open_requests.h"

class QzMorvGame;
struct QzActorSnapshot;
struct QzPartySnapshot;

// The player's party, as the server tells of it, and what the player asks about it.
class Party {
 public:
  explicit Party(QzMorvGame& game) : game(game) {}

  const QzPartySnapshot* Told() const { return partyUi.get(); }  // none: there is nothing valid to read
  bool Has(int64_t actor) const;                                 // it is a member

  void PartyPoll();  // each frame
  void ForgetWorld();

  void Invite(const QzActorSnapshot& player);
  // "accept" and "decline" concern the inviting leader, as the player has read the name, "leave" the own
  // player id.
  void PartyRequest(std::string_view action, int64_t target, std::string_view name = {});
  bool Free() const;  // the server and the player can deal with requests now

 private:
  struct Invited {
    int64_t actor;
    std::string name;
    bool operator==(const Invited&) const = default;
  };

  void ReadPartyForUI();
  bool Holds(int64_t target, std::string_view name) const;
  ServerRequest::Answer ToRequest();

  QzMorvGame& game;
  std::shared_ptr<const QzPartySnapshot> partyUi;
  std::string document;  // that it was read from
  double nextPartyPoll = 0;
  OpenRequests<Invited> invited;
  ServerRequest request;  // about the player's own membership
  std::string action;     // of that
};
