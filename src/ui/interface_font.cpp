/*
 * Has the gui prepare the letters of the theme page ahead of their use, in the language that is
 * asked for. The page's words are joined into one text for each language, which is prepared at
 * three sizes; the heading has a size of its own.
 */
#include "ui/interface_font.h"

#include "engine/gui/gui.h"
#include "ui/ui.h"

namespace {

constexpr float Sizes[] = {12, 16, 17};
constexpr float headingSize = 28;

// These texts are a supply of letters, so their order and sense don't matter, but a letter that is
// missing here isn't prepared.
constexpr std::string_view Hu =
    "Témák Eredeti Smaragd Zafír Rubin Ibolya Auróra Óceán Naplemente Obszidián Éjkék Mélység Sötét szeder "
    "Általános Hangulat Teljesítmény Felület Játék konfiguráció Grafika Hang konfiguráció Érintés / "
    "irányítás Az ablakok és az alsó panel színe együtt változik. PC-s felépítés, érintésre méretezett "
    "vezérlők. A választásaid megmaradnak ezen a készüléken.";
constexpr std::string_view En =
    "Themes Original Emerald Sapphire Ruby Violet Aurora Ocean Sunset Obsidian Midnight Deep sea Blackberry "
    "General Atmosphere Performance Interface Game configuration Graphics Sound configuration "
    "Touch / controls Windows and the bottom panel share the selected theme. PC layout with touch-sized "
    "controls. Preferences are saved on this device.";

}  // namespace

void QzUiFontStability::KeepThemeGlyphs(std::string_view language) {
  const bool english = language == "en";
  for (float size : Sizes) gui::PrepareGlyphs(LL(Hu, En, english), size);
  gui::PrepareGlyphs(LL("Beállítások", "Settings", english), headingSize, true);
}
