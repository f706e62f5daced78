#pragma once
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
  void AskForDuel(const QzActorSnapshot& player);

  QzMorvGame& game;
};

std::string_view DuelCaption257(int relation);
