/*
 * Picks the words and colour for the name over an actor. A tab-separated resource is read once, at
 * the first name asked for, into a table for each language and a list of aliases by race. Resolve
 * then weighs the server's name against the table and the catalogue's fallback. The views handed
 * out point into these tables, the actor or the catalogue, so they mustn't outlive them.
 */
#include "hud/actor_names.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "engine/device/resources.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int hungarian = 1, english = 2;
constexpr size_t longestOnWire = 24;  // UTF-16 units

std::string_view Find(const std::unordered_map<int, std::string>& names, int race) {
  const auto known = names.find(race);
  return known == names.end() ? std::string_view() : known->second;
}

}  // namespace

// A row counts if it has exactly three fields, a positive race and a name. A later row for the
// same language and race replaces the name, while its aliases add up.
QzPcMobNamesV149::QzPcMobNamesV149(std::string_view text) {
  for (std::string_view line : Lines(text)) {
    const std::vector<std::string_view> fields = Split(line, '\t');
    if (fields.size() != 3 || fields[2].empty()) continue;
    const auto language = ParseInteger<int32_t>(fields[0]), race = ParseInteger<int32_t>(fields[1]);
    if (!language || !race || *race <= 0) continue;
    const std::string_view name = fields[2];
    if (*language == hungarian) hu[*race] = name;
    if (*language == english) en[*race] = name;
    aliases[*race].emplace_back(name);
    // The server may send the first 24 UTF-16 units of a longer name, so this cut form has to be
    // recognised as well.
    if (IsLonger(name, longestOnWire)) aliases[*race].emplace_back(Utf16Cut(name, longestOnWire));
  }
}

std::string_view QzPcMobNamesV149::Resolve(int type, int race, std::string_view wire,
                                           std::string_view fallback, bool inEnglish) const {
  if (type == ActorType::player) return wire;
  const std::string_view listed = Find(inEnglish ? en : hu, race);
  const std::string_view candidate = listed.empty() ? fallback : listed;
  if (candidate.empty()) return wire;
  // A name that is missing or equals the fallback says nothing special, so the listed one takes
  // its place. Another name is replaced if it is an alias of this race in either language;
  // otherwise the server's own wording stays.
  if (wire.empty() || wire == fallback) return candidate;
  const auto known = aliases.find(race);
  const bool means = known != aliases.end() && std::ranges::find(known->second, wire) != known->second.end();
  return means ? candidate : wire;
}

Color QzPcMobNamesV149::NameColor(int type, bool selected) {
  const auto color = [](uint8_t r, uint8_t g, uint8_t b) { return ToColor({r, g, b, 255}); };
  switch (type) {
    case ActorType::npc:
      return selected ? color(255, 20, 26) : color(122, 231, 93);
    case ActorType::stone:
      return color(255, 0, 213);
    case ActorType::player:
      return color(255, 215, 76);
    default:
      return color(235, 22, 9);
  }
}

// A player of level 12 gets "Lv 12" before the name; level 0 or less leaves the name alone.
std::string QzPcMobNamesV149::Label(std::string_view name, bool player, int level) {
  return player && level > 0 ? "Lv " + std::to_string(level) + "  " + std::string(name) : std::string(name);
}

bool Qz67DecorNamePolicy::Hide(const QzActorSnapshot& actor) {
  return actor.type != ActorType::player && (actor.race == 31330 || actor.race == 31331);
}

std::string_view ActorNames::ActorName(const QzActorSnapshot& actor) {
  if (!pcMobNamesV149) pcMobNamesV149.emplace(LoadResourceText(game.GetEngine(), "QzPcMobNames149"));
  const std::string_view fallback = Find(game.catalogues->mobNames, actor.race);
  std::string_view name = pcMobNamesV149->Resolve(actor.type, actor.race, actor.name, fallback, InEnglish());
  if (name.empty()) name = "Ismeretlen lakó";
  return actor.type == ActorType::player ? name : ServerText(name);
}
