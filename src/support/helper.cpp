/*
 * Carries one player's talk with the local helper and with the support staff from frame to frame.
 * HelpTick272 drives it: it settles whose conversation this is, copies what was typed, lets the
 * transport work, builds the dialogue while the panel is open and then answers the question
 * waiting in asked. The handlers behind the buttons change state or leave work for that tick, so
 * their effect can show a frame later. A question for the staff passes through HelpReview272 and
 * HandOver, and its draft is dropped only once the transport reports it confirmed. linesChanged
 * tells the drawing side that texts measured earlier are out of date.
 */
#include "support/helper.h"

#include <algorithm>

#include "assets/essentials.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/encoding.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/json/record.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "entry/web_pages.h"
#include "game/game.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "support/help_guidance.h"
#include "ui/language_pick.h"
#include "ui/text_policy.h"

namespace {

constexpr size_t mostLines = 60;
constexpr size_t roomForEarlier = 1100;  // UTF-16 units; a longer text goes to the staff alone
constexpr int talk = 0;                  // kind of chat
constexpr const char* desk = "qz_support_live_20261003.php";

std::span<const uint8_t> Bytes(std::string_view ascii) {
  return {reinterpret_cast<const uint8_t*>(ascii.data()), ascii.size()};
}

// The player's number is part of the key, so characters played on one device keep separate
// messages: player 42 gets "Qz.Help272.Unconfirmed.live.42".
std::string UnconfirmedKey(int64_t player) { return "Qz.Help272.Unconfirmed.live." + std::to_string(player); }

// No message means that nothing is left to confirm, so the entry is removed instead of being
// written empty.
void Keep(Preferences& preferences, const std::string& key, const std::optional<QzHelpRequest272>& message) {
  if (message)
    preferences.SetText(key, WriteRecord(*message));
  else
    preferences.Remove(key);
  preferences.Save();
}

// The try covers the whole function. A damaged entry counts as no message, while exceptions of
// other kinds still reach the caller.
std::optional<QzHelpRequest272> ReadKept(const Preferences& preferences, const std::string& key) try {
  return ReadRecord<QzHelpRequest272>(preferences.GetText(key));
} catch (const FormatError&) {  // it is damaged
  return {};
}

// A paragraph at a time, because no more than a few thousand letters are made plain at once.
std::string PlainWhole(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    // Without a line break find gives npos, and min turns that into the last index. "ab\ncd" is
    // cut at 3 into "ab\n" and then at 2 into "cd". The loop's condition keeps size() - 1 from
    // wrapping around on an empty text.
    const size_t end = std::min(text.find('\n'), text.size() - 1) + 1;
    plain += QzTextPolicy::Plain(text.substr(0, end));
    text.remove_prefix(end);
  }
  return plain;
}

}  // namespace

Helper::Helper(QzMorvGame& game, HelpGuidance& guidance) : game(game), guidance(guidance) {}
// Defined here and not in the header, because the header only declares ScreenKeyboard and
// unique_ptr needs the complete type to delete it.
Helper::~Helper() = default;

int64_t Helper::Player() const { return game.state && game.state->main ? game.state->main->playerId : 0; }
bool Helper::Open() const { return game.panel == panel; }
bool Helper::Busy() const { return helpTransport272 && helpTransport272->Pending(); }
// Not settled and yet not busy can only mean that a transport exists and is uncertain.
// MayStartOver relies on this when it uses the pointer without testing it.
bool Helper::Settled() const { return !Busy() && !(helpTransport272 && helpTransport272->Uncertain()); }
// Else a message that the desk never takes would be in the way for ever.
bool Helper::MayStartOver() const { return Settled() || (!Busy() && helpTransport272->Inherited()); }

const std::vector<HelpLine272>& Helper::Lines() const {
  return helpCases272 && helpTransport272 && helpTransport272->Current() ? caseLines : helpLines272;
}

// ---- Each frame

void Helper::HelpTick272() {
  const int64_t player = Player();
  const bool inGame = game.Stage() == "playing" || game.Stage() == "world-loading";
  if (!inGame || player <= 0) {
    // ResetHelp272 sets helpPlayer272 to 0, so this runs once on leaving the game and not in each
    // frame outside it.
    if (helpPlayer272) ResetHelp272();
    return;
  }
  // exchange stores the new number before TakeUp runs, which needs it for the key. Going from 0 to
  // 42 calls TakeUp; the next frame compares 42 with 42 and doesn't.
  if (std::exchange(helpPlayer272, player) != player) TakeUp();
  // The keyboard comes before the transport, because FollowTransport compares the draft with what
  // was sent and must see the latest letters.
  FollowKeyboard();
  FollowTransport();
  if (Open()) EnsureHelp272();
  // asked is emptied only when a dialogue exists, so a question put too early waits for it.
  if (help272 && !asked.empty()) Answer(std::exchange(asked, {}));
}

void Helper::FollowKeyboard() {
  if (!helpKeyboard272) return;
  // The keyboard may have been opened with a question that was already put. If it held "Where is
  // Kloé?" and now holds "Where is Kloé?How", only "How" stays. If the old text was edited
  // instead, it is left as typed. Either way unanswered is cleared, so this happens once per
  // opening.
  if (const std::string typed = helpKeyboard272->Text(); typed != unanswered) {
    const bool goesOn = !unanswered.empty() && typed.starts_with(unanswered);
    if (goesOn) helpKeyboard272->SetText(typed.substr(unanswered.size()));
    unanswered.clear();
  }
  if (Open()) helpDraft272 = Utf16Cut(helpKeyboard272->Text(), QzHelpDialogue272::longest);
  if (!Open() || !helpKeyboard272->Active()) CloseHelpKeyboard272();
}

void Helper::FollowTransport() {
  if (!helpTransport272) return;
  helpTransport272->Tick(game.systems ? &game.systems->support272 : nullptr);
  // Called each frame, but the lines are rebuilt and a confirmation is looked for only after the
  // revision has moved.
  if (helpTransport272->Revision() == helpTicketRevision272) return;
  helpTicketRevision272 = helpTransport272->Revision();
  helpUnread272 |= !Open();

  std::vector<HelpLine272> lines;
  if (const auto& ticket = helpTransport272->Current(); ticket && ticket->messages)
    for (const QzHelpMessage272& message : *ticket->messages)
      lines.push_back(
          {message.staff ? HelpLine272::From::Staff : HelpLine272::From::Player, PlainWhole(*message.body)});
  // Equal lines don't count as a change, because a change makes the panel measure again and scroll
  // to the end.
  if (lines != caseLines) ++linesChanged;
  caseLines = std::move(lines);

  const std::string confirmed = helpTransport272->TakeConfirmed();
  // Trimmed for the comparison, since HelpSend272 stores the draft as typed while HelpReview272
  // stores a trimmed text.
  if (confirmed.empty() || confirmed != Trim(helpReviewBody272)) return;
  if (helpDraft272 == handedOver) helpDraft272.clear();  // else the player has gone on writing
  helpReviewBody272.clear();
  helpLastQuestion272.clear();  // or it would be handed over again
}

// ---- The helper

void Helper::EnsureHelp272() {
  const double now = game.GetEngine().clock.Now();
  if ((help272 && helpLanguageOwner272 == game.language) || !retry.Due(now)) return;
  const bool english = game.language == "en";
  // Dropped before loading, so that a failure leaves no dialogue in the former language and
  // Failed() can become true.
  help272.reset();
  try {
    auto book = ReadRecord<QzHelpBook272>(
        RepairUtf8(BundledHelpRead272(game.GetEngine().modules, "ui/qz72/help.json")));
    if (!book || book->schema != QzHelpBook272::current || !book->records)
      throw InvalidDataError("Help data version");
    std::vector<QzHelpRecord272> records = std::move(*book->records);
    std::ranges::move(QzHelpSettings272::Records(), std::back_inserter(records));
    help272 = std::make_unique<QzHelpDialogue272>(std::move(records), english);
  } catch (const std::exception& failure) {
    if (retry.failures == 0) LogWarning("QZ_HELP272_UNAVAILABLE " + KindOf(failure));
    return retry.Failed(now);
  }
  retry.Succeeded();
  guidance.Prepare();
  helpLanguageOwner272 = game.language;
  // A change of language builds a new dialogue but keeps the conversation, so the greeting appears
  // only when there are no lines.
  if (helpLines272.empty())
    AddHelp272(HelpLine272::From::Helper,
               LL("Szia! Miben segíthetek? A játék ellenőrzött útmutatóiból válaszolok. Például: „Hol "
                  "fejlődjek?”, „Hol van Kloé?” vagy „Hogyan állítsam a kamerát?” Ha nincs biztos válasz, "
                  "ügyintézőhöz adhatsz át kérdést.",
                  "Hello! I answer from the game's verified guides. Try ‘Where should I level?’, ‘Where is "
                  "Kloé?’ or ‘How do I adjust the camera?’ If there is no reliable answer, you can hand your "
                  "question to staff.",
                  english));
}

void Helper::AddHelp272(HelpLine272::From from, std::string_view text) {
  // The oldest line makes room: at 60 lines one goes and one comes, so the list never grows beyond
  // mostLines.
  if (helpLines272.size() == mostLines) helpLines272.erase(helpLines272.begin());
  helpLines272.push_back({from, PlainWhole(text)});
  ++linesChanged;
}

void Helper::HelpAsk272(std::string question) {
  helpReview272 = false;
  // An empty asked means that nothing is waiting, so an empty question travels as a space. A
  // second question before the next tick replaces the first.
  asked = question.empty() ? " " : std::move(question);  // the helper says what is wrong with it
}

void Helper::Answer(const std::string& question) {
  QzHelpReply272 reply = help272->Ask(question, guidance.HelpContext272());
  // A refused question is not recorded, and its draft stays so that the player can correct it.
  if (!reply.Refused()) {
    AddHelp272(HelpLine272::From::Player, question);
    helpLastQuestion272 = question;
    const bool typed = Trim(helpDraft272) == Trim(question);  // and not chosen from the questions shown
    // After a Handoff reply the draft stays too, ready for HelpReview272.
    if (typed && reply.kind != QzHelpReply272::Kind::Handoff) helpDraft272.clear();
  }
  Show(std::move(reply));
}

void Helper::HelpChoose272(size_t index) {
  if (help272) Show(help272->Choose(index));
}

void Helper::Show(QzHelpReply272 reply) {
  AddHelp272(HelpLine272::From::Helper, reply.body);
  helpReply272 = std::move(reply);
  guidance.Another();
}

void Helper::StartOver() {
  if (!MayStartOver()) return;
  // Taken before Local() is called, since Settled asks the same transport.
  const bool letsGo = !Settled();  // of a message, whose text stays to be sent anew
  if (helpTransport272) helpTransport272->Local();
  helpCases272 = false;
  CloseHelpKeyboard272();
  helpReply272.reset();
  helpLines272.clear();
  ++linesChanged;
  if (!letsGo) helpDraft272.clear();
  // Otherwise the new dialogue would answer a question from the old conversation.
  asked.clear();
  help272.reset();  // the next frame brings another one, who knows nothing of the conversation
  guidance.Another();
}

// ---- What the player writes

void Helper::Write() {
  if (helpKeyboard272) return;
  // Only a draft that is still the last question, as after a Handoff reply, is replaced by what is
  // typed next.
  unanswered = !helpCases272 && helpDraft272 == helpLastQuestion272 ? helpDraft272 : "";
  helpKeyboard272 = game.GetEngine().input.OpenKeyboard(
      helpDraft272, {.multiline = true,
                     .placeholder = std::string(LL("Kérdés a játékról", "Game question")),
                     .limit = QzHelpDialogue272::longest});
}

void Helper::CloseHelpKeyboard272() { helpKeyboard272.reset(); }

void Helper::HelpSend272() {
  FollowKeyboard();  // the last letters
  CloseHelpKeyboard272();
  if (helpCases272 && helpTransport272 && helpTransport272->Current()) {
    if (!helpTransport272->Send(helpDraft272)) return;
    // Both are needed in FollowTransport: helpReviewBody272 recognises the confirmation, and
    // handedOver shows whether the draft has changed since.
    helpReviewBody272 = handedOver = helpDraft272;
    return;
  }
  helpCases272 = false;
  HelpAsk272(helpDraft272);
}

// ---- The staff

void Helper::TakeUp() {
  auto left = ReadKept(game.GetEngine().preferences, UnconfirmedKey(helpPlayer272));
  if (!left || !left->Writes()) return;
  // All three get the same text, so a later confirmation clears them just as after a normal
  // sending.
  helpDraft272 = handedOver = helpReviewBody272 = left->body;
  EnsureHelpTransport272(std::move(left));
}

void Helper::EnsureHelpTransport272(std::optional<QzHelpRequest272> left) {
  // An existing transport is kept, and left is then ignored. The key for keeping messages is fixed
  // when the transport is made, so it goes on naming the player of that moment.
  if (helpTransport272) return;
  Engine& engine = game.GetEngine();
  const std::string name = game.state && game.state->main ? game.state->main->name : "";
  const std::vector<uint8_t> encoded = Encode1250(engine.modules, name);
  helpTransport272 = std::make_unique<QzHelpTransport272>(
      QzHelpTransport272::Surroundings{
          .clock = engine.clock,
          .endpoint = engine.preferences.GetText("QzSupportDesk", WebAddress(engine, desk)),
          .trustedCertificates = engine.preferences.GetText("QzSupportCertificate", ""),
          .player = [this] { return Player(); },
          .connected =
              [this] {
                return !game.offline && game.session && game.session->SessionStarted() &&
                       (game.Stage() == "playing" || game.Stage() == "world-loading");
              },
          .askForProof = [this] { game.session->SendChatRaw(talk, Bytes("/qz_support_token")); },
          .send =
              [this](const std::string& command) { return game.session->SendChatRaw(talk, Bytes(command)); },
          .keep = [&engine, key = UnconfirmedKey(Player())](
                      const auto& message) { Keep(engine.preferences, key, message); },
          .nameHex = Hex({reinterpret_cast<const char*>(encoded.data()), encoded.size()}),
          .english = [this] { return game.language == "en"; }},
      std::move(left));
}

void Helper::HelpReview272() {
  // With a blank draft the last question is meant, because an answered question has usually left
  // the draft.
  std::string text(Trim(IsBlank(helpDraft272) ? helpLastQuestion272 : helpDraft272));
  if (helpCases272 && helpTransport272) {
    if (!helpTransport272->Takes(text)) return;
  } else if (QzHelpDialogue272::Refusal(text, false)) {
    return HelpAsk272(text);
  }

  const std::string plain = PlainWhole(text);
  const auto earlier = std::ranges::find_if(
      helpLines272.rbegin(), helpLines272.rend(),
      [&](const auto& line) { return line.from == HelpLine272::From::Player && line.body != plain; });
  if (earlier != helpLines272.rend() && Utf16Length(text) < roomForEarlier) {
    text += LL("\n\nKorábbi kérdés: ", "\n\nEarlier question: ");
    text += Utf16Cut(earlier->body, QzHelpDialogue272::longest - Utf16Length(text));
  }
  // The review needs a transport: without one DrawReview draws nothing.
  EnsureHelpTransport272();
  helpReviewBody272 = std::move(text);
  helpReview272 = true;
  CloseHelpKeyboard272();
}

void Helper::HandOver() {
  if (!helpTransport272 || !helpTransport272->Send(helpReviewBody272)) return;
  // The draft and not the review text, which may also carry an earlier question and would then
  // never equal the draft.
  handedOver = helpDraft272;
  helpCases272 = true;
  ++linesChanged;
  helpReview272 = false;
}

void Helper::ShowCases(bool show) {
  if (!Settled()) return;
  helpReview272 = false;
  helpCases272 = show;
  CloseHelpKeyboard272();
  guidance.Another();
  ++linesChanged;
  if (show)
    RefreshCases();
  else if (helpTransport272)
    helpTransport272->Local();
}

void Helper::RefreshCases() {
  EnsureHelpTransport272();
  helpTransport272->List();
}

// ---- Another player

void Helper::ResetHelp272() {
  CloseHelpKeyboard272();
  guidance.Another();
  // The message kept in the preferences is not removed here, so TakeUp can find it when this
  // player returns.
  helpTransport272.reset();
  help272.reset();
  helpReply272.reset();
  helpPlayer272 = 0;
  for (std::string* text : {&asked, &helpDraft272, &handedOver, &helpLastQuestion272, &helpReviewBody272})
    text->clear();
  helpLines272.clear();
  caseLines.clear();
  ++linesChanged;
  // Back to the starting value, so that the next transport's revision is not compared with this
  // one's.
  helpTicketRevision272 = -1;
  helpUnread272 = helpCases272 = helpReview272 = false;
}
