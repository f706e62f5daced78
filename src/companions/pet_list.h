#pragma once
#include <cstdint>
#include <span>
#include <string_view>

// The pets that there are in the practice village. The content maker makes them, and the practice server lets
// them follow their players.
struct PracticePet {
  int family, seal, race;
  bool pvp;                             // it helps against players, not against monsters
  std::string_view name;                // over its head
  std::string_view hungarian, english;  // of its seal
};

inline constexpr PracticePet practicePets[]{
    {1, 53005, 34001, false, "Rozsda", "Rozsda, a rókakölyök", "Rusty the fox cub"},
    {2, 53006, 34002, false, "Hópihe", "Hópihe, a sarki róka", "Snowflake the arctic fox"},
    {3, 53007, 34003, true, "Csíkos", "Csíkos, a tigrisfarkas-kölyök", "Stripes the tiger wolf pup"},
    {4, 53008, 34004, false, "Csillag", "Csillag, a kiscsikó", "Star the foal"},
    {5, 53009, 34005, true, "Szikra", "Szikra, a sárkányfióka", "Spark the baby dragon"},
    {6, 53010, 34006, false, "Zúzmara", "Zúzmara, a jégsárkányfióka", "Rime the baby frost dragon"}};

// Nobody sells these.
inline constexpr PracticePet winterPets[]{
    {7, 190410, 15255, false, "Pihe", "Pihe, a sarkirókakölyök", "Pihe the arctic fox cub"},
    {8, 190411, 31326, false, "Rudi", "Rudi, a rénszarvasborjú", "Rudi the reindeer calf"}};

inline constexpr int petSealKind = 30;  // sub-type of things to use

inline const PracticePet* FindPetSeal(int64_t item) {  // none: it is none
  for (const std::span<const PracticePet> pets : {std::span<const PracticePet>(practicePets), {winterPets}})
    for (const PracticePet& pet : pets)
      if (pet.seal == item) return &pet;
  return nullptr;
}
