/*
 * Sends the requests that raise a skill, by points or by reading, and follows them until the
 * outcome is known. A request starts from the newest skill document, goes out through `Ask()` or
 * as the use of a book, and is then recorded by `Await()`. `Poll()` rereads the documents and
 * hands them to `ObserveAnswer()`, which ends the wait. Two locks work side by side: `request`
 * admits one request at a time, and `nextSkillJournalAction` keeps a short pause after a reading.
 */
#include "development/skill_growth.h"

#include "development/development.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view spend = "skill_upgrade";
constexpr double pollPause = 0.08, readPause = 0.65;  // s

bool ShowsSkills(std::string_view panel) { return panel == "Képességek" || panel == "PC képességfejlesztés"; }

}  // namespace

bool SkillGrowth::Idle() const { return !game.offline && !Waits(); }

// What is read is used up, and one reads once until it is known what came of that.
bool SkillGrowth::MayRead(const QzSkill& skill) const {
  return skill.upgradeReason != QzSkillDevelopment::waits && request.MayAsk(Revision());
}

// Names the state of the inventory and the skills together, such as "41 7". The space keeps 41 and
// 7 apart from 4 and 17, and a document that hasn't come counts as 0.
std::string SkillGrowth::Revision() const {
  return std::to_string(game.inventory ? game.inventory->revision : 0) + ' ' +
         std::to_string(game.skills ? game.skills->revision : 0);
}

// Only a skill that can be read has to pass `MayRead()`; spending a point uses up no item and
// isn't held back by it.
bool SkillGrowth::CanRequest(const QzSkill& skill) const {
  return Idle() && (!skill.canRead || MayRead(skill)) &&
         QzSkillDevelopment::CanRequest(game.offline, PanelGestureBlocksClick(), game.skills.get(), &skill,
                                        game.GetEngine().clock.Now(), nextSkillJournalAction);
}

// `game.skills` must already be there, as it is read without a test. `SendReader207()` ensures
// this by asking `Newest()` first.
bool SkillGrowth::CanRead(const QzSkill& skill, ReadFrom source) const {
  return Idle() && game.skills->ready && skill.canRead && MayRead(skill) && CanReadFrom(skill, source) &&
         game.items->chosen->InventorySelectionCanAct() && !HasJustRead();
}

bool SkillGrowth::HasJustRead() const { return game.GetEngine().clock.Now() < nextSkillJournalAction; }

// A request under way outranks the reason in the document, which may not yet know of it.
std::string_view SkillGrowth::Reason(const QzSkill& skill) const {
  const bool waits = Waits() || (skill.canRead && !MayRead(skill));
  return QzSkillDevelopment::Reason(waits ? QzSkillDevelopment::waits : skill.upgradeReason, InEnglish());
}

// ---- Requests

void SkillGrowth::Refresh() {
  try {
    game.ReadSkillsNow();
  } catch (const std::exception&) {  // none yet, or a damaged one: the next is on its way
  }
}

// Refuses a document from another world epoch, whose skills may no longer be valid. The result
// points into `game.skills`, so it must not be kept across another `Refresh()`.
const QzSkill* SkillGrowth::Newest(int skill) {
  if (!Idle()) return nullptr;
  Refresh();
  const bool ready = game.skills && game.skills->ready && game.skills->worldEpoch == game.state->worldEpoch;
  return ready ? FindSkill(*game.skills, skill) : nullptr;
}

// The arguments go in a fixed order: world epoch, revision, skill, then whatever the action adds.
// The wait begins only if the action was accepted.
bool SkillGrowth::Ask(std::string_view action, const QzSkill& skill, const std::vector<int32_t>& more) {
  std::vector<int32_t> arguments{LowBits(game.skills->worldEpoch), game.skills->revision, skill.id};
  arguments.insert(arguments.end(), more.begin(), more.end());
  if (!game.session->SystemAction(action, arguments)) return false;
  Await(skill, action == spend);
  return true;
}

void SkillGrowth::Await(const QzSkill& skill, bool point) {
  spendsPoint = point;
  // The level must be noted before `Refresh()`. If the skill stood at 20 and the new document
  // already says 21, noting it afterwards would take 21 as the start, and the rise would go
  // unseen.
  answer = SkillAnswer(skill);
  request.Begin(game,
                {.uncertain = std::string(
                     LL("Nem érkezett válasz a szervertől. Ellenőrizd a fokozatot, mielőtt újra próbálod.",
                        "The server hasn't answered. Check the grade before you try again."))},
                point ? std::nullopt : std::optional<ServerRequest::Revision>(Revision()));
  Refresh();
  // The result can be ignored: a raised level still compares as raised at the next poll, and
  // `begun` is remembered.
  answer.Observe(*game.skills);  // by now it may say that it has begun
}

// Takes an id and looks the skill up again, because what the player saw may be out of date; the
// newest document decides whether it can still be raised.
bool SkillGrowth::DevelopSkill(int id, bool read) {
  const QzSkill* skill = read && HasJustRead() ? nullptr : Newest(id);
  if (!skill) return false;
  if (!(read ? skill->canRead : skill->canUpgrade)) {
    SetMessage(QzSkillDevelopment::Reason(skill->upgradeReason, InEnglish()));
    return false;
  }
  // The pause starts before sending, so a failed attempt also holds back the next reading for 0.65
  // s.
  if (read) nextSkillJournalAction = game.GetEngine().clock.Now() + readPause;
  const bool sent = Ask(read ? "skill_read" : spend, *skill);
  // The confirmation is spent whether or not the request went out; another reading needs a new
  // one.
  skillReadConfirm = 0;
  if (read)
    SetMessage(sent ? LL("Olvasás elküldve; az eredményt a szerver jelzi.",
                         "Reading sent; the server confirms the result.")
                    : LL("Nincs megfelelő könyv/lélekkő a leltáradban, vagy a szerverállapot megváltozott.",
                         "The matching book/stone is missing, or the server state changed."));
  else
    SetMessage(sent ? std::string_view()
                    : LL("A kérés nem indult el. Frissítettem a képességadatokat; próbáld újra.",
                         "Request was not sent. Skill data refreshed; please try again."));
  return sent;
}

bool SkillGrowth::SendReader207(int id, ReadFrom source, bool once) {
  const QzSkill* skill = Newest(id);
  if (!skill || !CanRead(*skill, source)) return false;
  nextSkillJournalAction = game.GetEngine().clock.Now() + readPause;
  // The added argument is 1 for a single reading and 0 for automatic reading, which goes on
  // without further requests from here.
  const bool sent = Ask("skill_reader207", *skill, {once ? 1 : 0});
  SetMessage(!sent ? LL("A fejlesztés nem indult el. Ellenőrizd a lélekkövet/könyvet és a friss "
                        "képességadatokat.",
                        "Reading did not start. Check the stone/book and current skill data.")
             : once
                 ? LL("Egy olvasás elküldve. Az eredményt a szerver igazolja.",
                      "One reading sent. The server confirms the result.")
                 : LL("Automatikus olvasás elküldve. A szerver fejleszt a meglévő segédtárgyakkal; nem "
                      "küldünk ismételt indítást.",
                      "Automatic reading sent once. The server uses available materials; no repeated start "
                      "is sent."));
  return sent;
}

// Uses the book as an item instead of sending a skill action. Revision, window, cell and vnum
// together identify it, so a book that has since moved isn't mistaken for another.
bool SkillGrowth::ReadPassive(const QzSkill& skill, const QzItemState& book) {
  if (game.offline || !MayRead(skill)) return false;
  const bool sent = game.session->UseItemChecked(game.inventory->revision, book.window, book.cell, book.vnum);
  if (sent) Await(skill);
  SetMessage(sent ? LL("A könyv használatát elküldtük.", "Book use requested.")
                  : LL("A tárgy megváltozott; válaszd ki újra.", "The item changed; select it again."));
  return sent;
}

// ---- Answers

void SkillGrowth::Poll() {
  // Polling goes on with the panel closed as long as an answer is due. Setting the time to 0 makes
  // the next poll happen at once when it is needed again.
  if (game.offline || (!Waits() && !ShowsSkills(game.panel))) {
    nextSkillDevelopmentPoll = 0;
    return;
  }
  const double now = game.GetEngine().clock.Now();
  if (now < nextSkillDevelopmentPoll) return;
  nextSkillDevelopmentPoll = now + pollPause;
  Refresh();
  if (Waits()) ObserveAnswer();
}

void SkillGrowth::ObserveAnswer() {
  using Answer = ServerRequest::Answer;
  using State = SkillAnswer::State;
  const State state = game.skills ? answer.Observe(*game.skills) : State::Unheard;
  // In automatic reading each step is news, which is passed on to the request as a sign that the
  // server is still at work.
  if (state == State::Goes) request.Heard(game);
  const bool answered = state == State::Raised || state == State::Unchanged;
  if (spendsPoint) {  // the player sees what comes of that
    // Spending a point ends without a message, either with the answer or when its time has run
    // out.
    if (answered || request.Left(game) <= 0) request.Forget();
    return;
  }
  if (!answered) {
    request.Observe(game, Answer::None);
    return;
  }
  const bool raised = state == State::Raised;
  // An answered state means that `Observe()` has just found this skill in the same document, so
  // the lookup can't fail.
  const QzSkill& skill = *FindSkill(*game.skills, answer.Skill());
  request.Observe(game, raised ? Answer::Confirmed : Answer::Refused,
                  Phrase(raised ? LL("Sikerült! {}: {}.", "Success! {}: {}.")
                                : LL("Ezúttal nem sikerült. {}: {}.", "It didn't work this time. {}: {}."),
                         game.development->ReaderName207(skill), game.hud->skillLooks.Grade(skill)));
}

// `answer` can stay as it is, since `Await()` replaces it before the next wait.
void SkillGrowth::ForgetWorld() {
  nextSkillJournalAction = 0;
  request.ForgetWorld();
}
