#pragma once
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "commerce/trade_offers.h"
#include "engine/base/math.h"
#include "game/server_request.h"
#include "ui/confirmation.h"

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
  // Asks for something about it, one thing at a time. False: the server doesn't take that.
  bool Ask(std::string_view action, std::vector<int32_t> what = {});
  bool Waits() const { return request.Waiting(); }  // for what came of that

  void CommercePoll();
  void ForgetWorld();
  std::vector<PanelRow> Rows();

  const std::unique_ptr<OfferEditor> editor;

 private:
  const QzExchange* Told() const;  // none: the server hasn't told of this world yet
  void Begin(const QzExchange& exchange);
  void End();
  void TellItGoesOn() const;
  ServerRequest::Answer ToInvitation(const QzExchange& exchange);
  ServerRequest::Answer ToRequest(const QzExchange& exchange) const;

  void ExchangeGUI();
  void AcceptButton(const QzExchange& exchange);
  void DrawTradeSide(const Rect& area, std::string_view name, int64_t gold,
                     const std::vector<QzExchangeItem>& items, bool accepted);
  void Cancel();
  void Inspect(const QzExchangeItem& item);
  void TradeInspectionGUI();

  QzMorvGame& game;
  int64_t invited = 0;  // the player who was asked last
  ServerRequest invitation;
  bool thinks = false;             // by the server's word, they do, about that
  std::optional<int64_t> partner;  // of the exchange that was seen last; none: none is open
  int64_t player = 0;              // whose exchange that is
  bool travelled = false;          // from it into another world, and doesn't know yet that it has ended
  ServerRequest request;           // about it
  QzExchange before;               // as it was then
  bool cancels = false;            // that is what was asked for
  Confirmation<Agreement> acceptance;
  struct Inspected {
    QzItemState item;
    int revision;  // of the offers
  };
  std::optional<Inspected> tradeInspect;
  Vec2 inspectScroll{0};
};
