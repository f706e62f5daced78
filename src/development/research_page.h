#pragma once
#include <string>

#include "game/server_request.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct PanelRow;
struct QzBiologist;

// "Biológus": things are handed in for research one at a time, with a pause between them. The server decides
// what each is good for. A research that is complete gives a bonus for good.
class ResearchPage {
 public:
  explicit ResearchPage(QzMorvGame& game);
  PanelRow Row();
  void ReadDocuments();  // what came of the last request?

 private:
  // What the player agrees to: to hand in a thing, or to have that bonus and none of the others.
  struct Offer {
    int vnum, delivered;
    int bonus = -1;
    bool operator==(const Offer&) const = default;
  };

  void PcBiologistGUIV141();
  void DrawTask(const QzBiologist& task);
  void DrawRewards(const QzBiologist& task);
  void RewardButton(const QzBiologist& task, int bonus, const Rect& rect);
  bool Idle(const QzBiologist& task) const;  // nothing is under way
  std::string StatusOf(const QzBiologist& task) const;
  void Send(std::string_view action, const QzBiologist& task, int argument, std::string_view sent,
            std::string_view refused);
  void Refresh() const;

  QzMorvGame& game;
  Confirmation<Offer> handsIn, chooses;
  int chosen = -1;  // bonus that is to be confirmed
  ServerRequest request;
  struct {  // the request
    int revision, delivered;
    int64_t owned;  // of the wanted thing
  } before{};
};
