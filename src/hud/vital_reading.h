#pragma once
#include <cstdint>
#include <string>

// A meter of the own character, as texts. They are made anew only when it changes.
struct QzVitals236 {
  class Reading {
   public:
    void Set(int64_t current, int64_t maximum, bool known, bool english);

    bool Known() const { return m > 0; }
    std::string Full;     // "1 234 / 2 000"
    std::string Short;    // "1.2K / 2K"
    std::string Percent;  // "61%"
    float Fraction = 0;
    bool Low = false;

   private:
    bool eng = false;
    int64_t v = 0, m = 0;  // m: 0 while nobody knows
  };

  static int64_t Value(int64_t number, int64_t most);
  static std::string Digits(int64_t number);
};

struct QzVitalReadoutV146 {
  static std::string Compact(int64_t number);  // 1.2M
};
