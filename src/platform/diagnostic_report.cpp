/*
 * Turns the collected data into a plain text, mostly one "name: value" line for each fact, in a
 * fixed order. Free text passes through Text, which drops control characters, so no value can
 * begin a line of its own. Numbers are limited on the way, so odd input still gives a readable
 * report.
 */
#include "platform/diagnostic_report.h"

#include <algorithm>
#include <cmath>

#include "engine/text/numbers.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr std::string_view unknown = "—";
constexpr int longestText = 160;

std::string Count(int64_t number) { return std::to_string(std::max<int64_t>(0, number)); }
std::string Counts(int64_t first, int64_t second, std::string_view between = " / ") {
  return Count(first) + std::string(between) + Count(second);
}
std::string Said(bool yes) { return yes ? "True" : "False"; }

}  // namespace

std::string QzMobileDiagnosticPolicy::Build(const QzMobileDiagnosticData& data) {
  std::string report = "QZ MOBILE DIAGNOSTIC V065";
  // The line break comes before each entry, so the report doesn't end with an empty line.
  const auto tell = [&report](std::string_view what, const std::string& value) {
    report += '\n' + std::string(what) + ": " + value;
  };
  tell("Version", Text(data.version));
  tell("Device", Text(data.device));
  tell("OS", Text(data.operatingSystem));
  tell("GPU", Text(data.gpu));
  tell("API", Text(data.api));
  tell("Resolution", Counts(data.width, data.height, " × "));
  // A tier of -1 is told as 0, and one above 3 as 3.
  tell("Graphics tier", Count(std::clamp(data.graphicsTier, 0, 3)));
  tell("Stage", Text(data.stage));
  tell("Map", Text(data.map));
  tell("Frame mean ms", Number(data.meanMs));
  tell("Frame P95 ms", Number(data.p95Ms));
  tell("Actors total / visible", Counts(data.actors, data.renderable));
  tell("Mounted actors / loaded mounts", Counts(data.mounted, data.loadedMounts));
  tell("World JSON parses", Count(data.parseCount));
  tell("Post-process buffers", Count(data.buffers));
  tell("Season", Text(data.season));
  tell("Weather mode", Count(std::clamp(data.weather, 0, 3)));
  tell("Wetness", Number(data.wetness));
  // A promise to the player: whoever adds a field to the data has to keep it true.
  report +=
      "\nNo account, character name, credentials, messages or device identifiers collected. No automatic "
      "upload.";
  tell("Qz72 essential content",
       Text(data.essentials) + " / " + Count(data.criticalFiles) + " original files");
  tell("Content root configured", Said(data.contentRoot));
  tell("Arctic races registered", Count(data.arcticRaces));
  tell("Arctic models loaded", Count(data.arcticModels));
  tell("Pirates Chest name/icon ready", Said(data.chestName) + " / " + Said(data.chestIcon));
  return report;
}

std::string QzMobileDiagnosticPolicy::Text(std::string_view text) {
  std::string line;
  // The limit counts characters that were kept, not bytes and not those dropped: 160 times "é" is
  // still whole, at 320 bytes. Cutting by bytes could split a character.
  for (int kept = 0; !text.empty() && kept < longestText;)
    if (const char32_t character = TakeCharacter(text); !IsControl(character)) {
      AppendCharacter(line, character);
      ++kept;
    }
  // Also the answer for a text of nothing but control characters.
  return line.empty() ? std::string(unknown) : line;
}

std::string QzMobileDiagnosticPolicy::Number(float value) {
  // NaN and infinity are sorted out first and give the dash; a negative number is told as zero.
  return std::isfinite(value) ? Fixed(std::max(0.0f, value), 2) : std::string(unknown);
}
