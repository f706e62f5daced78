#pragma once
#include <optional>
#include <string_view>

#include "game/server_request.h"

class QzMorvGame;
struct QzProgress273;

// What the server is asked for on the way of the plan. All of it shares one pace, so what the player wants
// may wait for a moment. It is sent once, and then its answer is awaited.
class PlanRequests {
 public:
  explicit PlanRequests(QzMorvGame& game) : game(game) {}

  bool Possible() const;                                              // nothing keeps the player from them
  bool Ask(std::string_view action, std::optional<int> choice = {});  // false: not now
  void Convert(int stage);         // what is worn, into the equipment of that stage
  void AnswerPickup(bool wanted);  // whether things are picked up automatically

  bool Converts() const { return conversion.choice != 0; }
  bool Answers() const { return answer.choice != 0; }
  void Converted() { changed = true; }  // a receipt says so

  bool Poll(const QzProgress273* told);  // each frame; true: the server left something open
  void Forget();

 private:
  struct Wish {
    int choice = 0;  // 0: there is none
    bool sent = false;
    ServerRequest request{};
  };
  ServerRequest::Result Follow(Wish& wish, std::string_view action, int argument, bool answered,
                               ServerRequest::Terms awaited);

  QzMorvGame& game;
  Wish conversion, answer;
  bool changed = false;  // the equipment, since the player asked for it
  double next = 0;       // s; nothing is sent sooner
};
