/*
 * Turns documents about the sounds of clips into lookup tables, and finds out frame by frame which
 * of those sounds a playback has just passed. The table checks everything while it is built, so a
 * finished one holds only profiles that meet its rules. The cursors remember for each actor how
 * far its playback had come, and the next Collect returns the cues between that point and the
 * present one. These cues point into the table's profiles, which have to outlive them. EndFrame
 * belongs after the Collect calls of a frame, as it drops the actors that weren't asked about.
 */
#include "audio/clip_sounds.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"
#include "models/clip_player.h"
#include "models/motion_clock.h"

namespace {

constexpr size_t longestDocument = 8'388'608, longestClip = 512;  // UTF-16 units
constexpr float longestMotion = 1200;                             // s
constexpr double early = 1e-7, after = 1e-8;                      // s
constexpr int rounds = 4;                                         // of a loop that one frame may pass
constexpr size_t mostAtOnce = 4;
constexpr double repeats = 0.3;  // s until a voice may say the same again

struct Document {
  int schema = 0;
  std::optional<std::vector<ClipSoundProfile>> profiles;
};

// The kind fills the upper 32 bits and the id the lower: kind 1 and id 5 give 0x1'0000'0005. This
// needs an id that isn't negative, as the sign would spread over the kind.
int64_t Owner(int kind, int id) { return int64_t{kind} << 32 | id; }

bool IsSoundClip(std::string_view clip) {
  return !clip.empty() && !IsLonger(clip, longestClip) && clip.find("..") == clip.npos &&
         clip.find_first_of(":\\") == clip.npos;
}

// Each time is compared with the one before, the first with 0, so negative times fail while equal
// ones pass.
bool AreInOrder(const std::vector<ClipSoundCue>& cues, const ClipSoundTable::Rules& rules) {
  float before = 0;
  return std::ranges::all_of(cues, [&](const ClipSoundCue& cue) {
    return cue.time >= std::exchange(before, cue.time) && cue.time <= rules.latestCue && rules.path(cue.path);
  });
}

}  // namespace

ClipSoundTable::ClipSoundTable(const std::string& text, const Rules& rules) {
  const auto require = [&](bool holds, const char* what) {
    if (!holds) throw FormatError(rules.name + ' ' + what);
  };
  require(!IsLonger(text, longestDocument), "size");
  auto document = ReadRecord<Document>(text);
  require(document && document->schema == rules.schema && document->profiles &&
              document->profiles->size() <= rules.mostProfiles,
          "schema");
  for (ClipSoundProfile& profile : *document->profiles) {
    require(IsSoundClip(profile.clip) && rules.profile(profile) && profile.cues.size() <= rules.mostCues,
            "profile");
    require(AreInOrder(profile.cues, rules), "cue");
    // The rules can make a profile loop, but can't stop one that says it does.
    profile.loop |= rules.loops;
    Clips& clips = profiles[Owner(profile.kind, profile.id)];
    // The key is a copy of its own, since the profile that holds the clip's name is moved away in
    // the same call.
    std::string clip = profile.clip;
    if (!clips.emplace(std::move(clip), std::move(profile)).second) throw FormatError(rules.twice);
    ++count;
  }
}

void ClipSoundTable::Add(ClipSoundTable&& more, const Rules& rules) {
  for (auto& [owner, clips] : more.profiles)
    for (auto& [clip, profile] : clips) {
      // A clip that is new here gets an empty profile first, so it passes the check for existing
      // cues just as a silent one does. Only new clips raise the count. When this throws, what was
      // added before stays in the table.
      const auto [known, isNew] = profiles[owner].try_emplace(clip);
      if (!known->second.cues.empty()) throw FormatError("Existing mob sound must not be overwritten");
      known->second = std::move(profile);
      count += isNew;
    }
  if (count > rules.mostProfiles) throw FormatError("Mob sound catalogue cap");
}

const ClipSoundProfile* ClipSoundTable::TryFind(int kind, int id, std::string_view clip) const {
  const auto owner = profiles.find(Owner(kind, id));
  if (owner == profiles.end()) return nullptr;
  const auto known = owner->second.find(clip);
  return known != owner->second.end() ? &known->second : nullptr;
}

std::vector<const ClipSoundCue*> ClipSoundCursors::Collect(int64_t actor, const ClipSoundProfile* profile,
                                                           const ClipPlayer& playback) {
  const double duration = double{playback.MotionDuration()}, now = playback.MotionSampleTime();
  const float rate = playback.MotionSampleRate();
  double total = playback.MotionTotalSeconds();
  // Written as negated comparisons so that NaN is turned away too. Without its cursor the actor
  // starts afresh once its values are usable again.
  if (!profile || profile->cues.empty() || !(total >= 0) ||
      !(duration > 0 && duration <= double{longestMotion}) || !(rate >= slowestRate && rate <= fastestRate)) {
    cursors.erase(actor);
    return {};
  }
  // A clip that plays once stays just short of its end, however long the playback goes on.
  if (!profile->loop) total = std::min(total, std::max(0.0, duration - early));

  const auto [known, isNew] = cursors.try_emplace(actor);
  // The new state is stored before anything is decided, so a return because of a gap still moves
  // the cursor on and the skipped cues aren't made up for later.
  const Cursor before = std::exchange(known->second, {profile, playback.PlaybackRevision(), total, now});
  // Slightly below zero, so that a cue at exactly 0 counts as passed when a playback begins.
  double from = -early;
  if (!isNew && before.profile == profile && before.revision == playback.PlaybackRevision()) {
    if (now < before.now || total < before.total) {
      cursors.erase(known);
      return {};
    }
    if (now - before.now > limits.gap) return {};
    from = before.total;
  }
  // The limit is in real seconds and becomes clip seconds by the rate: 0.12 s at rate 2 reaches
  // back 0.24 s.
  from = std::max(from, total - limits.late * double{rate});

  std::vector<std::pair<double, const ClipSoundCue*>> passed;
  for (const ClipSoundCue& cue : profile->cues) {
    if (double{cue.time} >= duration) continue;
    // The latest round in which this cue is due. With a duration of 2, a cue at 0.5 and a total of
    // 6.6 it is 3, which puts the cue at 6.5. Before the first time it is negative and nothing is
    // added.
    const auto last = profile->loop ? static_cast<int>(std::floor((total - double{cue.time}) / duration)) : 0;
    for (int round = last; round >= 0 && round > last - rounds; --round) {
      const double time = round * duration + double{cue.time};
      if (time <= from || time > total + after) break;
      passed.emplace_back(time, &cue);
    }
  }
  std::ranges::stable_sort(passed, {}, &std::pair<double, const ClipSoundCue*>::first);
  std::vector<const ClipSoundCue*> cues;
  // Of six passed cues this starts at index 2, so the oldest are the ones given up.
  for (size_t i = passed.size() - std::min(passed.size(), mostAtOnce); i < passed.size(); ++i)
    cues.push_back(passed[i].second);
  return cues;
}

void ClipSoundCursors::EndFrame() {
  std::erase_if(cursors, [](const auto& each) { return !each.second.asked; });
  for (auto& [actor, cursor] : cursors) cursor.asked = false;
}

bool SoundFrequency::Accept(const std::string& path, double now) {
  // Entries later than `now` go as well, so a clock that was set back can't silence a sound for
  // long. A refused call doesn't renew the time: heard at 10.0 and refused at 10.2, a sound is
  // accepted at 10.4.
  std::erase_if(recent,
                [now](const auto& each) { return now < each.second || now - each.second >= repeats; });
  return recent.emplace(path, now).second;
}
