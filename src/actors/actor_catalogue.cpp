/*
 * Reads tables that give actor numbers their model folders, and lays them one over another in a
 * single map. Each reader of a text table describes it by a Layer and hands Append a function that
 * judges a row; the last reader takes a JSON record and fills the alias table too. A table is
 * taken whole or not at all: a wrong row throws FormatError before the map is changed. Aliases are
 * looked up in the map as it stands, so the layers with their sources have to be loaded first.
 */
#include "actors/actor_catalogue.h"

#include <algorithm>
#include <span>
#include <vector>

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

using Fields = std::vector<std::string_view>;

constexpr size_t anyCount = 0;  // but not none

// What a layer's table has to be like, and what is said when it isn't.
struct Layer {
  // The messages for a text that is too long, for a row that is refused and for a wrong number of
  // rows.
  const char *tooLong, *badRow, *badCount;
  size_t longest;  // UTF-16 units
  // Exactly so many rows, or `anyCount` for one or more.
  size_t count;
  SkipLines skip = SkipLines::Trimmed;
  size_t fields = 2;
  // Whether a row may take a number that the map has already. Twice in the same table is refused
  // in either case.
  bool replaces = false;
};

// Adds a layer once all of it has been checked. A row's folder comes from `rootOf`, which gives an empty one
// for a row that is wrong.
template <class RootOf>
int Append(ActorPaths& current, std::string_view text, const Layer& layer, RootOf rootOf) {
  if (IsLonger(text, layer.longest)) throw FormatError(layer.tooLong);
  ActorPaths rows;
  for (std::string_view line : Lines(text, layer.skip)) {
    const Fields fields = Split(line, '\t');
    // A row with the wrong number of fields gets no id, and `rootOf` isn't asked about it. That is
    // why those functions may index their fields without looking at the count.
    const auto id = fields.size() == layer.fields ? ParseDigits<int32_t>(fields[0]) : std::nullopt;
    const bool isNew = id && !rows.contains(*id) && (layer.replaces || !current.contains(*id));
    const std::string root(isNew ? rootOf(*id, fields) : std::string_view());
    if (root.empty()) throw FormatError(layer.badRow);
    rows.emplace(*id, root);
  }
  // Together with the ban on repeated numbers, an exact count means that a table whose rows must
  // come from a fixed list has to cover that whole list.
  if (layer.count == anyCount ? rows.empty() : rows.size() != layer.count) throw FormatError(layer.badCount);
  // The first change to the map, after the last check. Assignment rather than insertion lets a
  // replacing layer overwrite.
  for (const auto& [id, root] : rows) current[id] = root;
  return static_cast<int>(rows.size());
}

// Empty for a missing number as well as for an unknown one, which Append then refuses. The view
// points into the map, so it holds only while that entry stays unchanged.
std::string_view RootOf(const ActorPaths& paths, std::optional<int32_t> id) {
  const auto found = id ? paths.find(*id) : paths.end();
  return found != paths.end() ? std::string_view(found->second) : std::string_view();
}

// Actors with these numbers, each in the folder of its number.
auto Numbered(std::string_view folder, std::span<const int32_t> ids) {
  // The folder and the list are captured as views, so what they point to must outlive the returned
  // function. Comparing the text with the number written anew refuses other spellings: "007" isn't
  // "7".
  return [=](int32_t id, const Fields& fields) -> std::string_view {
    const std::string number = std::to_string(id);
    const bool sound = std::ranges::find(ids, id) != ids.end() && fields[0] == number &&
                       fields[1] == std::string(folder) + number + '/';
    return sound ? fields[1] : "";
  };
}

bool IsIn(std::string_view root, std::string_view folder) {  // whatever its name is
  return root.starts_with(folder) && root.size() == folder.size() + rootDigits + 1 && root.ends_with('/');
}

// For two tables that differ only in how many rows they must have.
int AppendOriginalKelvors(ActorPaths& current, std::string_view text, size_t count) {
  const Layer layer{.tooLong = "Invalid original stone catalogue.",
                    .badRow = "Unverified original stone path.",
                    .badCount = "Incomplete original stone catalogue.",
                    .longest = 16'384,
                    .count = count,
                    .skip = SkipLines::White};
  return Append(current, text, layer, [](int32_t id, const Fields& fields) {
    const bool sound =
        0 < id && id <= greatestActor && IsHashed(fields[1], kelvorFolderV093, rootDigits, {"/"});
    return sound ? fields[1] : "";
  });
}

}  // namespace

int QzActorCatalogue::AppendV054(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{.tooLong = "Hibás NPC-katalógus.",
                        .badRow = "Ismétlődő vagy hibás NPC-azonosító.",
                        .badCount = "Üres NPC-katalógus.",
                        .longest = 65'536,
                        .count = anyCount};
  size_t count = 0;
  return Append(current, text, layer, [&](int32_t id, const Fields& fields) -> std::string_view {
    // An empty answer gives the layer's general message for a bad row; the throws below say more
    // precisely what is wrong. Both come before the map is touched.
    if (id <= 0) return {};
    const std::string_view root = fields[1];
    if (!IsIn(root, npcFolderV054)) throw FormatError("Hibás eredeti NPC-útvonal.");
    // IsIn has checked the length, so the digits between the folder and the closing slash are
    // surely there to be cut out.
    if (!IsLowerHex(root.substr(npcFolderV054.size(), rootDigits)))
      throw FormatError("Hibás eredeti NPC-kulcs.");
    // Counts the rows that passed so far: exactly `mostNpcsV054` are allowed, and the next one
    // throws.
    if (++count > mostNpcsV054) throw FormatError("Túl nagy NPC-katalógus.");
    return root;
  });
}

int QzActorCatalogue::AppendV055(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{.tooLong = "Hibás NPC-aliaskatalógus.",
                        .badRow = "Nem igazolt eredeti NPC-alias.",
                        .badCount = "Hiányos eredeti NPC-aliaskatalógus.",
                        .longest = 4'096,
                        .count = std::size(npcAliasesV055)};
  return Append(current, text, layer, [&](int32_t id, const Fields& fields) -> std::string_view {
    // The second field is the number of another actor, not a folder. The pair must be a known one,
    // and the folder is then taken from the map; a source that isn't loaded yet makes the row a
    // bad one.
    const auto source = ParseDigits<int32_t>(fields[1]);
    const bool known = std::ranges::any_of(
        npcAliasesV055, [&](const ActorAlias& pair) { return pair.alias == id && pair.source == source; });
    return known ? RootOf(current, source) : "";
  });
}

int QzActorCatalogue::ReplaceV058(ActorPaths& current, std::string_view text) {
  // The only layer that may overwrite. A number that the map lacks is simply added.
  constexpr Layer layer{.tooLong = "Hibás kezdőhátas-katalógus.",
                        .badRow = "Nem igazolt kezdőhátas-hozzárendelés.",
                        .badCount = "Hiányos kezdőhátas-katalógus.",
                        .longest = 4'096,
                        .count = std::size(mountsV058),
                        .replaces = true};
  return Append(current, text, layer, Numbered(mountFolderV058, mountsV058));
}

int QzActorCatalogue::AppendV061(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{.tooLong = "Hibás sárkánykatalógus.",
                        .badRow = "Nem igazolt eredeti sárkánymodell.",
                        .badCount = "Hiányos eredeti sárkánykatalógus.",
                        .longest = 4'096,
                        .count = std::size(dragonsV061)};
  return Append(current, text, layer, Numbered(dragonFolderV061, dragonsV061));
}

int QzActorCatalogue::AppendAliasesV085(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{.tooLong = "Hibás eredeti modellalias.",
                        .badRow = "Nem igazolt eredeti modellalias.",
                        .badCount = "Hiányos eredeti modellalias-lista.",
                        .longest = 65'536,
                        .count = aliasesV085,
                        .fields = 3};
  return Append(current, text, layer, [&](int32_t id, const Fields& fields) {
    const auto source = ParseDigits<int32_t>(fields[1]);
    const std::string_view root = fields[2];
    // The row names the source and its folder, and both must agree with the map. An unknown source
    // would match an empty folder, but that isn't in "actors/" and is refused.
    const bool sound = id > 0 && source > 0 && RootOf(current, source) == root &&
                       IsInFolder(root, "actors/") && root.find(':') == root.npos;
    return sound ? root : "";
  });
}

int QzActorCatalogue::AppendOriginalsV086(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{.tooLong = "Original creature catalogue size",
                        .badRow = "Original creature catalogue row",
                        .badCount = "Incomplete original creature catalogue",
                        .longest = 131'072,
                        .count = originalsV086};
  return Append(current, text, layer, [](int32_t id, const Fields& fields) -> std::string_view {
    // A number out of range or a folder of the wrong form is a bad row; only a key that isn't
    // lower-case hex gets its own message.
    if (id <= 0 || id > greatestActor || !IsIn(fields[1], originalsFolderV086)) return {};
    if (!IsLowerHex(fields[1].substr(originalsFolderV086.size(), rootDigits)))
      throw FormatError("Original creature key");
    return fields[1];
  });
}

int QzActorCatalogue::AppendOriginalsV088(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{.tooLong = "Extra original creature catalogue size",
                        .badRow = "Extra original creature row",
                        .badCount = "Incomplete extra original creature catalogue",
                        .longest = 4'096,
                        .count = std::size(originalsV088),
                        .skip = SkipLines::Empty};
  return Append(current, text, layer, [](int32_t id, const Fields& fields) {
    // The list gives both the number and the folder, so the path has to be exactly the one that
    // belongs to this number.
    const auto* known = FindIn(originalsV088, id, &KnownActor::id);
    const bool sound = known && fields[1] == known->Root(originalsFolderV088);
    return sound ? fields[1] : "";
  });
}

int QzActorCatalogue::AppendOriginalKelvorsV093(ActorPaths& current, std::string_view text) {
  return AppendOriginalKelvors(current, text, kelvorsV093);
}

int QzActorCatalogue::AppendOriginalKelvorsV093Extra(ActorPaths& current, std::string_view text) {
  return AppendOriginalKelvors(current, text, extraKelvorsV093);
}

void QzActorCatalogue::LoadActorAliases267(ActorPaths& current, ActorTables& tables,
                                           const std::string& text) {
  const auto document = ReadRecord<QzActorAliasCatalogue267>(text);
  if (!document || document->schema != farmSchema || document->entries.size() > mostFarmActors267)
    throw FormatError("Farm actor aliases");
  // Gathered apart from the map, so that a wrong entry near the end leaves neither the map nor the
  // tables half filled.
  ActorPaths rows;
  for (const QzActorAlias267& entry : document->entries) {
    // The root mustn't be empty, since RootOf answers an unknown source with an empty one and the
    // two would match.
    const bool sound = IsInAny(farmActors267, entry.id) && entry.id != entry.sourceId &&
                       !current.contains(entry.id) && !entry.root.empty() &&
                       RootOf(current, entry.sourceId) == entry.root;
    // An entry goes in only when it is sound; a number that comes twice in the document fails at
    // the emplace.
    if (!sound || !rows.emplace(entry.id, entry.root).second)
      throw FormatError("Unverified farm actor model");
  }
  // Moves the entries over without replacing any; each number was checked to be new, so none stays
  // behind.
  current.merge(rows);
  for (const QzActorAlias267& entry : document->entries) tables.actorAliases267[entry.id] = entry.sourceId;
}
