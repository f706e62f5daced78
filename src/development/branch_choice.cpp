#include "development/branch_choice.h"

#include <algorithm>

#include "control/control.h"
#include "development/development.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/item_rules.h"
#include "session/character_policy.h"
#include "session/session.h"
#include "session/shop_document.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Szakágválasztás", skillsPanel = "Képességek";
constexpr int branches = 2, firstLevel = 5;
constexpr size_t mostSkills = 6;

constexpr Wording names[][branches] = {
    {{"Testi harcos", "Body warrior"}, {"Mentális harcos", "Mental warrior"}},
    {{"Tőr nindzsa", "Dagger ninja"}, {"Íjász nindzsa", "Archer ninja"}},
    {{"Fegyver sura", "Weapon sura"}, {"Feketemágia sura", "Black magic sura"}},
    {{"Sárkány sámán", "Dragon shaman"}, {"Gyógyító sámán", "Healing shaman"}}};

const QzTrainingBranch* Find(const QzSkills& skills, int group) {
  const auto& all = skills.training.branches;
  const auto* found = FindIn(all, group, &QzTrainingBranch::group);
  return !found || found->skills.empty() ? nullptr : found;
}

bool Takes(const QzTrainingState& training) { return training.canSelect && training.pending == 0; }

// Why the server took none; empty: nothing is wrong.
std::string_view Failure(const QzTrainingState& training) {
  if (training.result == "timeout")
    return LL("Nem érkezett válasz. Várj, majd ellenőrizd a szakágadat újraválasztás előtt.",
              "No response. Wait and check your branch before choosing again.");
  if (training.result == "loading")
    return LL("A szerver még tölti a karaktert. Próbáld később.",
              "The server is still loading your character. Try later.");
  if (training.result == "rejected")
    return LL("A szerver nem fogadta el a választást. Ellenőrizd a karakter állapotát.",
              "The server rejected the choice. Check your character state.");
  return {};
}

}  // namespace

bool QzSkillTrainingPolicy::Eligible(int race, int level, int group, bool ready) {
  return race >= 0 && race < characterRaces && level >= firstLevel && group == 0 && ready;
}

std::string_view QzSkillTrainingPolicy::Name(int race, int group, bool english) {
  if (race < 0 || race >= characterRaces || group < 1 || group > branches) return {};
  return LL(names[size_t(race) % std::size(names)][group - 1], english);
}

bool QzSkillTrainingPolicy::CanConfirm(int race, int level, const QzSkills& skills, int branch) {
  return Eligible(race, level, skills.group, skills.ready) && Takes(skills.training) && branch >= 1 &&
         branch <= branches && Find(skills, branch);
}

int BranchChoice::Race() const { return QzItemActionPolicyV149::CharacterRace(*game.state->main); }

std::string_view BranchChoice::Name() const {
  return QzSkillTrainingPolicy::Name(Race(), game.skills ? game.skills->group : 0, InEnglish());
}

bool BranchChoice::Due() const {
  return game.skills && game.state && game.state->main &&
         QzSkillTrainingPolicy::Eligible(Race(), game.state->level, game.skills->group, game.skills->ready);
}

void BranchChoice::ResetSkillTraining() {
  offered = false;
  mark.reset();
}

// Once in each world the page opens by itself, when nothing else is open.
void BranchChoice::SkillTrainingPoll() {
  if (!game.skills) return;
  std::string& open = game.ui->panels.panel;
  if (game.skills->group > 0 && open == panel) {
    open = skillsPanel;
    SetMessage(LL("A szerver visszaigazolta a szakágat. A képességpontokat itt oszthatod el.",
                  "The server confirmed your branch. Allocate your skill points here."));
  }
  ObserveAnswer();
  if (!Due() || (mark && mark->revision != game.skills->characterRevision)) mark.reset();
  if (!Due() || game.offline || offered || !open.empty() || !HandsFree() || game.control->farm.Requested() ||
      game.ui->overlays.HoldPlayer() || (game.shop && game.shop->open))
    return;
  offered = true;
  OpenPanel(panel);
}

// The footer tells what comes of it.
void BranchChoice::ObserveAnswer() {
  const QzTrainingState& training = game.skills->training;
  begun = begun || training.pending > 0;
  const bool answered = game.skills->group > 0 || (begun && training.pending == 0);
  if (answered || request.Left(game) <= 0) request.Forget();
}

bool BranchChoice::Open() const {
  return !game.offline && !request.Waiting() && game.skills && Takes(game.skills->training);
}

// ---- The page

PanelRow BranchChoice::Row() {
  return {.names = {panel}, .draw = [this] { SkillTrainingGUI(); }};
}

void BranchChoice::SkillTrainingGUI() {
  Text({282, 151, 742, 38}, LL("Válaszd ki a harci szakágadat", "Choose your combat branch"), 24);
  Text({282, 194, 742, 46},
       LL("Mindkét szakág képességeit megnézheted. A választást külön meg kell erősítened.",
          "Explore both branches. Your choice requires a separate confirmation."),
       15);
  for (int branch = 1; branch <= branches; ++branch) DrawBranch(branch);
  if (mark) {
    AskToConfirm();
  } else {
    Text({282, 532, 488, 48},
         LL("Később a Képességek ablakban is választhatsz.",
            "You can also choose later in the Skills window."),
         16);
    if (UiButtonV158({782, 533, 242, 46}, LL("Később", "Choose later"))) {
      TryCloseJourneyPanel();
      return;
    }
  }
  SystemFooter(Footer());
}

void BranchChoice::DrawBranch(int branch) {
  const float x = branch == 1 ? 282 : 660;
  const QzTrainingBranch* offer = game.skills ? Find(*game.skills, branch) : nullptr;
  SystemSection({x, 248, 364, 277}, mark && mark->branch == branch);
  Text({x + 16, 259, 332, 34}, QzSkillTrainingPolicy::Name(Race(), branch, InEnglish()), 20);
  for (size_t i = 0; offer && i < std::min(offer->skills.size(), mostSkills); ++i) {
    const QzSkill skill{.id = offer->skills[i]};
    const float y = 301 + 28 * static_cast<float>(i);
    game.hud->skillLooks.JournalSkillIcon(skill, {x + 16, y, 25, 25});
    Text({x + 51, y, 296, 27}, game.development->SkillName(skill.id), 14);
  }
  if (PagedButton({x + 16, 473, 332, 45}, LL("Ezt a szakágat választom", "Choose this branch"),
                  offer && Open())) {
    mark = Mark{branch, game.skills->characterRevision};
    confirmation.Forget();
  }
}

void BranchChoice::AskToConfirm() {
  Text({282, 533, 488, 48},
       Phrase(LL("Véglegesíted? {}", "Confirm choice? {}"),
              QzSkillTrainingPolicy::Name(Race(), mark->branch, InEnglish())),
       16);
  if (confirmation.Button(
          {782, 533, 242, 44}, LL("Megerősítés", "Confirm"), *mark,
          Open() && game.skills->characterRevision == mark->revision &&
              QzSkillTrainingPolicy::CanConfirm(Race(), game.state->level, *game.skills, mark->branch)))
    Send();
}

void BranchChoice::Send() {
  const bool sent = game.session->SystemAction(
      "skill_training", {LowBits(game.state->worldEpoch), game.skills->characterRevision, mark->branch});
  mark.reset();
  begun = false;
  if (sent) request.Begin(game, {});
  SetMessage(
      sent ? LL("Választás elküldve; a szerver válaszára várunk.", "Choice sent; waiting for the server.")
           : LL("A választás most nem küldhető el. Várd meg a friss karakteradatokat.",
                "Choice cannot be sent now. Wait for refreshed character data."));
}

std::string_view BranchChoice::Footer() const {
  const QzTrainingState training = game.skills ? game.skills->training : QzTrainingState();
  if (training.pending > 0 || request.Waiting())
    return LL("Szerverválaszra várunk. Nem küldünk újabb választást.",
              "Waiting for the server. No duplicate choice is sent.");
  if (const std::string_view failure = Failure(training); !failure.empty()) return failure;
  if (game.offline)
    return LL("Kapcsolat nélküli látványpróba · nincs valódi tanulás.",
              "Offline preview · no skills are learned.");
  return LL("A választott szakág és a képességpontok csak a szerver visszajelzése után változnak.",
            "Branch and skill points change only after server confirmation.");
}
