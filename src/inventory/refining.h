#pragma once
#include <optional>
#include <vector>

#include "game/server_request.h"
#include "inventory/transfer_plan.h"
#include "session/systems_document.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct PanelRow;
struct QzActorSnapshot;

// Has a weapon or armour made better by a smith who stands near. He makes an offer first, and works only once
// the player has confirmed it. Each offer is answered once.
class Refining {
 public:
  explicit Refining(QzMorvGame& game) : game(game) {}

  bool RefineEligible(const QzItemState& item) const;
  void BeginRefine(const QzItemState& item);

  std::vector<PanelRow> Rows();
  void ReadDocuments();  // did it work?
  void Forget();         // what was chosen
  void ForgetWorld();

 private:
  std::vector<const QzActorSnapshot*> Smiths() const;  // who are near enough
  bool RefineRequestFresh() const;
  void AskGUI();
  void ChooseSmith();
  void RequestOffer();

  int Phase() const;        // of the offer that the server tells, and of what the player has answered
  bool Unanswered() const;  // by the player, who can still decline it
  void OfferGUI();
  void NoOffer() const;
  void Review(const QzRefineSnapshot& offer);
  bool CanPay(const QzRefineSnapshot& offer) const;
  void Accept(const QzRefineSnapshot& offer);
  void Decline();
  bool CloseRefinePanel();

  QzMorvGame& game;
  std::optional<QzInventoryTransferPlan::Selection> refineSelection;  // what is to be made better
  int64_t refineNpc = 0;
  int former = -1;           // offer, that was declined, or there when another was asked for
  int refineSubmitted = -1;  // the offer that was accepted
  ServerRequest asked, work;
  Confirmation<QzRefineSnapshot> confirmation;
};
