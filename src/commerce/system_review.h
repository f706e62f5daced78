#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "session/reviewed_system_action.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct PanelRow;

// The panel "Művelet jóváhagyása": what a system action would spend or change for good is read here, and
// sent once the player has confirmed it.
//
//   game.commerce->review->ReviewSystem({.action = "pet_buy", .arguments = {…}, .description = …,
//                                        .key = [this] { return PetKey(); }, .back = "Kispetek"});
class SystemReview {
 public:
  struct Request {
    std::string action;
    std::vector<int32_t> arguments;  // four at most
    std::string description;
    // Of all that it depends on, beside the player and the world: it can be sent while that stays the same.
    // None: nobody knows.
    std::function<std::optional<std::string>()> key;
    std::string_view back;               // the panel that the player comes from
    std::function<void()> sent = [] {};  // begins to wait for what comes of it
    // Of arguments with revisions that may rise until then: what they are now.
    std::function<std::vector<int32_t>()> newest{};
  };

  explicit SystemReview(QzMorvGame& game) : game(game) {}

  void ReviewSystem(Request asked);  // nothing happens outside the world, or without a key
  void Drop();
  PanelRow Row();

 private:
  bool Playing() const;
  bool CanSend() const;
  std::string_view StateText() const;
  void Send();
  void SystemReviewGUI();

  QzMorvGame& game;
  Request request;
  std::optional<QzReviewedSystemAction> plan;
  Confirmation<std::string> confirmation;  // of its description
  Vec2 scroll{0};
};
