#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "ui/confirmation.h"

class PlanRequests;
class QzMorvGame;
class UpgradePlan;
struct QzProgress273;

// "Következő lépésed", on the HUD: the step that is worth taking next, and the button that takes it. It can
// be folded up, for each player.
class PlanCard {
 public:
  static constexpr std::string_view element = "progress273";  // of the HUD

  PlanCard(QzMorvGame& game, PlanRequests& requests, UpgradePlan& upgrades);

  void ProgressHud273(const QzProgress273& plan);
  Rect Bounds() const;
  void Forget();  // somebody else is played

 private:
  // What is worn is gone afterwards.
  struct Conversion {
    int stage = 0;
    int64_t worn = 0;  // item
    bool operator==(const Conversion&) const = default;
  };

  bool Folded() const;
  std::string Key() const;
  void Collapse(bool on);
  void DrawExpanded(const Rect& card, const QzProgress273& plan);
  void ProgressAct273(const Rect& button, int stage);
  Conversion ConversionOf(int stage) const;

  QzMorvGame& game;
  PlanRequests& requests;
  UpgradePlan& upgrades;
  mutable std::optional<bool> collapsed;  // none: not read yet
  Confirmation<Conversion> confirmation;
};
