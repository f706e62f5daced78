/*
 * Follows the conversation the server leads: it reads the quest document at intervals, takes over
 * a page when it differs, and sends the player's answers. Poll drives Read, which hands changed
 * pages to Adopt; PreparePage then has the phone's module turn the page's source into something to
 * draw. Whether a page is open isn't stored but worked out by Open from the page and the answers
 * remembered by serial. Answers go through Sent, which records those that were taken and speeds up
 * the reading.
 */
#include "quests/conversation.h"

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "quests/dialogue_policy.h"
#include "session/read_panel.h"
#include "session/session.h"
#include "session/shop_document.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr double usualPause = 0.35, hurriedPause = 0.12, patience = 5, pagePatience = 15,
                 betweenWarnings = 15;  // s
constexpr size_t longestDocument = 262'144, longestSource = 65'535;
constexpr const char* textModule = "hu.skelna.mobile.MorvAssetsNative";

}  // namespace

double Conversation::Now() const { return game.GetEngine().clock.Now(); }

void Conversation::Poll() {
  if (game.offline || game.Stage() != "playing" || !game.state->main || game.state->main->id <= 0) return;
  if (Now() >= heard.nextRead) {
    // Set before reading, so a failing read waits its turn too.
    heard.nextRead = Now() + (Now() < heard.hurriesUntil ? hurriedPause : usualPause);
    Read();
    ObserveStay();
    // An opened shop counts as the reply as well. The deadline comes last, so a reply read in the
    // same round still counts, even when it is late.
    if (heard.replyUntil > 0 && game.shop && game.shop->open) ReceiveReply();
    if (heard.replyUntil > 0 && Now() >= heard.replyUntil) MissReply();
  }
}

// ---- The server's pages

void Conversation::Read() {
  try {
    const std::string text = game.session->ReadQuest();
    if (text.empty() || IsLonger(text, longestDocument)) throw InvalidDataError("Quest snapshot size");
    QzQuest newest = ReadDocument<QzQuest>(text).value_or(QzQuest());
    if (newest.serial < 0 || !newest.source || IsLonger(*newest.source, longestSource))
      throw InvalidDataError("Quest snapshot fields");
    // The same page again changes nothing, so its age, its turn and what was parsed of it survive.
    // After a failed read the former page stays as well.
    if (!heard.quest || newest.serial != Serial() || newest.source != heard.quest->source)
      Adopt(std::move(newest));
  } catch (const std::exception& failure) {
    if (Now() < warned + betweenWarnings) return;
    warned = Now();
    LogWarning("QZ_QUEST_READ245 " + KindOf(failure));
  }
}

// Pages are told apart by number and words, since numbers may come again. What was answered isn't asked
// again, also when the server has said nothing or an older thing for a moment; only another talk may begin
// with it.
void Conversation::Adopt(QzQuest newest) {
  // Say page 4 was answered with the words A. A again stays closed, and so does a blank one, but 4
  // with the words B is a new page and opens. When a talk was asked for, even A opens.
  const bool begins = heard.asked && !QzPlayabilityPolicy::TerminalQuest(*newest.source);
  const auto known = heard.answered.find(newest.serial);
  const bool changed =
      known != heard.answered.end() && !IsBlank(*newest.source) && known->second != newest.source;
  if (begins || changed) heard.answered.erase(newest.serial);
  if (begins) heard.asked = false;
  heard.refused = false;
  heard.quest = std::move(newest);
  heard.came = Now();
  // Blank pages count too, since each page taken over raises it.
  ++turn;
  Reload();
  if (Open()) {
    game.LetGo();
    if (begins) SetMessage("");  // nobody waits any longer
  }
  if (heard.replyUntil > 0 && !IsBlank(*heard.quest->source)) ReceiveReply();
}

// An older document goes again. A former page that stays begins another talk, which nobody asked for.
void Conversation::ObserveStay() {
  // Sent leaves the latest answer as the last entry, and lingering on that one is just waiting.
  // With 1, 2 and 3 answered, page 1 staying for 5 s is forgotten as answered and opens again.
  // Without a page the serial is -1, which is never found.
  const auto known = heard.answered.find(Serial());
  if (known == heard.answered.end() || std::next(known) == heard.answered.end() ||
      known->second != heard.quest->source || Now() < heard.came + patience)
    return;
  heard.answered.erase(known);
  if (Open()) game.LetGo();
}

bool Conversation::Open() const {
  return heard.quest && QzPlayabilityPolicy::QuestOverlay(game.shop && game.shop->open, Serial(),
                                                          heard.answered.contains(Serial()) ? Serial() : -1,
                                                          *heard.quest->source);
}

bool Conversation::AsksForText() const {
  return Open() && heard.quest->source->find("[INPUT") != std::string::npos;
}

void Conversation::Reload() {
  heard.language = game.language;
  heard.page.reset();
  heard.nextPageRead = Now();
  heard.pageReadUntil = Now() + pagePatience;
}

// Needs a page that was taken over, as ReadPage uses its source. A missing or pending result is
// tried again every 0.35 s for up to 15 s; a finished one is kept until the page or the language
// changes.
void Conversation::PreparePage() {
  if (heard.language != game.language) Reload();
  if ((!heard.page || heard.page->pending) && Now() >= heard.nextPageRead && Now() < heard.pageReadUntil)
    ReadPage();
}

void Conversation::ReadPage() {
  heard.nextPageRead = Now() + usualPause;
  try {
    const auto page = ReadRecord<QzQuestPage>(
        game.GetEngine()
            .modules.Find(textModule)
            ->Call<std::string>("questPage", PhoneObject::AssetManager, *heard.quest->source));
    if (!page) throw InvalidDataError("Quest page");
    heard.page = *page;
  } catch (const std::exception& failure) {
    SetMessage(
        LL("A beszélgetés nem értelmezhető biztonságosan.", "This dialogue could not be read safely."));
  }
}

bool Conversation::Loading() const {
  return heard.page && heard.page->pending && Now() < heard.pageReadUntil;
}

// ---- Somebody who was asked for a talk

void Conversation::Hurry() {
  // Makes the next Poll read at once, and for 5 s the reads follow at 0.12 s instead of 0.35 s.
  heard.nextRead = 0;
  heard.hurriesUntil = Now() + patience;
}

void Conversation::ExpectTalk() {
  Hurry();
  heard.asked = true;
}

void Conversation::ExpectReply() {
  ExpectTalk();
  heard.replyUntil = Now() + patience;
}

void Conversation::ReceiveReply() {
  heard.replyUntil = 0;
  LogInfo(std::string("QZ_NPC_QUEST245 response=received interactive=") + (Open() ? "True" : "False"));
}

void Conversation::MissReply() {
  heard.replyUntil = 0;
  SetMessage(
      LL("Az NPC válasza még nem érkezett meg. Menj közelebb, zárd be a nyitott műveletet, majd koppints "
         "rá újra.",
         "The NPC has not replied yet. Move closer, close any open operation, then tap it again."));
}

// ---- The player's answers

// Pages with higher numbers are yet to come: those that were answered belong to a former talk.
bool Conversation::Sent(bool taken) {
  // An answer that wasn't taken leaves the page open, so the player can try again.
  heard.refused = !taken;
  if (!taken) return false;
  // With 2, 5 and 7 remembered, answering 5 leaves 2 and 5. ObserveStay relies on the newest
  // answer being last.
  heard.answered.erase(heard.answered.lower_bound(Serial()), heard.answered.end());
  heard.answered[Serial()] = *heard.quest->source;
  Hurry();
  return true;
}

bool Conversation::Answer(int answer) { return Open() && Sent(game.session->QuestAnswer(Serial(), answer)); }

// Text that can't be encoded isn't sent at all, and the page keeps waiting.
bool Conversation::Write(std::string_view text) {
  if (!Open()) return false;
  if (const auto bytes = game.social->chat.Encoded(text))
    return Sent(game.session->QuestInput(Serial(), *bytes));
  SetMessage(LL("Nem támogatott karakter van a szövegben.", "Your text contains an unsupported character."));
  return false;
}

bool Conversation::Close() {
  // A negative number means that the page has no answer fit for closing.
  const int answer = QzNpcDialogV157::SafeClose(Page());
  return answer >= 0 && Answer(answer);
}
