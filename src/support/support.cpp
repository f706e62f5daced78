/*
 * Owns the parts that guide and help the player, and passes the game's calls on to them. Act runs
 * the polls that may begin something by themselves, while Poll and DrawHud serve the helper. The
 * tour, the first steps and the guide judge by one shared QuietMoment whether they may step in.
 */
#include "support/support.h"

#include "game/game.h"
#include "quests/quests.h"
#include "support/guide_npcs.h"
#include "support/help_guidance.h"
#include "support/helper.h"
#include "support/helper_panel.h"
#include "support/knowledge.h"
#include "support/knowledge_guide.h"
#include "support/player_tour.h"
#include "support/quiet_moment.h"
#include "support/starter_guide.h"
#include "ui/kit.h"
#include "ui/ui.h"

// Members are built in the order of the header, and each takes references to earlier ones only.
// Moving a declaration there could hand out a reference from a pointer that isn't set yet.
Support::Support(QzMorvGame& game)
    : Room(game),
      knowledge(std::make_unique<Knowledge>(game)),
      npcs(std::make_unique<GuideNpcs>(game)),
      guide(std::make_unique<KnowledgeGuide>(game, *knowledge, *npcs)),
      guidance(std::make_unique<HelpGuidance>(game)),
      helper(std::make_unique<Helper>(game, *guidance)),
      helperPanel(std::make_unique<HelperPanel>(game, *helper, *guidance)),
      moment(std::make_unique<QuietMoment>(game)),
      tour(std::make_unique<PlayerTour>(game, *moment)),
      firstSteps(std::make_unique<StarterGuide>(game, *moment, *tour)) {}
// Defined here because the header only declares the owned types, and unique_ptr needs them
// complete to delete them.
Support::~Support() = default;

void Support::Act() {
  npcs->GuidePoll267();
  // Comes before the polls that read it, so that they judge by this frame, above all by Hurt,
  // which holds for one frame only.
  moment->Poll();
  firstSteps->GuidePoll226(offers);
  tour->PlayerTourPollV165(offers);
  if (offers && !game.ui->overlays.HoldPlayer()) guide->KnowledgeGuidePoll(*moment);
}

void Support::Poll() { helper->HelpTick272(); }
void Support::DrawHud() { helperPanel->HelpBadge272(); }

void Support::ShowInGuide(int64_t item) { guide->OpenItem(item); }

void Support::RestartPlayerTourV165() {
  if (!moment->PlayerTourOwnReadyV165() || game.quests->DialogueShows() || moment->Unfinished())
    return SetMessage(
        LL("A bemutatóhoz fejezd be az aktuális műveletet és kapcsold ki az automatikus harcot.",
           "Finish the current operation and disable automatic combat before starting the "
           "tutorial."));
  // The stored card goes back to the first before the tour is asked for, so the first steps follow
  // it from their beginning.
  firstSteps->BeginAnew();
  DropPanel();
  tour->Ask();
}

void Support::ForgetWorld() { npcs->ForgetWorld(); }
void Support::ForgetPlayer() {
  moment->ForgetPlayer();
  tour->ForgetPlayer();
  firstSteps->ForgetPlayer();
  guide->ForgetPlayer();
  helper->ResetHelp272();
  helperPanel->ForgetPlayer();
}
void Support::Rest() { npcs->ReleasePreview(); }
std::vector<PanelRow> Support::Panels() { return {guide->Row(), helperPanel->Row()}; }
std::vector<OverlayRow> Support::Overlays() { return {tour->Row(), firstSteps->Row()}; }
