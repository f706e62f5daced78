#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct KnownActor;

// How those who aren't players move: while they wait, one of a few clips plays, drawn by chance, and some can
// run.
struct QzNpcMotionPolicy {
  struct Entry {
    std::string Root;          // folder of the clips
    std::vector<int> weights;  // %, of "wait.gr2", "wait1.gr2", …
    bool HasRun = false;

    std::string Idle(int roll) const;  // the clip for a chance of 0 to 99
  };

  static Entry MotionOf(const KnownActor& actor, std::string_view root);
  // Of models that are known by their folder.
  static std::optional<Entry> OriginalV088(int32_t id, std::string_view root);
  static std::optional<Entry> OriginalStationaryV086(int32_t id, std::string_view root);
};
using NpcMotions = std::unordered_map<int32_t, QzNpcMotionPolicy::Entry>;  // by race

// Which of these clips plays when:
//   if (auto clip = idle.TrySelect(moving, now, roll)) idle.Complete(*clip, now, duration, started);
class QzNpcIdleState {
 public:
  explicit QzNpcIdleState(QzNpcMotionPolicy::Entry entry) : entry(std::move(entry)) {}

  bool CanRun() const { return entry.HasRun; }
  const std::string& Root() const { return entry.Root; }
  std::optional<std::string> TrySelect(bool wantsRun, double now, int roll);  // none: nothing has to change
  bool Complete(std::string_view clip, double now, double duration, bool success);
  void Interrupted();  // by a strike, a fall, …

 private:
  QzNpcMotionPolicy::Entry entry;
  std::string current, pending;  // clips; empty: none
  bool running = false;
  double due = 0, retryAt = 0;  // s
};
