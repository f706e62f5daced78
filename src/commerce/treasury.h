#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "game/server_request.h"
#include "ui/confirmation.h"
#include "ui/paged_choice.h"

class QzMorvGame;
struct PanelRow;
struct QzSystems;
struct QzTreasuryOffer;
struct QzTreasuryState;

// The panel "Kalóz pontok · Kincstár": Sel-Vorong sells lasting things for points that are won in dungeons.
class Treasury {
 public:
  static constexpr std::string_view TreasuryPanel = "Kalóz pontok · Kincstár";

  explicit Treasury(QzMorvGame& game) : game(game) {}

  void TreasuryPoll();  // with each reading of the documents
  void ForgetWorld();
  PanelRow Row();

  static std::string_view TreasuryStatus(const QzTreasuryState* told);  // none: the server hasn't told yet

 private:
  struct Purchase {
    int id, price;
    int64_t balance;
    bool operator==(const Purchase&) const = default;
  };

  const QzTreasuryState* Told() const;
  int64_t Seller() const;  // 0: none is near
  bool CanAsk() const;
  bool TreasuryRequestOpen();
  bool Fresh(const QzTreasuryState& told) const;
  bool CanBuy(const QzTreasuryOffer& offer) const;

  void TreasuryGUI();
  void DrawCategories();
  const QzTreasuryOffer* DrawOffers();  // the chosen one
  void DrawDetails(const QzTreasuryOffer* offer);
  void Buy(int offer);

  QzMorvGame& game;
  std::shared_ptr<const QzSystems> read;  // the newest document,
  double treasuryReadAt = 0;              // and when it came, s
  int treasuryOpened = 0;                 // the last serial that opened it
  int treasuryCategory = 1, treasuryChoice = 0;
  std::vector<const QzTreasuryOffer*> offers;  // of the category
  PagedChoice list;
  Confirmation<Purchase> confirmation;
  ServerRequest request;  // for a purchase, until the server is at it
};
