/*
 * Matches a player's question against indexed help records and picks one reply: an answer, a
 * question back, or a handoff to the staff. The constructor checks the records and fills the
 * indexes, which stay unchanged afterwards. Ask takes a question through fixed steps, first the
 * refusals and set patterns, then follow-ups to the last answer, an item lookup, and at last
 * scoring by words, tried again with misspelt words mended. Between questions the object remembers
 * the last record, the offered choices, how often it had to ask back, and whether it waits for a
 * level or for details of a fault. The order of the steps in Ask decides which meaning wins when
 * several fit.
 */
#include "support/help_dialogue.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <set>
#include <utility>

#include "engine/base/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "session/systems_document.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

using Kind = QzHelpReply272::Kind;
using Texts = std::vector<std::string>;

// A score of exactly 6 is enough. One alias (7) or one phrase (12) gets there alone, while title
// words need three hits (3 × 2) and body words hardly matter.
constexpr double enough = 6, asGood = 0.85;  // score; share of the best one's
constexpr double phrasePoints = 12, aliasPoints = 7, titlePoints = 2, bodyPoints = 0.25;
// Ask accepts just "1", "2" and "3" as a choice, so mostChoices can't grow without changing that
// list too.
constexpr size_t mostChoices = 3, fewWords = 3, shortestStem = 3;
constexpr size_t shortestMended = 5;  // of words without their ending, or too many are alike
constexpr int vagueLimit = 3;
// Offered by Clarify when it has no options of its own. An id that isn't among the records is left
// out there.
constexpr std::string_view usualTopics[] = {"growth.weapon75", "biology.biology", "companions.pet"};
constexpr std::string_view farming = "travel.farming";

// The set holds views, so the text behind them has to outlive it. Both lists below are made from
// literals, which last as long as the program.
template <class Set = std::set<std::string_view>>
Set WordSet(std::string_view text) {
  const auto words = SplitWords(text);
  return {words.begin(), words.end()};
}

// Written without accents, because Words compares them after normalising. Phrases are still
// matched against the whole question, these words included.
const std::set<std::string_view> Stop = WordSet(
    "a az egy es is hogy hol hogyan mi mit mire melyik van vannak vagy vagyok en nekem nem tudom kerlek "
    "szepen szeretnem the an and is are how where what can i my please do does to of for");
// Stems compares the whole rest of a word with these, so two endings in a row come off together
// only if they are listed as one.
const std::set<std::string_view> Suffixes = WordSet(
    "t at et ot it kat ket ak ek ok nak nek nal nel hoz hez ba be ban ben bol bel rol rel ra re val vel am "
    "em om unk on en");

// The word, and what it may be with an ending.
std::vector<std::string_view> Stems(std::string_view word) {
  // The word itself comes first, then each shorter form that leaves at least three letters.
  // "kardot" gives "kardot", "kard" (ot) and "kardo" (t); wrong stems do no harm unless a record
  // knows them. The results are views into the word, which has to stay alive.
  std::vector<std::string_view> stems{word};
  for (size_t length = shortestStem; length < word.size(); ++length)
    if (Suffixes.contains(word.substr(length))) stems.push_back(word.substr(0, length));
  return stems;
}

// The whole text has to be equal to one of them; a longer sentence that contains it doesn't count.
bool OneOf(std::string_view text, std::initializer_list<std::string_view> texts) {
  return std::ranges::find(texts, text) != texts.end();
}

bool BlankOrLonger(std::string_view text, size_t most) { return IsBlank(text) || IsLonger(text, most); }

// Letters that were left out, added, swapped or mistaken. In a short word another letter makes another word.
int Slips(std::string_view a, std::string_view b) {
  // A wrong letter costs 2 when the shorter word has fewer than six letters, as much as leaving
  // one out and adding another. "kart" for "kard" therefore costs 2, more than the one slip that
  // Forgiven allows for four letters.
  const int mistaken = std::min(a.size(), b.size()) < 6 ? 2 : 1;
  // Three rows of the usual edit distance table are enough: the one being filled and the two
  // before it.
  std::vector<int> beforeLast(b.size() + 1), last(b.size() + 1), row(b.size() + 1);
  for (size_t j = 0; j <= b.size(); ++j) last[j] = static_cast<int>(j);
  for (size_t i = 1; i <= a.size(); ++i) {
    row[0] = static_cast<int>(i);
    for (size_t j = 1; j <= b.size(); ++j) {
      row[j] = std::min({last[j] + 1, row[j - 1] + 1, last[j - 1] + (a[i - 1] == b[j - 1] ? 0 : mistaken)});
      // Two neighbouring letters in the wrong order count as one slip, so "krad" is 1 away from
      // "kard". This looks two rows back, hence the check that both words have two letters by
      // then.
      if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
        row[j] = std::min(row[j], beforeLast[j - 2] + 1);
    }
    // Moves the rows on without copying: the finished row becomes last, and the oldest one is free
    // to be overwritten.
    std::swap(beforeLast, last);
    std::swap(last, row);
  }
  // The finished row was swapped into last. For an empty first word it is still the starting row,
  // which gives the length of the second.
  return last[b.size()];
}

// What a question is about, beside the records.
struct Meanings {
  // All of these are tried on normalised text, so they are written without accents and in lower
  // case.
  Pattern growth{
      "(?:hol|hova|melyik|merre).*(?:fejlod|szintel|szintez|xp|exp|farmol)|"
      "(?:fejlod|szintel|szintez).*(?:hol|hova|melyik)|where.*(?:level|train|farm)|level.?up"};
  // Used just while a level has been asked for. It takes a number alone or with a few words around
  // it, such as "32" or "i am level 32".
  Pattern ownLevel{R"((?:(?:i am|i'm|im|level|lvl|a|az)\s+)*[0-9]{1,4}(?:[- ]?(?:es|os|as))?)"
                   R"((?:\s+(?:szintu|szinten|szint|vagyok|level))*[.!?]?)"};
  // At most four digits, so the number always fits an int. A longer run of digits doesn't match at
  // all.
  Pattern level{R"(\b[0-9]{1,4}\b)"};
  // One of these fragments anywhere in the question is enough to send it to the staff, even inside
  // a longer word.
  Pattern staff{
      R"(ugyintezo|ugynok|\bagent\b|emberrel|gm segit|staff|human|operator|account|fiok|fizetes|vasarlas)"
      "|payment|bann|tiltas"};
  Pattern fault{"nem mukodik|nem megy|kidob|lefagy|hibas|nem jelenik|crash|disconnect|freez|not working"};
  Pattern news{
      "mikor.*(?:event|frissites|indul)|(?:event|server).*(?:active|running|most aktiv)|"
      "most.*(?:aktiv|elinditva)|next update"};
};
// Built at the first call and kept, so the patterns are not compiled again for each question.
const Meanings& Meant() {
  static const Meanings meanings;
  return meanings;
}

// How many slips a word of that length can have and still be known.
int Forgiven(size_t length) { return length < 4 ? 0 : length < 8 ? 1 : 2; }

}  // namespace

// ---- Words

std::string QzHelpDialogue272::Normalize(std::string_view text) { return SearchForm(text); }

// Keeps the order in which the words were first said. Ask also counts the result to tell a vague
// question from a full one.
Texts QzHelpDialogue272::Words(std::string_view text) {
  static const Pattern word("[a-z0-9]+");
  const std::string normalized = Normalize(text);
  Texts words;
  // Views into normalized, which lives to the end of the method. The returned words are copies.
  std::set<std::string_view> known;
  for (const auto& found : word.FindAll(normalized))
    if (!Stop.contains(found[0]) && known.insert(found[0]).second) words.emplace_back(found[0]);
  return words;
}

// A word like "password" is not enough: a colon, an equals sign or "is" has to follow, and then a
// value. So "password: abc" is caught and "i forgot my password" is not. The last part finds keys
// that begin with sk- and go on for twelve or more characters.
bool QzHelpDialogue272::Sensitive(std::string_view text) {
  static const Pattern secret(
      R"((?:password|passwort|jelszo|jelszavam|jelszom|login.?code|belepesi.?kod|bankkartya(?:szam)?|cvv|cvc)"
      R"(|api.?key|token)\s*(?::|=| is )\s*\S+|(?:^|\s)sk-[a-z0-9_-]{12,})");
  return secret.IsIn(Normalize(text));
}

std::optional<QzHelpReply272> QzHelpDialogue272::Refusal(std::string_view text, bool english) {
  // The length is checked first, so the pattern is never run on an overlong text. It is counted in
  // UTF-16 units, not in bytes, so accented letters don't use up the limit faster.
  if (Utf16Length(text) < shortest || IsLonger(text, longest))
    return QzHelpReply272{.kind = Kind::Invalid,
                          .body = std::string(LL("Írj 2–1500 karaktert. A piszkozatod megmaradt.",
                                                 "Write 2–1500 characters. Your draft was kept.", english))};
  if (Sensitive(text))
    return QzHelpReply272{
        .kind = Kind::Sensitive,
        .body = std::string(LL("Ne küldj jelszót, belépési kódot vagy fizetési adatot! Írd le a problémát "
                               "ezek nélkül.",
                               "Do not send passwords, login codes or payment details. Describe the issue "
                               "without them.",
                               english))};
  return {};
}

// ---- Records

QzHelpDialogue272::QzHelpDialogue272(std::vector<QzHelpRecord272> records, bool english) : english(english) {
  // Comes before the checks, so the limits and the test for an empty catalogue concern just the
  // records of this language.
  std::erase_if(records, [&](const auto& record) { return record.language != (english ? "en" : "hu"); });
  if (records.empty() || records.size() > help_limits::records) throw InvalidDataError("Help catalogue");
  for (QzHelpRecord272& record : records) {
    // byId grows with each Add below, so a second record with the same id is found here and the
    // whole catalogue is rejected.
    if (BlankOrLonger(record.id, help_limits::id) || BlankOrLonger(record.title, help_limits::title) ||
        BlankOrLonger(record.body, help_limits::body) || byId.contains(record.id))
      throw InvalidDataError("Help catalogue");
    Add(std::make_shared<const QzHelpRecord272>(std::move(record)));
  }
}

// Entries are added in rising order, so a repeated place can only be the last one in the list.
// Without that check a title with both "kard" and "kardot" would be listed twice under "kard", and
// Rank would count it twice.
void QzHelpDialogue272::Add(Index& index, std::string_view word, size_t entry) {
  const auto place = index.find(word);
  std::vector<size_t>& places = place == index.end() ? index[std::string(word)] : place->second;
  if (places.empty() || places.back() != entry) places.push_back(entry);
}

void QzHelpDialogue272::Add(HelpRecord record) {
  // The position this entry will have once it is pushed below. The indexes store it, so entries
  // must not be reordered or erased later.
  const size_t place = entries.size();
  // Hashed after normalising, so bodies that differ only in case or accents count as the same
  // answer.
  Entry entry{.record = record, .phrases = {}, .body = std::hash<std::string>()(Normalize(record->body))};
  for (const std::string& given : record->aliases) {
    std::string alias = Normalize(given);
    // An alias with a space in it can't be looked up word by word, so Rank searches for it in the
    // whole question. Single words go into the index as they are, without stems.
    if (alias.find(' ') != std::string::npos)
      entry.phrases.push_back(std::move(alias));
    else
      Add(aliases, alias, place);
  }
  // Titles and bodies are indexed under the stems of their words, while aliases are met by the
  // stems of the question's words. A title with "kardot" is thus found by "kard", but a title with
  // "kard" is not found by "kardot".
  for (const auto& [index, text] : {std::pair{&titles, &record->title}, {&bodies, &record->body}})
    for (const std::string& word : Words(*text))
      for (const std::string_view stem : Stems(word)) Add(*index, stem, place);
  entries.push_back(std::move(entry));
  byId[record->id] = std::move(record);
}

// Gives null for an unknown id, which callers use to skip a topic.
HelpRecord QzHelpDialogue272::Find(std::string_view id) const {
  const auto found = byId.find(id);
  return found == byId.end() ? nullptr : found->second;
}

std::vector<QzHelpDialogue272::Scored> QzHelpDialogue272::Rank(const std::string& question,
                                                               const Texts& words) const {
  // One score for each entry, by its place. An entry hit by an alias, a title word and a body word
  // gets 7 + 2 + 0.25 = 9.25.
  std::vector<double> scores(entries.size());
  const auto score = [&](const Index& index, std::string_view word, double points) {
    if (const auto found = index.find(word); found != index.end())
      for (const size_t entry : found->second) scores[entry] += points;
  };
  const std::string said = ' ' + question + ' ';  // phrases may begin or end with a space
  for (size_t i = 0; i < entries.size(); ++i)
    for (const std::string& phrase : entries[i].phrases)
      if (said.find(phrase) != std::string::npos) scores[i] += phrasePoints;
  // A set, so a stem shared by several words, as in "kard" and "kardot", earns the alias points
  // once.
  std::set<std::string_view> meant;
  for (const std::string& word : words) {
    for (const std::string_view stem : Stems(word)) meant.insert(stem);
    score(titles, word, titlePoints);
    score(bodies, word, bodyPoints);
  }
  for (const std::string_view word : meant) score(aliases, word, aliasPoints);

  std::vector<Scored> ranked;
  for (size_t i = 0; i < entries.size(); ++i)
    if (scores[i] > 0) ranked.push_back({scores[i], &entries[i]});
  // The sort doesn't keep the order of equal items by itself. Ids are unique, so comparing them
  // makes the order the same each time.
  std::ranges::sort(ranked, [](const Scored& a, const Scored& b) {
    return a.score != b.score ? a.score > b.score : a.entry->record->id < b.entry->record->id;
  });
  return ranked;
}

// With what the player may have meant in the place of words that nobody knows.
Texts QzHelpDialogue272::Mended(const Texts& words) const {
  // Known words stay as they are. An unknown word is replaced by all its nearest ones, or dropped
  // when there are none.
  Texts mended;
  for (const std::string& word : words) {
    // It is enough that one stem is an alias or a title word; an ending alone doesn't make a word
    // misspelt.
    const bool known = std::ranges::any_of(
        Stems(word), [&](auto stem) { return aliases.contains(stem) || titles.contains(stem); });
    if (known || bodies.contains(word))
      mended.push_back(word);
    else
      for (const std::string_view near : Near(word)) mended.emplace_back(near);
  }
  return mended;
}

// The nearest ones. The first letter is rarely mistaken.
std::vector<std::string_view> QzHelpDialogue272::Near(std::string_view word) const {
  // Views of index keys, valid as long as the dialogue. For "fegyevr" a known "fegyver" is found:
  // seven letters allow one slip, and the swapped letters are one.
  std::vector<std::string_view> nearest;
  // Starts as the most that may be forgiven and shrinks to the best count so far, across all stems
  // and both indexes.
  int fewest = Forgiven(word.size());
  for (const std::string_view stem : Stems(word)) {
    if (stem != word && stem.size() < shortestMended) continue;
    // The keys are sorted, so those with the same first letter stand together: the search starts
    // at the first of them and stops at the first other letter. Body words are no candidates.
    for (const Index* index : {&aliases, &titles})
      for (auto known = index->lower_bound(stem.substr(0, 1)); known != index->end(); ++known) {
        const std::string& other = known->first;
        if (other.front() != stem.front()) break;
        // The shorter of the two words sets the limit, so a long stem can't be bent into a short
        // key.
        const int limit = std::min({fewest, Forgiven(stem.size()), Forgiven(other.size())});
        // Each letter of difference in length costs at least one slip, so the full comparison can
        // be spared.
        if (std::abs(static_cast<int>(other.size()) - static_cast<int>(stem.size())) > limit) continue;
        const int slips = Slips(stem, other);
        if (slips == 0 || slips > limit) continue;
        // A closer word throws out those found before; equally close ones are kept side by side.
        if (slips < fewest) nearest.clear();
        fewest = slips;
        nearest.push_back(other);
      }
  }
  return nearest;
}

// None: they don't tell.
std::optional<QzHelpReply272> QzHelpDialogue272::FromRecords(const std::vector<Scored>& ranked) {
  if (ranked.empty() || ranked[0].score < enough) return {};
  const Scored& best = ranked[0];
  // The best record comes first, so it is choice 1 if there is a choice.
  std::vector<HelpRecord> options{best.entry->record};
  for (const Scored& other : ranked) {
    // Skips the best one itself and the records that would give the same answer, so nobody has to
    // choose between equal texts.
    if (other.entry->body == best.entry->body) continue;
    // Only the first different record has to come close to the best. With 14, 12 and 2 the limit
    // is 0.85 × 14 = 11.9, so 12 makes it a choice, and 2 then fills the third place. With 14 and
    // 9 the best one is answered at once.
    if (options.size() == 1 && (other.score < enough || other.score < asGood * best.score)) break;
    options.push_back(other.entry->record);
    if (options.size() == mostChoices) break;
  }
  return options.size() > 1 ? Clarify(std::move(options)) : Answer(options[0]);
}

// ---- Conversation

std::string QzHelpDialogue272::Text(std::string_view inHungarian, std::string_view inEnglish) const {
  return std::string(english ? inEnglish : inHungarian);
}

QzHelpReply272 QzHelpDialogue272::Ask(std::string_view asked, const QzHelpContext272& context) {
  const std::string_view question = Trim(asked);
  // Found out before the refusal, because a single digit is shorter than the shortest question and
  // would be turned away.
  const bool chooses = !choices.empty() && OneOf(question, {"1", "2", "3"});
  if (!chooses)
    if (auto refusal = Refusal(question, english)) return *std::move(refusal);

  const std::string said = Normalize(question);
  const Meanings& means = Meant();
  // awaitingLevel stays set through other questions until Grow has a level, so a number may also
  // come later. Before that a bare number is not taken for a level.
  if (means.growth.IsIn(said) || (awaitingLevel && means.ownLevel.Matches(said))) {
    const auto levels = means.level.FindAll(said);
    // The first number counts; 0 tells Grow that none was given.
    return Grow(context, levels.empty() ? 0 : *ParseDigits<int>(levels[0][0]));
  }
  if (OneOf(said, {"szia", "hello", "helo", "udv", "hi"}))
    return {.kind = Kind::Greeting,
            .body = Text("Szia! Miben segíthetek? Kérdezhetsz tárgyakról, fejlődésről, NPC-kről vagy a "
                         "telefonos beállításokról.",
                         "Hello! Ask about items, progression, NPCs or your mobile settings.")};
  if (OneOf(said, {"koszonom", "koszi", "thanks", "thank you", "rendben"}))
    return {.kind = Kind::Greeting,
            .body = Text("Szívesen! Mondd el, melyik lépésnél tartasz, és segítek tovább.",
                         "You are welcome. Tell me which step you are on and I will help.")};
  if (means.staff.IsIn(said)) return Handoff();
  // The flag is cleared as it is read, so just one message after a fault goes to the staff this
  // way. Greetings and questions about levelling are handled above and leave it set.
  if (std::exchange(technical, false)) return Handoff();  // with what the player has added to it
  if (means.fault.IsIn(said)) {
    technical = true;
    return {.kind = Kind::Clarify,
            .body = Text("Nézzük meg együtt. Melyik pályán, melyik műveletnél történik, és mit látsz? "
                         "Például: „Map1-en a Mikulásra koppintok, de nem nyílik meg semmi.”",
                         "Which map and action cause this, and what do you see? For example: ‘On Map1, "
                         "tapping Santa does not open anything.’")};
  }
  // Stands before the search in the records, so a question about current events isn't answered
  // with a record that merely shares its words.
  if (means.news.IsIn(said)) return Handoff();
  // The digit becomes an index: "2" gives 1. Choose checks it against the number of choices there
  // are.
  if (chooses) return Choose(static_cast<size_t>(question[0] - '1'));
  // Full stops, spaces and the like are cut from the end, since GoOn compares whole texts: "hol
  // van?" becomes "hol van". If nothing else is left, the text is empty and matches nothing.
  if (last)
    if (auto reply = GoOn(std::string_view(said).substr(0, said.find_last_not_of(" .!?") + 1))) return *reply;
  if (const HelpRecord item = context.itemSource(question)) return Answer(item);

  // Tried as written first, so a known word is never given up for a similar one. The second search
  // runs only if mending changed something.
  const Texts words = Words(question);
  if (auto reply = FromRecords(Rank(said, words))) return *reply;
  if (const Texts mended = Mended(words); mended != words)
    if (auto reply = FromRecords(Rank(said, mended))) return *reply;
  // With fewer than three words that matter the player is asked for more; a fuller question that
  // no record answers goes to the staff.
  return words.size() < fewWords ? Clarify() : Handoff();
}

// About the last answer. None: it is another question.
std::optional<QzHelpReply272> QzHelpDialogue272::GoOn(std::string_view said) {
  // Gives the last answer again instead of searching for words that name no topic.
  if (OneOf(said, {"hol talalom", "es hol talalom", "hol van", "ki adja", "melyik npc", "where is it",
                   "and where is it"}))
    return Answer(last);
  if (!OneOf(said, {"nem ertem", "nem ertheto", "ezt nem ertem", "i do not understand"})) return {};
  return QzHelpReply272{
      .kind = Kind::Clarify,
      .body = Text("Semmi gond. Melyik rész nem világos: hol kezdj hozzá, milyen tárgy kell, vagy melyik "
                   "gombot nyomd meg? Egy mondat is elég.",
                   "No problem. Is the unclear part where to start, which item you need, or which button to "
                   "use? A sentence is enough."),
      .source = last};
}

QzHelpReply272 QzHelpDialogue272::Choose(size_t index) {
  // The copy matters: Answer takes a reference and clears choices, which would destroy the record
  // it refers to. An index that is out of range counts as one more unclear question.
  return index < choices.size() ? Answer(HelpRecord(choices[index])) : Clarify();
}

QzHelpReply272 QzHelpDialogue272::Clarify(std::vector<HelpRecord> options) {
  // The first two unclear questions are asked about, the third goes to the staff. Only Answer sets
  // the count back, so later unclear ones go there too until something is answered.
  if (++vague >= vagueLimit) return Handoff();
  if (options.empty())
    for (const std::string_view id : usualTopics)
      if (HelpRecord record = Find(id)) options.push_back(std::move(record));
  // Kept for the next message, so that "1" to "3" or Choose can refer to them.
  choices = std::move(options);
  return {.kind = Kind::Clarify,
          .body = Text("Segítek, csak pontosítsunk egy kicsit. Melyikre gondolsz? Érintsd meg a témát, vagy "
                       "írd le például: „Hol kapok fejleszthető fegyvert?”",
                       "Let us narrow it down. Tap a topic, or ask for example: ‘Where can I get an "
                       "upgradable weapon?’"),
          .choices = choices};
}

// Ends whatever was open: choices, fault and count of unclear questions. The record is kept in
// last for GoOn.
QzHelpReply272 QzHelpDialogue272::Answer(const HelpRecord& record) {
  last = record;
  choices.clear();
  technical = false;
  vague = 0;
  return {.kind = Kind::Answer,
          .body = Text("Persze, ebben segítek.\n\n", "Here is how this works.\n\n") + last->body,
          .source = last};
}

// Changes nothing, so choices offered earlier can still be picked and the last answer can still be
// asked about.
QzHelpReply272 QzHelpDialogue272::Handoff() const {
  return {
      .kind = Kind::Handoff,
      .body = Text("Erre nincs elég biztos válasz az ellenőrzött tudástárban. Kérhetsz ügyintézőt a lenti "
                   "gombbal. A csapat 0–24 órában fogadja az ügyeket; vállalt válaszideje általában 5 "
                   "perc, legfeljebb 3 óra. Az átadást csak a szerver sikeres mentési nyugtája után "
                   "igazolom vissza.",
                   "I do not have a sufficiently reliable answer in the verified knowledge base. You can "
                   "request a staff member below. The team's stated response time is normally 5 minutes, "
                   "at most 3 hours, 24/7. Handoff is confirmed only after the server acknowledges that "
                   "it saved your request.")};
}

// ---- Where to level

QzHelpReply272 QzHelpDialogue272::Grow(const QzHelpContext272& context, int told) {
  constexpr int nearest = 10, middle = 15, farthest = 20;  // levels above the player's
  // The level from the game goes before the one the player wrote, which is used only when the game
  // has none.
  const int level = context.level > 0 ? context.level : told;
  awaitingLevel = level <= 0;
  if (awaitingLevel)
    return {.kind = Kind::Clarify,
            .body = Text("Most nem érhető el a karaktered szintje. Hányas szintű vagy? Elég például ennyit "
                         "írnod: 32.",
                         "Your character level is unavailable. What level are you? You can reply with just "
                         "32.")};

  const QzDestination *target = nullptr, *highest = nullptr, *easier = nullptr;
  const auto usable = [](const QzDestination& zone) {
    return zone.supported && zone.minLevel > 0 && !zone.name.empty();
  };
  // Distance from 15 levels above the player, then the key, so that equal distances don't depend
  // on the order of the list. At level 32 the ideal is 47: a zone of 45 is 2 away and beats one of
  // 50, which is 3 away.
  const auto fits = [&](const QzDestination& zone) {
    return std::pair(std::abs(zone.minLevel - level - middle), std::string_view(zone.key));
  };
  // One pass finds both: target is the best fit between 10 and 20 levels above, highest the
  // topmost zone that isn't beyond 20. The latter is used when the range is empty.
  for (const QzDestination& zone : context.zones) {
    if (!usable(zone) || zone.minLevel > level + farthest) continue;
    if (!highest || zone.minLevel > highest->minLevel) highest = &zone;
    if (zone.minLevel >= level + nearest && (!target || fits(zone) < fits(*target))) target = &zone;
  }
  const QzDestination* best = target ? target : highest;
  if (!best) return Handoff();
  // The highest zone below the chosen one, at most 10 levels above the player. At level 32 with 45
  // chosen, 40 is taken before 30.
  for (const QzDestination& zone : context.zones)
    if (usable(zone) && zone.minLevel < best->minLevel && zone.minLevel <= level + nearest &&
        (!easier || zone.minLevel > easier->minLevel))
      easier = &zone;

  const auto number = [](int value) { return std::to_string(value); };
  std::string body = Phrase(Text("{}-es szinten ezt próbálnám: {} — a pályalista ajánlása {}-es szint.\n\n",
                                 "At level {}, try {} — the catalogue recommends level {}.\n\n"),
                            number(level), best->name, number(best->minLevel));
  // Says openly when the zone is not from the wanted range. Otherwise it names the difference,
  // such as 45 − 32 = 13.
  body += target ? Phrase(Text("Ez {} szinttel magasabb ajánlás a mostani szintednél. ",
                               "This recommendation is {} levels above your current level. "),
                          number(target->minLevel - level))
                 : Text("A pályalistában nincs 10–20 szinttel magasabb ajánlás, ezért nem találok ki ilyet. ",
                        "The catalogue has no recommendation 10–20 levels above yours, so I will not invent "
                        "one. ");
  if (easier)
    body += Phrase(Text("Ha túl nehéz, próbáld ezt: {} ({}). ", "If it is too difficult, try {} ({}). "),
                   easier->name, number(easier->minLevel));
  body += Text(
      "\n\nNyisd meg a Teleport panelt, és keresd a pálya nevét. Először kisebb szörnycsoporttal "
      "próbálkozz; a védelem, ellenállások és felszerelés is számít. Az ajánlás nem a szörny "
      "tényleges szintje vagy garantált EXP/óra. A belépési feltételeket mindig a szerver ellenőrzi.",
      "\n\nOpen Travel and find the map by name. Start with a small monster group; defence, "
      "resistances and equipment also matter. This is a catalogue recommendation, not a monster "
      "level or guaranteed EXP/hour. The server always checks entry requirements.");
  // The text was put together here, but a follow-up such as "where is it" is answered from this
  // record. Without it last is null, and Ask skips the follow-ups.
  last = Find(farming);
  return {.kind = Kind::Answer, .body = std::move(body), .source = last};
}
