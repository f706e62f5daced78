#pragma once
#include <optional>
#include <string_view>

#include "commerce/gift_preview.h"
#include "commerce/season_offers.h"
#include "game/server_request.h"
#include "ui/confirmation.h"
#include "ui/pager.h"

struct PanelRow;
struct QzSeasonState259;

// The winter's workshop, where socks become gifts. The server asks a question for that, and the chosen gift
// is its answer.
class SeasonWorkshop {
 public:
  explicit SeasonWorkshop(QzMorvGame& game);

  void SeasonPoll259();            // each frame
  bool SeasonCaptured259() const;  // the question shows here, and not as a page of a talk
  void Poll() { preview.Poll(); }
  void Rest() { preview.Release(); }
  void ForgetWorld();
  PanelRow Row();

 private:
  // What the player confirms
  struct Exchange {
    int index, vnum, price;
    bool operator==(const Exchange&) const = default;
  };

  bool IsOpen() const;
  void ObserveNewQuestion();
  void ObserveShop(const QzSeasonState259& season);
  void ObserveResult(const QzSeasonState259& season);
  void Open(int question);
  void LoadSeasonOffers259();
  void SeasonClose259(bool classic);
  void Choose(int index);

  void SeasonShopGUI259();
  void DrawTabs(const Rect& r);
  size_t DrawGifts(const Rect& list);  // how many the tab has
  void DrawPager(const Rect& r, size_t gifts, int socks);
  void DrawGift(const QzSeasonOffer259& gift, const Rect& r, int socks);
  void Send(const Exchange& exchange);

  QzMorvGame& game;
  std::optional<QzSeasonOffers259> offers259;
  GiftPreview preview;

  int seasonSeenShop259 = 0, seasonSeenResult259 = 0;
  std::optional<int> seasonQuest259;  // the question that the workshop answers
  std::optional<int> asked;           // the newest one
  ServerRequest request;              // of a gift
  Confirmation<Exchange> confirmation;

  int seasonTab259 = 0;
  Pages pages{5};
  int seasonSelection259 = 0;  // a gift's index; 0: none
  Vec2 seasonDetailsScroll259{0};
};
