/*
 * Turns server texts with tokens into readable ones through a loader, and remembers the results by
 * language. Plain texts pass straight through, and known ones come from the map; the rest are
 * tried a few at a time, with a growing wait after each failure. Both languages share one limit
 * and one queue of age.
 */
#include "ui/label_cache.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/text/utf8.h"
#include "ui/english.h"

namespace {

constexpr size_t mostLabels = 512;
constexpr size_t longestText = 8192;  // UTF-16 units
constexpr int mostAttempts = 4;       // in a frame

constexpr std::string_view openers[] = {"[LC;", "[LS;", "[IN;", "[MN;", "[SN;"};

}  // namespace

bool QzLocalizedLabelCache::HasTokens(std::string_view text) {
  for (size_t at = text.find('['); at != std::string_view::npos; at = text.find('[', at + 1))
    if (std::ranges::find(openers, text.substr(at, 4)) != std::end(openers)) return true;
  return false;
}

std::string_view QzLocalizedLabelCache::Get(std::string_view source, double now, int currentFrame,
                                            const Loader& load) {
  if (source.empty()) return "Küldetés";
  if (IsLonger(source, longestText)) return Pending;
  // The caller's own text comes back here, so the result lasts no longer than that does.
  if (!HasTokens(source)) return source;

  Labels& labels = byLanguage[QzEnglish222::English];
  auto label = labels.find(source);
  if (label != labels.end() && !label->second.text.empty()) return label->second.text;

  if (frame != currentFrame) {
    frame = currentFrame;
    attempts = 0;
    // Texts dropped in an earlier frame are freed here, before this frame drops others.
    removed.clear();
  }
  bool waits = label != labels.end() && !label->second.retry.Due(now);
  if (waits || attempts == mostAttempts) return Pending;
  ++attempts;
  if (label == labels.end()) label = Add(labels, source);
  Load(source, label->second, now, load);
  return label->second.text.empty() ? Pending : label->second.text;
}

QzLocalizedLabelCache::Labels::iterator QzLocalizedLabelCache::Add(Labels& labels, std::string_view source) {
  if (order.size() == mostLabels) {
    Key oldest = order.front();
    order.pop_front();
    // Taking the whole node out keeps its text where it is, so a view handed out earlier in the
    // frame still reads it.
    removed.push_back(oldest.labels->extract(oldest.labels->find(oldest.source)));
  }
  auto added = labels.try_emplace(std::string(source)).first;
  // The view points into the map's key, which stays in place when the map grows.
  order.push_back({&labels, added->first});
  return added;
}

void QzLocalizedLabelCache::Load(std::string_view source, Label& label, double now, const Loader& load) {
  try {
    std::string text = load(source);
    // A result that still holds tokens counts as a failure, like an exception from the loader, and
    // is tried again later.
    if (text.empty() || text == Pending || IsLonger(text, longestText) || HasTokens(text))
      throw InvalidOperationError("Incomplete local quest title");
    label.text = std::move(text);
  } catch (const std::exception&) {
    label.retry.Failed(now);
  }
}
