#pragma once
#include <array>
#include <cstddef>
#include <string_view>

#include "assets/id_range.h"

// What the catalogues of effects hold: exactly these things, or exactly so many. The client demands it at its
// start, and the practice content is made from it.

// Of skills
inline constexpr int castVersion = 113;
inline constexpr size_t castEvents = 241, progressEvents = 2;
inline constexpr std::string_view castFolder = "skills/effects/casts-v113/";

inline constexpr int skillBankSchema = 128;
inline constexpr size_t skillBanks = 376;
inline constexpr int skillGrades = 4;
inline constexpr std::array<std::string_view, 2> bankFolders{"skills/effects/banks-v128/", castFolder};
// The skills of each class, in its order.
inline constexpr std::array classSkills{IdRange{1, 21}, IdRange{31, 51}, IdRange{61, 81}, IdRange{91, 111}};

// How long each skill takes.
struct SkillTime {
  int skill, milliseconds;
};
inline constexpr SkillTime skillTimes[] = {
    {1, 1334},  {2, 2000},  {3, 2667},   {4, 2000},   {5, 800},    {6, 2000},   {16, 1667},  {17, 2000},
    {18, 2000}, {19, 2000}, {20, 1400},  {21, 2000},  {31, 1334},  {32, 1500},  {33, 1400},  {34, 1334},
    {35, 1500}, {36, 1500}, {46, 2000},  {47, 2000},  {48, 2000},  {49, 1167},  {50, 2000},  {51, 1000},
    {61, 1534}, {62, 1334}, {63, 2000},  {64, 2000},  {65, 2000},  {66, 2000},  {76, 1467},  {77, 1500},
    {78, 2000}, {79, 2000}, {80, 1467},  {81, 2000},  {91, 1500},  {92, 1500},  {93, 1667},  {94, 1667},
    {95, 1667}, {96, 1667}, {106, 1500}, {107, 1001}, {108, 1500}, {109, 1667}, {110, 1667}, {111, 1667}};

// Of those who are hit: by most things, and by arrows
inline constexpr std::string_view hitFlash =
    "skills/effects/hit-v051/definitions/640dc828f46079510c413d08.qzs";
inline constexpr std::string_view arrowFlash = "skills/effects/hit-v170/blow_1_low_center.qzs";
inline constexpr std::string_view arrowMesh = "skills/effects/projectiles-v068/arrow.qzm";

// Of stones, and of experience that flies to whoever won it
inline constexpr int presentationSchema = 223;
inline constexpr std::string_view presentationCatalogue = "skills/effects/presentation-v222/catalog.json",
                                  presentationFolder = "skills/effects/presentation-v222/definitions/";
inline constexpr size_t smokePhases = 4, stoneDeathCues = 2;
inline constexpr float stoneAttackTime = 0.004444f, expHomingStart = 1;  // s
inline constexpr float expBombRange = 40;                                // cm

// Of the grades of skills
inline constexpr int gradeSchema = 267;
inline constexpr size_t gradeTiers = 5;
inline constexpr std::string_view gradeCatalogue = "skills/effects/items-v259/grade267/catalog.json",
                                  gradeFolder = "skills/effects/items-v259/grade267/definitions/";

// Of what lives on maps
inline constexpr int worldEffectSchema = 119;
inline constexpr std::string_view worldEffectFolder = "skills/effects/world-v118/";

// Of weapons
inline constexpr int weaponModelVersion = 110, weaponParticleVersion = 111;
inline constexpr size_t weaponParticles = 220, weaponParticleSources = 22;
inline constexpr std::string_view weaponModelFolder = "skills/effects/items-v110/",
                                  weaponParticleFolder = "skills/effects/items-v111/definitions/";

// What shines on a weapon or on armour. A weapon's glow has a form for each kind of weapon.
struct Glow {
  std::string_view variant, bone;
};
inline constexpr std::string_view rightHand = "equip_right_hand", leftHand = "equip_left_hand";
inline constexpr IdRange weaponGlows{65000, 65008}, armourGlows{65100, 65115};
inline constexpr std::array weaponGlowForms{Glow{"sword", rightHand},      Glow{"dagger_right", rightHand},
                                            Glow{"dagger_left", leftHand}, Glow{"bow", leftHand},
                                            Glow{"bell", rightHand},       Glow{"fan", rightHand}};
inline constexpr Glow armourGlowForm{"armor", "Bip01"};
inline constexpr int glowVersion = 3;
inline constexpr size_t glowCount = weaponGlows.Count() * weaponGlowForms.size() + armourGlows.Count();
inline constexpr std::string_view glowFolder = "skills/effects/shining-v056/";

// What skills leave on a player, and the bit of the player's state that shows it.
struct SkillBuff {
  int skill, flag;
};
inline constexpr SkillBuff skillBuffs[] = {{4, 15},  {19, 16}, {49, 17},  {63, 19}, {64, 20},
                                           {65, 21}, {66, 32}, {78, 26},  {79, 25}, {94, 22},
                                           {95, 23}, {96, 29}, {110, 24}, {111, 30}};
inline constexpr size_t buffEffects = 15;  // one of them has two
inline constexpr std::string_view buffFolder = "skills/effects/buffs-v090/";

// Of the season's items
inline constexpr int seasonVersion = 259;
inline constexpr std::array seasonGlows{IdRange{62400, 62489}, IdRange{62500, 62589}},
    seasonAuras{IdRange{62164, 62167}, IdRange{62300, 62389}};
inline constexpr std::array<std::string_view, 6> weaponForms{"sword",  "dagger", "bow",
                                                             "pallas", "bell",   "fan"};
inline constexpr size_t seasonEffects =
    (seasonGlows[0].Count() + seasonGlows[1].Count()) * weaponForms.size() + seasonAuras[0].Count() +
    seasonAuras[1].Count();
static_assert(glowCount == 70 && seasonEffects == 1174);
inline constexpr std::string_view seasonFolder = "skills/effects/items-v259/", auraBone = "Bip01 Spine2";
