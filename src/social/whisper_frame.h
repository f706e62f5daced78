#pragma once
#include <string>

#include "engine/base/math.h"
#include "social/peer_memory.h"

class QzMorvGame;

// Where the window of private messages lies: for each conversation where the player has put it, who moves it
// by its title and resizes it by its corner.
class WhisperFrame {
 public:
  explicit WhisperFrame(QzMorvGame& game) : game(game) {}

  Rect WhisperFrameV166(const std::string& peer) const;
  void WhisperWindowPollV166(const std::string& peer, bool open);  // each frame
  void ForgetPlayer();

  static Rect Grip(const Rect& window);

 private:
  enum class Pull { None, Move, Resize };

  QzMorvGame& game;
  PeerMemory<Rect> whisperFramesV166;
  Pull pull = Pull::None;
  Vec2 start{0};  // of the pointer that pulls
  Rect original;  // the window then
};
