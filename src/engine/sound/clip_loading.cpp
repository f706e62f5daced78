#include "engine/sound/clip_loading.h"

#include "engine/device/files.h"
#include "engine/sound/mpeg.h"
#include "engine/sound/wave.h"

namespace {

std::unique_ptr<Clip> Load(const std::string& path) {
  std::string file = ReadFile(path);
  if (file.starts_with("RIFF")) return std::make_unique<Clip>(path, ReadWave(file));
  return ReadMpeg(path, std::move(file));
}

}  // namespace

ClipLoading::ClipLoading(std::string path, bool atOnce)
    : clip(std::async(std::launch::async, Load, std::move(path))), atOnce(atOnce) {}

bool ClipLoading::Ended() const {
  if (atOnce) clip.wait();
  return clip.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
