#pragma once
#include <cstdint>
#include <span>
#include <string>

struct QzAffect;
struct QzItemState;

// The first steps after the tour: cards about the player's friends and about things in the bags.
struct QzStarterGuide226 {
  static constexpr int Count = 9;
  enum Card { Friends, Guild, Staff, Bags, HpElixir, MpElixir, Pet, BraveryCape, Mount };

  static std::string Key(int64_t owner);  // of the next card, or of `Count` once it is over; empty: nobody
  static bool Hp(int64_t item);
  static bool Mp(int64_t item);
  static bool Cape(int64_t item);
  // The elixir of that card works already, so using it would stop it.
  static bool RecoveryActive(int card, const QzItemState* item, std::span<const QzAffect> affects);
};
