#pragma once
#include <algorithm>
#include <array>

// What an effect is for. Each kind has its own share of those that may run at once, so that a busy fight
// can't flood the phone.
enum class QzEffectClass { Skill, Persistent, Impact, Buff, OwnBuff, Ambient, Gather222, Stone222 };

class QzEffectBudget {
 public:
  void ConfigureImpacts(int limit) { impactLimit = std::clamp(limit, leastImpacts, mostImpacts); }
  int Limit(QzEffectClass kind) const {
    return kind == QzEffectClass::Impact ? impactLimit : limits[Index(kind)];
  }
  int Count(QzEffectClass kind) const { return counts[Index(kind)]; }
  bool Available(QzEffectClass kind) const { return Count(kind) < Limit(kind); }
  bool TryAcquire(QzEffectClass kind) {
    if (!Available(kind)) return false;
    ++counts[Index(kind)];
    return true;
  }
  void Release(QzEffectClass kind) { counts[Index(kind)] = std::max(0, Count(kind) - 1); }

 private:
  static constexpr int leastImpacts = 8, mostImpacts = 32;
  static constexpr std::array limits{16, 24, 8, 16, 8, 6, 24, 12};
  static size_t Index(QzEffectClass kind) { return static_cast<size_t>(kind); }

  std::array<int, limits.size()> counts{};
  int impactLimit = leastImpacts;
};
