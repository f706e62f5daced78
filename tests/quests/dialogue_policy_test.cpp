/*
 * Checks the rules for leaving a conversation and for showing one at all. SafeClose gives the
 * index of a choice that ends the talk, a special value when the page can simply be finished, or
 * -1 when there is no sure way out. It gives none for a page that is unsupported, pending, or
 * still has more to come.
 */
#include "quests/dialogue_policy.h"

#include <gtest/gtest.h>

#include "session/quest_document.h"

using Dialog = QzNpcDialogV157;

TEST(DialoguePolicy, OnlyAnExplicitWayOutLeavesATalk) {
  // Puts the way out last, at index count - 1: 250 is accepted and 251 no longer. The count must
  // be at least 1.
  const auto ofMany = [](size_t count) {
    std::vector<std::string> choices(count, "Igen");
    choices.back() = "cancel";
    return choices;
  };
  const struct {
    QzQuestPage page;
    int closes;
  } cases[] = {
      {{.choices = {"Igen", "  Mégsem "}, .supported = true}, 1},
      {{.choices = {"Igen", "Vissza"}, .supported = true}, -1},
      {{.choices = {"Mégsem", "Igen"}, .supported = true}, -1},
      {{.choices = {"Igen", "Close"}, .supported = true, .next = true}, -1},
      {{.choices = {"Close"}}, -1},
      {{.choices = ofMany(251), .supported = true}, 250},
      {{.choices = ofMany(252), .supported = true}, -1},
      {{.supported = true, .done = true}, Dialog::finishes},
      {{.supported = true, .next = true}, -1},
      {{.supported = true, .done = true, .input = true}, -1},
      {{.supported = true, .done = true, .pending = true}, -1},
  };
  for (const auto& [page, closes] : cases) EXPECT_EQ(Dialog::SafeClose(&page), closes);
  EXPECT_EQ(Dialog::SafeClose(nullptr), -1);
}

TEST(DialoguePolicy, AnAnsweredOrEmptyPageOrAShopShowsNoDialogue) {
  using Policy = QzPlayabilityPolicy;
  // The page shows while its number, 5, differs from the one answered last, 4, and words remain
  // besides the end mark.
  EXPECT_TRUE(Policy::QuestOverlay(false, 5, 4, "Szia! [DONE]"));
  EXPECT_FALSE(Policy::QuestOverlay(false, 5, 5, "Szia!"));
  EXPECT_FALSE(Policy::QuestOverlay(true, 5, 4, "Szia!"));
  for (const char* nothing : {"", " \n", "  [done] "})
    EXPECT_FALSE(Policy::QuestOverlay(false, 5, 4, nothing));
}
