#include "support/support.h"

#include "support/guide_npcs.h"
#include "support/knowledge.h"

Support::Support(QzMorvGame& game)
    : Room(game), knowledge(std::make_unique<Knowledge>(game)), npcs(std::make_unique<GuideNpcs>(game)) {}
Support::~Support() = default;

void Support::Act() { npcs->GuidePoll267(); }
