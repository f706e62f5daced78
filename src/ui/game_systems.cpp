/*
 * Holds a fixed table of the game's systems and searches it by category and text. `Find` folds the
 * query and the texts of the entries with the same function and then looks for the one inside the
 * other. The folded texts are made once, at the first search, and stand in the same order as the
 * table. Results are pointers into the table, so nobody has to free them and they stay valid as
 * long as the program runs.
 */
#include "ui/game_systems.h"

#include <array>

#include "engine/text/unicode.h"

namespace {

// The order here is the order in which `Find` returns the cards, and entries of a category needn't
// stand together: a search in Social gives "VIP tagság" from the top of the table and then goes on
// with "Barátok" much further down. The route is separate from the Hungarian title and may differ
// from it, as with "Cube · átváltás", which is shown as "Átváltó". A title can therefore be
// reworded without touching the route. The number of entries is taken from the table itself, so a
// new one needs no other change here.
constexpr QzPcSystemEntryV156 entries[] = {
    {"VIP tagság", SystemCategory::Social, "Örökös VIP tagság", "Permanent VIP membership",
     "Tagság, bónuszok és egyszeri vásárlás", "Membership, bonuses and one-time purchase", "character"},
    {"VIP farmok", SystemCategory::Progress, "VIP farmok", "VIP farms",
     "Kutatás, Barátságos sziget és 500-as farm", "Research, Friendly Island and level-500 farm", "teleport"},
    {"Karakter", SystemCategory::Character, "Karakter", "Character", "Tulajdonságok és pontelosztás",
     "Attributes and point allocation", "character"},
    {"Rang", SystemCategory::Character, "Rang és bónuszok", "Rank and bonuses",
     "Következő rang, ponthatár, aktív bónuszok", "Next rank, threshold and active bonuses", "character"},
    {"Képességek", SystemCategory::Character, "Képességek", "Skills", "Képességek használata és fejlesztése",
     "Use and develop skills", "attack"},
    {"Leltár", SystemCategory::Character, "Leltár", "Inventory", "Felszerelés és tárgyhasználat",
     "Equipment and item use", "inventory"},
    {"Leltártípus", SystemCategory::Character, "Speciális leltár", "Special inventory",
     "Könyvek, kövek, ládák és kosztümök", "Books, stones, chests and costumes", "inventory"},
    {"Hátasok", SystemCategory::Character, "Hátasok", "Mounts", "Hátaspecsétek és használat",
     "Mount seals and use", "character"},
    {"Tárgyfejlesztés", SystemCategory::Character, "Tárgyfejlesztés", "Item refinement",
     "Kovács, anyagok és szerveres ajánlat", "Blacksmith, materials and server offer", "switchbot"},
    {"Switchbot", SystemCategory::Character, "Switchbot", "Switchbot", "Célbónuszok és bónuszforgatás",
     "Target attributes and rerolling", "switchbot"},
    {"Cube · átváltás", SystemCategory::Character, "Átváltó", "Exchange", "Receptek, anyagok és átváltás",
     "Recipes, materials and exchange", "inventory"},
    {"Érzelmek", SystemCategory::Character, "Érzelmek", "Emotions", "Egyéni és páros karakteranimációk",
     "Solo and paired gestures", "character"},
    {"Teleport", SystemCategory::Progress, "Teleport", "Travel", "Pályák, kazamaták és belépési feltételek",
     "Maps, caves and entry requirements", "teleport"},
    {"Dungeonok", SystemCategory::Progress, "Dungeonok", "Dungeons", "Expedíciók és belépés",
     "Expeditions and entry", "teleport"},
    {"Térkép", SystemCategory::Progress, "Térkép", "Map", "Pályatérkép és nagyítás", "World atlas and zoom",
     "teleport"},
    {"Küldetések", SystemCategory::Progress, "Küldetések", "Quests", "Aktív küldetésnapló és feladatok",
     "Active quest journal and objectives", "quests"},
    {"Biológus", SystemCategory::Progress, "Biológus", "Biologist", "Kutatások, leadás és jutalmak",
     "Research, delivery and rewards", "character"},
    {"Kispetek", SystemCategory::Progress, "Kispetek", "Pets", "Társak, szintek és fizetőeszközök",
     "Companions, levels and payments", "character"},
    {"Uriel próbái", SystemCategory::Progress, "Uriel próbái", "Uriel's trials", "Öt próba és kincskártyák",
     "Five trials and treasure cards", "teleport"},
    {"Segíthetek?", SystemCategory::Progress, "Segíthetek?", "Can I help?",
     "Beszélgetős játéksegéd és ügyintézői segítség", "Conversational game helper and staff support",
     "whisper"},
    {"Tudástár", SystemCategory::Progress, "Tudástár", "Knowledge guide", "Fejlődési útmutató és jutalmak",
     "Progression guide and rewards", "settings"},
    {"Barátok", SystemCategory::Social, "Barátlista és tiltólista", "Friends and blocked players",
     "Online állapot, felkérések és privát beszélgetés", "Presence, requests and private conversations",
     "whisper"},
    {"Csoport", SystemCategory::Social, "Csoport", "Party", "Tagok és meghívások", "Members and invitations",
     "character"},
    {"Csevegés", SystemCategory::Social, "Csevegés", "Chat", "Közös, csoportos és helyi beszélgetés",
     "Public, party and local messages", "whisper"},
    {"Privát üzenetek", SystemCategory::Social, "Privát üzenetek", "Private messages",
     "Suttogások és válaszok", "Whispers and replies", "whisper"},
    {"Offline bolt", SystemCategory::Social, "Offline bolt", "Offline shop", "Piac, saját bolt és bolti széf",
     "Market, own shop and shop safe", "inventory"},
    {"Itemshop", SystemCategory::Social, "Itemshop", "Itemshop", "SÉ-egyenleg, kínálat és vásárlás",
     "Dragon Coins, offers and purchases", "inventory"},
    {"Kalóz pontok · Kincstár", SystemCategory::Journals, "Kalóz pontok · Kincstár",
     "Pirate Points · Treasury", "Sel-Vorong külön pontkínálata", "Sel-Vorong's separate point offers",
     "inventory"},
    {"Kalóz krónika", SystemCategory::Journals, "Ajándéknapló · Napi feladataim",
     "Gift journal · Daily tasks", "Ajándékok, feladatok és sorozatok", "Gifts, tasks and campaigns",
     "quests"},
    {"Sárkánynevelde", SystemCategory::Journals, "Sárkánynevelde", "Dragon nursery",
     "Befogadás, kiválasztás és fejlődés", "Capture, selection and development", "character"},
    {"Yonah precizitása", SystemCategory::Journals, "Yonah precizitása", "Yonah's precision",
     "Tanulmányok és haladás", "Study and progress", "character"},
    {"Beállítások", SystemCategory::Settings, "Beállítások", "Settings", "Grafika, hang és irányítás",
     "Graphics, sound and controls", "settings"},
    {"Elrendezés", SystemCategory::Settings, "Elrendezés", "Control layout",
     "Érintőgombok és HUD elhelyezése", "Touch controls and HUD placement", "settings"},
    {"Mobilos hibajelentés", SystemCategory::Settings, "Mobilos hibajelentés", "Mobile diagnostics",
     "Helyi hibák és állapot ellenőrzése", "Local errors and state checks", "settings"},
};

// What a search looks through: everything that the player may read, and the panel's name.
std::string SearchText(const QzPcSystemEntryV156& entry) {
  // The line break after each part keeps the end of one from running together with the start of
  // the next, which could match a query that appears in neither. The category and the icon are
  // left out and can't be searched for.
  std::string text;
  for (std::string_view part : {entry.hu, entry.en, entry.hintHu, entry.hintEn, entry.route})
    text.append(part) += '\n';
  // The query goes through the same function in `Find`. Both sides must be folded alike, or
  // capitals and accents would matter again: "terkep" finds "Térkép" only because both have the
  // same form.
  return SearchForm(text);
}

}  // namespace

std::span<const QzPcSystemEntryV156> QzPcSystemsV156::Entries() { return entries; }

// An entry must satisfy both conditions, and no category means all of them. "vip" alone finds the
// membership and the farms; together with Progress it finds just the farms.
std::vector<const QzPcSystemEntryV156*> QzPcSystemsV156::Find(std::optional<SystemCategory> category,
                                                              std::string_view query) {
  // Built on the first call and then kept, which is enough because the table is constant. The text
  // at an index belongs to the entry at the same index, so neither array may be sorted or filtered
  // on its own.
  static const auto searchTexts = [] {
    std::array<std::string, std::size(entries)> texts;
    std::ranges::transform(entries, texts.begin(), SearchText);
    return texts;
  }();
  // A query of blanks becomes empty here, and an empty string is found at the start of any text,
  // so the whole category comes back. The rest is matched as one piece, not word by word: "vip
  // membership" finds a card, "membership vip" finds none.
  const std::string wanted = SearchForm(Trim(query));
  std::vector<const QzPcSystemEntryV156*> found;
  for (size_t i = 0; i < std::size(entries); ++i)
    if ((!category || entries[i].category == *category) && searchTexts[i].find(wanted) != std::string::npos)
      found.push_back(&entries[i]);
  // Empty when nothing matches.
  return found;
}
