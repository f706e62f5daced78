#include "ui/journey.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "ui/ui.h"

namespace {

constexpr int64_t mega = 1'000'000, giga = 1'000'000'000;
constexpr int gradientHeight = 64;

// Panels whose title isn't their name.
constexpr struct {
  std::string_view panel, hungarian, english;
} renamed[] = {
    {"Játékosboltok", "Offline bolt", "Offline shop"},
    {"Offline bolt", "Offline bolt", "Offline shop"},
    {"Cube · átváltás", "Átváltó", "Exchange"},
    {"Átváltó", "Átváltó", "Exchange"},
    {"Kalóz pontok · Kincstár", "Kalóz pontok · Kincstár", "Pirate Points · Treasury"},
    {"Kalóz krónika", "Ajándéknapló · Napi feladataim", "Gift journal · Daily tasks"},
};

constexpr struct {
  std::string_view panel, english;
} titles[] = {
    {"Csoport", "Party"},
    {"Biológus", "Biologist"},
    {"Érzelmek", "Emotions"},
    {"Csere Yang", "Trade Yang"},
    {"Kereskedés", "Trade"},
    {"Beszélgetés", "Conversation"},
    {"Bolti tárgy", "Shop item"},
    {"Bolti kínálat", "Shop stock"},
    {"Csere tárgyai", "Trade items"},
    {"Tárgyfejlesztés", "Item refinement"},
    {"Bolt jóváhagyása", "Confirm shop"},
    {"Csere tárgyleírás", "Trade item details"},
    {"Yonah precizitása", "Yonah's precision"},
    {"Mobilos hibajelentés", "Mobile diagnostics"},
    {"Kovács · ajánlatkérés", "Blacksmith · request an offer"},
    {"Naplóművelet jóváhagyása", "Confirm journal action"},
    {"Barátok", "Friends"},
    {"Bolt", "Merchant"},
    {"Tárgy", "Item details"},
    {"Leltár", "Inventory"},
    {"Térkép", "Map"},
    {"Hátasok", "Mounts"},
    {"Karakter", "Character"},
    {"Teleport", "Travel"},
    {"Kispetek", "Pets"},
    {"Csevegés", "Chat"},
    {"Tudástár", "Knowledge guide"},
    {"Dungeonok", "Dungeons"},
    {"Gyorshely", "Quick slot"},
    {"Kazamaták", "Catacombs"},
    {"Rendszerek", "Game systems"},
    {"Elrendezés", "Control layout"},
    {"Képességek", "Skills"},
    {"Küldetések", "Quests"},
    {"Beállítások", "Settings"},
    {"Erőforrások", "Character status"},
    {"Leltártípus", "Special inventory"},
    {"Uriel próbái", "Uriel's trials"},
    {"Sárkánynevelde", "Dragon nursery"},
    {"Privát üzenetek", "Private messages"},
    {"Szakágválasztás", "Combat specialization"},
    {"Rendszerüzenetek", "System messages"},
    {"Képességfejlesztés", "Skill development"},
};

}  // namespace

QzJourneyPresentation::BackAction QzJourneyPresentation::Back(const Open& open) {
  if (open.keyboard) return BackAction::Keyboard;
  if (!open.world) return open.creation ? BackAction::Creation : BackAction::Login;
  if (open.quest) return BackAction::Quest;
  return open.panel.empty() ? BackAction::Settings : BackAction::Panel;
}

std::string_view QzJourneyPresentation::Title(std::string_view panel, bool english) {
  for (const auto& row : renamed)
    if (row.panel == panel) return LL(row.hungarian, row.english, english);
  if (english)
    for (const auto& row : titles)
      if (row.panel == panel) return row.english;
  return panel;
}

std::string QzJourneyPresentation::Amount(int64_t amount, bool english) {
  const NumberStyle& style = english ? englishNumbers : hungarianNumbers;
  if (amount < mega) return Whole(std::max<int64_t>(0, amount), style);
  const bool large = amount >= giga;
  const auto value = static_cast<double>(amount) / static_cast<double>(large ? giga : mega);
  return AtMost(value, 1, style) + (large ? " B" : " M");
}

std::unique_ptr<Texture> JourneyGradient(const Color& top, const Color& bottom) {
  auto texture = std::make_unique<Texture>(1, gradientHeight, TextureOptions{.wrap = Wrap::Clamp});
  std::span<Color32> pixels = texture->Write();
  for (int row = 0; row < gradientHeight; ++row)
    pixels[static_cast<size_t>(row)] =
        ToColor32(Lerp(bottom, top, static_cast<float>(row) / (gradientHeight - 1)));
  texture->ReleasePixels();
  return texture;
}
