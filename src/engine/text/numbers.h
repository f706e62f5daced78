#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// How a number is written: between groups of three digits, and before the decimals.
struct NumberStyle {
  std::string_view group, point;
};
inline constexpr NumberStyle plainNumbers{"", "."};  // for logs, files and keys
inline constexpr NumberStyle englishNumbers{",", "."};
inline constexpr NumberStyle hungarianNumbers{"\u00a0", ","};

// Halves are rounded away from zero, as the number's decimal text shows them: 0.15 gives "0.2".
std::string Whole(int64_t value, const NumberStyle& style);                              // 1,234,567
std::string Fixed(double value, int decimals, const NumberStyle& style = plainNumbers);  // 2.50
std::string Fixed(float value, int decimals, const NumberStyle& style = plainNumbers);
std::string AtMost(double value, int decimals, const NumberStyle& style = plainNumbers);  // 2.5
std::string AtMost(float value, int decimals, const NumberStyle& style = plainNumbers);
std::string TwoDigits(int value);  // 07

// None when the text is anything else, or the number is too large.
template <class T>                                    // int32_t, uint32_t, int64_t or uint64_t
std::optional<T> ParseDigits(std::string_view text);  // 0 to 9 only; 007 is 7
template <class T>
std::optional<T> ParseInteger(std::string_view text);  // with white space around it, and a sign
// With a decimal point and an exponent, white space around it, and a sign.
std::optional<double> ParseDouble(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
