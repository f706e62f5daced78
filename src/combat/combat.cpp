#include "combat/combat.h"

#include "combat/skill_show.h"

Combat::Combat(QzMorvGame& game) : Room(game), skills(std::make_unique<SkillShow>(game)) {}
Combat::~Combat() = default;
