/*
 * Makes the clip on another thread; with `atOnce`, the first question whether it has ended waits
 * for it.
 */
#include "engine/sound/clip_loading.h"

ClipLoading::ClipLoading(std::function<std::unique_ptr<Clip>()> make, bool atOnce)
    : clip(std::async(std::launch::async, std::move(make))), atOnce(atOnce) {}

bool ClipLoading::Ended() const {
  if (atOnce) clip.wait();
  return clip.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
