#pragma once
#include <string_view>

#include "game/server_request.h"
#include "session/world_document.h"
#include "ui/confirmation.h"
#include "ui/panels.h"

class AffectLooks;
class QzMorvGame;

// Tells about one affect, and ends it for those who want that. The server decides, and may never answer.
class AffectPanel {
 public:
  AffectPanel(QzMorvGame& game, AffectLooks& looks) : game(game), looks(looks) {}

  void OpenAffect241(const QzAffect& affect);
  void AffectPoll241();  // each frame
  PanelRow Panel();      // "Aktív bónusz"

 private:
  struct Bonus {
    int type = 0, apply = 0;
    int64_t value = 0;
    bool operator==(const Bonus&) const = default;
  };

  const QzAffect* Find(const Bonus& bonus) const;  // none: it has ended
  ServerRequest::Answer Answer() const;
  std::string_view StateText(const QzAffect* affect) const;
  void AffectGUI241();
  void DrawAffect(const QzAffect& affect, const Rect& frame) const;
  void Cancel(const Bonus& bonus);

  QzMorvGame& game;
  AffectLooks& looks;
  Bonus shown;
  int64_t owner = 0, epoch = 0;  // the player and the world that it belongs to
  Confirmation<Bonus> ending;

  ServerRequest request;
  Bonus asked;           // to be ended
  int serialBefore = 0;  // of the server's answer to the request before
  ServerRequest::Result outcome = ServerRequest::Result::Nothing;
};
