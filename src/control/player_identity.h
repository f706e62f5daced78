#pragma once
#include <cstdint>
#include <string>

struct QzActorSnapshot;
struct QzWorldSnapshot;

// The player that the own one has selected. It is somebody else as soon as the world, the own character or
// the name is another.
struct QzPlayerIdentityV166 {
  int64_t Epoch = 0, Owner = 0;
  int64_t Vid = 0;  // 0: nobody is selected
  std::string Name;

  static bool ValidActor(const QzActorSnapshot& own, const QzActorSnapshot& actor);
  bool Capture(const QzWorldSnapshot& world, const QzActorSnapshot& actor);  // false: it can't be selected
  bool Matches(const QzWorldSnapshot& world, const QzActorSnapshot& actor) const;
  void Clear() { *this = {}; }
};
