/*
 * Checks the decoding of base64url, random ids and the hashes against known values.
 */
#include "engine/device/encoding.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/device/hash.h"

TEST(Encoding, ReadsBase64Url) {
  const struct {
    std::string_view text;
    std::optional<std::string> bytes;
  } cases[] = {{"", ""},
               {"cXpzMXxsaXZl", "qzs1|live"},
               {"_-8", "\xFF\xEF"},
               {"_w", "\xFF"},
               {"a", std::nullopt},
               {"a/b=", std::nullopt},
               {"a+bc", std::nullopt},
               {"ab c", std::nullopt}};
  for (const auto& [text, bytes] : cases) EXPECT_EQ(FromBase64Url(text), bytes) << text;
}

TEST(Encoding, MakesIdsThatDiffer) {
  std::set<std::string> ids;
  for (int i = 0; i < 100; ++i) ids.insert(RandomId());
  EXPECT_EQ(ids.size(), 100u);
  EXPECT_EQ(ids.begin()->find_first_not_of("0123456789abcdef"), std::string::npos);
  // An odd length cannot come from whole bytes at two digits each.
  EXPECT_EQ(RandomId(15).size(), 15u);
}

TEST(Hash, AgreesWithThePublishedValues) {
  EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(Fnv1a32("foobar"), 0xBF9CF968);
  // The hash of the first part serves as the start for the second.
  EXPECT_EQ(Fnv1a32("bar", Fnv1a32("foo")), 0xBF9CF968);
  EXPECT_EQ(Hex("\x01\xF5"), "01f5");
}
