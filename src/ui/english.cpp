/*
 * Translates Hungarian text by looking it up in one catalogue shared by the whole client. `Load`
 * fills an exact table and, for rows with placeholders, a second one grouped by their first bytes.
 * `Ui` asks the exact table alone, while `SystemText` goes on to the placeholder rows and
 * remembers what it made. Results are views into these tables or the caller's own text, so they
 * can't outlive either.
 */
#include "ui/english.h"

#include <cstring>
#include <unordered_map>

#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/text_hash.h"
#include "engine/text/utf8.h"
#include "ui/english_catalogue.h"
#include "ui/placeholder_row.h"

namespace {

constexpr size_t mostRows = 40'000;
constexpr size_t longestText = 8192;  // UTF-16 units
constexpr size_t mostMade = 512;

using Texts = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

struct Catalogue {
  Texts exact;
  std::unordered_map<uint32_t, std::vector<PlaceholderRow>> withPlaceholders;  // by StartOf
  // Translations of server texts. Callers may still hold some of those that were made before the last ones.
  Texts made, madeBefore;
};
Catalogue catalogue;

// Rows with placeholders have at least three literal characters at their start.
uint32_t StartOf(std::string_view text) {
  // Starts at zero so that a text shorter than three bytes still gives a definite key. These are
  // bytes, not characters: an accented letter takes two of them in UTF-8.
  uint32_t start = 0;
  std::memcpy(&start, text.data(), std::min<size_t>(3, text.size()));
  return start;
}

std::string Translate(std::string_view text) {
  // Only rows with the same first three bytes are tried, in catalogue order, and the first that
  // fits wins.
  if (auto rows = catalogue.withPlaceholders.find(StartOf(text)); rows != catalogue.withPlaceholders.end())
    for (const PlaceholderRow& row : rows->second)
      if (auto translated = row.Translate(text)) return *translated;
  return std::string(text);
}

void Add(QzTranslationRow222& row) {
  if (row.hu.empty() || row.en.empty() || IsLonger(row.hu, longestText) || IsLonger(row.en, longestText))
    throw FormatError("English display row");
  auto [added, isNew] = catalogue.exact.try_emplace(std::move(row.hu), std::move(row.en));
  // `try_emplace` never overwrites, so a second row for the same Hungarian text makes the document
  // invalid instead of replacing the first.
  if (!isNew) throw FormatError("English display row");
  const auto& [hungarian, english] = *added;
  if (auto withPlaceholders = PlaceholderRow::Make(hungarian, english))
    catalogue.withPlaceholders[StartOf(hungarian)].push_back(std::move(*withPlaceholders));
}

}  // namespace

size_t QzEnglish222::Count() { return catalogue.exact.size(); }

void QzEnglish222::Clear() { catalogue = {}; }

void QzEnglish222::Load(const std::string& document) {
  auto data = ReadRecord<QzTranslationData222>(document);
  if (!data || data->schema != QzTranslationData222::current || !data->rows || data->rows->size() > mostRows)
    throw FormatError("English display catalogue");
  // The checks above come first, so a document refused as a whole leaves the former rows in place.
  // From here on, views into the old tables are dead.
  Clear();
  catalogue.exact.reserve(data->rows->size());
  for (QzTranslationRow222& row : *data->rows) Add(row);
}

std::string_view QzEnglish222::Ui(std::string_view text) {
  if (!English || text.empty()) return text;
  auto row = catalogue.exact.find(text);
  return row == catalogue.exact.end() ? text : row->second;
}

std::string_view QzEnglish222::SystemText(std::string_view text) {
  if (!English || text.empty() || IsLonger(text, longestText)) return text;
  if (auto row = catalogue.exact.find(text); row != catalogue.exact.end()) return row->second;
  if (auto known = catalogue.made.find(text); known != catalogue.made.end()) return known->second;
  // A text that no row fits is remembered too, as itself, which spares the search next time.
  std::string translated = Translate(text);
  // At 512 entries the full table becomes `madeBefore` and only the one before it is freed. Moving
  // a map leaves its entries where they are, so views from the last 512 additions stay valid.
  if (catalogue.made.size() >= mostMade) catalogue.madeBefore = std::exchange(catalogue.made, {});
  return catalogue.made.emplace(text, std::move(translated)).first->second;
}

size_t QzEnglish222::Remembered() { return catalogue.made.size() + catalogue.madeBefore.size(); }

bool QzEnglish222::IsSystemChannel(int type) { return type == 1 || type == 2 || type == 8 || type == 9; }
