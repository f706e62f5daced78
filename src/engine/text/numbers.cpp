/*
 * Writes numbers as text and reads them back with the library's to_chars and from_chars, which
 * don't depend on the locale. Writing goes through Decimal, which rounds the digits of the text
 * instead of the binary value. Reading goes through Parse, which accepts a text only if the number
 * fills it to the end; the public parsers differ in what they strip or refuse before that.
 */
#include "engine/text/numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/text/unicode.h"

namespace {

constexpr size_t longestNumber = 400;  // the smallest double has 324 zeros before its digits

// Carries from the right: "199" becomes "200". When all digits are nines the text grows by one:
// "99" becomes "100".
void AddOne(std::string& digits) {
  for (size_t i = digits.size(); i-- > 0;) {
    if (digits[i] != '9') {
      ++digits[i];
      return;
    }
    digits[i] = '0';
  }
  digits.insert(0, 1, '1');
}

// Number stays float or double down to to_chars, which gives the shortest digits that read back as
// the same value: 0.1f is "0.1", but widened to double it would show 0.10000000149. For 2.675 and
// two decimals, the digits "267" are followed by a 5, so they become "268" and then "2.68".
template <class Number>
std::string Decimal(Number value, size_t decimals, bool keepZeros, const NumberStyle& style) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";

  char buffer[longestNumber];
  const char* end =
      std::to_chars(buffer, buffer + longestNumber, std::abs(value), std::chars_format::fixed).ptr;
  std::string digits(static_cast<const char*>(buffer), end);
  // A whole number has no point; then all of it is digits and the fraction is empty.
  const size_t point = std::min(digits.find('.'), digits.size());
  std::string fraction = point < digits.size() ? digits.substr(point + 1) : "";
  digits.resize(point);

  // Must be asked before the resize below cuts off the digit that decides.
  const bool up = fraction.size() > decimals && fraction[decimals] >= '5';
  fraction.resize(decimals, '0');
  digits += fraction;
  if (up) AddOne(digits);
  // The sign comes after rounding, so that -0.004 with two decimals is "0.00" and not "-0.00".
  if (value < 0 && digits.find_first_not_of('0') != std::string::npos) digits.insert(0, 1, '-');

  // Counted from the end, since the carry may have lengthened the front: 9.99 with one decimal
  // goes from "99" to "100", which splits into "10" and "0".
  fraction = digits.substr(digits.size() - decimals);
  digits.resize(digits.size() - decimals);
  // When only zeros are left, npos + 1 is 0 and the fraction vanishes, and the point with it.
  if (!keepZeros) fraction.resize(fraction.find_last_not_of('0') + 1);
  return fraction.empty() ? digits : digits.append(style.point).append(fraction);
}

template <class T>
std::optional<T> Parse(std::string_view text) {
  T value;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // An empty text and a number out of the type's range give an error; "12a" gives none, but stops
  // before the end.
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

// Without the white space and the plus sign that the library's parser refuses.
std::string_view Bare(std::string_view text) {
  text = Trim(text);
  // "+-5" keeps its plus, so that the parser refuses it instead of reading -5.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  return text;
}

}  // namespace

std::string Whole(int64_t value, const NumberStyle& style) {
  const std::string digits = std::to_string(value);
  std::string grouped;
  for (size_t i = 0; i < digits.size(); ++i) {
    // Counts the digits still to come, so groups form from the right. The look at the minus sign
    // keeps "-123456" from becoming "-,123,456".
    const bool atGroup = i > 0 && (digits.size() - i) % 3 == 0 && digits[i - 1] != '-';
    if (atGroup) grouped += style.group;
    grouped += digits[i];
  }
  return grouped;
}

// The decimals must not be negative, as they become a size_t.
std::string Fixed(double value, int decimals, const NumberStyle& style) {
  return Decimal(value, decimals, true, style);
}
std::string Fixed(float value, int decimals, const NumberStyle& style) {
  return Decimal(value, decimals, true, style);
}
std::string AtMost(double value, int decimals, const NumberStyle& style) {
  return Decimal(value, decimals, false, style);
}
std::string AtMost(float value, int decimals, const NumberStyle& style) {
  return Decimal(value, decimals, false, style);
}

std::string TwoDigits(int value) {
  // The sign is set aside so that the zero goes behind it: -5 gives "-05".
  std::string digits = std::to_string(std::abs(value));
  if (digits.size() < 2) digits.insert(0, 1, '0');
  return value < 0 ? "-" + digits : digits;
}

template <class T>
std::optional<T> ParseDigits(std::string_view text) {
  // Needed for the signed types, whose parser would take a minus sign. An empty text passes here,
  // but Parse refuses it.
  const bool digitsOnly = text.find_first_not_of("0123456789") == std::string_view::npos;
  return digitsOnly ? Parse<T>(text) : std::nullopt;
}
template <class T>
std::optional<T> ParseInteger(std::string_view text) {
  return Parse<T>(Bare(text));
}

// The templates are defined in this file alone, so another type needs a line here to link.
template std::optional<int32_t> ParseDigits(std::string_view);
template std::optional<uint32_t> ParseDigits(std::string_view);
template std::optional<int64_t> ParseDigits(std::string_view);
template std::optional<uint64_t> ParseDigits(std::string_view);
template std::optional<int32_t> ParseInteger(std::string_view);
template std::optional<uint32_t> ParseInteger(std::string_view);
template std::optional<int64_t> ParseInteger(std::string_view);
template std::optional<uint64_t> ParseInteger(std::string_view);

std::optional<double> ParseDouble(std::string_view text) {
  const std::optional<double> value = Parse<double>(Bare(text));
  return value && std::isfinite(*value) ? value : std::nullopt;  // "inf" and "nan" aren't numbers here
}
std::optional<float> ParseFloat(std::string_view text) {
  const std::optional<double> value = ParseDouble(text);
  // A missing value becomes infinite, so one test covers it and numbers such as 1e39, which fit a
  // double but not a float.
  const float narrow = static_cast<float>(value.value_or(INFINITY));
  return std::isfinite(narrow) ? std::optional(narrow) : std::nullopt;
}
