/*
 * Owns the parts that handle equipment, skills and their panels, and passes the room's calls on to
 * them, doing little itself. The equipment catalogue is shared with the plan, and the skill growth
 * with the reader and the skills page, so those two are built before the parts that use them. Poll
 * starts the reading of the equipment list while a world loads; Act, ReadDocuments and the drawing
 * calls then drive the parts. What belongs to a player or a world is dropped by the two Forget
 * methods, while the equipment list outlives both.
 */
#include "development/development.h"

#include <algorithm>

#include "development/character_window.h"
#include "development/cube_handover.h"
#include "development/cube_panel.h"
#include "development/equipment_catalogue.h"
#include "development/passive_books.h"
#include "development/plan.h"
#include "development/point_shortcuts.h"
#include "development/research_page.h"
#include "development/skill_growth.h"
#include "development/skill_reader.h"
#include "development/skills_page.h"
#include "development/switchbot_panel.h"
#include "development/trial_panel.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/skills_document.h"
#include "ui/overlays.h"
#include "ui/ui.h"

// Members are built in the header's order, whatever the order here. equipment must stay declared
// before plan, and growth before reader and skills, or a null pointer would be dereferenced.
Development::Development(QzMorvGame& game)
    : Room(game),
      equipment(std::make_unique<EquipmentCatalogue>(game)),
      plan(std::make_unique<ProgressionPlan>(game, *equipment)),
      growth(std::make_unique<SkillGrowth>(game)),
      reader(std::make_unique<SkillReader>(game, *growth)),
      skills(std::make_unique<SkillsPage>(game, *growth)),
      character(std::make_unique<CharacterWindow>(game)),
      shortcuts(std::make_unique<PointShortcuts>(game)),
      research(std::make_unique<ResearchPage>(game)),
      switchbot(std::make_unique<SwitchbotPanel>(game)),
      trial(std::make_unique<TrialPanel>(game)),
      cube(std::make_unique<CubePanel>(game)) {}
// Defined here because the header only declares the parts' classes, and unique_ptr needs the whole
// type to delete one.
Development::~Development() = default;

void Development::OpenReader207(ReadFrom source) { reader->OpenReader207(source); }
bool Development::ShowsStats() const { return character->ShowsStats(); }
// The leading :: reaches the free function; without it the name would find this method itself.
void Development::GiveToSel(const QzItemState& item) const { ::GiveToSel(game, item); }

std::string_view Development::SkillName(int skill) const {
  const std::string_view name = game.hud->skillLooks.SkillName236(skill);
  return name.empty() ? LL("Képesség", "Skill") : name;
}

// Three sources in turn: the content's name, the Hungarian table, then the bare number. Without a
// content name, 121 becomes "Vezetés", while 140, which the table lacks, becomes "Passive skill
// 140".
std::string Development::ReaderName207(const QzSkill& skill) const {
  std::string_view name = game.hud->skillLooks.SkillName236(skill.id);
  if (name.empty()) name = QzReaderBooks207::Name(skill.id);
  return name.empty() ? Phrase(LL("Passzív képesség {}", "Passive skill {}"), skill.id) : std::string(name);
}

void Development::Poll() {
  // May run again and again while loading; Prepare does its work on the first call only.
  if (game.Loading()) equipment->Prepare();
}

void Development::Act() {
  plan->ProgressTick273();
  growth->Poll();
  reader->PollUsability207();
  skills->Poll();
  character->Poll();
  cube->Act();
}

void Development::ReadDocuments() {
  cube->ReadDocuments();
  plan->ReadDocuments();  // what the cube has made better
  research->ReadDocuments();
  switchbot->ReadDocuments();
  trial->ReadDocuments();
}

void Development::DrawHud() {
  shortcuts->ProgressionShortcutsGUI();
  plan->DrawHud();
}

void Development::DrawOverPanels() { plan->DrawOverPanels(); }

Rect Development::Rewards() const { return plan->Rewards(); }

// const doesn't shield the plan here: a const unique_ptr still gives access to an object that can
// change.
bool Development::ShowsReceipt(const QzRefineSnapshot& refine) const {
  return plan->QueueRefineReceipt278(refine);
}

void Development::ForgetPlayer() {
  plan->ForgetPlayer();
  growth->skillReadConfirm = 0;
  skills->ForgetPlayer();
  reader->ForgetPlayer();
  switchbot->ForgetPlayer();
  trial->ForgetPlayer();
}

void Development::ForgetWorld() {
  plan->ForgetWorld();
  growth->ForgetWorld();
  reader->ForgetWorld();
  skills->ForgetWorld();
  character->ForgetWorld();
  trial->ForgetWorld();
  cube->ForgetWorld();
}

std::vector<OverlayRow> Development::Overlays() { return {plan->CardRow()}; }

std::vector<PanelRow> Development::Panels() {
  std::vector<PanelRow> panels = skills->Rows();
  panels.push_back(reader->Row());
  panels.push_back(character->Row());
  panels.push_back(research->Row());
  std::ranges::move(plan->Rows(), std::back_inserter(panels));
  std::ranges::move(switchbot->Rows(), std::back_inserter(panels));
  panels.push_back(trial->Row());
  panels.push_back(cube->Row());
  return panels;
}
