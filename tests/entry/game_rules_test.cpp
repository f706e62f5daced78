/*
 * Checks which rule files are accepted and what the fingerprint of the rules depends on. Both
 * tests start from the same sound rules and change one thing at a time. Files are made by writing
 * the record out and parsing it again, so the checks see what a real file would hold.
 */
#include "entry/game_rules.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"

namespace {

// These must pass unharmed, which is checked before the cases; otherwise a case could be refused
// for a fault that it did not bring.
QzRules237 Rules() {
  return {.schema = 1,
          .discord = "halvanor",
          .huIntro = "Üdvözlünk!",
          .enIntro = "Welcome!",
          .sections = {{"Nevek", "Ne sérts senkit.", "Names", "Offend nobody."}}};
}

TEST(GameRules, OneFaultRefusesTheWholeFile) {
  struct Case {
    const char* name;
    void (*harm)(QzRules237&);
  };
  // The 33 sections are copies of the sound one, so their number is the only fault.
  const Case cases[] = {
      {"schema", [](auto& r) { r.schema = 2; }},
      {"short invitation", [](auto& r) { r.discord = "a"; }},
      {"invitation to another address", [](auto& r) { r.discord = "../evil"; }},
      {"no introduction", [](auto& r) { r.enIntro = " "; }},
      {"no section", [](auto& r) { r.sections.clear(); }},
      {"33 sections", [](auto& r) { r.sections.resize(33, r.sections[0]); }},
      {"long title", [](auto& r) { r.sections[0].ht = std::string(161, 'a'); }},
      {"markup", [](auto& r) { r.sections[0].eb = "<b>"; }},
  };
  EXPECT_NO_THROW(QzRules237::Parse(WriteRecord(Rules())));
  for (const Case& c : cases) {
    QzRules237 rules = Rules();
    c.harm(rules);
    EXPECT_THROW(QzRules237::Parse(WriteRecord(rules)), InvalidDataError) << c.name;
  }
  const std::string text = WriteRecord(Rules());
  // The limit is 64000 UTF-16 units, and not bytes, of which Hungarian letters take more. Spaces
  // at the end fill the file up to it without changing the record.
  EXPECT_NO_THROW(QzRules237::Parse(text + std::string(64000 - Utf16Length(text), ' ')));
  EXPECT_THROW(QzRules237::Parse(text + std::string(64001 - Utf16Length(text), ' ')), InvalidDataError);
}

// English words and the invitation leave the fingerprint alone, and so do runs of white space and
// an accent written as a character of its own.
TEST(GameRules, AcceptedAreTheHungarianWords) {
  const auto changed = [](void (*change)(QzRules237&)) {
    QzRules237 rules = Rules();
    change(rules);
    return rules.Fingerprint() != Rules().Fingerprint();
  };
  EXPECT_EQ(Rules().Fingerprint().size(), 64u);
  EXPECT_FALSE(changed([](auto& r) { r.sections[0].eb = "Be kind."; }));
  EXPECT_FALSE(changed([](auto& r) { r.discord = "other"; }));
  EXPECT_FALSE(changed([](auto& r) { r.sections[0].hb = " Ne  sérts\nsenkit."; }));
  EXPECT_FALSE(changed([](auto& r) { r.huIntro = "U\u0308dvözlünk!"; }));
  EXPECT_TRUE(changed([](auto& r) { r.sections[0].hb = "Ne sérts meg senkit."; }));
  // The same words in swapped fields must count as a change, so title and body cannot simply be
  // poured together.
  EXPECT_TRUE(changed([](auto& r) { std::swap(r.sections[0].ht, r.sections[0].hb); }));
}

}  // namespace
