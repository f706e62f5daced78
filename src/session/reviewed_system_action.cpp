/*
 * Keeps a planned system action together with the player, epoch and data it was confirmed for. The
 * sender asks CanSend with the present values, then calls MarkSent, which ends the plan for good.
 */
#include "session/reviewed_system_action.h"

#include <cmath>

#include "engine/base/errors.h"

namespace {

constexpr double lifetime = 30;  // s
constexpr size_t mostArguments = 4;

}  // namespace

QzReviewedSystemAction::QzReviewedSystemAction(int64_t player, int64_t epoch, std::string action,
                                               std::vector<int32_t> arguments, std::string snapshot,
                                               std::string description, double now)
    : player(player),
      epoch(epoch),
      action(std::move(action)),
      arguments(std::move(arguments)),
      snapshot(std::move(snapshot)),
      description(std::move(description)),
      made(now) {
  // The members are checked, not the parameters, which have been moved from and may be empty by
  // now.
  if (player <= 0 || epoch < 0 || this->action.empty() || this->arguments.size() > mostArguments ||
      !std::isfinite(now))
    throw ArgumentError("Érvénytelen műveleti terv.");
}

bool QzReviewedSystemAction::CanSend(std::string_view stage, int64_t nowPlayer, int64_t nowEpoch,
                                     std::string_view nowSnapshot, double now) const {
  // A plan made at 100 s can be sent up to and including 130 s. A time before `made` is refused
  // too.
  return !sent && stage == "playing" && nowPlayer == player && nowEpoch == epoch && nowSnapshot == snapshot &&
         now >= made && now <= made + lifetime;
}

void QzReviewedSystemAction::MarkSent() {
  if (sent) throw InvalidOperationError("A kérés már elküldve.");
  sent = true;
}
