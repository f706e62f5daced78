#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "session/systems_document.h"
#include "support/help_records.h"

using HelpRecord = std::shared_ptr<const QzHelpRecord272>;

struct QzHelpReply272 {
  enum class Kind { Invalid, Sensitive, Greeting, Clarify, Answer, Handoff };
  Kind kind = Kind::Invalid;
  std::string body;
  HelpRecord source;                // that it is about; may be none
  std::vector<HelpRecord> choices;  // topics to choose from

  // The question was no question yet, and the player goes on writing it.
  bool Refused() const { return kind == Kind::Invalid || kind == Kind::Sensitive; }
};

// What the game knows when a question is asked.
struct QzHelpContext272 {
  int level = 0;                     // of the character; 0: nobody knows
  std::vector<QzDestination> zones;  // where players can travel to
  std::function<HelpRecord(std::string_view question)> itemSource = [](auto) { return nullptr; };
};

// The helper's side of a conversation, in one language. It answers from its records alone: what they don't
// tell it asks about, or leaves to the staff. All of it happens on this device.
class QzHelpDialogue272 {
 public:
  static constexpr size_t shortest = 2, longest = 1500;  // question, in UTF-16 units

  // Records of other languages are passed over. An InvalidDataError when one of these can't be used.
  QzHelpDialogue272(std::vector<QzHelpRecord272> records, bool english);

  QzHelpReply272 Ask(std::string_view question, const QzHelpContext272& context = {});
  QzHelpReply272 Choose(size_t index);  // one of the last topics to choose from

  static std::string Normalize(std::string_view text);           // without case and accents
  static std::vector<std::string> Words(std::string_view text);  // normalised, those that matter, each once
  static bool Sensitive(std::string_view text);  // it holds a password, a login code or the like
  // Why nobody gets to read a text, neither the helper nor the staff. None: they may.
  static std::optional<QzHelpReply272> Refusal(std::string_view trimmed, bool english);

 private:
  struct Entry {
    HelpRecord record;
    std::vector<std::string> phrases;  // normalised
    size_t body;                       // a hash: records with the same text are one answer
  };
  struct Scored {
    double score;
    const Entry* entry;
  };
  // Which entries a word speaks for, by their places.
  using Index = std::map<std::string, std::vector<size_t>, std::less<>>;

  static void Add(Index& index, std::string_view word, size_t entry);
  void Add(HelpRecord record);
  HelpRecord Find(std::string_view id) const;
  std::string Text(std::string_view hungarian, std::string_view english) const;

  std::vector<Scored> Rank(const std::string& question, const std::vector<std::string>& words) const;
  std::vector<std::string> Mended(const std::vector<std::string>& words) const;
  std::vector<std::string_view> Near(std::string_view word) const;
  std::optional<QzHelpReply272> FromRecords(const std::vector<Scored>& ranked);

  std::optional<QzHelpReply272> GoOn(std::string_view said);
  QzHelpReply272 Grow(const QzHelpContext272& context, int told);
  QzHelpReply272 Answer(const HelpRecord& record);
  QzHelpReply272 Clarify(std::vector<HelpRecord> options = {});
  QzHelpReply272 Handoff() const;

  const bool english;
  std::vector<Entry> entries;
  std::map<std::string, HelpRecord, std::less<>> byId;
  Index aliases, titles, bodies;

  HelpRecord last;                  // that was answered with
  std::vector<HelpRecord> choices;  // at most three
  int vague = 0;                    // questions in a row that had to be asked about
  bool awaitingLevel = false;
  bool technical = false;  // the player has told of a fault, and was asked about it
};
