#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "commerce/trade_offers.h"
#include "engine/base/math.h"

class OfferEditor;
class QzMorvGame;
struct PanelRow;
struct QzActorSnapshot;
struct Rect;

// Two players exchange things and yang. The player sees both offers as the server tells of them, and changes
// only what the server has agreed to.
class Trade {
 public:
  explicit Trade(QzMorvGame& game);
  ~Trade();

  void StartTrade(const QzActorSnapshot& partner);
  const QzExchange* Exchange() const;  // none: none is open

  void CommercePoll();
  void ForgetWorld();
  std::vector<PanelRow> Rows();

  const std::unique_ptr<OfferEditor> editor;

 private:
  void End();
  bool Waits() const;  // for the answer to a request
  void TellRefusal(const QzExchange& exchange);

  void ExchangeGUI();
  void NoExchange() const;
  void AcceptButton(const QzExchange& exchange);
  void DrawTradeSide(const Rect& area, std::string_view name, int64_t gold,
                     const std::vector<QzExchangeItem>& items, bool accepted);
  void Cancel(const QzExchange& exchange);
  void Inspect(const QzExchangeItem& item);
  void TradeInspectionGUI();

  QzMorvGame& game;
  int64_t invited = 0;     // the player who was asked last
  double hopesUntil = 0;   // s; for their answer. 0: there is nothing to wait for
  bool asked = false;      // by the server's word, they think about it
  int64_t partner = 0;     // of the exchange that was seen last; 0: none is open
  double cancelledAt = 0;  // s
  OfferReview review;
  struct Inspected {
    QzItemState item;
    int revision;  // of the offers
  };
  std::optional<Inspected> tradeInspect;
  Vec2 inspectScroll{0};
};
