#pragma once
#include <cstdint>
#include <string>
#include <vector>

// A gift of the winter's workshop.
struct QzSeasonOffer259 {
  int index = 0;  // the answer that chooses it
  int vnum = 0;
  int price = 0;          // socks
  int type = 0, sub = 0;  // of the item, for who tries it on
  std::string category;
  std::vector<int> values;
};

struct QzSeasonOffers259 {
  std::vector<QzSeasonOffer259> offers;
  bool IsWhole() const;
};

inline constexpr char seasonOffersFile[] = "ui/season259/offers.json";
inline constexpr int seasonGifts = 48;
