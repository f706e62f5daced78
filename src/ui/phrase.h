#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

// Numbers as the player writes them, and texts with something in them:
//
//   Number(12500)                                                  // 12 500, or 12,500
//   Phrase(LL("Ár: {} Yang", "Price: {} Yang"), offer.price)
//   Phrase("{} / {}", page + 1, pages)

std::string Number(std::integral auto number);
std::string Number(std::floating_point auto number, int mostDecimals = 2);

std::string Phrase(std::string_view text, const auto&... parts);  // each "{}" gives way to the next part

// ---- How

std::string WholeNumber(int64_t number);
std::string DecimalNumber(double number, int mostDecimals);
std::string PutIn(std::string_view text, std::initializer_list<std::string> parts);

std::string Number(std::integral auto number) { return WholeNumber(static_cast<int64_t>(number)); }
std::string Number(std::floating_point auto number, int mostDecimals) {
  return DecimalNumber(static_cast<double>(number), mostDecimals);
}

std::string Phrase(std::string_view text, const auto&... parts) {
  const auto written = [](const auto& part) {
    if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(part)>>)
      return Number(part);
    else
      return std::string(part);
  };
  return PutIn(text, {written(parts)...});
}
