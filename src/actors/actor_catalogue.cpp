#include "actors/actor_catalogue.h"

#include <algorithm>
#include <span>
#include <vector>

#include "actors/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

using Fields = std::vector<std::string_view>;

struct Layer {
  size_t longest;  // UTF-16 units
  SkipLines skip;
  size_t fields;
  const char *tooLong, *badRow, *badCount;
  bool replaces = false;
};

// A row's folder comes from `rootOf`, which gives an empty one for a row that is wrong.
template <class RootOf>
ActorPaths ReadLayer(const ActorPaths& current, std::string_view text, const Layer& layer, RootOf rootOf) {
  if (IsLonger(text, layer.longest)) throw FormatError(layer.tooLong);
  ActorPaths rows;
  for (std::string_view line : Lines(text, layer.skip)) {
    const Fields fields = Split(line, '\t');
    const auto id = fields.size() == layer.fields ? ParseDigits<int32_t>(fields[0]) : std::nullopt;
    const bool isNew = id && !rows.contains(*id) && (layer.replaces || !current.contains(*id));
    const std::string root(isNew ? rootOf(*id, fields) : std::string_view());
    if (root.empty()) throw FormatError(layer.badRow);
    rows.emplace(*id, root);
  }
  return rows;
}

int Merge(ActorPaths& current, ActorPaths rows, const Layer& layer, size_t count) {
  if (rows.size() != count) throw FormatError(layer.badCount);
  for (auto& [id, root] : rows) current[id] = std::move(root);
  return static_cast<int>(count);
}

std::string_view RootOf(const ActorPaths& paths, std::optional<int32_t> id) {
  const auto found = id ? paths.find(*id) : paths.end();
  return found != paths.end() ? std::string_view(found->second) : std::string_view();
}

std::string Numbered(std::string_view folder, int32_t id) {
  return std::string(folder) + std::to_string(id) + '/';
}

template <class Ids>
bool Contains(const Ids& ids, int32_t id) {
  return std::ranges::find(ids, id) != std::end(ids);
}

int AppendOriginalKelvors(ActorPaths& current, std::string_view text, size_t count) {
  constexpr Layer layer{16'384,
                        SkipLines::White,
                        2,
                        "Invalid original stone catalogue.",
                        "Unverified original stone path.",
                        "Incomplete original stone catalogue."};
  auto rows = ReadLayer(current, text, layer, [](int32_t id, const Fields& fields) {
    const bool sound =
        0 < id && id <= greatestActor && IsHashed(fields[1], kelvorFolderV093, rootDigits, {"/"});
    return sound ? fields[1] : "";
  });
  return Merge(current, std::move(rows), layer, count);
}

struct QzActorAlias267 {
  int id = 0, sourceId = 0;
  std::string root;
};
struct QzActorAliasCatalogue267 {
  int schema = 0;
  std::optional<std::vector<QzActorAlias267>> entries;
};

bool IsFarmActor(int32_t id) {
  return std::ranges::any_of(farmActors267, [id](const IdRange& range) { return range.Contains(id); });
}

}  // namespace

int QzActorCatalogue::AppendV054(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{65'536,
                        SkipLines::Trimmed,
                        2,
                        "Hibás NPC-katalógus.",
                        "Ismétlődő vagy hibás NPC-azonosító.",
                        "Üres NPC-katalógus."};
  auto rows = ReadLayer(current, text, layer, [](int32_t id, const Fields& fields) -> std::string_view {
    constexpr std::string_view folder = npcFolderV054;
    const std::string_view root = fields[1];
    if (id <= 0) return {};
    if (!root.starts_with(folder) || root.size() != folder.size() + rootDigits + 1 || !root.ends_with('/'))
      throw FormatError("Hibás eredeti NPC-útvonal.");
    if (!IsLowerHex(root.substr(folder.size(), rootDigits))) throw FormatError("Hibás eredeti NPC-kulcs.");
    return root;
  });
  if (rows.size() > mostNpcsV054) throw FormatError("Túl nagy NPC-katalógus.");
  const size_t count = std::max<size_t>(1, rows.size());
  return Merge(current, std::move(rows), layer, count);
}

int QzActorCatalogue::AppendV055(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{4'096,
                        SkipLines::Trimmed,
                        2,
                        "Hibás NPC-aliaskatalógus.",
                        "Nem igazolt eredeti NPC-alias.",
                        "Hiányos eredeti NPC-aliaskatalógus."};
  auto rows = ReadLayer(current, text, layer, [&](int32_t id, const Fields& fields) -> std::string_view {
    const auto source = ParseDigits<int32_t>(fields[1]);
    const bool known = std::ranges::any_of(
        npcAliasesV055, [&](const ActorAlias& pair) { return pair.alias == id && pair.source == source; });
    return known ? RootOf(current, source) : "";
  });
  return Merge(current, std::move(rows), layer, std::size(npcAliasesV055));
}

int QzActorCatalogue::ReplaceV058(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{.longest = 4'096,
                        .skip = SkipLines::Trimmed,
                        .fields = 2,
                        .tooLong = "Hibás kezdőhátas-katalógus.",
                        .badRow = "Nem igazolt kezdőhátas-hozzárendelés.",
                        .badCount = "Hiányos kezdőhátas-katalógus.",
                        .replaces = true};
  auto rows = ReadLayer(current, text, layer, [](int32_t id, const Fields& fields) {
    return Contains(mountsV058, id) && fields[1] == Numbered(mountFolderV058, id) ? fields[1] : "";
  });
  return Merge(current, std::move(rows), layer, std::size(mountsV058));
}

int QzActorCatalogue::AppendV061(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{4'096,
                        SkipLines::Trimmed,
                        2,
                        "Hibás sárkánykatalógus.",
                        "Nem igazolt eredeti sárkánymodell.",
                        "Hiányos eredeti sárkánykatalógus."};
  auto rows = ReadLayer(current, text, layer, [](int32_t id, const Fields& fields) {
    const bool sound = fields[0] == std::to_string(id) && Contains(dragonsV061, id) &&
                       fields[1] == Numbered(dragonFolderV061, id);
    return sound ? fields[1] : "";
  });
  return Merge(current, std::move(rows), layer, std::size(dragonsV061));
}

int QzActorCatalogue::AppendAliasesV085(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{65'536,
                        SkipLines::Trimmed,
                        3,
                        "Hibás eredeti modellalias.",
                        "Nem igazolt eredeti modellalias.",
                        "Hiányos eredeti modellalias-lista."};
  auto rows = ReadLayer(current, text, layer, [&](int32_t id, const Fields& fields) {
    const auto source = ParseDigits<int32_t>(fields[1]);
    const std::string_view root = fields[2];
    const bool sound = id > 0 && source > 0 && RootOf(current, source) == root &&
                       IsInFolder(root, "actors/") && root.find(':') == root.npos;
    return sound ? root : "";
  });
  return Merge(current, std::move(rows), layer, aliasesV085);
}

int QzActorCatalogue::AppendOriginalsV086(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{131'072,
                        SkipLines::Trimmed,
                        2,
                        "Original creature catalogue size",
                        "Original creature catalogue row",
                        "Incomplete original creature catalogue"};
  auto rows = ReadLayer(current, text, layer, [](int32_t id, const Fields& fields) -> std::string_view {
    constexpr std::string_view folder = originalsFolderV086;
    const std::string_view root = fields[1];
    if (id <= 0 || id > greatestActor || !root.starts_with(folder) ||
        root.size() != folder.size() + rootDigits + 1 || !root.ends_with('/'))
      return {};
    if (!IsLowerHex(root.substr(folder.size(), rootDigits))) throw FormatError("Original creature key");
    return root;
  });
  return Merge(current, std::move(rows), layer, originalsV086);
}

int QzActorCatalogue::AppendOriginalsV088(ActorPaths& current, std::string_view text) {
  constexpr Layer layer{4'096,
                        SkipLines::Empty,
                        2,
                        "Extra original creature catalogue size",
                        "Extra original creature row",
                        "Incomplete extra original creature catalogue"};
  auto rows = ReadLayer(current, text, layer, [](int32_t id, const Fields& fields) {
    const bool sound = std::ranges::any_of(originalsV088, [&](const KnownActor& known) {
      return known.id == id && fields[1] == known.Root(originalsFolderV088);
    });
    return sound ? fields[1] : "";
  });
  return Merge(current, std::move(rows), layer, std::size(originalsV088));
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
  if (!document || document->schema != farmSchema || !document->entries ||
      document->entries->size() > mostFarmActors267)
    throw FormatError("Farm actor aliases");
  ActorPaths rows;
  for (const QzActorAlias267& entry : *document->entries) {
    const bool sound = IsFarmActor(entry.id) && entry.id != entry.sourceId && !current.contains(entry.id) &&
                       !entry.root.empty() && RootOf(current, entry.sourceId) == entry.root;
    if (!sound || !rows.emplace(entry.id, entry.root).second)
      throw FormatError("Unverified farm actor model");
  }
  current.merge(rows);
  for (const QzActorAlias267& entry : *document->entries) tables.actorAliases267[entry.id] = entry.sourceId;
}
