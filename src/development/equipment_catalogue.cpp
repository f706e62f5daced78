/*
 * Loads the equipment book in the background and hands it out once it is ready. Prepare starts the
 * task, Get collects its result, and Find gives nothing until then.
 */
#include "development/equipment_catalogue.h"

#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"

namespace {

constexpr char warning[] = "QZ73_EQUIPMENT_CATALOGUE_PENDING ";

}  // namespace

// The phone's library reads files in this thread only.
void EquipmentCatalogue::Prepare() {
  if (std::exchange(begun, true)) return;
  try {
    // The text is fetched while the lambda is being made, thus still on the calling thread; only
    // the parsing runs on the other.
    reading = std::async(std::launch::async, [text = game.assets->Text("ui/qz73/equipment.json")] {
      return std::make_unique<const EquipmentBook>(text);
    });
  } catch (const std::exception& failure) {
    LogWarning(warning + KindOf(failure));
  }
}

const EquipmentBook* EquipmentCatalogue::Get() {
  using namespace std::chrono_literals;
  const bool waits = !game.GetEngine().clock.Live();  // so that a run can be repeated
  if (!reading.valid() || (!waits && reading.wait_for(0s) != std::future_status::ready)) return book.get();
  try {
    // get() empties the future even when it throws, so later calls skip to the stored book, or to
    // null after a failure.
    book = reading.get();
  } catch (const std::exception& failure) {
    LogWarning(warning + KindOf(failure));
  }
  return book.get();
}

const QzEquipment273* EquipmentCatalogue::Find(int64_t item) {
  const EquipmentBook* known = Get();
  return known ? known->Find(item) : nullptr;
}
