#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "social/circles.h"

class QzMorvGame;

// Which of the server's lists of players the window shows, what is looked for in it, and who is chosen.
class Community {
 public:
  explicit Community(QzMorvGame& game) : game(game) {}

  Circle Shows() const { return circle; }
  void JumpTab238(Circle next);
  void Poll();  // each frame while it shows
  void Forget();

  std::string searched;  // as it was typed
  bool onlineOnly = false;
  int64_t chosen = -1;  // a row's key

  const People& Rows();
  const QzFriend224* Chosen();
  bool CanContact(const QzFriend224& somebody) const;
  std::string CommunityStatus226(const QzFriend224& somebody) const;
  std::string_view Empty238(bool late) const;  // why there are no rows; late: the server tells nothing new

  bool CanRefresh() const;  // the list of the staff
  void Refresh();

 private:
  struct Shown {  // what the rows were made for
    Circle circle;
    int revision;
    std::string searched;
    bool onlineOnly;
    bool operator==(const Shown&) const = default;
  };

  QzMorvGame& game;
  Circle circle = Circle::Friends;
  double communityRefreshAt226 = 0;  // s
  std::optional<Shown> shown;
  std::shared_ptr<const QzSystems> source;  // that the rows lie in
  People rows;
};
