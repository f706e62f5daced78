#pragma once
#include <functional>
#include <future>
#include <memory>

#include "engine/scene/routine.h"
#include "engine/sound/clip.h"

// A clip that is made on another thread while frames go on. Sound::LoadClip starts it:
//
//   ClipLoading loading = engine.sound.LoadClip(path);
//   co_await loading.End();
//   std::unique_ptr<Clip> clip = loading.Take();  // throws what went wrong
class ClipLoading {
 public:
  // `atOnce`: ready in the next frame, whatever the machine's speed, so that a run can be repeated.
  ClipLoading(std::function<std::unique_ptr<Clip>()> make, bool atOnce);
  ClipLoading(const ClipLoading&) = delete;
  ClipLoading& operator=(const ClipLoading&) = delete;

  bool Ended() const;
  Pause End() const {
    return Until([this] { return Ended(); });
  }
  std::unique_ptr<Clip> Take() { return clip.get(); }  // once

 private:
  std::future<std::unique_ptr<Clip>> clip;
  bool atOnce;
};
