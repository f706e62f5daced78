/*
 * Describes each phase of a world load in one line, with the time, the map, the counts and the
 * memory use. Record sends it to the log first and then appends it to a file in the data folder,
 * so trouble with the file can't cost the log its line.
 */
#include "core/world_load_diagnostic.h"

#include <filesystem>

#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/engine.h"
#include "engine/modules/modules.h"
#include "engine/text/numbers.h"

namespace {

constexpr const char* fileName = "qz-world-load-diagnostic.txt";
constexpr uintmax_t largestFile = 32768;  // bytes; then it begins anew

std::string IsoTime(Clock::Utc time) {
  const auto day = std::chrono::floor<std::chrono::days>(time);
  const std::chrono::year_month_day date(day);
  const std::chrono::hh_mm_ss clock(time - day);
  const auto two = [](auto value) { return TwoDigits(static_cast<int>(value)); };
  // Filled up to six digits, with a fixed zero as the seventh: a count of 1234 becomes
  // ".0012340Z". More than six digits would not fit.
  std::string fraction = std::to_string(clock.subseconds().count());
  fraction.insert(0, 6 - fraction.size(), '0');
  return std::to_string(static_cast<int>(date.year())) + '-' + two(static_cast<unsigned>(date.month())) +
         '-' + two(static_cast<unsigned>(date.day())) + 'T' + two(clock.hours().count()) + ':' +
         two(clock.minutes().count()) + ':' + two(clock.seconds().count()) + '.' + fraction + "0Z";
}

}  // namespace

void QzWorldLoadDiagnostic::Record(std::string_view phase, int generation, const World& world) {
  std::string line = IsoTime(engine.clock.UtcNow()) + " phase=";
  line += phase;
  line += " generation=" + std::to_string(generation) + " map=";
  line += world.map.empty() ? "none" : world.map;
  line +=
      " actors=" + std::to_string(world.actors) + " textures=" + std::to_string(world.textures) + Memory();
  LogInfo("QZ_V094_WORLD_LOAD " + line);

  // Without a data folder the log is all there is.
  if (engine.dataFolder.empty()) return;
  try {
    const std::string path = engine.dataFolder + '/' + fileName;
    std::error_code none;
    const uintmax_t size = std::filesystem::file_size(path, none);
    // A missing file gives an error code here and is left to AppendFile. The size is tested before
    // the line is added: at exactly 32768 bytes the file still grows, and the next call empties
    // it.
    if (!none && size > largestFile) WriteFile(path, "");
    AppendFile(path, line + '\n');
  } catch (const std::exception&) {  // a full disk, perhaps; the log has the line
  }
}

std::string QzWorldLoadDiagnostic::Memory() const {
  const Device::Heap heap = engine.device.HeapUse();
  std::string text =
      " allocated=" + std::to_string(heap.allocated) + " reserved=" + std::to_string(heap.reserved);
  try {
    const auto process = engine.modules.Find("android.os.Debug");
    // Both values are fetched before either is added, so a failure leaves out the pair but keeps
    // the heap numbers. The first is in KiB, the second in bytes.
    const auto pss = process->Call<int64_t>("getPss");
    const auto native = process->Call<int64_t>("getNativeHeapAllocatedSize");
    text += " pssKiB=" + std::to_string(pss) + " nativeHeap=" + std::to_string(native);
  } catch (const std::exception&) {  // not every phone tells
  }
  return text;
}
