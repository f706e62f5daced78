/*
 * Leads the player's talks with villagers and keeps the list of letters. Begin gathers a
 * villager's open topics into a page, and Say writes it out under a new serial, which the client
 * must send back with its choice or text. A page takes one answer, which may lead to another page
 * or end the talk. Letters are gathered anew when asked for, and their revision rises only if the
 * list has changed.
 */
#include "companions/practice_stories.h"

#include <algorithm>

#include "companions/practice_session.h"
#include "companions/windows_1250.h"
#include "engine/json/record.h"

namespace {

constexpr int goesOn = 254, finishes = 256;  // answers beside the choices
const Words anybody{"Szép napot! Jó, hogy erre jársz.", "Good day! Nice to see you here."},
    farewell{"Bezárás", "Close"};

std::string Both(const Words& words) {
  return words.hungarian.empty() ? "" : "[LC;" + words.hungarian + ';' + words.english + ']';
}

// As the text module reads it (practice_texts.h).
std::string Written(const StoryPage& page) {
  std::string source = Both(page.text);
  for (const auto& [item, title, description] : page.things)
    source += "\n[THING;" + std::to_string(item) + ']' + Both(title) + '\t' + Both(description);
  for (const StoryChoice& choice : page.choices) source += "\n[CHOICE]" + Both(choice.words);
  // A page has one ending: choices go before an input, an input before what follows. Answer tests
  // in the same order.
  if (!page.choices.empty()) return source;
  return source + (page.asks ? "\n[INPUT]" : page.next ? "\n[NEXT]" : "\n[DONE]");
}

}  // namespace

const PartOfVillage<PracticeStories> added;

PracticeStories::PracticeStories(PracticeSession& session) : PracticeAddition(session) {
  server.On("quest", [this] { return WriteRecord(told); });
  server.On("questAnswer", [this](int32_t seen, int32_t answer) { return Answer(seen, answer); });
  server.On("questInput", [this](int32_t seen, std::span<const uint8_t> text) {
    return Hear(seen, FromWindows1250(text));
  });
  server.On("letters", [this] { return WriteRecord(Letters()); });
  server.On("openQuest", [this](int32_t seen, int32_t letter) { return Open(seen, letter); });
  world.OnTalk([this](const PracticeBeing& villager) { Begin(villager); });
}

void PracticeStories::Enter() {
  End();
  // The revision goes on rising, so a letter chosen from the list before entering no longer fits.
  listed = {.revision = listed.revision + 1};
}

// The dead are asked nothing, and whoever travels leaves the talk behind.
void PracticeStories::LetLive() {
  // Epoch 0 means that no talk is open. An answered page keeps its epoch, so a journey closes that
  // one as well.
  if ((asked && !world.hero.Acts()) || (epoch != 0 && world.hero.Epoch() != epoch)) End();
}

void PracticeStories::End() {
  asked = false;
  epoch = 0;
  told = {.serial = told.serial + 1, .source = "[DONE]"};
}

void PracticeStories::Say(StoryPage newPage) {
  page = std::move(newPage);
  asked = true;
  epoch = world.hero.Epoch();
  told = {.serial = told.serial + 1, .source = Written(page)};
}

// What somebody waits for goes first.
void PracticeStories::Begin(const PracticeBeing& villager) {
  partner = villager.actor.id;
  const std::string& who = villager.actor.name;
  const auto greeting = greetings.find(who);
  StoryPage first{.text = greeting != greetings.end() ? greeting->second : anybody};
  for (const bool marked : {true, false})
    for (const StoryTopic& topic : topics)
      if (topic.who == who && topic.marked == marked && (!topic.open || topic.open()))
        first.choices.push_back({topic.choice, topic.follows});
  // The farewell has nothing to follow it, so choosing it ends the talk. Without topics there are
  // no choices, and the greeting is finished by itself.
  if (!first.choices.empty()) first.choices.push_back({farewell});
  Say(std::move(first));
}

// What follows may be no page, but a shop, a thing or a journey: then the last one stays, answered.
bool PracticeStories::Answer(int seen, int answer) {
  if (!asked || seen != told.serial || !world.hero.Acts()) return false;
  // A copy, because what follows may call Say, which replaces the page and the function stored in
  // it.
  Turn follows;
  if (answer >= 0 && answer < std::ssize(page.choices))
    follows = page.choices[size_t(answer)].follows;
  else if (!page.choices.empty() || page.asks || answer != (page.next ? goesOn : finishes))
    return false;
  else
    follows = page.next;
  // Cleared before the call, since a new page sets it again. If none comes, the serial stays and
  // this keeps a second answer out.
  asked = false;
  follows ? follows() : End();
  return true;
}

bool PracticeStories::Hear(int seen, const std::string& written) {
  if (!asked || seen != told.serial || !page.asks || !world.hero.Acts()) return false;
  const auto hears = page.asks;
  // Ended before the text is handed on, so that a page said in reply isn't closed again.
  End();
  hears(written);
  return true;
}

const QzLetters& PracticeStories::Letters() {
  if (!server.Playing()) return listed;
  QzLetters now{
      .revision = listed.revision, .world235 = world.hero.Epoch(), .letters = std::vector<QzLetter>()};
  for (size_t i = 0; i < letters.size(); ++i)
    if (letters[i].there()) now.letters->push_back({static_cast<int>(i), Both(letters[i].title)});
  for (const StoryTopic& topic : topics)
    if (topic.marked && (!topic.open || topic.open()))
      for (const int64_t id : world.Named(topic.who)) now.targets.push_back({id});
  // The new list has the old revision until here, so only its content can make the two differ.
  if (WriteRecord(now) == WriteRecord(listed)) return listed;
  ++now.revision;
  return listed = std::move(now);
}

bool PracticeStories::Open(int seen, int letter) {
  // Letters comes first because it may raise the revision that `seen` is then compared with.
  const bool known = std::ranges::count(*Letters().letters, letter, &QzLetter::index) > 0;
  if (seen != listed.revision || !known || !world.hero.Acts()) return false;
  // A talk opened by a letter has no villager as its partner.
  partner = 0;
  letters[size_t(letter)].opens();
  return true;
}
