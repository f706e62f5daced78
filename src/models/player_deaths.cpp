/*
 * Checks a catalogue of death clips and their sound cues, finds entries in it and hands out cues
 * as playback goes on. One wrong entry makes the constructor refuse the whole text, so the lookups
 * needn't check again. They return pointers into the catalogue's map, and the cursor keeps one
 * between calls, so the catalogue has to outlive it. The cursor walks the cues by index, which
 * relies on the order by time that CheckCues insists on.
 */
#include "models/player_deaths.h"

#include <algorithm>
#include <cmath>

#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"
#include "models/motion_folders.h"

namespace {

constexpr size_t longestText = 100'000, mostCues = 8;
constexpr float longestClip = 10;                 // s
constexpr double early = 0.00001, tooLate = 0.3;  // s

bool IsSound(const QzPlayerDeathEntryV171& entry) {
  return playerRaces.Contains(entry.race) && entry.root == DefaultBase(entry.race) &&
         IsHashed(entry.clip, playerDeathFolder, fileDigits, {".gr2"}) && entry.seconds > 0 &&
         entry.seconds <= longestClip && !entry.cues.empty() && entry.cues.size() <= mostCues;
}

void CheckCues(const QzPlayerDeathEntryV171& entry) {
  float before = 0;
  for (const QzPlayerDeathCueV171& cue : entry.cues) {
    // Written as a negation so that a time that is not a number fails, too. Equal times may follow
    // each other: in a clip of 1 s, 0.2, 0.2 and 0.9 pass, but 0.2 and then 0.1 don't.
    if (!(cue.time >= before && cue.time < entry.seconds) || !QzPlayerDeathCatalogueV171::SoundPath(cue.path))
      throw FormatError("Player death cue");
    before = cue.time;
  }
}

}  // namespace

QzPlayerDeathCatalogueV171::QzPlayerDeathCatalogueV171(const std::string& text) {
  if (text.empty() || IsLonger(text, longestText)) throw FormatError("Player death catalogue size");
  auto document = ReadRecord<QzPlayerDeathDataV171>(text);
  if (!document || document->schema != playerDeathSchema || document->entries.size() != playerDeathCount)
    throw FormatError("Player death catalogue schema");
  for (QzPlayerDeathEntryV171& entry : document->entries) {
    const std::pair key(entry.race, entry.mounted);
    // The number of entries is fixed, so a pair of race and mount that came twice would leave
    // another one without its entry.
    if (!IsSound(entry) || entries.contains(key)) throw FormatError("Player death registration");
    CheckCues(entry);
    entries.emplace(key, std::move(entry));
  }
}

const QzPlayerDeathEntryV171* QzPlayerDeathCatalogueV171::Try(int race, const std::string& root,
                                                              bool mounted) const {
  const auto known = entries.find({race, mounted});
  // The root isn't part of the key but must match, so a model from another folder gets nothing.
  return known != entries.end() && known->second.root == root ? &known->second : nullptr;
}

const QzPlayerDeathEntryV171* QzPlayerDeathCatalogueV171::Playback(int race, const std::string& root,
                                                                   const std::string& clip) const {
  // On foot comes first and wins if both entries name the same clip.
  for (const bool mounted : {false, true})
    if (const auto* entry = Try(race, root, mounted); entry && entry->clip == clip) return entry;
  return nullptr;
}

bool QzPlayerDeathCatalogueV171::SoundPath(std::string_view path) {
  return IsHashed(path, playerDeathSounds, fileDigits, {".wav"});
}

std::vector<const QzPlayerDeathCueV171*> QzPlayerDeathCursorV171::Collect(const QzPlayerDeathEntryV171* next,
                                                                          int newRevision, double total,
                                                                          float duration) {
  std::vector<const QzPlayerDeathCueV171*> due;
  // The negated comparisons also catch values that are not numbers. Forgetting everything here
  // makes the next valid call start again from the first cue.
  if (!next || !(total >= 0) || !std::isfinite(total) || !(duration > 0)) {
    *this = {};
    return due;
  }
  // A new revision starts over even with the same entry, so the same death can be heard again when
  // it is played again.
  if (next != entry || newRevision != revision) {
    entry = next;
    revision = newRevision;
    index = 0;
  }
  // The index passes a cue whether or not it is handed out, so a late one is gone for good. With
  // cues at 0.1 and 0.5 s, a first call at 0.45 s drops the one at 0.1, which is 0.35 s late, and
  // leaves the other waiting.
  for (; index < entry->cues.size() && entry->cues[index].time <= total + early; ++index) {
    const QzPlayerDeathCueV171& cue = entry->cues[index];
    if (cue.time < duration && total - cue.time <= tooLate) due.push_back(&cue);
  }
  return due;
}
