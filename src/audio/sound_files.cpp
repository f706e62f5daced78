/*
 * Reads a sound file in the caller's thread and hands its bytes on to be decoded as a clip.
 */
#include "audio/sound_files.h"

#include "assets/native_assets.h"
#include "audio/sound_decoding.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/sound/sound.h"
#include "game/game.h"

Samples SoundFiles::DecodeShort(std::string_view file) {
  std::optional<Samples> samples = QzMobPcmV174::TryDecode(file);
  if (!samples) throw InvalidDataError("Original PCM");
  return std::move(*samples);
}

std::unique_ptr<ClipLoading> SoundFiles::Begin(const std::string& path, bool due, Decode decode) {
  Engine& engine = game.GetEngine();
  // The frame is noted whatever the outcome, so a due file also uses up the frame's turn for those
  // that aren't due.
  if (std::exchange(lastRead, engine.clock.Frame()) == engine.clock.Frame() && !due) return nullptr;
  const auto unpack = [path, decode, file = game.assets->Read(path)] {
    return std::make_unique<Clip>(path, decode(file));
  };
  return std::unique_ptr<ClipLoading>(new ClipLoading(engine.sound.LoadClip(unpack)));
}
