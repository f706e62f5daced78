#pragma once
#include <optional>
#include <vector>

#include "inventory/transfer_plan.h"

class QzMorvGame;
struct PanelRow;
struct QzActorSnapshot;
struct QzRefineSnapshot;

// Has a weapon or armour made better by a smith who stands near. He makes an offer first, and works only once
// the player has confirmed it. Each offer is answered once.
class Refining {
 public:
  explicit Refining(QzMorvGame& game) : game(game) {}

  bool RefineEligible(const QzItemState& item) const;
  void BeginRefine(const QzItemState& item);

  std::vector<PanelRow> Rows();
  void ReadDocuments();  // did it work?
  void ForgetWorld();

 private:
  void Forget();                                       // what was chosen
  std::vector<const QzActorSnapshot*> Smiths() const;  // who are near enough
  bool RefineRequestFresh() const;
  void AskGUI();
  void ChooseSmith();
  void RequestOffer();

  void OfferGUI();
  void AwaitOffer() const;
  void NoOffer() const;
  void Review(const QzRefineSnapshot& offer);
  bool Unanswered(const QzRefineSnapshot& offer) const;  // by the player
  bool CanAccept(const QzRefineSnapshot& offer) const;
  void Accept(const QzRefineSnapshot& offer);
  bool Decline(const QzRefineSnapshot& offer);
  bool CloseRefinePanel();

  QzMorvGame& game;
  std::optional<QzInventoryTransferPlan::Selection> refineSelection;  // what is to be made better
  int64_t refineNpc = 0;
  int refineSubmitted = -1;  // the offer that was answered
  bool awaited = false;      // how the work ends isn't told yet
  int former = -1;           // offer, that was there when another was asked for
  double askedAt = 0;        // s
};
