/*
 * Lets the pointer move or resize the window of private messages and remembers the result for each
 * peer. A press chooses the kind of pull and notes the pointer and the window as they are. The
 * frames after it measure from those two, so no error adds up while pulling.
 */
#include "social/whisper_frame.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "social/social_ui.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {
constexpr float still = 4;  // units that a tap may slip
}  // namespace

Rect WhisperFrame::Grip(const Rect& window) { return {window.Right() - 38, window.Bottom() - 32, 34, 28}; }

Rect WhisperFrame::WhisperFrameV166(const std::string& peer) const {
  // A remembered place is clamped again, since the canvas may have changed in the meantime.
  const Rect* remembered = whisperFramesV166.Find(peer);
  return remembered ? QzSocialUiV166::Clamp(*remembered, SafeCanvas())
                    : QzSocialUiV166::Whisper(SafeCanvas());
}

void WhisperFrame::WhisperWindowPollV166(const std::string& peer, bool open) {
  const Mouse& pointer = game.GetEngine().input.GetMouse();
  const Vec2 point = ScreenToUI(pointer.position);
  if (!open || !pointer.Held()) pull = Pull::None;
  if (open && pointer.Pressed() && !game.ui->overlays.Covered(point, Overlay::Panel)) {
    const Rect window = WhisperFrameV166(peer);
    // It ends at window.Right() - 104, where the button that minimizes begins.
    const Rect title{window.x + 12, window.y + 2, window.width - 116, 40};
    const bool named = !peer.empty();  // else the name is typed there
    pull = Grip(window).Contains(point)     ? Pull::Resize
           : named && title.Contains(point) ? Pull::Move
                                            : Pull::None;
    start = point;
    original = window;
  }
  const Vec2 way = point - start;
  // On the frame of the press the way is zero, so a mere tap remembers nothing.
  if (pull == Pull::None || glm::length(way) <= still) return;
  const Rect moved{original.x + way.x, original.y + way.y, original.width, original.height};
  whisperFramesV166.Remember(peer, pull == Pull::Resize ? QzSocialUiV166::Resized(original, way, SafeCanvas())
                                                        : QzSocialUiV166::Clamp(moved, SafeCanvas()));
}

void WhisperFrame::ForgetPlayer() {
  whisperFramesV166.Clear();
  // Otherwise a pull under way could store a place again after the clearing.
  pull = Pull::None;
}
