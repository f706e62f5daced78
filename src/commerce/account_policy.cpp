/*
 * Decides from an account's state whether membership or a reward may be bought; both answers
 * require Valid, so a number out of range or a price other than the one known here rules out
 * either purchase.
 */
#include "commerce/account_policy.h"

#include "session/systems_document.h"

int QzAccountPolicy267::Cost(int index) {
  return index >= 0 && index < int(Rewards.size()) ? Rewards[size_t(index)].cost : 0;
}

bool QzAccountPolicy267::Valid(const QzAccount267& account) {
  constexpr int lastResult = 5, mostSeals = 1'000'000;
  return account.revision >= 0 && account.price == price && account.normalPrice == normalPrice &&
         account.vipResult >= 0 && account.vipResult <= lastResult && account.archiveBalance >= 0 &&
         account.archiveBalance <= mostSeals;
}

bool QzAccountPolicy267::Vip(const QzAccount267& account) {
  return Valid(account) && account.vipKnown && !account.vipActive && !account.vipPending;
}

bool QzAccountPolicy267::Archive(const QzAccount267& account, int choice) {
  // Cost gives 0 for an index outside the table, which `cost > 0` below turns into a refusal.
  // Reward 3 costs 60: a balance of 59 is too little, 60 is enough.
  const int cost = Cost(choice);
  return Valid(account) && account.archiveNpc > 0 && account.archiveKnown && !account.archivePending &&
         cost > 0 && account.archiveBalance >= cost;
}
