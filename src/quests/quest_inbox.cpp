/*
 * Queues newly arrived letters and presents them one at a time for 5 s, by comparing the letters
 * told with those known before.
 */
#include "quests/quest_inbox.h"

#include "engine/text/unicode.h"
#include "session/letters_document.h"

namespace {
constexpr size_t mostWaiting = 8;
constexpr double shows = 5;  // s
}  // namespace

void QzQuestInbox235::Quiet() {
  queue.clear();
  active = -1;
}

void QzQuestInbox235::Observe(const QzLetters& told, bool quiet) {
  if (quiet) Quiet();
  if (!told.letters || revision == told.revision) return;
  // The first report fills the known letters without announcing them, so old ones don't pop up at
  // the start.
  const bool announces = revision && !quiet;
  revision = told.revision;
  std::set<int> there;
  for (const auto& [index, title] : *told.letters)
    if (index >= 0 && !IsBlank(title) && there.insert(index).second && announces && !known.contains(index) &&
        queue.size() < mostWaiting)
      queue.push_back(index);
  known = std::move(there);
  if (!known.contains(active)) active = -1;
  std::erase_if(queue, [this](int index) { return !known.contains(index); });
}

int QzQuestInbox235::Present(double now, bool covered) {
  // While covered, the time starts anew, so a letter gets its full 5 s afterwards.
  if (covered) {
    expires = now + shows;
    return -1;
  }
  if (now >= expires) active = -1;
  if (active < 0 && !queue.empty()) {
    active = queue.front();
    queue.pop_front();
    expires = now + shows;
  }
  return active;
}
