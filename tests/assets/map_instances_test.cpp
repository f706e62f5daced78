/*
 * Parses short lists of map instances and asks which instance lies at a place. Parse refuses the
 * whole list for a single bad row; Select points into the list it was given, so that list has to
 * outlive the answer.
 */
#include "assets/map_instances.h"

#include <gtest/gtest.h>

#include "tests/support/content.h"

namespace {

const std::string header = "QZMAPINSTANCES\t1\n";

std::string Instances(int count) {
  std::string text = header;
  // An instance of 1 by 1 is 128 wide, so these touch without overlapping.
  for (int i = 0; i < count; ++i) text += "a\t" + std::to_string(i * 128) + "\t0\t1\t1\t1\r\n";
  return text;
}

}  // namespace

TEST(MapInstances, AreListedWholeOrNotAtAll) {
  constexpr const char* unknown = "Ismeretlen pályapéldány-jegyzék.";
  constexpr const char* badRow = "Hibás pályapéldánysor.";
  constexpr const char* badPlace = "Hibás pályapéldány.";
  // An empty failure means that the text must be accepted. In the last two cases 99999873 + 128
  // gives an edge at 100000001, and b at 127, 127 overlaps the first instance by one.
  const struct {
    std::string text, failure;
  } cases[] = {
      {"", "Hiányos pályapéldány-jegyzék."},
      {std::string(16385, '\n'), "Hiányos pályapéldány-jegyzék."},
      {header, unknown},
      {Instances(64), ""},
      {Instances(65), unknown},
      {"\uFEFF" + Instances(1), unknown},
      {header + "a\t1\t2\t3\t4\t50.5", ""},
      {header + "a\t1\t2\t3\t4\t50,5", badRow},
      {header + "a\t1\t2\t3\t4\t1e2", badRow},
      {header + "a\t1\t2\t3\t4\t50\t", badRow},
      {header + "a\t+1\t2\t3\t4\t50", badRow},
      {header + "a\t2147483648\t2\t3\t4\t50", badRow},
      {header + "a-b\t1\t2\t3\t4\t50", badPlace},
      {header + std::string(129, 'a') + "\t1\t2\t3\t4\t50", badPlace},
      {header + "a\t1\t2\t65\t64\t50", badPlace},
      {header + "a\t1\t2\t3\t4\t0", badPlace},
      {header + "a\t99999873\t0\t1\t1\t1", badPlace},
      {Instances(2) + "b\t127\t127\t1\t1\t1", "Átfedő pályapéldányok."},
  };
  for (const auto& [text, failure] : cases)
    EXPECT_EQ(FailureOf([&] { QzMapInstanceRegistry::Parse(text); }), failure) << text.substr(0, 80);
}

TEST(MapInstances, GiveWayToMapsOfTheirOwn) {
  const auto instances = QzMapInstanceRegistry::Parse(Instances(2));
  EXPECT_EQ(QzMapInstanceRegistry::Select(instances, {}, 128, 127.9), &instances[1]);
  EXPECT_EQ(QzMapInstanceRegistry::Select(instances, {}, 256, 0), nullptr);
  // This map reaches from 255 to 383 and so overlaps the second instance, 128 to 256, by one. That
  // instance is dropped even at 128, where the map itself isn't; the first one stays.
  const std::vector<QzMapInstanceRegistry::Entry> maps{{"b", 255, 0, 1, 1, 1}};
  EXPECT_EQ(QzMapInstanceRegistry::Select(instances, maps, 128, 0), nullptr);
  EXPECT_EQ(QzMapInstanceRegistry::Select(instances, maps, 127, 0), &instances[0]);
}
