#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/json/json_type.h"

// A JSON document as a plain struct. Its members are the keys, in the order in which they are written:
//
//   struct QzShopItem {
//     int position = 0;
//     int64_t vnum = 0;
//     std::vector<int> sockets;          // absent, null and empty read alike
//     std::optional<QzShopDeal> deal;    // absent differs from an empty one
//   };
//
//   if (auto item = ReadRecord<QzShopItem>(text)) ...
//   std::string text = WriteRecord(*item);
//
// Members are bool, whole numbers of 32 or 64 bits, float, double, std::string, other such structs, and
// std::vector, std::array and std::optional of these.

// None when there is no document: an empty or blank text, or null. What is absent or null keeps the value
// that the struct starts with; unknown keys are passed over. A FormatError, with the place, when the text is
// broken, a value has another type or doesn't fit, or a std::array has another length.
template <class Record>
std::optional<Record> ReadRecord(const std::string& text);

enum class JsonStyle { Compact, Indented };

// The same record always gives the same text. A number that JSON can't write (infinite, none) becomes null.
template <class Record>
std::string WriteRecord(const Record& record, JsonStyle style = JsonStyle::Compact);

bool ReadJson(const std::string& text, const JsonType& type, void* value);
std::string WriteJson(const void* value, const JsonType& type, JsonStyle style);

template <class Record>
std::optional<Record> ReadRecord(const std::string& text) {
  std::optional<Record> record(std::in_place);
  if (!ReadJson(text, JsonTypeOf<Record>::type, &*record)) record.reset();
  return record;
}

template <class Record>
std::string WriteRecord(const Record& record, JsonStyle style) {
  return WriteJson(&record, JsonTypeOf<Record>::type, style);
}
