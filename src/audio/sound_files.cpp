#include "audio/sound_files.h"

#include "assets/native_assets.h"
#include "audio/sound_decoding.h"
#include "core/game.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/sound/sound.h"

std::unique_ptr<ClipLoading> SoundFiles::Begin(const std::string& path) {
  Engine& engine = game.GetEngine();
  if (std::exchange(lastRead, engine.clock.Frame()) == engine.clock.Frame()) return nullptr;
  const auto unpack = [path, file = game.assets->Read(path)] {
    std::optional<Samples> samples = QzMobPcmV174::TryDecode(file);
    if (!samples) throw InvalidDataError("Original PCM");
    return std::make_unique<Clip>(path, std::move(*samples));
  };
  return std::unique_ptr<ClipLoading>(new ClipLoading(engine.sound.LoadClip(unpack)));
}
