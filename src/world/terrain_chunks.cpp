/*
 * Loads, builds and drops the chunks of ground around the player, and answers questions about the
 * ground at a place. A chunk takes two stages: Plan reads its files and returns a function that
 * works out texture weights, heights and collider, and Build makes the node from that draft.
 * LoadChunk runs both at once, while Around spreads them over frames and keeps the pending draft
 * in `started`. Both run their steps through Try, which notes failures in `retries` until a Build
 * succeeds. GroundHeight and Attribute need just the tile cache, but Covers needs a chunk that is
 * built.
 */
#include "world/terrain_chunks.h"

#include <algorithm>
#include <set>

#include "assets/native_assets.h"
#include "assets/original_world.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "world/height_rules.h"
#include "world/water_tile.h"

namespace {

constexpr int side = 256, borderedSide = side + 2;  // layer numbers of a chunk
constexpr float leastSum = 0.001f;
constexpr int textureCells = 16;  // that a texture covers once, when its divisor is 1

// 1 where the layer is, or runs over into a higher one beside it.
std::vector<uint8_t> MaskOf(std::string_view tiles, uint8_t layer) {
  // Where layers 3 and 5 meet, the mask of 3 also marks the nearest 5s, but the mask of 5 leaves
  // the 3s alone, so a border is softened on one side. The casts matter because a plain char may
  // be signed and would turn 200 into -56.
  std::vector<uint8_t> mask(borderedSide * borderedSide);
  for (int row = 0; row < borderedSide; ++row)
    for (int column = 0; column < borderedSide; ++column) {
      if (static_cast<uint8_t>(tiles[row * borderedSide + column]) != layer) continue;
      for (int y = std::max(row - 1, 0); y <= std::min(row + 1, borderedSide - 1); ++y)
        for (int x = std::max(column - 1, 0); x <= std::min(column + 1, borderedSide - 1); ++x)
          if (static_cast<uint8_t>(tiles[y * borderedSide + x]) >= layer) mask[y * borderedSide + x] = 1;
    }
  return mask;
}

// Half from the texel itself, half from its eight neighbours.
float WeightAt(const std::vector<uint8_t>& mask, int row, int column) {
  const uint8_t* at = &mask[(row + 1) * borderedSide + column + 1];
  // Starts at minus the centre, because the loop adds the centre too. A marked texel with three
  // marked neighbours gives (255 + 95) >> 1 = 175, a weight of about 0.69.
  int ring = -at[0];
  for (int y : {-borderedSide, 0, borderedSide}) ring += at[y - 1] + at[y] + at[y + 1];
  return static_cast<float>((at[0] * 255 + (ring * 255 >> 3)) >> 1) / 255;
}

// The first and the last texel that a texel at the edge mixes: also one of the neighbouring chunk.
std::pair<int, int> MixedAt(int texel) {
  // Texel 255 mixes 255 and 256, and texel 0 mixes -1 and 0. Since -1 and 256 are the border, the
  // last texel of one chunk and the first of the next mix the same pair.
  return {texel == side - 1 ? texel : texel - 1, texel == 0 ? texel : texel + 1};
}

// A chunk knows only one texel of each neighbour. At their common edge both mix the same ones, or one would
// see a seam.
void MixEdge(TerrainBlend& blend, std::string_view tiles, std::span<const int> layers, int row, int column) {
  std::vector<float> found(layers.size());
  float sum = 0;
  const auto [top, bottom] = MixedAt(row);
  const auto [left, right] = MixedAt(column);
  for (int y = top; y <= bottom; ++y)
    for (int x = left; x <= right; ++x) {
      const auto layer =
          std::ranges::find(layers, static_cast<uint8_t>(tiles[(y + 1) * borderedSide + x + 1])) -
          layers.begin();
      if (layer == std::ssize(layers)) continue;
      ++found[layer];
      ++sum;
    }
  // Shares of the texels counted: four of one layer and two of another give 2/3 and 1/3. Where
  // none has a listed layer, the weights stay as BlendLayers left them.
  for (size_t i = 0; i < layers.size() && sum > 0; ++i)
    blend.weights[(row * side + column) * layers.size() + i] = found[i] / sum;
}

}  // namespace

// The weights lie texel by texel, one for each layer in the order of `layers`. They are scaled to
// a sum of 1; a texel without a layer goes wholly to the first one, or keeps zeros when
// `maskUnassigned` is set, which the surface later turns into its coverage picture. The edges come
// last because MixEdge replaces what was worked out for them.
TerrainBlend BlendLayers(std::string_view tiles, std::span<const int> layers, bool maskUnassigned) {
  TerrainBlend blend{{}, side, std::vector<float>(size_t{side} * side * layers.size())};
  for (size_t i = 0; i < layers.size(); ++i) {
    const std::vector<uint8_t> mask = MaskOf(tiles, static_cast<uint8_t>(layers[i]));
    for (int texel = 0; texel < side * side; ++texel)
      blend.weights[texel * layers.size() + i] = WeightAt(mask, texel / side, texel % side);
  }
  for (size_t first = 0; first < blend.weights.size(); first += layers.size()) {
    const std::span<float> weights(&blend.weights[first], layers.size());
    float sum = 0;
    for (float weight : weights) sum += weight;
    if (sum >= leastSum)
      for (float& weight : weights) weight /= sum;
    else if (!maskUnassigned)
      weights[0] = 1;
  }
  for (int along = 0; along < side; ++along)
    for (int edge : {0, side - 1}) {
      MixEdge(blend, tiles, layers, along, edge);
      MixEdge(blend, tiles, layers, edge, along);
    }
  return blend;
}

TerrainChunks::TerrainChunks(QzMorvNativeAssets& assets, Node& node, const QzMapMetadata& metadata,
                             std::function<void()> changed)
    : assets(assets),
      node(node),
      clock(node.GetScene().GetEngine().clock),
      metadata(metadata),
      changed(std::move(changed)),
      length(static_cast<float>(metadata.place.ChunkSize() / 100)),
      tiles(metadata.place.Columns, metadata.place.Rows, metadata.present,
            [this](int column, int row, const char* file) {
              return this->assets.Read(Folder({column, row}) + file);
            }) {}

// The cast cuts toward zero, so half a chunk left of the map still gives column 0, and one and a
// half give -1. Contains tells exactly what is outside.
TerrainChunks::Place TerrainChunks::ChunkAt(double x, double y) const {
  return {static_cast<int>(x / length), static_cast<int>(y / length)};
}

bool TerrainChunks::Contains(double x, double y) const {
  return x >= 0 && y >= 0 && x < double{length} * metadata.place.Columns &&
         y < double{length} * metadata.place.Rows;
}

// The range is tested before the index is used: with 10 columns, column -1 of row 1 would have
// index 9, that of the last chunk in row 0.
bool TerrainChunks::Exists(Place chunk) const {
  return chunk.column >= 0 && chunk.row >= 0 && chunk.column < metadata.place.Columns &&
         chunk.row < metadata.place.Rows && metadata.present[IndexOf(chunk)];
}

std::string TerrainChunks::Folder(Place chunk) const { return metadata.ChunkFolder(chunk.column, chunk.row); }

// Does not ask `retries`, so a chunk that failed a moment ago is tried again here. A draft of it
// that is still in `started` is dropped by Around once this one is loaded.
std::string TerrainChunks::LoadChunk(Place chunk) {
  if (!Exists(chunk) || IsLoaded(chunk)) return {};
  return Try(chunk, [&] { Build(chunk, *Plan(chunk)()); });
}

Vec3 TerrainChunks::Size() const { return {length, metadata.heightScale * UINT16_MAX / 100, length}; }

std::function<std::unique_ptr<TerrainChunks::Draft>()> TerrainChunks::Plan(Place chunk) {
  const QzTerrainTileCache::Tile* tile = Tile(chunk);
  std::string numbers = assets.Read(Folder(chunk) + "tile.raw");
  if (!tile || numbers.size() != borderedSide * borderedSide) throw InvalidDataError("A pályarész hiányos.");
  // A set, so the layers come out in rising order and once each; the first is the one that fills
  // texels without a layer. Numbers the map does not describe are left out and get no weight.
  std::set<int> layers;
  for (char number : numbers)
    if (metadata.layers.contains(static_cast<uint8_t>(number))) layers.insert(static_cast<uint8_t>(number));
  if (layers.empty()) throw InvalidDataError("A pálya talajtextúrája hiányzik.");

  const bool masked = QzOriginalSparseTerrain::MaskUnassigned(metadata.place.Name);
  return [layers = std::vector(layers.begin(), layers.end()), numbers = std::move(numbers), masked,
          size = Size(), values = tile->Heights] {
    auto draft = std::make_unique<Draft>(numbers, layers, BlendLayers(numbers, layers, masked));
    constexpr int corners = QzMorvTerrainSurface::corners;
    for (int i = 0; i < corners * corners; ++i) {
      // The stored heights have a border of one as well, so corner 0 is read from row 1, column 1.
      // The values become 0 to 1 here and are stretched again by the height in Size.
      const int at = (i / corners + 1) * QzTerrainTileCache::heightSide + i % corners + 1;
      draft->heights[i] = static_cast<float>(values[at]) / UINT16_MAX;
    }
    draft->collider = QzMorvTerrainSurface::HeightColliderMesh(size, draft->heights);
    return draft;
  };
}

// The chunk is entered in `chunks` only after Fill has gone through; if that throws, it still
// counts as missing and Try sets it back for later. The draft is used up: its numbers move into
// the entry, where Covers reads them.
void TerrainChunks::Build(Place chunk, Draft& draft) {
  const std::string number = std::to_string(chunk.column) + ',' + std::to_string(chunk.row);
  Node& made = node.AddChild("Qz eredeti talaj " + number, [&](Node& child) { Fill(child, chunk, draft); });
  chunks[IndexOf(chunk)] = {&made, std::move(draft.numbers)};
  retries.erase(IndexOf(chunk));
  changed();
  // Hidden ground loses just its renderer; its collider stays, so it can still be stood on.
  const bool visible = QzOriginalMapRenderPolicy::TerrainVisible(metadata.place.Name);
  made.Find<MeshRenderer>()->SetEnabled(visible);
  LoadWater(assets, metadata.place.Name, Folder(chunk), made, metadata.place.Cell / 100,
            metadata.heightScale);
  // SetWetness reaches the chunks that are loaded when it is called, so a new one takes the stored
  // value here.
  made.Find<QzMorvTerrainSurface>()->SetWetness(groundWetness);
  LogInfo("QZ_MORV_TERRAIN_READY chunk=" + number +
          " shader=Qz/MobileTerrain original_height_collider=1 visible=" + (visible ? "True" : "False"));
}

void TerrainChunks::Fill(Node& made, Place chunk, Draft& draft) {
  TerrainBlend& blend = draft.blend;
  for (int number : draft.layers) {
    const QzTerrainLayer& layer = metadata.layers.at(number);
    // The floor of 0.001 keeps a divisor of 0 from dividing. With a Cell of 50 and a divisor of 2,
    // one repeat is 50 * 16 / 100 / 2 = 4 m. The layers are added in the order of `draft.layers`,
    // which the weights follow.
    const Vec2 divisor = glm::max(glm::abs(Vec2(layer.us, layer.vs)), Vec2(0.001f));
    const Vec2 tileSize = metadata.place.Cell * textureCells / 100 / divisor;
    blend.layers.push_back(
        {&assets.Texture(layer.file, false), tileSize, tileSize * Vec2(layer.uo, -layer.vo)});
  }
  made.SetLocalPosition(length * Vec3(static_cast<float>(chunk.column), 0, static_cast<float>(chunk.row)));
  made.Add<QzMorvTerrainSurface>().Build(Size(), draft.heights, draft.collider, blend, DetailOf(chunk),
                                         QzOriginalSparseTerrain::MaskUnassigned(metadata.place.Name));
}

Vec2 TerrainChunks::Inside(Place chunk, Vec2 at) const {
  return at - length * Vec2(static_cast<float>(chunk.column), static_cast<float>(chunk.row));
}

IVec2 TerrainChunks::SquareAt(Place chunk, Vec2 at) const {
  constexpr int squares = QzTerrainTileCache::attributeSide;
  return glm::clamp(IVec2(Inside(chunk, at) * float{squares} / length), 0, squares - 1);
}

float TerrainChunks::GroundHeight(Vec2 at) {
  const Place chunk = ChunkAt(at.x, at.y);
  const QzTerrainTileCache::Tile* tile = Tile(chunk);
  if (!tile) return 0;
  const Vec2 inside = Inside(chunk, at) * 100.f;
  return QzPcTerrainHeight::Sample(tile->Heights, inside.x, inside.y, metadata.place.Cell,
                                   metadata.heightScale);
}

std::optional<uint8_t> TerrainChunks::Attribute(Vec2 at) {
  const Place chunk = ChunkAt(at.x, at.y);
  const QzTerrainTileCache::Tile* tile = Tile(chunk);
  if (!tile) return std::nullopt;
  const IVec2 square = SquareAt(chunk, at);
  return tile->Attributes[square.y * QzTerrainTileCache::attributeSide + square.x];
}

bool TerrainChunks::Covers(const std::bitset<256>& layers, Vec2 at) const {
  const Place chunk = ChunkAt(at.x, at.y);
  const auto found = chunks.find(IndexOf(chunk));
  if (found == chunks.end()) return false;
  const IVec2 corner = SquareAt(chunk, at);  // its texel is one further, because of the border
  // Square 10, 20 looks at columns 10 to 12 and rows 20 to 22 of the bordered numbers. At a
  // chunk's edge the border answers for the neighbour, which need not be loaded.
  for (int i = 0; i < 9; ++i) {
    const int texel = (corner.y + i / 3) * borderedSide + corner.x + i % 3;
    if (!layers[static_cast<uint8_t>(found->second.numbers[texel])]) return false;
  }
  return true;
}

// One step in a frame, so that nobody feels it: a chunk is worked out on another thread, a later frame builds
// it, and at last those are drawn anew whose detail has changed. Only runs that repeat wait for the thread.
// After a jump the ground under the player comes at once.
void TerrainChunks::Around(Place player) {
  // Set before anything is built, since DetailOf measures from it.
  focus = player;
  TrimTerrain(player);
  if (IsDue(player)) LoadChunk(player);
  if (started) {
    using namespace std::chrono_literals;
    if (clock.Live() && started->draft.wait_for(0s) != std::future_status::ready) return;
    // Taken out before `get`, which rethrows what failed on the other thread: Try then notes the
    // failure, and no spent future stays behind to block the next chunk.
    Started ready = std::move(*started);
    started.reset();
    Try(ready.chunk, [&] {
      const std::unique_ptr<Draft> draft = ready.draft.get();
      // LoadChunk may have built it in the meantime, and a second node for the same chunk must not
      // be made.
      if (!IsLoaded(ready.chunk)) Build(ready.chunk, *draft);
    });
    return;
  }
  for (int row = player.row - 1; row <= player.row + 1; ++row)
    for (int column = player.column - 1; column <= player.column + 1; ++column)
      if (const Place chunk{column, row}; IsDue(chunk)) {
        // Plan itself runs here, as the argument of async, so files and tile cache are used on
        // this thread alone; what it returns does not hold `this`. If it throws, `started` stays
        // empty and the chunk waits for its next try.
        Try(chunk, [&] { started = {chunk, std::async(std::launch::async, Plan(chunk))}; });
        return;
      }
  for (const auto& [index, chunk] : chunks)
    if (SetDetail(index, *chunk.node)) return;
}

bool TerrainChunks::IsDue(Place chunk) const {
  if (!Exists(chunk) || IsLoaded(chunk)) return false;
  const auto failed = retries.find(IndexOf(chunk));
  return failed == retries.end() || failed->second.Due(clock.RealTime());
}

template <class Step>
std::string TerrainChunks::Try(Place chunk, Step step) {
  try {
    step();
    return {};
  } catch (const std::exception& failure) {
    Backoff& retry = retries[IndexOf(chunk)];
    // A new record has no failures yet, so the first one is logged and repeats stay quiet. Build
    // erases the record, and a failure after that is logged again.
    if (retry.failures == 0)
      LogWarning("QZ_MORV_TERRAIN_PENDING chunk=" + std::to_string(chunk.column) + ',' +
                 std::to_string(chunk.row) + " type=" + KindOf(failure) + ' ' + failure.what());
    retry.Failed(clock.RealTime());
    // What the asset library says of a file is for the log.
    const bool forPlayers = dynamic_cast<const InvalidDataError*>(&failure);
    return forPlayers ? failure.what() : "A pályarész hiányos.";
  }
}

void TerrainChunks::TrimTerrain(Place player) {
  const int columns = metadata.place.Columns;
  const size_t before = chunks.size();
  // Turns the index back into a place: with 10 columns, 23 is column 3, row 2. `changed` comes
  // after the erasing, when the entries that went are no longer counted.
  std::erase_if(chunks, [&](const auto& entry) {
    if (QzTerrainWindow::Keep(entry.first % columns, entry.first / columns, player.column, player.row))
      return false;
    entry.second.node->Destroy();
    return true;
  });
  if (chunks.size() != before) {
    changed();
    LogInfo("QZ_MORV_TERRAIN_EVICTED active=" + std::to_string(chunks.size()));
  }
}

int TerrainChunks::DetailOf(Place chunk) const {
  return QzTerrainVisualLod::Detail(terrainError, chunk.column, chunk.row, focus.column, focus.row);
}

// Values below 3 become 2 and those above 10 become 10. Unlike Around, this redraws the loaded
// chunks in one go.
void TerrainChunks::SetTerrainDetail(int error) {
  terrainError = error < 3 ? 2 : std::min(error, 10);
  for (const auto& [index, chunk] : chunks) SetDetail(index, *chunk.node);
}

bool TerrainChunks::SetDetail(int index, Node& chunk) {
  const int columns = metadata.place.Columns;
  return chunk.Find<QzMorvTerrainSurface>()->SetDetail(DetailOf({index % columns, index / columns}));
}

void TerrainChunks::SetWetness(float value) {
  groundWetness = std::clamp(value, 0.0f, 1.0f);
  for (const auto& [index, chunk] : chunks)
    chunk.node->Find<QzMorvTerrainSurface>()->SetWetness(groundWetness);
}
