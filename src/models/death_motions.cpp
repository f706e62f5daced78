/*
 * Reads a catalogue of death clips by race and tells which of them to try, the drawn one first.
 * The constructor checks each entry before it is stored and throws at the first bad one, so
 * Candidates can count on at least one variant for a race that it finds.
 */
#include "models/death_motions.h"

#include <algorithm>

#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/pattern.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t longestText = 2'000'000, mostEntries = 4'096, mostVariants = 32;

bool IsRoot(const std::string& root) {
  static const Pattern folder("actors/[a-zA-Z0-9_/-]+/");
  // The pattern takes slashes anywhere in the middle, so doubled ones need a test of their own.
  return folder.Matches(root) && root.find("//") == root.npos;
}

bool IsSound(const QzDeathVariantV169& variant) {
  return variant.weight >= 0 && variant.weight <= 100 &&
         IsHashed(variant.clip, deathMotionFolder, fileDigits, {".gr2"});
}

}  // namespace

QzDeathMotionV169::QzDeathMotionV169(const std::string& text) {
  if (text.empty() || IsLonger(text, longestText)) throw FormatError("Death motion catalogue size");
  auto document = ReadRecord<QzDeathDocumentV169>(text);
  if (!document || document->schema != deathMotionSchema || document->entries.size() > mostEntries)
    throw FormatError("Death motion schema");
  for (QzDeathEntryV169& entry : document->entries) {
    const int id = entry.id;
    if (id < 1 || id > greatestActor || !IsRoot(entry.root) || entry.variants.empty() ||
        entry.variants.size() > mostVariants || entries.contains(id))
      throw FormatError("Death motion registration");
    if (!std::ranges::all_of(entry.variants, IsSound)) throw FormatError("Death motion source");
    entries.emplace(id, std::move(entry));
  }
}

std::vector<std::string> QzDeathMotionV169::Candidates(int race, const std::string& root, int roll) const {
  if (roll < 0 || roll > 99) throw ArgumentError("roll");
  const auto known = entries.find(race);
  // An entry counts only for the folder it names; the same race with another model gets that
  // folder's usual clip.
  if (known == entries.end() || known->second.root != root) return {UsualDeathIn(root)};
  const auto& variants = known->second.variants;
  // Takes weights off the roll until it falls below 0. With weights 50, 30 and 20 a roll of 60
  // leaves 10, then -20, so the second is drawn; a weight of 0 is never drawn here.
  auto drawn = std::ranges::find_if(variants, [&](const auto& each) { return (roll -= each.weight) < 0; });
  // The weights needn't add up to 100: with 30 and 30 a roll of 80 still leaves 20, and the first
  // one steps in.
  if (drawn == variants.end()) drawn = variants.begin();
  std::vector<std::string> clips{drawn->clip};
  for (const QzDeathVariantV169& other : variants)
    if (std::ranges::find(clips, other.clip) == clips.end()) clips.push_back(other.clip);
  return clips;
}

std::string UsualDeathIn(const std::string& root) { return root + "dead.gr2"; }
