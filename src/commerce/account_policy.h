#pragma once
#include <array>
#include <cstdint>

struct QzAccount267;

// What may be bought with the account: permanent membership, and Uriel's old treasures for Elemental Seals.
struct QzAccountPolicy267 {
  static constexpr int price = 50'000, normalPrice = 62'500;  // of the membership, dragon coins

  struct Reward {
    int item, cost;  // seals
  };
  static constexpr std::array<Reward, 12> Rewards{{{2501, 80},
                                                   {2503, 80},
                                                   {2511, 80},
                                                   {170411, 60},
                                                   {170413, 60},
                                                   {170415, 60},
                                                   {85301, 100},
                                                   {85303, 100},
                                                   {85305, 100},
                                                   {62150, 120},
                                                   {62155, 120},
                                                   {62161, 120}}};
  static int Cost(int index);  // 0: there is no such reward

  static bool Valid(const QzAccount267& account);
  static bool Vip(const QzAccount267& account);                  // membership can be bought
  static bool Archive(const QzAccount267& account, int choice);  // and this reward
};
