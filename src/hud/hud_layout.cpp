/*
 * Works out where each HUD element stands and keeps the player's changes in the preferences.
 * HudRect answers from a cache of boxes, and Place computes a box from the standard one, the
 * player's entry and the safe area. The methods that change entries empty `placedIn`, which makes
 * the next HudRect place all cached boxes again. Edits made through EditEntry, StoreHudPosition
 * and SetMinimapSize reach the disk only with SaveLayout.
 */
#include "hud/hud_layout.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "hud/element_boxes.h"
#include "ui/canvas.h"
#include "ui/kit.h"
#include "ui/phone_layout.h"

namespace {

constexpr std::string_view HudSaveKey240 = "QzHudLayoutV062", HudLegacyKey240 = "QzHudLayoutV053";
constexpr size_t longestId = 39;

constexpr float mostScale = 1.6f, mostMapScale = 2;
constexpr float leastChange = 0.005f;  // of the minimap
constexpr float leastSide = 24, mostWidth = 1200, mostHeight = 690;

Preferences& Settings() { return UiKit::Now().GetEngine().preferences; }

// Where the game itself once put some elements. They go to their new place, once.
struct FormerPlace {
  std::string_view marker, element;
  Vec2 corner;
  float tolerance;
  bool onlyMoved;  // neither scaled nor faded since
};
constexpr FormerPlace formerPlaces[] = {{"QzProgressionShortcutsV122", "statPlus", {14, 605}, 1, false},
                                        {"QzProgressionShortcutsV122", "skillPlus", {1226, 607}, 1, false},
                                        {"QzChatCentre281", "chat", {1048, 664}, 0.01f, true},
                                        {"QzChatCentre281", "chat", {1104, 664}, 0.01f, true},
                                        {"QzChatCentre281", "chat", {1160, 664}, 0.01f, true}};

// A chat button at {1104, 664} with a scale of 1.2 doesn't count as standing there, since
// `onlyMoved` asks for an untouched scale and fade as well.
bool StandsAt(const QzHudEntry& entry, const FormerPlace& place) {
  const auto same = [&](float a, float b) { return std::abs(a - b) <= place.tolerance; };
  return same(entry.x, place.corner.x) && same(entry.y, place.corner.y) &&
         (!place.onlyMoved || (same(entry.scale, 1) && entry.hidden == 0));
}

// For the right hand; for the left one the screen is mirrored.
struct QzControlPreset {
  const char* id;
  Rect box;
};
constexpr QzControlPreset controlPreset[] = {
    {"joystick", {34, 446, 156, 156}}, {"attack", {1076, 486, 150, 150}}, {"skill0", {958, 554, 72, 72}},
    {"skill1", {943, 468, 72, 72}},    {"skill2", {961, 382, 72, 72}},    {"skill3", {1046, 317, 72, 72}},
    {"skill4", {1136, 317, 72, 72}},   {"skill5", {1200, 399, 72, 72}},   {"pickup", {1227, 551, 45, 45}},
    {"statPlus", {202, 482, 180, 50}}, {"skillPlus", {202, 538, 180, 50}}};

struct QzHudStore {
  std::vector<QzHudEntry> entries;
};

// Turns away unfit ids and numbers that aren't finite. A scale or fade out of range is kept, and
// clamped whenever it is read.
bool Usable(const QzHudEntry& e) {
  return !e.id.empty() && e.id.size() <= longestId && std::isfinite(e.x) && std::isfinite(e.y) &&
         std::isfinite(e.scale) && std::isfinite(e.hidden);
}

}  // namespace

Rect HudLayout::HudRect(std::string_view element, const Rect& standardBox) const {
  const Rect safe = SafeCanvas();
  // A new safe area, or a `placedIn` emptied by a change, makes the cached boxes stale, so each is
  // placed again from the standard box it was last asked with.
  if (std::exchange(placedIn, safe) != safe)
    for (auto& [id, each] : placed) each.box = Place(id, each.standard);
  const auto known = placed.find(element);
  if (known != placed.end() && known->second.standard == standardBox) return known->second.box;
  const Rect box = Place(element, standardBox);
  placed[std::string(element)] = {standardBox, box};
  return box;
}

Rect HudLayout::Place(std::string_view element, const Rect& standardBox) const {
  const Rect safe = SafeCanvas();
  // A known place wins over the caller's box; the player's entry then replaces the corner and
  // scales the size. A side of 36 at scale 0.6 would be 21.6 and is raised to 24. The safe area
  // comes in afterwards, because entries are stored without its shift.
  Rect box = QzPcHudLayout::TryGet(element).value_or(standardBox);
  if (const QzHudEntry* entry = Find(element)) {
    const float scale = Scale(element);
    box = {entry->x, entry->y, std::clamp(box.width * scale, leastSide, mostWidth),
           std::clamp(box.height * scale, leastSide, mostHeight)};
  }
  box = QzAndroidCanvas::Place(element, box, safe);
  if (element == "vitals") return QzHudV121Layout::Vitals(box, standardBox.width, safe);
  return element == "minimap" ? QzHudV121Layout::Minimap(box, safe) : box;
}

float HudLayout::Faded(std::string_view element) const {
  const QzHudEntry* entry = Find(element);
  return entry ? std::clamp(entry->hidden, 0.0f, 100.0f) : 0;
}

float HudLayout::MostScale(std::string_view element) {
  return element == "minimap" ? mostMapScale : mostScale;
}

float HudLayout::Scale(std::string_view element) const {
  const QzHudEntry* entry = Find(element);
  return entry ? std::clamp(entry->scale, leastScale, MostScale(element)) : 1;
}

const QzHudEntry* HudLayout::Find(std::string_view element) const {
  const auto entry = hudLayout.find(element);
  return entry == hudLayout.end() ? nullptr : &entry->second;
}

// ---- The player arranges them

std::optional<Rect> HudLayout::Movable(std::string_view element) const {
  const auto known = placed.find(element);
  return known == placed.end() ? std::nullopt : std::optional(HudRect(element, known->second.standard));
}

// A new entry starts at the standard corner, unscaled and not faded. The reference outlives the
// adding of other entries, as a map's nodes don't move. Change it before the next HudRect, which
// would otherwise cache the old values.
QzHudEntry& HudLayout::EditEntry(std::string_view element) {
  placedIn = {};
  const auto known = hudLayout.find(element);
  if (known != hudLayout.end()) return known->second;
  const auto shown = placed.find(element);
  const Rect box =
      QzPcHudLayout::TryGet(element).value_or(shown == placed.end() ? Rect() : shown->second.standard);
  const std::string id(element);
  return hudLayout[id] = {.id = id, .x = box.x, .y = box.y};
}

// `current` is where the element stands now. It goes no further than the safe area.
void HudLayout::StoreHudPosition(QzHudEntry& entry, Vec2 corner, const Rect& current) {
  const Rect safe = SafeCanvas();
  const Vec2 last(safe.Right() - current.width, safe.Bottom() - current.height);
  // In a safe area that ends at 1280, an element 100 wide pulled to 1250 stops at 1180. The lower
  // limit is applied last, so one too large for the area keeps to its left and upper edges.
  const Vec2 place =
      glm::max(Vec2(safe.x, safe.y), glm::min(corner, last)) - QzAndroidCanvas::Offset(entry.id, safe);
  placedIn = {};
  entry.x = place.x;
  entry.y = place.y;
}

// Replaces the entries of the preset's elements, which also undoes their fade; other entries stay.
// The ids must be known to QzPcHudLayout, whose width gives the scale. For the left hand the gap
// to the right edge becomes the gap to the left one: in a safe area from 0 to 1280, a right edge
// at 1226 gives x = 54.
void HudLayout::UseControlPreset(bool leftHanded) {
  const Rect safe = SafeCanvas();
  for (const auto& [id, box] : controlPreset) {
    QzHudEntry& entry = hudLayout[id] = {
        .id = id, .x = box.x, .y = box.y, .scale = box.width / QzPcHudLayout::TryGet(id)->width};
    const Rect right = QzAndroidCanvas::Place(id, box, safe);
    if (leftHanded) StoreHudPosition(entry, {safe.x + safe.Right() - right.Right(), right.y}, right);
  }
  SaveLayout();
}

void HudLayout::SetMinimapSize(float size) {
  // A size that isn't finite counts as 1.
  size = std::isfinite(size) ? std::clamp(size, leastScale, mostMapScale) : 1;
  if (std::abs(size - MinimapSize()) < leastChange) return;
  QzHudEntry& entry = EditEntry("minimap");
  entry.scale = size;
  entry.hidden = 0;
}

void HudLayout::Reset() {
  hudLayout.clear();
  SaveLayout();
}

// ---- On the disk

void HudLayout::Load() {
  placedIn = {};
  const bool former = !Settings().Has(HudSaveKey240);
  try {
    Take(Settings().GetText(former ? HudLegacyKey240 : HudSaveKey240, "{}"), former);
  } catch (const std::exception& failure) {
    LogWarning("QZ_MORV_HUD_STORE_REJECTED " + KindOf(failure));
  }
  // Written even when the former text was rejected, so the former key is read only until the new
  // one exists.
  if (former) SaveLayout();
  GiveUpFormerPlaces();
}

void HudLayout::Take(const std::string& text, bool former) {
  const auto store = ReadRecord<QzHudStore>(text);
  if (!store) return;
  for (const QzHudEntry& entry : store->entries)
    if (Usable(entry) && (!former || QzMobileOverhaulPolicy::MigrateHud(entry.id)))
      hudLayout[entry.id] = entry;
}

void HudLayout::GiveUpFormerPlaces() {
  const auto isNew = [](const FormerPlace& place) { return Settings().GetInt(place.marker) == 0; };
  if (std::ranges::none_of(formerPlaces, isNew)) return;
  for (const FormerPlace& place : formerPlaces)
    if (const auto entry = hudLayout.find(place.element);
        isNew(place) && entry != hudLayout.end() && StandsAt(entry->second, place))
      hudLayout.erase(entry);
  // Only after the loop, as several places share a marker and setting it earlier would skip the
  // later ones. It is set even if nothing stood there, so an element that the player puts there
  // afterwards stays.
  for (const FormerPlace& place : formerPlaces) Settings().SetInt(place.marker, 1);
  SaveLayout();
}

void HudLayout::SaveLayout() {
  placedIn = {};
  QzHudStore store;
  for (const auto& [id, entry] : hudLayout) store.entries.push_back(entry);
  Settings().SetText(HudSaveKey240, WriteRecord(store));
  Settings().Save();
}
