/*
 * Turns an element's internal name into the words shown to the player, in Hungarian or English.
 * Numbered skills and quick slots get their caption from their position in the shared name lists;
 * the others are looked up in the table here. A name found nowhere still gets a general word, so
 * the result isn't empty for an unknown element.
 */
#include "hud/element_captions.h"

#include <algorithm>

#include "engine/base/find.h"
#include "hud/element_boxes.h"
#include "ui/ui.h"

namespace {

// Names are compared exactly, so autoAttack and autoattack each need a row of their own.
constexpr struct {
  std::string_view element, hungarian, english;
} captions[] = {{"vip-npc288-left", "VIP · távoli NPC-k", "VIP · remote NPCs"},
                {"advent-calendar288", "Adventi kalendárium", "Advent calendar"},
                {"friends", "Barátok és közösség", "Friends and community"},
                {"minimap", "Térkép · hanggombok", "Minimap · voice buttons"},
                {"runLock", "Futólakat", "Run lock"},
                {"chat", "Csevegés", "Chat"},
                {"mount", "Hátas", "Mount"},
                {"attack", "Támadás", "Attack"},
                {"pickup", "Tárgyfelvétel", "Pick up"},
                {"quests", "Küldetések", "Quests"},
                {"whisper", "Privát üzenetek", "Whispers"},
                {"settings", "Beállítások", "Settings"},
                {"joystick", "Mozgatókar", "Joystick"},
                {"statPlus", "Státusz emelése", "Raise stats"},
                {"character", "Karakterlap", "Character"},
                {"inventory", "Leltár", "Inventory"},
                {"quickpage", "Gyorslap váltása", "Quick-slot page"},
                {"skillPlus", "Képesség fejlesztése", "Upgrade skill"},
                {"systemsToggle", "Rendszerek füle", "Systems tab"},
                {"autoAttack", "Automatikus támadás", "Auto attack"},
                {"autoattack", "Automatikus támadás", "Auto attack"},
                {"vitals", "Életerő és mana", "Health and mana"},
                {"specialBag", "Speciális leltár", "Special inventory"},
                {"system0", "Teleport", "Teleport"},
                {"system1", "Kazamaták", "Dungeons"},
                {"system2", "Képességfejlesztés", "Skill training"},
                {"system3", "Biológus", "Biologist"},
                {"system4", "Switchbot", "Switchbot"},
                {"system5", "Küldetések", "Quests"},
                {"system6", "Automatikus tárgyfelszedő", "Auto pickup"}};

}  // namespace

std::string HudCaption(std::string_view element) {
  // The list counts from 0 and the caption from 1: skill0 is shown as Skill 1. Only whole names
  // match, so skillPlus goes on to the table.
  if (const auto skill = std::ranges::find(skillElements, element); skill != std::end(skillElements))
    return Phrase(LL("{}. képesség", "Skill {}"), skill - skillElements + 1);
  if (const auto slot = std::ranges::find(quickElements, element); slot != std::end(quickElements))
    return Phrase(LL("{}. gyorshely", "Quick slot {}"), slot - quickElements + 1);
  // An unknown name gives a null pointer here, which picks the general caption below.
  const auto* known = FindIn(captions, element, [](const auto& caption) { return caption.element; });
  return std::string(known ? LL(known->hungarian, known->english) : LL("Vezérlő", "Control"));
}
