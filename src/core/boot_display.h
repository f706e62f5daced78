#pragma once
#include <memory>

#include "engine/render/texture.h"

class QzMorvGame;

// What the player sees until the game is ready.
class BootDisplay {
 public:
  explicit BootDisplay(QzMorvGame& game) : game(game) {}

  void PcBootstrapDisplayV139();
  void DrawLoadingBackdropV139();  // the picture alone

 private:
  void DrawPanel(const Rect& safe, bool english);

  QzMorvGame& game;
  std::unique_ptr<Texture> bootArtwork;  // may be missing
  bool bootArtworkAttempted = false;
};
