#pragma once
#include <map>
#include <memory>
#include <string>

#include "companions/practice_addition.h"
#include "companions/practice_support_desk.h"

// Gives players a proof for the staff's support desk when they ask for it, and tells the staff of new cases.
class PracticeSupport : public PracticeAddition {
 public:
  explicit PracticeSupport(PracticeSession& session);
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override;

  PracticeSupportDesk& Desk();  // opens when somebody needs it
  int64_t proofLasts = 600;     // s

 private:
  bool Prove();
  bool Gather(const std::string& piece);

  std::unique_ptr<PracticeSupportDesk> desk;
  uint32_t serial = 0;
  std::string proof;
  std::map<std::string, std::string> receipts;  // that have begun to come, by their ids
};
