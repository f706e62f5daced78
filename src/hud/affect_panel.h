#pragma once
#include <memory>
#include <optional>
#include <string_view>

#include "session/world_document.h"
#include "ui/panels.h"

class AffectLooks;
class QzMorvGame;
struct QzSystems;

// Tells about one affect, and ends it for those who want that. The server decides, and may never answer.
class AffectPanel {
 public:
  AffectPanel(QzMorvGame& game, AffectLooks& looks) : game(game), looks(looks) {}

  void OpenAffect241(const QzAffect& affect);
  void AffectPoll241();  // each frame
  PanelRow Panel();      // "Aktív bónusz"

 private:
  struct Request {
    double sentAt;                                 // s
    std::shared_ptr<const QzSystems> knownBefore;  // the server's answer stands in a newer one
  };

  const QzAffect* SelectedAffect241() const;  // none: it has ended
  std::string_view Status() const;            // of the request, by the server; empty: not told
  bool Waiting() const;
  std::string_view StateText(const QzAffect* affect) const;
  void AffectGUI241();
  void DrawAffect(const QzAffect& affect, const Rect& frame) const;
  void Cancel(const QzAffect& affect);

  QzMorvGame& game;
  AffectLooks& looks;
  int type = 0, apply = 0;
  int64_t value = 0;             // when it was last seen
  int64_t owner = 0, epoch = 0;  // the player and the world that it belongs to
  bool confirms = false;         // the player is asked once more
  std::optional<Request> request;
};
