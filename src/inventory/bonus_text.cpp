/*
 * Turns a bonus's type and value into a line for the player, and reads the labels which that
 * needs. ReadLabels picks numbered strings out of a text and stores them by type; Format takes one
 * such label and puts the value in place of its printf-like placeholder. A type without a label
 * still gives a line, with its number in it.
 */
#include "inventory/bonus_text.h"

#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "ui/phrase.h"
#include "ui/text_policy.h"

namespace {

constexpr int boost = 200, booster = 201, boostGrades = 1000;
constexpr size_t longestFile = 4'194'304, longestLabel = 4096;
constexpr int lastType = 1999;

struct QzBonusFormat {
  std::string text;
};

// As the labels should be spelt.
constexpr std::pair<std::string_view, std::string_view> repairs[] = {
    {"Ésély", "Esély"}, {"ésély", "esély"}, {"átök", "átok"}, {"MP-Regenerálódás", "MP-regenerálódás"}};

void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
  // The search goes on behind what was put in, so a replacement is not searched again: "%%%%"
  // becomes "%%", not "%".
  for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
    text.replace(at, what.size(), with);
}

}  // namespace

std::string QzBonusText::Format(int type, int64_t value, std::string_view label) {
  if (type == boost || type == booster) {
    // These two show only the last three digits, if they are above 0: 2003 gives "+3", while 2000
    // leaves 0 and so shows the whole value, "+2000".
    const int64_t grade = value % boostGrades;
    return (type == boost ? "Boost +" : "Booster +") + std::to_string(grade > 0 ? grade : value);
  }
  const std::string number = Number(value);
  if (label.empty()) return "Ismeretlen bónusz (" + std::to_string(type) + "): " + number;
  static const Pattern placeholder("%[-+0-9.]*[sdiuf]");
  std::string text;
  const char* next = label.data();
  for (const auto& found : placeholder.FindAll(label)) {
    // The matches are views into the label, so their pointers mark the stretches between
    // placeholders. "TP +%d%%" with 5 becomes "TP +5%%" here, and the doubled sign shrinks to one
    // below.
    text.append(next, found[0].data()).append(number);
    next = found[0].data() + found[0].size();
  }
  text.append(next, label.data() + label.size());
  ReplaceAll(text, "%%", "%");
  text = Trim(QzTextPolicy::Plain(text));
  for (const auto& [wrong, right] : repairs) ReplaceAll(text, wrong, right);
  return text;
}

void QzBonusText::ReadLabels(const std::string& text, BonusLabels& labels) {
  if (IsLonger(text, longestFile)) throw FormatError("Bonus labels extent");
  static const Pattern pair(R"re("([0-9]{1,4})"\s*:\s*("(?:[^"\\]|\\.)*"))re");
  for (const auto& found : pair.FindAll(text)) {
    // The pattern lets through one to four digits, so the number can always be read. It can still
    // be 0 or above 1999, which the next line skips.
    const int type = ParseDigits<int32_t>(found[1]).value();
    if (type < 1 || type > lastType || IsLonger(found[2], longestLabel)) continue;
    // The match still has its quotes and escapes. Wrapped as a small JSON record, it is decoded by
    // the same reader as other records.
    const auto label = ReadRecord<QzBonusFormat>("{\"text\":" + std::string(found[2]) + '}');
    const std::string_view format = label->text;
    // Only what stands before the first tab counts; without a tab the whole string does. A later
    // entry for the same type replaces the earlier one.
    if (!format.empty()) labels[type] = Trim(format.substr(0, format.find('\t')));
  }
}
