/*
 * Plays effects that events in the game state call for, on the actor that each event names. Point
 * effects are looked up in the game's catalogues, grade effects in a catalogue of their own that
 * ParseGradeEffects checks. Both end in Play, which turns the age into seconds and passes on a
 * complete effect.
 */
#include "combat/gain_effects.h"

#include "actors/actors.h"
#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/fixed_effects.h"
#include "assets/native_assets.h"
#include "combat/complete_effect.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "game/game.h"

QzGradeEffectCatalogue267 ParseGradeEffects(const std::string& text) {
  auto catalogue = ReadRecord<QzGradeEffectCatalogue267>(text);
  if (!catalogue || catalogue->schema != gradeSchema || catalogue->entries.size() != gradeTiers)
    throw FormatError("Missing verified grade visuals");
  // Ids must run 1, 2, 3 in the order of the entries, because a tier is later used as an index.
  // Grade entries may hold particles only, and only from the grade folder.
  for (int tier = 1; const QzItemFxEntry& entry : catalogue->entries)
    if (entry.id != tier++ || entry.kind != "grade" || !entry.meshes.empty() ||
        !IsInFolder(entry.particles, gradeFolder))
      throw FormatError("Invalid grade visual");
  return std::move(*catalogue);
}

GainEffects::GainEffects(QzMorvGame& game)
    : game(game), gradeCatalog267("QZ67_GRADE_EFFECT_PENDING", [&game] {
        return ParseGradeEffects(game.assets->Text(std::string(gradeCatalogue)));
      }) {}

// The effect is taken by value, so setting follow leaves the caller's data alone. An actor that
// isn't found shows nothing.
void GainEffects::Play(int64_t actor, int ageMs, QzSkillFxEvent effect) {
  effect.follow = true;
  if (const Actor* view = game.actors->Find(actor))
    PlayCompleteOriginalEffect(game, *view, effect, static_cast<float>(ageMs) / 1000);
}

void GainEffects::ObservePointEffects() {
  points.Each(game.state->pointEffectEvents, [&](const QzPointEffectEvent& event) {
    const auto& known = game.catalogues->pointEffects;
    // A point without an entry in the catalogue is passed over in silence.
    if (const auto spec = known.find(event.point); spec != known.end())
      Play(event.actor, event.ageMs,
           {.file = spec->second.file, .meshes = spec->second.meshes, .sounds = spec->second.sounds});
  });
}

void GainEffects::ObserveGradeEffects267() {
  grades.Each(game.state->gradeEffectEvents267, [&](const QzGradeEffect267& event) {
    // Guards the index below: tier 3 reads entry 2, and tier 0 would wrap round to a huge index.
    if (event.tier < 1 || event.tier > static_cast<int>(gradeTiers)) return;
    // Without a catalogue the event shows nothing.
    if (const auto* catalogue = gradeCatalog267.Get(game.GetEngine().clock.Now()))
      Play(event.actor, event.ageMs,
           {.file = catalogue->entries[static_cast<size_t>(event.tier) - 1].particles});
  });
}
