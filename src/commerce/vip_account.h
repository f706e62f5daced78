#pragma once
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "commerce/account_policy.h"
#include "engine/base/math.h"
#include "session/systems_document.h"

class ArchivePanel;
class FarmPanel;
class QzMorvGame;
class VipPanel;
struct PanelRow;

// What the server tells of the player's account: permanent membership, and the seals in Uriel's archive. It
// is asked a few times in each world by itself, and whenever the player wants to know.
class VipAccount {
 public:
  static constexpr std::string_view VipPanel267 = "VIP tagság", ArchivePanel267 = "Uriel régi kincsei",
                                    FarmPanel267 = "VIP farmok";

  explicit VipAccount(QzMorvGame& game);
  ~VipAccount();

  const std::optional<QzAccount267>& Told() const { return account267; }  // none: nothing sound yet
  bool Active() const { return account267 && account267->vipKnown && account267->vipActive; }
  bool PlayerReady() const;  // the dead buy nothing

  void OpenVip267();
  void AskStatus();
  void AskArchive();

  void AccountPoll267();  // in each frame
  void ReadDocuments();
  void ForgetWorld();
  std::vector<PanelRow> Rows();

 private:
  void Adopt();
  void OpenArchive();
  void Wait(double seconds);  // until it is asked by itself again

  QzMorvGame& game;
  std::optional<QzAccount267> account267;
  int64_t accountEpoch267 = -1;                              // of the world that it was told in
  int archiveSerial267 = 0;                                  // the last one that opened the archive
  double accountRequestAt267 = 0;                            // s; not earlier
  int accountStatusTries267 = 0, archiveStatusTries267 = 0;  // that went out by themselves

  const std::unique_ptr<VipPanel> membership;
  const std::unique_ptr<ArchivePanel> archive;
  const std::unique_ptr<FarmPanel> farms;
};

inline constexpr double reviewLasts = 30;  // s; then a purchase is reviewed again
Rect AccountWindow();                      // of its panels
