/*
 * Checks the conversion between UTF-8 and Windows-1250 and the texts that AddPracticeTexts puts
 * into a module. Labels in square brackets are turned into words of the display language, which
 * the module keeps between calls and which is Hungarian until it is set.
 */
#include "companions/practice_texts.h"

#include <gtest/gtest.h>

#include "companions/windows_1250.h"
#include "engine/modules/local_module.h"

TEST(Texts, TravelInTheServersEncoding) {
  EXPECT_EQ(ToWindows1250("Qz teszt").size(), 8u);
  EXPECT_EQ(ToWindows1250("€ őŰ˙"), (std::vector<uint8_t>{0x80, ' ', 0xF5, 0xDB, 0xFF}));
  // Each character that has no place in the encoding becomes one question mark, though 日 has three
  // bytes; so does a byte that isn't UTF-8.
  EXPECT_EQ(ToWindows1250("日\xFF"), (std::vector<uint8_t>{'?', '?'}));

  // Includes the bytes to which Windows-1250 gives no character; they have to survive the way
  // there and back, too.
  std::vector<uint8_t> all(256);
  for (size_t i = 0; i < all.size(); ++i) all[i] = static_cast<uint8_t>(i);
  EXPECT_EQ(ToWindows1250(FromWindows1250(all)), all);
}

TEST(Texts, ShowLabelsInTheLanguageOfTheDisplay) {
  // The last case holds labels without a number, of an unknown kind or empty: they stay as they
  // were written.
  const struct {
    std::string_view source, hungarian, english;
  } cases[] = {
      {"[LC;Szia!;Hi!]", "Szia!", "Hi!"},
      {"Kaptál: [IN;27001], [IN;19]. [LS;Siess!;Hurry!]", "Kaptál: Tárgy 27001, Tárgy 19. Siess!",
       "Kaptál: Item 27001, Item 19. Hurry!"},
      {"[MN;101] [SN;5]", "Szörny 101 Képesség 5", "Monster 101 Skill 5"},
      {"[IN;] [XN;1] []", "[IN;] [XN;1] []", "[IN;] [XN;1] []"},
  };
  LocalModule module;
  AddPracticeTexts(module);
  auto display = [&](std::string_view text) {
    return module.Call<std::string>("displayText", PhoneObject::AssetManager, text);
  };
  for (const auto& [source, hungarian, english] : cases) {
    module.Call("setDisplayLanguage222", false);
    EXPECT_EQ(display(source), hungarian);
    module.Call("setDisplayLanguage222", true);
    EXPECT_EQ(display(source), english);
  }
}

TEST(Texts, DescribeItems) {
  LocalModule module;
  AddPracticeTexts(module);
  const auto describe = [&](std::string_view state) {
    return module.Call<std::string>("itemDescription", PhoneObject::AssetManager, 27001, state);
  };
  // The attribute of type 0 adds no line, and below a count of 1 isn't mentioned either.
  EXPECT_EQ(describe(R"({"count": 3, "attributes": [{"type": 1, "value": 500}, {"type": 0}]})"),
            "Tárgy 27001\nMennyiség: 3\nMax. TP +500");
  module.Call("setDisplayLanguage222", true);
  EXPECT_EQ(describe(R"({"count": 1})"), "Item 27001");
}
