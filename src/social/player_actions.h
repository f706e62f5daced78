#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

class QzMorvGame;
struct QzActorSnapshot;

// What the player can do with another one who is selected.
class PlayerActions {
 public:
  struct Action {
    std::string_view name, caption;
    bool allowed;
  };

  explicit PlayerActions(QzMorvGame& game) : game(game) {}

  std::vector<Action> Actions257(const QzActorSnapshot& player) const;  // in the order of their buttons
  void PlayerActionV166(std::string_view action);

 private:
  struct Request {
    std::string_view name;
    int64_t player = 0;
    int duel = 0;  // how the two stood to each other
    bool operator==(const Request&) const = default;
  };

  bool Free(std::string_view request, const QzActorSnapshot& player) const;  // the same wasn't just asked
  bool Ask(std::string_view request, const QzActorSnapshot& player);
  void AskForDuel(const QzActorSnapshot& player);
  void AskForFriendship(const QzActorSnapshot& player);

  QzMorvGame& game;
  Request asked;
  double askedAt = 0;  // s
};

std::string_view DuelCaption257(int relation);
