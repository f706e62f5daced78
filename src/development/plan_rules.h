#pragma once
#include <cstdint>
#include <string_view>

struct QzProgress273;
struct QzReward273;

// The steps of the way from the first gifts to the last equipment.
enum class PlanStage {
  Gifts = 1,
  Level50,
  RoyalArmour,  // can be had for the worn one
  Level75,
  NextWeapon,
  BetterWeapon,
  Level99Set,
  Upgrades,
  Research
};

struct QzProgressionRules273 {
  static constexpr int64_t mostReceipts = 64;  // that wait to be shown

  static bool Valid(const QzProgress273& plan);
  static bool Valid(const QzReward273& receipt);
  static double Counter(double percentage, double age);  // as it counts up, `age` seconds after it appeared
  static std::string_view Title(int stage);
  static std::string_view Action(int stage);                // on the button that leads on
  static int ConversionLevel(int stage);                    // 0: this stage changes no equipment
  static bool UpgradeAction(int stage);                     // it leads to the upgrade plan
  static bool Starter(int64_t item);                        // a gift for beginners
  static bool StarterCompatible(int64_t item, int weapon);  // which goes with that kind of weapon; -1: none
};
