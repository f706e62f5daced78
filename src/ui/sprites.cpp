/*
 * Turns tables of sprites into pictures that can be drawn by key. A catalogue's file is read as
 * JSON or as tab-separated lines, SpriteOf checks each entry, and those it accepts go into a map.
 * Find looks in that map, and Picture reads a sprite's texture when it is first wanted and then
 * keeps it.
 */
#include "ui/sprites.h"

#include <algorithm>
#include <cmath>

#include "assets/content_path.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "ui/kit.h"

namespace {

constexpr int largestSheet = 8192;  // pixels

struct SpriteRecord {
  std::vector<SpriteEntry> sprites;
};

std::vector<SpriteEntry> ReadEntries(const std::string& file) {
  const std::string text = UiKit::Now().questions.ContentText(file);
  if (!file.ends_with(".json")) return ReadSpriteTable(text);
  // Unreadable JSON gives an empty list, which ReadSprites then reports as an error.
  return ReadRecord<SpriteRecord>(text).value_or(SpriteRecord()).sprites;
}

Sprites ReadSprites(const SpriteCatalogue::Source& source) {
  Sprites sprites;
  // Of two entries with one key the later wins, unless firstCounts is set.
  for (const SpriteEntry& entry : ReadEntries(source.file))
    if (const auto sprite = SpriteOf(entry, source.folder);
        sprite && !(source.firstCounts && sprites.contains(entry.key)))
      sprites.insert_or_assign(entry.key, *sprite);
  if (sprites.empty()) throw FormatError("No sprites in " + source.file);
  return sprites;
}

// Tables may have it with blanks, decimals and an exponent.
std::optional<int32_t> Edge(std::string_view text) {
  const std::optional<double> pixels = ParseDouble(text);
  // Negated so that NaN is refused. The range is checked before rounding: 8192.4 fails, while 12.5
  // becomes 13.
  if (!pixels || !(*pixels >= 0 && *pixels <= largestSheet)) return {};
  return static_cast<int32_t>(std::lround(*pixels));
}

}  // namespace

std::vector<SpriteEntry> ReadSpriteTable(std::string_view text) {
  std::vector<SpriteEntry> entries;
  for (const std::string_view line : Lines(text)) {
    const std::vector<std::string_view> fields = Split(line, '\t');
    if (fields.size() != 6 || line.starts_with('#')) continue;
    const auto left = Edge(fields[2]), top = Edge(fields[3]), right = Edge(fields[4]),
               bottom = Edge(fields[5]);
    if (left && top && right && bottom)
      entries.push_back({std::string(fields[0]), std::string(fields[1]), *left, *top, *right, *bottom});
  }
  return entries;
}

Texture* AtlasSprite::Picture() const {
  const double now = UiKit::Now().Clock();
  // After a failure, callers get null until the retry is due, instead of reading the file in each
  // pass.
  if (texture || !retry.Due(now)) return texture.Get();
  texture = ReadPicture(file, part);
  if (!texture) retry.Failed(now);
  return texture.Get();
}

std::optional<Rect> PartBetween(int left, int top, int right, int bottom) {
  // Right and bottom lie just outside the part: 10, 20, 42, 52 gives 32 by 32 at 10, 20.
  if (left < 0 || top < 0 || left >= right || top >= bottom || std::max(right, bottom) > largestSheet)
    return {};
  return Rect{float(left), float(top), float(right - left), float(bottom - top)};
}

std::optional<AtlasSprite> SpriteOf(const SpriteEntry& entry, std::string_view folder) {
  const auto& [key, file, left, top, right, bottom] = entry;
  if (key.empty() || file.empty() || !IsInFolder(file, folder) || file.find('\\') != file.npos) return {};
  // Four zeros mean the whole picture. They are caught here because PartBetween refuses an empty
  // part.
  const bool whole = left == 0 && top == 0 && right == 0 && bottom == 0;
  const auto part = whole ? Rect() : PartBetween(left, top, right, bottom);
  if (!part) return {};
  return AtlasSprite{.file = file, .part = *part};
}

// The reader holds its own copy of source, so it can still run after the constructor has returned.
SpriteCatalogue::SpriteCatalogue(Source source)
    : sprites(source.warning, [source] { return ReadSprites(source); }) {}

const AtlasSprite* SpriteCatalogue::Find(std::string_view key) {
  const Sprites* known = sprites.Get(UiKit::Now().Clock());
  if (!known) return nullptr;
  const auto found = known->find(key);
  return found == known->end() ? nullptr : &found->second;
}

bool SpriteCatalogue::Draw(std::string_view key, const Rect& rect, gui::Fit fit) {
  const AtlasSprite* sprite = Find(key);
  Texture* picture = sprite ? sprite->Picture() : nullptr;
  if (picture) gui::Picture(rect, picture, fit);
  return picture;
}
