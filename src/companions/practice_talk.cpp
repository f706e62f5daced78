/*
 * Simulates a chat in which the player isn't alone: scripted lines are repeated on the square, and
 * known names answer whispers after a pause. Requests arrive through the handlers set in the
 * constructor, and their results are collected in one chat document that the “chat” handler writes
 * out. Lines and whispers are mostly added by timers, so a handler's return value comes before the
 * text shows up. Enter starts a new document and sets off the talk on the square.
 */
#include "companions/practice_talk.h"

#include <algorithm>

#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "companions/windows_1250.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "engine/text/unicode.h"

namespace {

enum Channel { Talk = 0, Told = 1, Shout = 6 };

// The friends' pauses, 2 s at the least, are longer than delivery, so a player's own whisper is
// listed before its answer.
constexpr double delivery = 0.15, shortestPause = 0.4, firstLine = 4, betweenLines = 14;  // s
constexpr size_t mostLines = 60;

struct Line {
  int channel;
  const char* text;
};
constexpr Line square[] = {
    {Talk, "Lili : Sziasztok! Ki jön ma a Kelvorkőhöz?"},
    {Talk, "Bence : Én megyek, csak veszek pár italt Kalmárnál."},
    {Shout, "Gergő : Szürke lovat cserélek sólyomszárnyra, írjatok!"},
    {Talk, "Anna : Hello! Does anybody know where Yonah lives?"},
    {Talk, "Luca : Yonah is the lady next to the merchant."},
    {Talk, "Lili : Vigyázzatok a réten, a vadkutyák ma falkában járnak."},
    {Shout, "Réka : Looking for one more fighter at the stone!"},
    {Talk, "Bence : Őrült jó ez az új páncél, köszi Kovács mester!"},
};

struct Friend {
  const char* name;
  double thinks;  // s until the answer
  const char* answers[3];
};
constexpr Friend friends[] = {
    {"Lili",
     2,
     {"Szia! Örülök, hogy írsz. [:01:]", "Éppen a piacon nézelődöm.", "Gyere te is, ma minden olcsóbb!"}},
    {"Bence",
     3,
     {"Szia, mindjárt, csak leverem ezt a kutyát.", "Na, kész! Miben segíthetek?", "Persze, gyere!"}},
    {"Anna", 7, {"Hi! Sorry, I was fighting.", "Sure, see you at the well. [:33:]", "Give me a minute…"}},
    {"Ákos", 2.5, {"Üdv! Az íjászat türelem kérdése.", "Öt perc múlva ott vagyok.", "Rendben."}},
    {"Réka", 2, {"Hey! We need you at the stone.", "Bring potions, please.", "[:05:]"}},
    {"Gergő", 4, {"Érdekel a ló? Szép szürke!", "Sólyomszárnyért adom.", "Gondold meg."}},
    {"Luca", 2, {"Szia! Nézd a ruhámat, ma ünnep van!", "Köszönöm!", "Majd táncolunk. [:34:]"}},
};
// Not one of the friends, so Whisper treats this name separately: the text counts as sent, but a
// notice follows instead of an answer.
constexpr std::string_view away = "Máté";

}  // namespace

const PartOfVillage<PracticeTalk> added;

PracticeTalk::PracticeTalk(PracticeSession& session) : PracticeAddition(session) {
  server.On("chat", [this] { return WriteRecord(chat); });
  server.On("sendChat", [this](int32_t channel, Bytes line) {
    return world.hero.Acts() && Say(channel, FromWindows1250(line));
  });
  // The order of the checks matters: Hurried records the time, so it is asked after Acts, and a
  // whisper refused by Acts doesn't delay the next one.
  server.On("whisper", [this](Bytes receiver, Bytes text) {
    return world.hero.Acts() && !Hurried() && Whisper(FromWindows1250(receiver), FromWindows1250(text));
  });
  // The space belongs to the beginning, so “/teleport Lili” passes on just “Lili”.
  OnCommand("/teleport ", [this](const std::string& name) {
    world.Notice("[LC;" + name + " most nem fogad vendéget.;" + name + " doesn't receive guests now.]");
    return true;
  });
}

void PracticeTalk::Enter() {
  // Empties messages and whispers but raises the session number, so a reader can tell a new chat
  // from the old one.
  chat = {.sessionId = chat.sessionId + 1};
  serial = 0;
  lines = 0;
  Tell(Told, "[LC;Üdv a faluban! A téren mindenki hall téged.;Welcome! Everybody on the square hears you.]");
  world.After(firstLine, [this] { Chatter(); });
}

// Says one line and schedules the next. With eight lines the ninth call begins again at the first,
// 112 s after it was said.
void PracticeTalk::Chatter() {
  const auto& [channel, text] = square[lines++ % std::size(square)];
  Tell(channel, text);
  world.After(betweenLines, [this] { Chatter(); });
}

// Records the time even when it answers yes, so the pause is measured from the last attempt: tries
// at 10.0, 10.3 and 10.6 s leave the last two refused. Say and Whisper share this clock.
bool PracticeTalk::Hurried() {
  const double before = std::exchange(lastSaid, world.Now());
  return world.Now() - before < shortestPause;
}

bool PracticeTalk::Say(int channel, const std::string& line) {
  // Commands come before the pause check, so they are neither slowed by it nor counted in it.
  if (line.starts_with('/')) return Do(line);
  if (Hurried()) return false;
  const bool closed = channel == Party || channel == Guild;
  // A channel nobody has registered yields an empty function here, which is tested before the call
  // and counts as not belonging.
  if (closed && !(circles[channel] && circles[channel]()))
    Tell(Told, channel == Party ? "[LC;Nem vagy csoportban.;You aren't in a party.]"
                                : "[LC;Nem vagy céhben.;You aren't in a guild.]");
  else
    world.After(delivery, [=, this] { Tell(channel, world.hero.Actor().name + " : " + line); });
  return true;
}

// The map is sorted, so if one beginning is the start of another, the shorter is tried first and
// wins.
bool PracticeTalk::Do(const std::string& line) {
  for (const auto& [beginning, command] : commands)
    if (line.starts_with(beginning)) return command(line.substr(beginning.size()));
  return false;
}

bool PracticeTalk::Whisper(const std::string& receiver, const std::string& text) {
  const auto* known =
      FindIf(friends, [&](const Friend& someone) { return SameIgnoringCase(someone.name, receiver); });
  const bool there = known, rests = SameIgnoringCase(receiver, away);
  // Captures copies, since the strings behind the reference parameters may be gone when the timer
  // fires.
  world.After(delivery, [=, this] {
    Tell({.peer = receiver,
          .text = text,
          .direction = "outgoing",
          .status = there || rests ? "" : "not-sent"});
    if (rests)
      Tell({.peer = receiver,
            .text = "[LC;A játékos most nincs a gépnél.;The player is away.]",
            .direction = "error"});
    else if (!there)
      Tell({.peer = receiver,
            .text = "[LC;Nincs ilyen nevű játékos a faluban.;Nobody of that name is in the village.]",
            .direction = "error"});
  });
  if (there)
    world.After(known->thinks, [=, this] {
      // Counts the answers already given when this one is due, so two quick whispers get the first
      // and second answer, and a fourth gets the first again.
      const auto said = std::ranges::count_if(chat.whispers, [&](const QzWhisper& whisper) {
        return whisper.direction == "incoming" && whisper.peer == known->name;
      });
      Tell({.peer = known->name,
            .text = known->answers[size_t(said) % std::size(known->answers)],
            .direction = "incoming"});
    });
  return true;
}

void PracticeTalk::Tell(int channel, std::string line) {
  chat.messages.push_back({std::move(line), channel});
  // Drops the oldest line once there are 61, which keeps the document at 60.
  if (chat.messages.size() > mostLines) chat.messages.erase(chat.messages.begin());
}

void PracticeTalk::Tell(QzWhisper whisper) {
  whisper.serial = ++serial;
  chat.whispers.push_back(std::move(whisper));
}
