/*
 * Decides whether a guide book can be used and searches it. Valid goes from the book down to its
 * topics, NPCs and upgrade steps, and a single bad record fails the whole book. Topics and Links
 * compare the query and the texts in the same search form and return pointers into the book, which
 * therefore has to outlive the results and stay unchanged while they are in use.
 */
#include "support/guide_book.h"

#include <algorithm>
#include <set>

#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr int schema = 1, lastJob = 3, lastRoute = 10, highestLevel = 1000;
constexpr size_t mostTopics = 256, mostLinks = 2000, mostLines = 32, mostItems = 32, mostNpcs = 8,
                 mostMaterials = 32;
constexpr size_t longestDate = 32, longestKey = 40, longestTitle = 160, longestLine = 8192,
                 longestNpcName = 100, longestItemName = 200;
// The empty entry lets a topic lead nowhere.
constexpr std::string_view actions[] = {"",       "pet",     "uriel",    "chains",
                                        "quests", "website", "teleport", "chronicle"};

bool IsKey(std::string_view key) {
  return IsGuideText(key, longestKey) &&
         std::ranges::all_of(key, [](char c) { return (c >= 'a' && c <= 'z') || c == '_'; });
}

bool AreLines(const std::vector<std::string>& lines) {
  return !lines.empty() && lines.size() <= mostLines &&
         std::ranges::all_of(lines, [](const auto& line) { return IsGuideText(line, longestLine); });
}

bool IsSound(const QzGuideNpc& npc) {
  return npc.race > 0 && npc.route >= 0 && npc.route <= lastRoute &&
         IsGuideText(npc.nameHu, longestNpcName) && IsGuideText(npc.nameEn, longestNpcName) &&
         (!npc.location || IsGuideText(*npc.location, longestTitle));
}

bool IsSound(const QzGuideTopic& topic) {
  return IsKey(topic.key) && IsGuideText(topic.titleHu, longestTitle) &&
         IsGuideText(topic.titleEn, longestTitle) && AreLines(topic.linesHu) && AreLines(topic.linesEn) &&
         topic.items.size() <= mostItems &&
         std::ranges::all_of(topic.items, [](int item) { return item > 0; }) &&
         topic.npcs.size() <= mostNpcs &&
         std::ranges::all_of(topic.npcs, [](const auto& npc) { return IsSound(npc); }) &&
         std::ranges::find(actions, topic.action) != std::end(actions);
}

bool AreClasses(const std::vector<int>& classes) {
  const std::set<int> distinct(classes.begin(), classes.end());
  // The test for emptiness comes first, as an empty set has no first or last element to read. The
  // set is sorted, so its ends are the lowest and highest class: {0, 3} passes, {1, 1} and {2, 4}
  // don't.
  return !classes.empty() && distinct.size() == classes.size() && *distinct.begin() >= 0 &&
         *distinct.rbegin() <= lastJob;
}

bool IsSound(const QzGuideLink& link) {
  return link.from > 0 && link.to > 0 && link.from != link.to && link.source == "cube" &&
         IsGuideText(link.fromName, longestItemName) && IsGuideText(link.toName, longestItemName) &&
         std::ranges::find(QzMobileGuideData::kinds, link.kind) != std::end(QzMobileGuideData::kinds) &&
         link.level >= 0 && link.level <= highestLevel && AreClasses(link.classes) &&
         !link.materials.empty() && link.materials.size() <= mostMaterials &&
         std::ranges::all_of(link.materials, [](const auto& each) { return each.id > 0 && each.count > 0; });
}

}  // namespace

bool IsGuideText(std::string_view text, size_t longest, std::string_view allowed) {
  if (text.empty() || IsLonger(text, longest)) return false;
  while (!text.empty()) {
    const char32_t c = TakeCharacter(text);
    // Control characters from U+0080 up are refused before the cast to char, so only ASCII ones
    // are looked up among those allowed.
    if (IsControl(c) && (c >= 0x80 || allowed.find(static_cast<char>(c)) == allowed.npos)) return false;
  }
  return true;
}

std::string QzGuideTopic::Body(bool english, std::string_view between) const {
  std::string body;
  for (const std::string& line : english ? linesEn : linesHu) {
    if (!body.empty()) body += between;
    body += line;
  }
  return body;
}

bool QzMobileGuideData::Valid() const {
  // Inside this method the plain name is the book's field; "::" reaches the constant above.
  if (schema != ::schema || !IsGuideText(sourceDate, longestDate) || topics.empty() ||
      topics.size() > mostTopics || !chains || chains->size() > mostLinks)
    return false;
  std::set<std::string_view> keys;
  // insert reports false for a key that is there already, so a repeated key fails the book. The
  // views in the set point at the topics' own keys.
  return std::ranges::all_of(
             topics, [&](const auto& topic) { return IsSound(topic) && keys.insert(topic.key).second; }) &&
         std::ranges::all_of(*chains, [](const auto& link) { return IsSound(link); });
}

std::vector<const QzGuideTopic*> QzMobileGuideData::Topics(std::string_view query, bool english) const {
  const std::string wanted = SearchForm(query);
  std::vector<const QzGuideTopic*> found;
  // Title and lines are joined with spaces, so words at a seam don't run together, and a phrase
  // can match from one line into the next.
  for (const QzGuideTopic& topic : topics)
    if (wanted.empty() ||
        SearchForm(std::string(topic.Title(english)) + ' ' + topic.Body(english, " ")).find(wanted) !=
            std::string::npos)
      found.push_back(&topic);
  return found;
}

std::vector<const QzGuideLink*> QzMobileGuideData::Links(int job, std::string_view kind,
                                                         std::string_view query) const {
  const std::string wanted = SearchForm(query);
  std::vector<const QzGuideLink*> found;
  // Valid demands chains, but a book that wasn't tested may lack them; it then has no upgrades to
  // find.
  if (!chains) return found;
  for (const QzGuideLink& link : *chains)
    if (link.kind == kind && std::ranges::find(link.classes, job) != link.classes.end() &&
        (wanted.empty() || SearchForm(link.fromName + ' ' + link.toName).find(wanted) != std::string::npos))
      found.push_back(&link);
  return found;
}
