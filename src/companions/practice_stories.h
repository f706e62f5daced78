#pragma once
#include <functional>
#include <string>
#include <vector>

#include "companions/practice_addition.h"
#include "session/letters_document.h"
#include "session/quest_document.h"

struct PracticeBeing;

// In Hungarian and English, without ";" and "]".
struct Words {
  std::string hungarian, english;
};

// What follows an answer. It says the next page, or the talk is over.
using Turn = std::function<void()>;

struct StoryChoice {
  Words words;
  Turn follows{};
};

struct StoryThing {
  int item = 0;  // whose picture is shown
  Words title, description{};
};

// What is said at once. The player chooses, writes or reads on; else this is the end.
struct StoryPage {
  Words text;
  std::vector<StoryChoice> choices{};
  std::vector<StoryThing> things{};
  std::function<void(const std::string& written)> asks{};
  Turn next{};
};

// Something to talk about with somebody, who is known by name.
struct StoryTopic {
  std::string who;
  Words choice;
  Turn follows;
  std::function<bool()> open{};  // none: always
  bool marked = false;           // an arrow over their head tells that somebody waits for the player
};

// It lies there as long as it says.
struct StoryLetter {
  Words title;
  Turn opens;
  std::function<bool()> there;
};

// Talks in the village: who says what, and what comes of the answers. An addition that somebody is asked for:
//
//   auto& stories = server.Get<PracticeStories>();
//   stories.Greets("Molnár", {"Jó napot!", "Good day!"});
//   stories.Add({.who = "Molnár", .choice = {"Lisztet!", "Some flour!"}, .follows = [this] { Sell(); }});
//
// where Sell goes on with
//
//   stories.Say({.text = {"Mennyit?", "How much?"},
//                .choices = {{{"Egy zsákkal.", "A sack."}, [this] { Pack(); }}, {{"Mégsem", "Cancel"}}}});
class PracticeStories : public PracticeAddition {
 public:
  explicit PracticeStories(PracticeSession& session);
  void Enter() override;
  void LetLive() override;

  void Greets(const std::string& who, Words text) { greetings[who] = std::move(text); }
  void Add(StoryTopic topic) { topics.push_back(std::move(topic)); }
  void Add(StoryLetter letter) { letters.push_back(std::move(letter)); }

  void Say(StoryPage newPage);
  int64_t Partner() const { return partner; }  // who is talked to; 0: it is a letter

 private:
  void Begin(const PracticeBeing& villager);
  void End();
  bool Answer(int seen, int answer);
  bool Hear(int seen, const std::string& written);
  bool Open(int seen, int letter);
  const QzLetters& Letters();

  std::map<std::string, Words> greetings;
  std::vector<StoryTopic> topics;
  std::vector<StoryLetter> letters;

  StoryPage page;
  bool asked = false;  // the page waits for its answer
  int64_t epoch = 0;   // of the world that it was said in; 0: the talk is over
  int64_t partner = 0;
  QzQuest told{.serial = 0};
  QzLetters listed;
};
