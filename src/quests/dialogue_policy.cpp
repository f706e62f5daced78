/*
 * Judges a quest page without keeping state: whether it needs the player, can be answered, and has
 * an answer that leaves the talk, which SafeClose finds through HasAction and ExplicitCancel.
 */
#include "quests/dialogue_policy.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "session/quest_document.h"

namespace {

constexpr std::string_view leaves[] = {"bezárás", "bezár", "mégsem", "mégse", "close", "cancel"};
// With 251 choices the last one's place is 250, still below goesOn at 254.
constexpr size_t mostChoices = 251;

}  // namespace

bool QzPlayabilityPolicy::QuestOverlay(bool shopOpen, int serial, int answered, std::string_view source) {
  return serial != answered && !shopOpen && !TerminalQuest(source);
}

bool QzPlayabilityPolicy::TerminalQuest(std::string_view source) {
  return IsBlank(source) || SameIgnoringCase(Trim(source), "[DONE]");
}

bool QzNpcDialogV157::HasAction(const QzQuestPage* page) {
  return page && page->supported && !page->pending &&
         (!page->choices.empty() || page->next || page->done || page->input);
}

int QzNpcDialogV157::SafeClose(const QzQuestPage* page) {
  // The three tests add up as 0 or 1, so exactly one kind of answer may be open: choices beside
  // `next` make 2 and give -1.
  if (!HasAction(page) || page->input || !page->choices.empty() + page->next + page->done != 1) return -1;
  if (page->done) return finishes;
  const size_t count = page->choices.size();
  return count > 0 && count <= mostChoices && ExplicitCancel(page->choices.back()) ? int(count) - 1 : -1;
}

bool QzNpcDialogV157::ExplicitCancel(std::string_view choice) {
  return std::ranges::count(leaves, LowerCase(CollapseWhiteSpace(Composed(choice)))) > 0;
}
