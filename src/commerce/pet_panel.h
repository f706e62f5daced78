#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "game/server_request.h"
#include "ui/pager.h"

class QzMorvGame;
struct PanelRow;
struct QzPetChoice;
struct QzPetMorv;
struct QzPetOwned;

// The panel "Kispetek": the player's pets, which are called by their seals and grow for payment, and those
// that can be bought.
class PetPanel {
 public:
  explicit PetPanel(QzMorvGame& game) : game(game) {}

  void Observe();  // with each reading of the documents
  void ForgetWorld();
  PanelRow Row();

 private:
  enum class Wish { None, Pet, Level };  // that was paid for

  const QzPetMorv* Told() const;  // none: there is no whole list yet
  bool Pending() const;
  bool CanAsk() const;
  bool CanPay() const;
  std::optional<std::string> PetKey() const;
  ServerRequest::Answer Came() const;
  static std::string_view PetError(std::string_view code);

  void PetPanelGUI();
  void Turn(bool choices);
  void Refresh();
  void DrawBalance(const QzPetMorv& pets) const;
  void DrawList(const QzPetMorv& pets);
  void DrawOwned(const QzPetMorv& pets, const QzPetOwned& pet, float y);
  void DrawChoice(const QzPetMorv& pets, const QzPetChoice& choice, float y);
  void PetPaymentGUI(const QzPetMorv& pets, const QzPetOwned& pet);
  bool CanCall(const QzPetOwned& pet) const;
  void Call(const QzPetOwned& pet);
  void Buy(const QzPetChoice& choice, int coin);
  void Raise(const QzPetOwned& pet, int payment, int64_t price);
  void Await(Wish wish, int family, int level, std::string done);

  QzMorvGame& game;
  bool petChoices = false;  // the pets that can be bought are shown
  Pages pages{4};
  int64_t petDetailId = 0;  // the pet that is to grow; 0: the list is shown
  double callsAgainAt = 0;  // s

  ServerRequest request;
  std::optional<int> refreshedFrom;  // the systems' revision; in a newer one the same list is news, too
  Wish wish = Wish::None;
  int wishedFamily = 0, levelBefore = 0;
  std::string answerBefore;  // the server's; empty: it has begun with this request
};
