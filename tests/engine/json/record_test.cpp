/*
 * Checks that ReadRecord turns JSON text into plain structs and that WriteRecord turns them back.
 * Item gathers the member types under test, while two local structs cover indenting and a large
 * member count. Problem turns a refusal into its message, so that a table can list broken texts
 * beside it. The last test damages a good text at random and sends what is still readable through
 * both directions.
 */
#include "engine/json/record.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "engine/base/errors.h"
#include "tests/support/damaged_json.h"

namespace {

struct Attribute {
  int type = 0;
  float value = 0;
};

// The defaults are part of the tests: serial starts at -1, so a member that is absent or null can
// be told from one read as 0.
struct Item {
  int64_t vnum = 0;
  uint32_t mount = 0;
  int serial = -1;
  double seconds = 0;
  bool bound = false;
  std::string name;
  std::vector<int> sockets;
  std::vector<bool> allowed;
  std::array<int, 2> place{};
  Attribute main;
  std::vector<Attribute> attributes;
  std::optional<Attribute> extra;
  std::optional<std::vector<int>> rows;
};

// Gives the message of the FormatError, or "read" if there is none. A text without a record, such
// as "null", also counts as "read", because the result is not looked at.
std::string Problem(const std::string& text) {
  try {
    ReadRecord<Item>(text);
    return "read";
  } catch (const FormatError& error) {
    return error.what();
  }
}

}  // namespace

TEST(Record, ReadsEachKindOfMemberInAnyOrder) {
  const auto item = ReadRecord<Item>(R"( {
    "attributes": [{"type": 7, "value": 0.004444}, null, {}], "place": [3, -4], "rows": [],
    "vnum": 9007199254740993, "mount": 4294967295, "seconds": 1.5e2, "bound": true,
    "unknown": {"deep": [1, "]", {"x": null}]}, "n\u0061me": "Őr \"\u0151\ud83d\ude00\n",
    "sockets": [1, -2147483648], "allowed": [true, false], "main": {"value": 1e39}
  } )");
  ASSERT_TRUE(item);
  EXPECT_EQ(item->vnum, 9007199254740993);
  EXPECT_EQ(item->mount, 4294967295u);
  EXPECT_EQ(item->serial, -1);
  EXPECT_EQ(item->seconds, 150);
  EXPECT_TRUE(item->bound);
  EXPECT_EQ(item->name, "Őr \"ő😀\n");
  EXPECT_EQ(item->sockets, (std::vector{1, std::numeric_limits<int>::min()}));
  EXPECT_EQ(item->allowed, (std::vector{true, false}));
  EXPECT_EQ(item->place, (std::array{3, -4}));
  EXPECT_TRUE(std::isinf(item->main.value));  // beyond a float, up to whoever uses it
  ASSERT_EQ(item->attributes.size(), 3u);
  EXPECT_EQ(item->attributes[0].value, 0.004444f);
  EXPECT_EQ(item->attributes[1].type, 0);
  EXPECT_FALSE(item->extra);
  EXPECT_TRUE(item->rows && item->rows->empty());
}

TEST(Record, KeepsAbsentApartFromEmptyAndTakesTheLastOfTwo) {
  // The second of two equal keys replaces the first completely: extra ends with type 0 rather than
  // 5, and sockets with {3} rather than {1,2,3}. Null empties an optional but leaves serial at its
  // default.
  const auto item = ReadRecord<Item>(
      R"({"extra":{"type":5},"extra":{},"rows":[1],"rows":null,"sockets":[1,2],"sockets":[3],"serial":null})");
  ASSERT_TRUE(item && item->extra);
  EXPECT_EQ(item->extra->type, 0);
  EXPECT_FALSE(item->rows);
  EXPECT_EQ(item->sockets, std::vector{3});
  EXPECT_EQ(item->serial, -1);

  for (const char* none : {"", " \n", "null", " null\t"}) EXPECT_FALSE(ReadRecord<Item>(none)) << none;
}

TEST(Record, SaysWhatIsBrokenAndWhere) {
  // A message starts with the path to the value, with list positions counted from 0. A missing
  // comma is reported for the object or list around it, so at the top there is no path. Unknown
  // members are checked as well: x fails on tru.
  const struct {
    std::string text, problem;
  } cases[] = {
      {"[]", "a record is expected"},
      {"nul", "a value is expected"},
      {R"({"attributes":[{},{"type":"7"}]})", "attributes[1].type: a whole number is expected"},
      {R"({"serial":1.0})", "serial: a whole number is expected"},
      {R"({"serial":01})", "serial: a whole number is expected"},
      {R"({"serial":2147483648})", "serial: the number doesn't fit"},
      {R"({"mount":-1})", "mount: a whole number is expected"},
      {R"({"vnum":9223372036854775808})", "vnum: the number doesn't fit"},
      {R"({"seconds":1e999})", "seconds: the number doesn't fit"},
      {R"({"seconds":.5})", "seconds: a number is expected"},
      {R"({"seconds":nan})", "seconds: a value is expected"},
      {R"({"bound":1})", "bound: true or false is expected"},
      {R"({"name":5})", "name: a text is expected"},
      {R"({"name":"\ud83d"})", "name: a broken escape sequence"},
      {R"({"name":"a"b})", "a comma is expected"},
      {R"({"place":[1]})", "place: the list is too short"},
      {R"({"place":[1,2,3]})", "place: the list is too long"},
      {R"({"sockets":[1 2]})", "sockets: a comma is expected"},
      {R"({"sockets":[1,]})", "sockets[1]: a whole number is expected"},
      {R"({"sockets":[1)", "sockets: a comma is expected"},
      {R"({"x":tru})", "x: a value is expected"},
      {R"({"bound":true,})", "a key is expected"},
      {R"({"bound" true})", "a colon is expected"},
      {R"({"bound":true)", "a comma is expected"},
      {R"({"bound":true} {})", "something follows the document"},
      {R"({"x":)" + std::string(100000, '['), std::string("x: nested too deeply")},
  };
  for (const auto& [text, problem] : cases) EXPECT_EQ(Problem(text), problem) << text.substr(0, 80);
  // Only the refusal matters here, not its wording. The byte C3 lacks the continuation byte that
  // UTF-8 demands, and a raw line break may not stand inside a JSON string.
  for (const char* text : {R"({"name":"cut off)", "{\"name\":\"\xC3(\"}", "{\"name\":\"two\nlines\"}"})
    EXPECT_NE(Problem(text), "read") << text;
}

TEST(Record, WritesAllMembersInTheirOrder) {
  Item item{.vnum = 9007199254740993, .seconds = 0.1, .name = "\"ő\\\x01\n"};
  item.main.value = std::nanf("");
  item.attributes = {{1, 0.1f}, {2, -1e20f}};
  item.rows.emplace();
  const std::string text = WriteRecord(item);
  EXPECT_EQ(
      text,
      R"({"vnum":9007199254740993,"mount":0,"serial":-1,"seconds":0.1,"bound":false,)"
      R"("name":"\"ő\\\u0001\n","sockets":[],"allowed":[],"place":[0,0],"main":{"type":0,"value":null},)"
      R"("attributes":[{"type":1,"value":0.1},{"type":2,"value":-1e+20}],"extra":null,"rows":[]})");
  // Reading null leaves the value at 0, which is written with one character instead of four, hence
  // the 3.
  EXPECT_EQ(WriteRecord(*ReadRecord<Item>(text)).size(), text.size() - 3);  // the null became 0

  struct Page {
    std::vector<Attribute> rows{{1, 2}};
    std::vector<int> none;
  };
  EXPECT_EQ(
      WriteRecord(Page(), JsonStyle::Indented),
      "{\n  \"rows\": [\n    {\n      \"type\": 1,\n      \"value\": 2\n    }\n  ],\n  \"none\": []\n}");
}

TEST(Record, MayHave64Members) {
  // Four groups of 16 members. The numbers read below are the members' positions, so c1, the 17th,
  // gets 17.
  struct Wide {
    int a1, a2, a3, a4, a5, a6, a7, a8, b1, b2, b3, b4, b5, b6, b7, b8;
    int64_t c1, c2, c3, c4, c5, c6, c7, c8, d1, d2, d3, d4, d5, d6, d7, d8;
    bool e1, e2, e3, e4, e5, e6, e7, e8, f1, f2, f3, f4, f5, f6, f7, f8;
    int g1, g2, g3, g4, g5, g6, g7, g8, h1, h2, h3, h4, h5, h6, h7, last;
  };
  const auto wide = ReadRecord<Wide>(R"({"last":64,"a1":1,"c1":17,"f8":true,"g1":49})");
  EXPECT_EQ(wide->a1 + wide->c1 + wide->f8 + wide->g1 + wide->last, 1 + 17 + 1 + 49 + 64);
  EXPECT_TRUE(WriteRecord(*wide).ends_with(R"("h7":0,"last":64})"));
}

// Damaged texts are read or refused, and what is read can be written and read again.
TEST(Record, SurvivesDamage) {
  const std::string whole =
      R"({"vnum":12,"name":"a\u00e1\n","x":{"q":[1,{"z":null}]},"attributes":[{"type":1,"value":-0.5}, null],)"
      R"("extra":{"type":5},"place":[1,2],"allowed":[true],"rows":[1,2,3],"seconds":1e3})";
  // The fixed seed starts the same random sequence in each run, so a failure can be repeated.
  std::mt19937 random(20);
  int read = 0;
  for (int round = 0; round < 20000; ++round) {
    std::string text = whole;
    for (int faults = 1 + random() % 3; faults > 0; --faults) Damage(text, random);
    try {
      if (const auto item = ReadRecord<Item>(text)) {
        ++read;
        EXPECT_TRUE(ReadRecord<Item>(WriteRecord(*item))) << text;
      }
    } catch (const FormatError&) {
    }
  }
  // Without this, a reader that refuses nearly everything would pass.
  EXPECT_GT(read, 100);
}
