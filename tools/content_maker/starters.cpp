/*
 * Lists what a new character may choose, with a shape and names for each item, and finds names for
 * treasures. Shapes count up from `firstShape` through the outfits and then the hair, so an item
 * put in between shifts all that follow; mounts take theirs from `mountsV058`. TreasureName looks
 * up what a treasure is like, first among the practice items and then in this list.
 */
#include "starters.h"

#include <algorithm>
#include <ranges>

#include "assets/actor_layers.h"
#include "companions/treasury_list.h"
#include "people_hair.h"
#include "riding_wolves.h"
#include "session/starter_choices.h"

namespace {

constexpr int firstShape = 1'000;  // those of other items are smaller
constexpr const char* hairNames[hairStyles][2]{{"Harcoskonty", "Topknot"},   {"Rövid haj", "Short hair"},
                                               {"Lófarok", "Ponytail"},      {"Tüskés haj", "Spiky hair"},
                                               {"Hosszú haj", "Long hair"},  {"Feltűzött haj", "Bun"},
                                               {"Nyírt haj", "Cropped hair"}};

}  // namespace

std::vector<Starter> Starters() {
  // The loops below walk through these tables by a shared index, so differing lengths must stop
  // the build.
  static_assert(starterBodies.size() == dyes && starterHairs.size() <= hairStyles * std::size(hairColors));
  static_assert(starterMounts.size() == std::size(ridingWolves) &&
                starterMounts.size() == std::size(mountsV058));
  std::vector<Starter> starters;
  int shape = firstShape;
  for (int dye = 0; const int item : starterBodies) {
    const Dye& outfit = DyeOf(0, dye++);
    starters.push_back({"body", item, shape++, outfit.hungarian, outfit.english});
  }
  starters.push_back({"hair", starterHairs[0], shape++, "Hagyományos frizura", "Traditional hairstyle"});
  // Styles change fastest. `i` starts at 1 because the traditional hair stands in for style 0 in
  // the first color.
  for (size_t i = 1; const int item : starterHairs | std::views::drop(1)) {
    const auto& [hungarian, english] = hairNames[i % hairStyles];
    const HairColor& color = hairColors[i++ / hairStyles];
    starters.push_back({"hair", item, shape++, std::string(hungarian) + ", " + color.hungarian,
                        std::string(english) + ", " + color.english});
  }
  for (size_t i = 0; const int item : starterMounts) {
    const RidingWolf& wolf = ridingWolves[i];
    starters.push_back({"mount", item, mountsV058[i++], wolf.hungarian, wolf.english});
  }
  return starters;
}

std::pair<std::string, std::string> TreasureName(int treasure) {
  static const std::vector<Starter> starters = Starters();
  const int like = LikeOf(treasure);
  if (const PracticeItem* item = FindPracticeItem(like))
    return {item->Name(item->hungarian, like), item->Name(item->english, like)};
  // The result is used unchecked, so whatever is no practice item must be a starter.
  const auto starter = std::ranges::find(starters, like, &Starter::item);
  return {starter->hungarian, starter->english};
}
