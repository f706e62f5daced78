#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "game/server_request.h"
#include "session/offline_shop_document.h"

struct OwnChange;
struct QzMobileShopPlan;

// What the server tells of the shops that players leave open, and what it is asked about them: one thing at a
// time. The player learns how each ended.
class PlayerShops {
 public:
  explicit PlayerShops(QzMorvGame& game) : game(game) {}

  const std::shared_ptr<const QzOfflineSnapshot>& Told() const { return told; }  // none: nothing yet
  const QzOfflineOpen* Opened() const;  // the one whose things the player sees; none: the list
  const QzShopWorld197* City() const;   // which of them stand around the player; none: nobody knows

  // To see others: the "list", or to "close" what is open. False: not now.
  bool Browse(std::string_view action, int64_t owner = 0);
  bool Open(int64_t owner);                     // one of the list; the player is told when it can't be
  bool Visit(int64_t vid, bool again = false);  // one that stands in the city; the same. `again`: it is open
  void Leave();                                 // whatever is open, without waiting for an answer
  bool Ask(std::string_view what);              // "owner" or "safe": the own shop, or its safebox
  bool Manage(const QzMobileShopPlan& plan);    // the own shop
  void HasBought(const QzOfflineItem& item);    // the server was asked for it

  bool Waits() const;                     // for what was asked to be shown
  bool Silent() const { return silent; }  // that never came
  bool Checks() const;                    // nobody is sure yet what came of the last purchase or change
  bool MayChange() const;
  // Another one as soon as anything changes that purchases and changes depend on, but for the bags. None:
  // there can't be any now.
  std::optional<std::string> Key() const;

  void Poll();     // each frame
  void Observe();  // after the bags were read
  void ForgetWorld();

 private:
  void Read();
  bool TellClosed();
  void ObserveView();
  void View(bool known, bool flagged = true);
  bool Blocked() const;  // the server is at the last purchase or change
  bool Unsure();
  void Changes(ServerRequest& request, std::string done);
  ServerRequest::Answer ToPurchase() const;
  ServerRequest::Answer ToChange() const;

  QzMorvGame& game;
  double nextRead = 0;  // s
  std::string text;     // that these were read from
  std::shared_ptr<const QzOfflineSnapshot> told;
  int versions = 0;  // of that
  std::shared_ptr<const QzShopWorld197> city;

  ServerRequest view;
  int viewedVersion = 0;  // before the server knew of that
  bool begun = false;     // the server has been at it
  bool silent = false;    // it hasn't answered in time
  bool left = false;      // the player has turned away from the open one
  ServerRequest purchase, change;
  int purchaseSerial = 0;               // of the one before
  const OwnChange* changing = nullptr;  // what was done last with the own shop
  QzOfflineManagement ownBefore;
  double changedAt = 0;  // s
  bool toldUnsure = false;
};
