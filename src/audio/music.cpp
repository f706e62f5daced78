/*
 * Keeps one looping source playing the piece that fits the game's stage. PollMusic compares the
 * wanted piece with the current one and starts a load if they differ; a later poll takes the
 * finished clip, and until then the old piece stays on the source.
 */
#include "audio/music.h"

#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/mpeg.h"
#include "engine/sound/sound.h"
#include "game/game.h"

namespace {

constexpr std::string_view worldPiece = "audio/world.mp3", entryPiece = "audio/login.mp3";
constexpr size_t smallestFile = 1024, largestFile = 16'777'216;  // bytes

}  // namespace

Music::Music(QzMorvGame& game) : game(game) {}
Music::~Music() = default;

void Music::PollMusic(float volume) {
  if (!musicSource) {
    musicSource = game.GetNode().AddChild("Qz háttérzene").Add<AudioSource>();
    musicSource->loop = true;
  }
  musicSource->volume = volume;
  // Finished loads are taken even at volume 0, and before the comparison below, so a piece that is
  // no longer wanted is replaced in the same poll.
  if (loading && loading->Ended()) Take();
  if (volume <= 0) return musicSource->Pause();
  const std::string_view wanted = game.Stage() == "playing" ? worldPiece : entryPiece;
  if (musicCurrent == wanted) {
    if (!musicSource->IsPlaying()) musicSource->Resume();
  } else if (!loading) {
    LoadMusic(wanted);
  }
}

void Music::LoadMusic(std::string_view piece) {
  try {
    const std::string name(piece);
    std::string file = game.assets->Read(name);
    if (file.size() < smallestFile || file.size() > largestFile) throw InvalidDataError("Music size");
    // The closure owns the name and the bytes, since it may run after this method has returned.
    const auto open = [name, file = std::move(file)] { return ReadMpeg(name, file); };
    loading.reset(new ClipLoading(game.GetEngine().sound.LoadClip(open)));
    musicLoading = piece;
  } catch (const std::exception& failure) {
    // The failed piece becomes the current one; otherwise PollMusic would read the file again each
    // frame.
    LogWarning("QZ_MORV_MUSIC_PENDING " + KindOf(failure));
    TurnTo(piece);
  }
}

// The piece before isn't heard any more, even if this one can't be played.
void Music::TurnTo(std::string_view piece) {
  musicCurrent = piece;
  musicClip = nullptr;
}

void Music::Take() {
  // Emptied before anything can throw, so a clip that fails to decode isn't taken again by the
  // next poll.
  const std::unique_ptr<ClipLoading> loaded = std::move(loading);
  TurnTo(musicLoading);
  try {
    musicClip = loaded->Take();
    musicSource->clip = *musicClip;
    LogInfo(musicCurrent == worldPiece ? "QZ_MORV_MUSIC_STARTED track=world"
                                       : "QZ_MORV_MUSIC_STARTED track=login");
  } catch (const std::exception&) {
    LogWarning("QZ_MORV_MUSIC_DECODE_PENDING");
  }
}
