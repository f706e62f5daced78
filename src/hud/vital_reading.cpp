/*
 * Turns a current and a highest value into the texts and the fraction that a meter shows. Set
 * keeps the last input and leaves early if nothing has changed, language included; an empty Full
 * marks a reading that has not been set yet.
 */
#include "hud/vital_reading.h"

#include <algorithm>
#include <cmath>

#include "engine/text/numbers.h"
#include "ui/language_pick.h"

namespace {

constexpr float low = 0.25f;
constexpr NumberStyle spaced{" ", "."};
constexpr const char* units[] = {"K", "M", "B", "T", "P", "E"};

}  // namespace

void QzVitals236::Reading::Set(int64_t current, int64_t maximum, bool known, bool english) {
  // Both become 0, and a highest value of 0 is what Known takes for unknown.
  if (!known || maximum <= 0) current = maximum = 0;
  current = Value(current, maximum);
  if (!Full.empty() && v == current && m == maximum && eng == english) return;
  v = current, m = maximum, eng = english;
  if (!Known()) {
    Fraction = 0;
    Low = false;
    Short = Percent = "—";
    Full = LL("Adatra vár", "Waiting for data", english);
    return;
  }
  const double part = static_cast<double>(v) / static_cast<double>(m);
  Fraction = static_cast<float>(part);
  // An empty meter is not low: 500 of 2000 is, 0 of 2000 is not.
  Low = v > 0 && Fraction <= low;
  // Rounded down, and 100 is kept for a full meter: 1999 of 2000 gives 99%.
  Percent = std::to_string(v == m ? 100 : std::min(99, static_cast<int>(part * 100))) + '%';
  Full = Digits(v) + " / " + Digits(m);
  Short = QzVitalReadoutV146::Compact(v) + " / " + QzVitalReadoutV146::Compact(m);
}

int64_t QzVitals236::Value(int64_t number, int64_t most) {
  return std::clamp<int64_t>(number, 0, std::max<int64_t>(most, 0));
}

std::string QzVitals236::Digits(int64_t number) { return Whole(number, spaced); }

// It is rounded last, so 999,950 is 1000K.
std::string QzVitalReadoutV146::Compact(int64_t number) {
  if (number < 1000) return std::to_string(std::max<int64_t>(number, 0));
  double value = static_cast<double>(number);
  int unit = -1;
  while (value >= 1000 && unit + 1 < int(std::size(units))) value /= 1000, ++unit;
  return AtMost(value, 1) + units[unit];
}
