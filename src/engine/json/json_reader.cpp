// Only the first of simdjson's two stages is used: it finds where the tokens start, and checks the UTF-8
// and the quotes. The second one, the walk along the tokens, is this reader: it puts each value straight
// into its member, without a tree in between.
#include <simdjson.h>

#include <algorithm>
#include <charconv>
#include <cstring>

#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"

namespace {

using Kind = JsonType::Kind;

// Records, lists and arrays all count through ReadSeries, even below an unknown key: the 64th open
// bracket is still read and the 65th fails, which bounds the recursion.
constexpr int deepestNesting = 64;
constexpr size_t keptLength = 8 << 20;  // the memory for a longer text's tokens is given back after use
constexpr std::string_view whiteSpace = " \t\r\n";

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsWhiteSpace(char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; }
// Without the check of the length, a lone quote would count as its own front and back.
bool IsQuoted(std::string_view token) {
  return token.size() >= 2 && token.front() == '"' && token.back() == '"';
}

// A Read method starts with token at the first token of its value and, on success, leaves it at
// the one behind the value. A failure returns false up through the callers, and those that know a
// key or an index put it in front of place. What was read before the failure stays in the record.
class JsonReader {
 public:
  JsonReader(const std::string& text, const uint32_t* tokens) : text(text.data()), token(tokens) {}

  bool ReadRoot(const JsonType& type, void* value) { return ReadValue(type, static_cast<std::byte*>(value)); }
  const uint32_t* NextToken() const { return token; }
  std::string Failure() const { return place.empty() ? problem : place + ": " + problem; }

 private:
  char Peek() const { return text[*token]; }
  // A bracket, comma or colon, a whole text with its quotes, or whatever else stands between two of these.
  std::string_view Next() {
    // A token reaches up to the start of the next one, so spaces behind it have to be cut off. In
    // "[12 , 3]" the tokens start at 0, 1, 4, 6 and 7, and the second one is "12 " before the cut.
    const char* start = text + token[0];
    const char* end = text + token[1];
    while (end > start && IsWhiteSpace(end[-1])) --end;
    ++token;
    return {start, end};
  }

  bool ReadValue(const JsonType& type, std::byte* value);
  template <class Number>
  bool ReadWhole(std::string_view digits, Number& value);
  template <class Number>
  bool ReadReal(std::string_view digits, Number& value);
  bool ReadText(std::string_view quoted, std::string& value);
  bool Unescape(std::string_view escaped, std::string& value);
  bool ReadRecord(const JsonType& type, std::byte* record);
  bool ReadRareMember(std::string_view key, const JsonType& type, std::byte* record);
  bool ReadArray(const JsonType& type, std::byte* array);
  bool ReadList(const JsonType& type, std::byte* list);
  bool ReadBoolList(std::vector<bool>& list);
  bool ReadOptional(const JsonType& type, std::byte* optional);
  bool PassOver();
  template <class ReadItem>
  bool ReadSeries(char open, char close, ReadItem readItem);

  bool Fail(std::string_view what) {
    problem = what;
    return false;
  }
  // The place grows from the inside out while the calls return. A failure in "port" of the third
  // item of "servers" gives "port", then "[2].port", then "servers[2].port": a dot goes in only
  // before a name, not before an index.
  bool FailIn(std::string_view outer) {
    if (!place.empty() && place[0] != '[') place.insert(0, ".");
    place.insert(0, outer);
    return false;
  }
  bool FailAt(size_t index) { return FailIn('[' + std::to_string(index) + ']'); }

  const char* text;
  const uint32_t* token;  // where the next one starts; two more behind the last start at the final zero
  int depth = 0;
  std::string problem, place;
};

// Part of its callers, since a call for each value takes a fifth of the whole time.
[[gnu::always_inline]] inline bool JsonReader::ReadValue(const JsonType& type, std::byte* value) {
  // A null is taken for every kind. It empties a type that has a clear function, and any other
  // member keeps the value it had. Other words that start with n fail in the comparison.
  if (Peek() == 'n') {
    if (type.clear) type.clear(value);
    return Next() == "null" || Fail("a value is expected");
  }
  switch (type.kind) {
    case Kind::Bool: {
      const std::string_view word = Next();
      *reinterpret_cast<bool*>(value) = word == "true";
      return word == "true" || word == "false" || Fail("true or false is expected");
    }
    case Kind::Int32:
      return ReadWhole(Next(), *reinterpret_cast<int32_t*>(value));
    case Kind::Uint32:
      return ReadWhole(Next(), *reinterpret_cast<uint32_t*>(value));
    case Kind::Int64:
      return ReadWhole(Next(), *reinterpret_cast<int64_t*>(value));
    case Kind::Uint64:
      return ReadWhole(Next(), *reinterpret_cast<uint64_t*>(value));
    case Kind::Float:
      return ReadReal(Next(), *reinterpret_cast<float*>(value));
    case Kind::Double:
      return ReadReal(Next(), *reinterpret_cast<double*>(value));
    case Kind::Text:
      return ReadText(Next(), *reinterpret_cast<std::string*>(value));
    case Kind::Record:
      return ReadRecord(type, value);
    case Kind::Array:
      return ReadArray(type, value);
    case Kind::List:
      return ReadList(type, value);
    case Kind::BoolList:
      return ReadBoolList(*reinterpret_cast<std::vector<bool>*>(value));
    case Kind::Optional:
      return ReadOptional(type, value);
  }
  return false;
}

// A null has already been handled by ReadValue. The add function puts a fresh element in place of
// an old one, so members missing from the text don't keep earlier values.
bool JsonReader::ReadOptional(const JsonType& type, std::byte* optional) {
  return ReadValue(*type.element, static_cast<std::byte*>(type.add(optional)));
}

template <class Number>
bool JsonReader::ReadWhole(std::string_view digits, Number& value) {
  const char* end = digits.data() + digits.size();
  const auto [stop, error] = std::from_chars(digits.data(), end, value);
  if (digits.starts_with('-')) digits.remove_prefix(1);
  // A number out of range still stops at its end, so it passes this line and fails on the next
  // with the other message. "1.5" stops early, "-5" is invalid for an unsigned type, and "007" has
  // a needless zero; "-0" passes for a signed type. Empty digits are invalid too, which has to be
  // tested before digits[0] is read.
  if (error == std::errc::invalid_argument || stop != end || (digits[0] == '0' && digits.size() > 1))
    return Fail("a whole number is expected");
  return error == std::errc() || Fail("the number doesn't fit");
}

// Whether it is a number in JSON's own form.
bool IsNumber(std::string_view text) {
  const auto pass = [&](std::string_view oneOf) {
    const bool there = !text.empty() && oneOf.find(text[0]) != std::string_view::npos;
    if (there) text.remove_prefix(1);
    return there;
  };
  const auto passDigits = [&] {
    const size_t before = text.size();
    while (!text.empty() && IsDigit(text[0])) text.remove_prefix(1);
    return text.size() < before;
  };
  pass("-");
  // After a leading zero no more digits are taken, so "01" leaves "1" over and fails at the end,
  // while "-0.5e+3" is used up completely.
  if (!pass("0") && !passDigits()) return false;
  if (pass(".") && !passDigits()) return false;
  if (pass("eE")) {
    pass("+-");
    if (!passDigits()) return false;
  }
  return text.empty();
}

template <class Number>
bool JsonReader::ReadReal(std::string_view digits, Number& value) {
  // This has to come first, since from_chars would also take "inf", "nan", "01" and "1.".
  if (!IsNumber(digits)) return Fail("a number is expected");
  const char* start = digits.data();
  const char* end = start + digits.size();
  if (std::from_chars(start, end, value).ec == std::errc()) return true;
  // What only a double can hold is infinite or zero as a float, and up to whoever uses it.
  double wide = 0;
  // A double has no wider type to fall back on. For a float, 1e40 gets past this line, but 1e400
  // fails here as well.
  if (std::is_same_v<Number, double> || std::from_chars(start, end, wide).ec != std::errc())
    return Fail("the number doesn't fit");
  value = static_cast<Number>(wide);
  return true;
}

bool JsonReader::ReadText(std::string_view quoted, std::string& value) {
  if (!IsQuoted(quoted)) return Fail("a text is expected");
  const std::string_view inside = quoted.substr(1, quoted.size() - 2);
  if (inside.find('\\') != std::string_view::npos) return Unescape(inside, value);
  value = inside;
  return true;
}

// A UTF-16 unit's four digits; none when there are others.
std::optional<char32_t> TakeUnit(std::string_view& rest) {
  // Being unsigned, it makes from_chars refuse a minus sign, and four hexadecimal digits can't
  // overflow it.
  uint16_t unit = 0;
  const std::string_view digits = rest.substr(0, 4);
  const char* end = digits.data() + digits.size();
  if (digits.size() < 4 || std::from_chars(digits.data(), end, unit, 16).ptr != end) return std::nullopt;
  rest.remove_prefix(4);
  return unit;
}

// What follows "\u", with its second half when it has one.
std::optional<char32_t> TakeEscapedCharacter(std::string_view& rest) {
  const auto unit = TakeUnit(rest);
  if (!unit || *unit < 0xD800 || *unit > 0xDFFF) return unit;
  // A second half can't come first, and a first half needs another escape right behind it.
  if (*unit > 0xDBFF || !rest.starts_with("\\u")) return std::nullopt;
  rest.remove_prefix(2);
  const auto second = TakeUnit(rest);
  if (!second || *second < 0xDC00 || *second > 0xDFFF) return std::nullopt;
  // Each half carries ten bits: D83D and DE00 give 0x10000 + 0xF400 + 0x200, which is 0x1F600.
  return 0x10000 + ((*unit - 0xD800) << 10) + (*second - 0xDC00);
}

bool JsonReader::Unescape(std::string_view rest, std::string& value) {
  // The two strings match by position: n is at index 5 in the first, and the line feed is at index
  // 5 in the second.
  constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
  value.clear();
  // The escaped length is enough, since no escape is shorter than its UTF-8: six characters give
  // at most three bytes, and a pair of twelve gives four.
  value.reserve(rest.size());  // so that no part of a secret is left where it grew
  for (size_t escape; (escape = rest.find('\\')) != std::string_view::npos;) {
    value += rest.substr(0, escape);
    // There is a character behind every backslash, because one right before the closing quote
    // would have escaped that quote.
    const char letter = rest[escape + 1];
    rest.remove_prefix(escape + 2);
    if (const size_t known = letters.find(letter); known != std::string_view::npos) {
      value += meanings[known];
    } else {
      const auto character = letter == 'u' ? TakeEscapedCharacter(rest) : std::nullopt;
      if (!character) return Fail("a broken escape sequence");
      AppendCharacter(value, *character);
    }
  }
  value += rest;
  return true;
}

// What stands between brackets, with commas in between.
template <class ReadItem>
bool JsonReader::ReadSeries(char open, char close, ReadItem readItem) {
  if (Peek() != open) return Fail(open == '{' ? "a record is expected" : "a list is expected");
  if (++depth > deepestNesting) return Fail("nested too deeply");
  ++token;
  if (Peek() == close) {
    ++token;
  } else {
    // The loop starts with a comma that isn't in the text, to let the first item in. Then it takes
    // the character behind each item, so the closing bracket is consumed here too. In "[1,2]" it
    // sees a comma, then the bracket. In "[1" it sees the final zero and fails.
    for (char after = ','; after != close; after = text[*token++]) {
      if (after != ',') return Fail("a comma is expected");
      if (!readItem()) return false;
    }
  }
  // Only a success counts down again, so a reader is of no use after a failure.
  --depth;
  return true;
}

// Keys mostly come in the order of the members, so each search starts behind the last one's result.
const JsonMember* FindMember(std::span<const JsonMember> members, std::string_view name, size_t& next) {
  // With no members the loop never runs, so members[0] isn't touched. With members a, b and c, the
  // key a leaves next at 1; the key c then tries b and c, and next wraps to 0. A miss leaves next
  // where it was.
  for (size_t tried = 0; tried < members.size(); ++tried) {
    const JsonMember& member = members[next];
    if (++next == members.size()) next = 0;
    if (member.name == name) return &member;
  }
  return nullptr;
}

// Members that the text doesn't name keep their values, and a key that comes twice is read twice
// into the same member.
bool JsonReader::ReadRecord(const JsonType& type, std::byte* record) {
  size_t next = 0;
  return ReadSeries('{', '}', [&] {
    const std::string_view key = Next();
    if (!IsQuoted(key)) return Fail("a key is expected");
    if (Peek() != ':') return Fail("a colon is expected");
    ++token;
    const JsonMember* member = FindMember(type.members, key.substr(1, key.size() - 2), next);
    if (!member) return ReadRareMember(key, type, record);
    return ReadValue(*member->type, record + member->offset) || FailIn(member->name);
  });
}

// The key is unknown, or written with escape sequences.
bool JsonReader::ReadRareMember(std::string_view key, const JsonType& type, std::byte* record) {
  std::string name;
  if (!ReadText(key, name)) return false;
  const auto* member = FindIn(type.members, name, &JsonMember::name);
  if (!member) return PassOver() || FailIn(name);
  return ReadValue(*member->type, record + member->offset) || FailIn(name);
}

bool JsonReader::ReadArray(const JsonType& type, std::byte* array) {
  // The length isn't stored but follows from the sizes: three floats take 12 bytes, and 12 / 4 is
  // 3.
  const size_t length = type.size / type.element->size;
  size_t count = 0;
  const bool read = ReadSeries('[', ']', [&] {
    // Tested before the element's address is used, so that nothing is written behind the array.
    if (count == length) return Fail("the list is too long");
    std::byte* element = array + count++ * type.element->size;
    return ReadValue(*type.element, element) || FailAt(count - 1);
  });
  return read && (count == length || Fail("the list is too short"));
}

bool JsonReader::ReadList(const JsonType& type, std::byte* list) {
  // Without this, items would be added to the defaults, or to those of an earlier key of the same
  // name.
  type.clear(list);
  size_t count = 0;
  return ReadSeries('[', ']', [&] {
    ++count;
    return ReadValue(*type.element, static_cast<std::byte*>(type.add(list))) || FailAt(count - 1);
  });
}

bool JsonReader::ReadBoolList(std::vector<bool>& list) {
  list.clear();
  return ReadSeries('[', ']', [&] {
    // A new false for each item, so that a null, which leaves a bool as it is, adds false and not
    // the value before it.
    bool value = false;
    if (!ReadValue(JsonTypeOf<bool>::type, reinterpret_cast<std::byte*>(&value))) return FailAt(list.size());
    list.push_back(value);
    return true;
  });
}

// A value that nobody reads still has to be a whole one.
bool JsonReader::PassOver() {
  // With no members, each key goes to ReadRareMember and from there back to PassOver, so the null
  // record pointer is never used.
  static constexpr JsonType unknownRecord{Kind::Record};
  std::string unread;
  switch (Peek()) {
    case '{':
      return ReadRecord(unknownRecord, nullptr);
    case '[':
      return ReadSeries('[', ']', [&] { return PassOver(); });
    case '"':
      return ReadText(Next(), unread);
    default: {
      const std::string_view word = Next();
      return word == "true" || word == "false" || word == "null" || IsNumber(word) ||
             Fail("a value is expected");
    }
  }
}

bool IsNoDocument(std::string_view text) {
  constexpr std::string_view null = "null";
  // In a text of nothing but white space the search finds no position, and the minimum turns that
  // into the whole length.
  text.remove_prefix(std::min(text.find_first_not_of(whiteSpace), text.size()));
  if (text.starts_with(null)) text.remove_prefix(null.size());
  return text.find_first_not_of(whiteSpace) == std::string_view::npos;
}

using TokenFinder = std::unique_ptr<simdjson::internal::dom_parser_implementation>;

void FindTokens(const std::string& text, TokenFinder& finder) {
  simdjson::error_code error = simdjson::SUCCESS;
  // The memory is made at the first use and grows only when a text is longer than any it has had
  // room for.
  if (!finder)
    error = simdjson::get_active_implementation()->create_dom_parser_implementation(text.size(), 1, finder);
  else if (finder->capacity() < text.size())
    error = finder->set_capacity(text.size());
  if (!error)
    error = finder->stage1(reinterpret_cast<const uint8_t*>(text.data()), text.size(),
                           simdjson::stage1_mode::regular);
  if (error) throw FormatError(simdjson::error_message(error));
}

}  // namespace

// Returns false and leaves the value alone when the text is empty, blank or just null. Any other
// text is read or throws, and then the value may be partly filled.
bool ReadJson(const std::string& text, const JsonType& type, void* value) {
  if (IsNoDocument(text)) return false;
  thread_local TokenFinder finder;  // its memory serves all documents
  FindTokens(text, finder);

  const uint32_t* tokens = finder->structural_indexes.get();
  JsonReader reader(text, tokens);
  const bool read = reader.ReadRoot(type, value);
  const bool whole = reader.NextToken() == tokens + finder->n_structural_indexes;
  // The token pointers lead into the finder's memory, so this has to follow the reading and the
  // comparison above. It precedes the throws, so that a failed document gives its memory back as
  // well.
  if (text.size() > keptLength) finder.reset();
  if (!read) throw FormatError(reader.Failure());
  if (!whole) throw FormatError("something follows the document");
  return true;
}
