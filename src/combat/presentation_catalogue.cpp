/*
 * Reads the catalogue of combat effects from its text and checks it as a whole before anyone gets
 * it. Stones, experience and stone attacks name their effects by source, and each such name has to
 * lead to one of the definitions. A catalogue that was returned therefore has no dangling names,
 * and users look up effects with Find and smoke with SmokeOf.
 */
#include "combat/presentation_catalogue.h"

#include <algorithm>

#include "assets/content_path.h"
#include "assets/fixed_effects.h"
#include "engine/base/find.h"
#include "engine/base/require.h"
#include "engine/json/record.h"

namespace {

constexpr size_t mostDefinitions = 128, mostStones = 512, mostLoops = 32;

void Check(const QzCombatCatalog222& catalogue) {
  const auto isKnown = [&](const std::string& source) { return catalogue.Find(source) != nullptr; };
  // The schema, the sizes and some timings and ranges must equal the constants that the program is
  // built with; a catalogue that differs in one of them is refused whole.
  Require(catalogue.schema == presentationSchema && catalogue.definitions.size() <= mostDefinitions &&
              catalogue.stones.size() <= mostStones && catalogue.exp.homingStart == expHomingStart &&
              catalogue.exp.bombRange == expBombRange && catalogue.stoneAttack.time == stoneAttackTime &&
              catalogue.stoneDeath.size() == stoneDeathCues,
          "PC combat presentation catalogue");
  for (const QzPresentationFx222& effect : catalogue.definitions) {
    Require(IsInFolder(effect.file, presentationFolder) && effect.loops.size() <= mostLoops &&
                effect.meshes.empty(),
            "PC combat effect binding");
    // Find gives one entry for a source. If two share it, the other one gets back an address that
    // isn't its own, which is how duplicates show.
    Require(!effect.source.empty() && catalogue.Find(effect.source) == &effect, "Duplicate PC effect");
  }
  for (const QzStoneFx222& stone : catalogue.stones) {
    // The same test by address allows one smoke for each race.
    Require(stone.race > 0 && stone.files.size() == smokePhases && catalogue.SmokeOf(stone.race) == &stone,
            "PC stone smoke binding");
    Require(std::ranges::all_of(stone.files, isKnown), "PC stone smoke missing");
  }
  Require(std::ranges::all_of(catalogue.stoneDeath, isKnown, &QzStoneAttackFx222::file),
          "Missing stone death effect");
  Require(isKnown(catalogue.exp.file) && isKnown(catalogue.exp.bomb) && isKnown(catalogue.stoneAttack.file),
          "Missing combat effect");
}

}  // namespace

const QzPresentationFx222* QzCombatCatalog222::Find(std::string_view source) const {
  return FindIn(definitions, source, &QzPresentationFx222::source);
}

const QzStoneFx222* QzCombatCatalog222::SmokeOf(int race) const {
  return FindIn(stones, race, &QzStoneFx222::race);
}

// Text that can't be read as a record and a record that breaks a rule both end in an exception, so
// there is no half-valid result.
QzCombatCatalog222 ParseCombatPresentation(const std::string& text) {
  auto catalogue = ReadRecord<QzCombatCatalog222>(text);
  Require(catalogue.has_value(), "PC combat presentation catalogue");
  Check(*catalogue);
  return std::move(*catalogue);
}
