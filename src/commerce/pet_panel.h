#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "actors/race_preview.h"
#include "game/server_request.h"
#include "ui/choice_list.h"

class QzMorvGame;
struct PanelRow;
struct QzPetChoice;
struct QzPetMorv;
struct QzPetOwned;
struct QzSystems;

// The panel "Kispetek": the player's pets, which are called by their seals and grow for payment, and those
// that can be bought.
class PetPanel {
 public:
  explicit PetPanel(QzMorvGame& game);

  void Observe();  // with each reading of the documents
  void ForgetWorld();
  void Rest() { figure.Release(); }
  PanelRow Row();

 private:
  enum class Wish { None, Pet, Level };  // that was paid for

  const QzPetMorv* Told() const;  // none: there is no whole list yet
  bool Pending() const;
  bool CanAsk() const;
  std::optional<std::string> PetKey();
  ServerRequest::Answer Came() const;
  static std::string_view PetError(std::string_view code);

  void PetPanelGUI();
  void Turn(bool choices);
  bool Ask();      // for the newest list
  void Refresh();  // the player wants it
  void DrawBalance(const QzPetMorv& pets) const;
  void DrawPreview(int vnum, int race, const Rect& area);
  void DrawOwn(const QzPetMorv& pets);
  void DrawOwned(const QzPetMorv& pets, const QzPetOwned& pet);
  void DrawChoices(const QzPetMorv& pets);
  void DrawChoice(const QzPetMorv& pets, const QzPetChoice& choice);
  void PetPaymentGUI(const QzPetMorv& pets, const QzPetOwned& pet);
  bool CanCall(const QzPetOwned& pet) const;
  void Call(const QzPetOwned& pet);
  void Buy(const QzPetChoice& choice, int coin);
  void Raise(const QzPetOwned& pet, int payment, int64_t price);
  void Await(Wish wish, int family, int level, std::string done);

  QzMorvGame& game;
  RacePreview figure;
  ChoiceList own, offered;
  bool petChoices = false;  // the pets that can be bought are shown
  int64_t petDetailId = 0;  // the pet that is to grow; 0: the list is shown
  double asksAgainAt = 0;   // s
  double callsAgainAt = 0;  // s

  std::shared_ptr<const QzSystems> keyed;  // that the key was made of
  std::string key;

  ServerRequest request;
  Wish wish = Wish::None;
  int wishedFamily = 0, levelBefore = 0;
  bool underWay = false;  // the server has begun with it
};
