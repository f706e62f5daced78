#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct QzTargetLootRow;
struct QzTargetLootSnapshot;

// What the server says a target can drop, in pages of eight rows. The document repeats its last answer, so
// only what fits a request counts.

struct QzTargetLootRequest {
  int64_t target = 0, epoch = 0;  // target 0: nobody's list is open
  int race = 0;
  int page = 0;
  int afterRevision = 0;  // of the answer that stood there when it was sent
};

struct QzTargetLootPolicy {
  enum Phase { Pending = 1, Answered = 2, Failed = 3 };
  static constexpr int onPage = 8, lastPage = 255;

  static bool Eligible(int64_t own, int64_t target, int type, bool dead);
  static bool Matches(const QzTargetLootSnapshot& page, const QzTargetLootRequest& request);
  static bool CanPage(const QzTargetLootSnapshot* page, int step);

  // In the player's language
  static std::string Count(const QzTargetLootRow& row);
  static std::string Chance(const QzTargetLootRow& row);
  static std::string_view Source(int source);  // empty: it isn't known
  static std::string Details(const QzTargetLootRow& row);
  static std::string_view Status(const QzTargetLootSnapshot& page);  // of an answer; empty: nothing to add
};

// A step to another page, which waits until the server may be asked again. It is forgotten when by then
// another page shows than the one that it was taken on.
class QzTargetBrowse245 {
 public:
  void Offer(const QzTargetLootSnapshot* page, int step);
  std::optional<int> Take(const QzTargetLootSnapshot* page, bool ready);  // the page to ask for
  void Clear() { step = 0; }

 private:
  int step = 0;  // 0: none
  int revision = 0;
};
