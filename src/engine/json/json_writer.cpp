/*
 * Appends a value to one growing string as JSON, led by its type's table. WriteValue picks the
 * writing by kind, and records, lists and optionals come back to it for what they contain. The
 * brackets, commas and line breaks go through StartItem, Close and NewLine, which share the depth:
 * it is raised after an opening bracket and lowered in Close. The compact style differs only in
 * leaving out the line breaks and the space after a colon.
 */
#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/json/record.h"

namespace {

using Kind = JsonType::Kind;

constexpr size_t firstRoom = 512;  // enough for a text with a secret, so that no part is left where it grew

class JsonWriter {
 public:
  explicit JsonWriter(JsonStyle style) : indented(style == JsonStyle::Indented) {}

  void WriteValue(const JsonType& type, const std::byte* value);
  std::string text;

 private:
  template <class Number>
  void WriteNumber(const std::byte* value);
  void WriteText(std::string_view value);
  void WriteEscape(char c);
  void WriteRecord(const JsonType& type, const std::byte* record);
  void WriteList(const JsonType& type, std::span<const std::byte> elements);
  void WriteBoolList(const std::vector<bool>& list);

  // Between the brackets: an item starts on its own line, and so does what closes a series that has any.
  void StartItem(bool first);
  void Close(char bracket, bool empty);
  void NewLine();

  const bool indented;
  int depth = 0;
};

void JsonWriter::WriteValue(const JsonType& type, const std::byte* value) {
  switch (type.kind) {
    case Kind::Bool:
      text += *reinterpret_cast<const bool*>(value) ? "true" : "false";
      break;
    case Kind::Int32:
      WriteNumber<int32_t>(value);
      break;
    case Kind::Uint32:
      WriteNumber<uint32_t>(value);
      break;
    case Kind::Int64:
      WriteNumber<int64_t>(value);
      break;
    case Kind::Uint64:
      WriteNumber<uint64_t>(value);
      break;
    case Kind::Float:
      WriteNumber<float>(value);
      break;
    case Kind::Double:
      WriteNumber<double>(value);
      break;
    case Kind::Text:
      WriteText(*reinterpret_cast<const std::string*>(value));
      break;
    case Kind::Record:
      WriteRecord(type, value);
      break;
    case Kind::Array:
    case Kind::List:
      WriteList(type, type.elements(value));
      break;
    case Kind::BoolList:
      WriteBoolList(*reinterpret_cast<const std::vector<bool>*>(value));
      break;
    case Kind::Optional:
      if (const auto inside = type.elements(value); inside.empty())
        text += "null";
      else
        WriteValue(*type.element, inside.data());
      break;
  }
}

template <class Number>
void JsonWriter::WriteNumber(const std::byte* value) {
  const Number number = *reinterpret_cast<const Number*>(value);
  if constexpr (std::is_floating_point_v<Number>) {
    // JSON has no infinity and no NaN. When such a null is read back, the number keeps the value
    // it had before.
    if (!std::isfinite(number)) {
      text += "null";
      return;
    }
  }
  // Enough for the longest results: 20 characters for a 64-bit whole number and 24 for the
  // shortest form of a double that reads back the same.
  char digits[32];
  text.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

// Without the cast, the bytes of UTF-8 above 0x7F would be negative where char is signed, and
// would count as control characters.
bool NeedsEscape(char c) { return static_cast<unsigned char>(c) < 0x20 || c == '"' || c == '\\'; }

void JsonWriter::WriteText(std::string_view value) {
  text += '"';
  for (auto next = value.begin(); next != value.end();) {
    // Everything up to the next character that needs an escape is appended in one piece.
    const auto escaped = std::find_if(next, value.end(), NeedsEscape);
    text.append(next, escaped);
    next = escaped;
    if (next != value.end()) WriteEscape(*next++);
  }
  text += '"';
}

void JsonWriter::WriteEscape(char c) {
  constexpr std::string_view known = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt",
                             hexadecimal = "0123456789abcdef";
  text += '\\';
  if (const size_t letter = known.find(c); letter != std::string_view::npos) {
    text += letters[letter];
  } else {
    text += "u00";
    text += hexadecimal[c >> 4];
    text += hexadecimal[c & 15];
  }
}

void JsonWriter::WriteRecord(const JsonType& type, const std::byte* record) {
  text += '{';
  ++depth;
  for (const JsonMember& member : type.members) {
    StartItem(&member == type.members.data());
    text += '"';
    text += member.name;
    text += indented ? "\": " : "\":";
    WriteValue(*member.type, record + member.offset);
  }
  // Never empty, since ListMembers demands at least one member.
  Close('}', false);
}

void JsonWriter::WriteList(const JsonType& type, std::span<const std::byte> elements) {
  text += '[';
  ++depth;
  // Counts in bytes: three int32_t make 12 bytes, with items at 0, 4 and 8.
  for (size_t at = 0; at < elements.size(); at += type.element->size) {
    StartItem(at == 0);
    WriteValue(*type.element, elements.data() + at);
  }
  Close(']', elements.empty());
}

void JsonWriter::WriteBoolList(const std::vector<bool>& list) {
  text += '[';
  ++depth;
  for (size_t i = 0; i < list.size(); ++i) {
    StartItem(i == 0);
    text += list[i] ? "true" : "false";
  }
  Close(']', list.empty());
}

void JsonWriter::StartItem(bool first) {
  if (!first) text += ',';
  NewLine();
}

void JsonWriter::Close(char bracket, bool empty) {
  // Lowered before the new line, so that the bracket lines up with the line that opened it.
  --depth;
  if (!empty) NewLine();
  text += bracket;
}

void JsonWriter::NewLine() {
  if (!indented) return;
  text += '\n';
  text.append(depth * 2, ' ');
}

}  // namespace

std::string WriteJson(const void* value, const JsonType& type, JsonStyle style) {
  JsonWriter writer(style);
  writer.text.reserve(firstRoom);
  writer.WriteValue(type, static_cast<const std::byte*>(value));
  // The text is a member and not a local variable, so without the move it would be copied.
  return std::move(writer.text);
}
