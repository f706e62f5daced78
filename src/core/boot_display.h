#pragma once
#include <memory>

#include "engine/render/texture.h"

class QzMorvGame;

// What the player sees until the game is ready, and until a world is.
class BootDisplay {
 public:
  explicit BootDisplay(QzMorvGame& game) : game(game) {}

  void PcBootstrapDisplayV139();
  void DrawLoadingBackdropV139(bool boot);  // `boot`: the content can't be read yet
  // While no world can be seen: the way into one, or why it came to an end.
  void PcEntryLoadingV139();

 private:
  void DrawEntryFailure();
  void DrawPanel(const Rect& safe, bool english);

  QzMorvGame& game;
  std::unique_ptr<Texture> bootArtwork;  // may be missing
  bool bootArtworkAttempted = false;
};
