#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "commerce/mall_parts.h"
#include "engine/base/math.h"
#include "game/server_request.h"
#include "session/systems_document.h"
#include "ui/confirmation.h"

class FittingRoom;
class QzMorvGame;
struct QzMallLayoutV155;

// The offer of the mall that the player has chosen, and its purchase. It stays chosen while the server offers
// exactly the same.
class MallOrder {
 public:
  MallOrder(QzMorvGame& game, FittingRoom& room) : game(game), room(room) {}

  void SelectMallOfferV155(const QzMallOffer& offer);
  const QzMallOffer* FreshMallOffer() const;  // none: nothing is chosen, or it isn't offered any more
  void Unpin();

  bool Pending() const;  // nothing else is chosen or bought until a purchase is dealt with
  bool CanRefresh() const;
  std::string_view Note() const;  // what the player should know of purchases

  // The order and all about the thing, in place of the offers. True: the player wants the large fitting room.
  bool MallReviewV155(const Rect& grid, const QzMallOffer& offer);
  void CloseDescription() { describes = false; }

  void ReadDocuments();
  void ForgetWorld();

 private:
  struct Purchase {
    QzMallOffer offer;
    int64_t balance;
    bool operator==(const Purchase&) const = default;
  };

  const QzMall& Mall() const;
  const QzMallOffer* Offered() const;  // what is chosen, whatever the revision
  ServerRequest::Answer Told();
  bool DrawThing(const Rect& area, const QzMallOffer& offer);
  void DrawSummary(const Rect& area, const QzMallOffer& offer);
  void Buy(const Purchase& purchase);
  void MallDescriptionV155(const Rect& grid, const QzMallOffer& offer);

  QzMorvGame& game;
  FittingRoom& room;
  std::optional<QzMallOffer> chosen;
  int chosenRevision = -1;

  Confirmation<Purchase> confirmation{MallPrimaryButton};
  ServerRequest request;
  std::optional<Purchase> sent;
  double answersFrom = 0;  // s; what the server tells then of that is certain

  bool describes = false;  // all about the thing is read now
  Vec2 descriptionScroll{0};
};
