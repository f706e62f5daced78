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

constexpr float leastScale = 0.6f, mostScale = 1.6f, mostMapScale = 2;
constexpr float leastSide = 24, mostWidth = 1200, mostHeight = 690;

Preferences& Settings() { return UiKit::Now().GetEngine().preferences; }

struct QzHudStore {
  std::vector<QzHudEntry> entries;
};

bool Usable(const QzHudEntry& e) {
  return !e.id.empty() && e.id.size() <= longestId && std::isfinite(e.x) && std::isfinite(e.y) &&
         std::isfinite(e.scale) && std::isfinite(e.hidden);
}

Rect Arranged(const QzHudEntry& entry, const Rect& box) {
  const float scale = std::clamp(entry.scale, leastScale, entry.id == "minimap" ? mostMapScale : mostScale);
  return {entry.x, entry.y, std::clamp(box.width * scale, leastSide, mostWidth),
          std::clamp(box.height * scale, leastSide, mostHeight)};
}

}  // namespace

Rect HudLayout::HudRect(std::string_view element, const Rect& standardBox) const {
  const Rect safe = SafeCanvas();
  Rect box = QzPcHudLayout::TryGet(element).value_or(standardBox);
  if (const QzHudEntry* entry = Find(element)) box = Arranged(*entry, box);
  box = QzAndroidCanvas::Place(element, box, safe);
  return element == "minimap" ? QzHudV121Layout::Minimap(box, safe) : box;
}

float HudLayout::Opacity(std::string_view element) const {
  const QzHudEntry* entry = Find(element);
  return entry ? 1 - std::clamp(entry->hidden / 100, 0.0f, 1.0f) : 1;
}

const QzHudEntry* HudLayout::Find(std::string_view element) const {
  const auto entry = hudLayout.find(element);
  return entry == hudLayout.end() ? nullptr : &entry->second;
}

// ---- On the disk

void HudLayout::Load() {
  const bool former = !Settings().Has(HudSaveKey240);
  try {
    Take(Settings().GetText(former ? HudLegacyKey240 : HudSaveKey240, "{}"), former);
  } catch (const std::exception& failure) {
    LogWarning("QZ_MORV_HUD_STORE_REJECTED " + KindOf(failure));
  }
  if (former) SaveLayout();
}

void HudLayout::Take(const std::string& text, bool former) {
  const auto store = ReadRecord<QzHudStore>(text);
  if (!store) return;
  for (const QzHudEntry& entry : store->entries)
    if (Usable(entry) && (!former || QzMobileOverhaulPolicy::MigrateHud(entry.id)))
      hudLayout[entry.id] = entry;
}

void HudLayout::SaveLayout() {
  QzHudStore store;
  for (const auto& [id, entry] : hudLayout) store.entries.push_back(entry);
  Settings().SetText(HudSaveKey240, WriteRecord(store));
  Settings().Save();
}
