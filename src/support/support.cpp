#include "support/support.h"

#include "support/guide_npcs.h"
#include "support/help_guidance.h"
#include "support/helper.h"
#include "support/helper_panel.h"
#include "support/knowledge.h"

Support::Support(QzMorvGame& game)
    : Room(game),
      knowledge(std::make_unique<Knowledge>(game)),
      npcs(std::make_unique<GuideNpcs>(game)),
      guidance(std::make_unique<HelpGuidance>(game)),
      helper(std::make_unique<Helper>(game, *guidance)),
      helperPanel(std::make_unique<HelperPanel>(game, *helper, *guidance)) {}
Support::~Support() = default;

void Support::Act() { npcs->GuidePoll267(); }

void Support::Poll() { helper->HelpTick272(); }
void Support::DrawHud() { helperPanel->HelpBadge272(); }
std::vector<PanelRow> Support::Panels() { return {helperPanel->Row()}; }
