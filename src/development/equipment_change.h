#pragma once
#include <string>
#include <string_view>
#include <vector>

class QzMorvGame;
struct QzEquipment273;

// What is different once one thing is worn in place of another.
struct QzChange273 {
  std::string_view labelHu, labelEn;  // of a base value
  int applyId = 0;                    // type of a bonus; 0: it is a base value
  double before = 0, after = 0;

  bool Percent() const { return applyId == 0 && before > 0; }
  double Difference() const { return Percent() ? (after / before - 1) * 100 : 0; }  // percent

  std::string Text(const QzMorvGame& game) const;  // with the values before and after

  // `old`: none: the place was empty. Things of different kinds can't be compared.
  static std::vector<QzChange273> Compare(const QzEquipment273* old, const QzEquipment273* next);
};

std::string Percentage(double difference);  // with its sign
