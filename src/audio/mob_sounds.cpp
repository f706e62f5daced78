/*
 * Lets creatures be heard at the moments their clips pass: whoever isn't a player, and players who
 * are polymorphed. Each frame the candidates within hearing are ranked, the cursors tell which
 * cues each has passed, and every cue seeks a source, if need be by ending a weaker sound.
 * `playing` keeps the priority, start and distance of what each source plays, which is what that
 * choice compares. Other classes ask HasActorSoundsV153 to learn whether an actor's clip is
 * covered here.
 */
#include "audio/mob_sounds.h"

#include <algorithm>
#include <tuple>

#include "actors/actors.h"
#include "actors/attack_rules.h"
#include "assets/content_path.h"
#include "assets/id_range.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/device/resources.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"
#include "session/world_document.h"

namespace {

constexpr size_t mostHeard = 48;   // figures in a frame
constexpr int mostStarted = 12;    // sounds in a frame
constexpr float hearing = 50;      // m
constexpr double shortest = 0.08;  // s that a sound is heard at least
constexpr float silence = 0.3f;    // s after its fall until a corpse is silent

// Both catalogues are checked by these rules. As `loops` stays false, each profile says for itself
// whether its clip repeats.
const ClipSoundTable::Rules rules{.name = "Actor sound",
                                  .twice = "Duplicate actor sound",
                                  .schema = 153,
                                  .mostProfiles = 20'000,
                                  .mostCues = 64,
                                  .latestCue = 120,
                                  .profile =
                                      [](const ClipSoundProfile& profile) {
                                        constexpr IdRange races{1, 2'000'000};
                                        return races.Contains(profile.id) && profile.kind == 0 &&
                                               profile.clip.starts_with("actors/") &&
                                               profile.clip.ends_with(".gr2");
                                      },
                                  .path = QzActorSoundCatalogueV153::Path};

// A player who was turned into a monster sounds like one.
bool IsCreature(const Actor& actor) {
  return actor.state.type != ActorType::player || QzPolymorph245::Active(actor.state);
}

}  // namespace

QzActorSoundCatalogueV153::QzActorSoundCatalogueV153(const std::string& document) : table(document, rules) {}
void QzActorSoundCatalogueV153::AddVerifiedV174(const std::string& document) {
  // The additions are checked as a table of their own first, so wrong ones throw before anything
  // is merged.
  table.Add(ClipSoundTable(document, rules), rules);
}

bool QzActorSoundCatalogueV153::Path(std::string_view path) {
  return IsHashed(path, "audio/actors-v153/", fileDigits, {".wav"}) ||
         IsHashed(path, "audio/actors-v174/", fileDigits, {".qza"});
}

// ---- Who is heard

int QzActorSoundPriorityV174::Priority(bool dead, bool acts, bool selected) {
  // The first that applies counts, so a selected creature that is dead gets 4, not 3.
  return dead ? 4 : selected ? 3 : acts ? 2 : 0;
}

bool QzActorSoundPriorityV174::Audible(Vec3 ears, Vec3 place) {
  // Height is left out: a creature 30 m east and 40 m north is at exactly 50 m and still heard,
  // however high it stands.
  return glm::length(Vec2(place.x - ears.x, place.z - ears.z)) <= hearing;
}

int QzActorSoundPriorityV174::Choose(std::span<const Playing, voices> playing, int priority, double now,
                                     float distance) {
  // While a source is idle nothing has to be ended, and priorities don't matter.
  const auto free = std::ranges::find(playing, false, &Playing::busy);
  if (free != playing.end()) return static_cast<int>(free - playing.begin());
  int chosen = -1;
  for (int i = 0; i < static_cast<int>(playing.size()); ++i) {
    const auto rank = [&](int voice) {
      const Playing& at = playing[static_cast<size_t>(voice)];
      // Pairs compare by priority first. The distance is negated so that nearer ranks higher: at
      // equal priority, a sound at 100 gives way to one at 25. An equal rank doesn't displace
      // anything.
      return std::pair(at.priority, -at.distance);
    };
    const bool weaker = rank(i) < std::pair(priority, -distance);
    // Sounds that started less than 0.08 s ago are spared, as cutting them off would leave mere
    // clicks. Of the others the weakest goes; -1 means that the new sound is dropped.
    if (weaker && now - playing[static_cast<size_t>(i)].started >= shortest &&
        (chosen < 0 || rank(i) < rank(chosen)))
      chosen = i;
  }
  return chosen;
}

// ---- Playing

MobSounds::MobSounds(QzMorvGame& game, SoundFiles& files)
    : game(game),
      catalogue("QZ_ACTOR_SOUND_PENDING",
                [&game] {
                  QzActorSoundCatalogueV153 sounds(game.assets->Text("audio/actors-v153/catalog.json"));
                  const std::string more = LoadResourceText(game.GetEngine(), "qz_mob_sounds174");
                  // Throwing here discards the first document as well, so creatures aren't heard
                  // with half a catalogue.
                  if (more.empty()) throw InvalidOperationError("Mob sound additions missing");
                  sounds.AddVerifiedV174(more);
                  return sounds;
                }),
      voices(game, files,
             {.node = "Eredeti mobhang",
              .warning = "QZ_ACTOR_PCM_PENDING source=",
              .count = QzActorSoundPriorityV174::voices,
              .nearest = 2,
              .farthest = hearing,
              .mostClips = 32,
              .mostSamples = 2'097'152}),
      cursors({.late = 0.12, .gap = 0.3}) {}

void MobSounds::Prepare() { catalogue.Get(game.GetEngine().clock.Now()); }

const ClipSoundProfile* MobSounds::Find(const Actor& actor, std::string_view clip) {
  if (!IsCreature(actor) || !actor.model) return nullptr;
  const QzActorSoundCatalogueV153* sounds = catalogue.Get(game.GetEngine().clock.Now());
  const auto* profile = sounds ? sounds->TryFind(actor.state.race, clip) : nullptr;
  // A profile without cues counts as none, so that FightSounds still plays its own sound for such
  // a blow.
  return profile && !profile->cues.empty() ? profile : nullptr;
}

bool MobSounds::HasActorSoundsV153(const Actor& actor) {
  return actor.model && Find(actor, actor.model->Playback().PlaybackClip());
}

std::vector<MobSounds::Candidate> MobSounds::Candidates(const QzActorSoundCatalogueV153& sounds) const {
  std::vector<Candidate> heard;
  const double now = game.GetEngine().clock.Now();
  const Actor* own = game.actors->Own();
  for (const auto& [id, actor] : game.actors->All()) {
    // The own actor is left out unless polymorphed, whatever its type says.
    if (!IsCreature(actor) || (&actor == own && !QzPolymorph245::Active(actor.state)) || !actor.node ||
        !actor.model || !actor.model->Loaded())
      continue;
    // Relative to the player's position, which is why the ears are at zero in the check below.
    const Vec3 way = actor.node->Position() - game.local;
    const ClipPlayer& playback = actor.model->Playback();
    if (!QzActorSoundPriorityV174::Audible(Vec3(0), way) ||
        playback.SampledPlaybackRevision() != playback.PlaybackRevision())
      continue;
    const ClipSoundProfile* profile = sounds.TryFind(actor.state.race, playback.PlaybackClip());
    if (!profile || profile->cues.empty()) continue;
    const bool dead = actor.state.dead, acts = actor.model->ActionPlaying();
    // A corpse whose clip doesn't repeat is passed over once the clip has been over for 0.3 s: one
    // of 2 s after an age of 2.3 s. This keeps old corpses, which have the highest priority, from
    // taking up the places of the living.
    if (dead && !profile->loop && playback.PlaybackAge(now) > playback.MotionDuration() + silence) continue;
    // The own polymorphed character ranks like the selected target while it acts.
    const bool selected = id == game.state->targetVid || (acts && &actor == own);
    heard.push_back(
        {&actor, profile, QzActorSoundPriorityV174::Priority(dead, acts, selected), glm::dot(way, way)});
  }
  // Sorted upwards, hence the negated priority. The distance is squared, 10 m being 100, which
  // keeps the same order without a root. The id settles ties, so the cut at 48 doesn't waver
  // between frames.
  std::ranges::sort(heard, {}, [](const Candidate& each) {
    return std::tuple(-each.priority, each.distance, each.actor->state.id);
  });
  if (heard.size() > mostHeard) heard.resize(mostHeard);
  return heard;
}

void MobSounds::ActorSoundsLateV174(float loudness) {
  const double now = game.GetEngine().clock.Now();
  voices.Poll(loudness);
  const QzActorSoundCatalogueV153* sounds = catalogue.Get(now);
  if (!sounds) return;
  int started = 0;
  // Cues are collected even after twelve sounds have started, so the cursors move on and the
  // surplus is dropped, not put off to the next frame. The limit is tested before the frequency,
  // so a voice it turns away isn't noted as heard.
  for (const Candidate& each : Candidates(*sounds))
    for (const ClipSoundCue* cue :
         cursors.Collect(each.actor->state.id, each.profile, each.actor->model->Playback()))
      if (started < mostStarted && (!cue->character || frequency.Accept(cue->path, now)))
        started += PlayOriginal(cue->path, each);
  // A creature that wasn't among the candidates loses its cursor; when it returns, only cues of
  // the last 0.12 s are still played.
  cursors.EndFrame();
}

bool MobSounds::PlayOriginal(const std::string& path, const Candidate& from) {
  // Sources end and the player moves between calls, so both values are renewed before choosing.
  // Priority and start stay as they were when the sound began.
  for (size_t i = 0; i < playing.size(); ++i) {
    const Vec3 way = voices.Place(i) - game.local;
    playing[i].busy = voices.Busy(i);
    playing[i].distance = glm::dot(way, way);
  }
  const double now = game.GetEngine().clock.Now();
  const int chosen = QzActorSoundPriorityV174::Choose(playing, from.priority, now, from.distance);
  if (chosen < 0) return false;
  const auto voice = static_cast<size_t>(chosen);
  playing[voice] = {from.priority, now, from.distance};
  return voices.Play(voice, path, {.place = from.actor->node->Position()});
}

void MobSounds::ResetActorSoundsV153() {
  // `playing` needs no reset, since its busy marks are taken from the sources anew before each
  // choice.
  cursors.Reset();
  frequency.Reset();
  voices.StopTransient();
}
