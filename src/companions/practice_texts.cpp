/*
 * Turns the server's texts, item numbers and talk pages into what the player reads, in Hungarian
 * or English. AddPracticeTexts registers the handlers, which share one language flag, so a switch
 * of language acts on whatever is asked for next. Texts and pages go through the label
 * replacement, and pages are first cut into text and tag lines. Item descriptions are put together
 * line by line from the item table, the item's general facts and the state the caller passes in.
 */
#include "companions/practice_texts.h"

#include "companions/item_list.h"
#include "companions/practice_items.h"
#include "companions/windows_1250.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "engine/text/pattern.h"
#include "quests/dragon_catalogue.h"
#include "session/character_policy.h"
#include "session/inventory_document.h"
#include "session/quest_document.h"

namespace {

std::string Noun(std::string_view label, bool english) {
  if (label == "IN") return english ? "Item" : "Tárgy";
  if (label == "MN") return english ? "Monster" : "Szörny";
  return english ? "Skill" : "Képesség";
}

// A broken label stays as it is, by which the client sees that it wasn't resolved.
std::string WithoutLabels(std::string_view text, bool english) {
  // Either the first two groups are filled or the last two, and the test of kind below tells
  // which. The Hungarian text ends at the first semicolon, while the translation may hold further
  // ones; neither can hold a closing bracket.
  static const Pattern labels(R"(\[(?:L[CS];([^;\]]*);([^\]]*)|(IN|MN|SN);(\d+))\])");
  std::string plain;
  const char* next = text.data();
  for (const auto& found : labels.FindAll(text)) {
    const std::string_view whole = found[0], hungarian = found[1], translated = found[2], kind = found[3];
    // Copies what stands between the previous label and this one. The matches have to be views
    // into text itself, since their addresses mark the places: "Hi [MN;101]!" gives "Hi ", then
    // "Monster 101", and the "!" comes with the last append.
    plain.append(next, whole.data());
    plain += kind.empty() ? std::string(english ? translated : hungarian)
                          : Noun(kind, english) + ' ' + std::string(found[4]);
    next = whole.data() + whole.size();
  }
  return plain.append(next, text.data() + text.size());
}

// Starter choices are tested before the table, so such an item gets the general word even if the
// table knows it. A number that neither knows still gives something readable, such as "Item 123".
std::string NameOf(int64_t item, bool english) {
  const PracticeItem* known = FindPracticeItem(item);
  const auto starter = [item](std::string_view kind) {
    return QzStarterChoices::Contains(kind, static_cast<int>(item));
  };
  if (starter("body")) return english ? "Outfit" : "Öltözet";
  if (starter("hair")) return english ? "Hairstyle" : "Frizura";
  if (starter("mount")) return english ? "Calls a mount" : "Hátast hív";
  if (!known) return Noun("IN", english) + ' ' + std::to_string(item);
  return known->Name(english ? known->english : known->hungarian, item);
}

std::string BonusLine(const QzAttribute& bonus, bool english) {
  const std::string value = std::to_string(bonus.value);
  const auto* known = FindIn(practice_items::bonuses, bonus.type, &practice_items::Bonus::type);
  if (!known) return (english ? "Bonus " : "Bónusz ") + std::to_string(bonus.type) + ": " + value;
  std::string line(english ? known->english : known->hungarian);
  // The table's texts carry "+%d" where the value belongs. For a negative value the plus goes too,
  // so "+%d" becomes "-5" and not "+-5"; for 5 only "%d" is replaced and the plus stays. A text
  // without the mark would make replace throw.
  const size_t sign = line.find(bonus.value < 0 ? "+%d" : "%d");
  return line.replace(sign, bonus.value < 0 ? 3 : 2, value);
}

// Values 1 and 2 stand for empty sockets, and other values are taken as the number of the item
// inside. The caller leaves out 0.
std::string SocketLine(int socket, bool english) {
  if (socket == 1) return english ? "Empty silver socket" : "Üres ezüst foglalat";
  if (socket == 2) return english ? "Empty gold socket" : "Üres arany foglalat";
  return (english ? "Stone: " : "Kő: ") + NameOf(socket, english);
}

// What it is good for. Empty: how strong it is says that.
std::string_view PurposeOf(int item, bool english) {
  const auto either = [english](std::string_view hungarian, std::string_view translated) {
    return english ? translated : hungarian;
  };
  // The cases run from the particular to the general: the item's own text, then a dragon's seal,
  // then whatever mounts, then the type. An earlier one hides the later, so a seal never gets the
  // general mount text.
  const PracticeItem* known = FindPracticeItem(item);
  if (known && !known->purpose.empty()) return either(known->purpose, known->englishPurpose);
  if (FindDragonSeal(item))
    return either("A Sárkányneveldében választod ki, hogy veled tart-e; ott is ülsz fel rá.",
                  "In the Dragon nursery you choose whether it goes along, and mount it.");
  const QzItemFact fact = PracticeFact(item);
  if (fact.mountRace > 0)
    return either("Felülsz rá; ha újra használod, leszállsz.", "You mount it; use it again to get down.");
  if (fact.type == ItemType::effect)
    return fact.sub == 0 ? either("Fényt ad a fegyverednek.", "Makes your weapon glow.")
                         : either("Fényt ad a vértednek.", "Makes your armour glow.");
  // Types without a case yield an empty view, and DescribeItem then leaves the line out.
  if (fact.type != ItemType::costume) return {};
  switch (fact.sub) {
    case CostumeType::body:
      return either("Ilyennek látszik a vérted; az ereje megmarad.",
                    "Your armour looks like this, and keeps its strength.");
    case CostumeType::hair:
      return either("A fejeden viseled, dísznek.", "Worn on your head, for its looks.");
    case CostumeType::weapon:
      return either("Ilyennek látszik a fegyvered, ha ugyanilyen fajta.",
                    "Your weapon looks like this, if it is of the same kind.");
    case CostumeType::wings:
      return either("A hátadon viseled, dísznek.", "Worn on your back, for its looks.");
    default:
      return either("Fénye körülvesz, amerre jársz.", "Its light surrounds you wherever you go.");
  }
}

// Its name, how strong it is, what it is good for, how many there are, its bonuses and what is in its
// sockets, each in a line.
std::string DescribeItem(int number, const std::string& state, bool english) {
  std::string text = NameOf(number, english);
  // A state that can't be read counts as a default one, so the name, strength and purpose are
  // still told.
  const QzItemState item = ReadRecord<QzItemState>(state).value_or(QzItemState());
  const PracticeItem* known = FindPracticeItem(number);
  // Arrows are weapons by type, but get no attack value.
  const bool weapon = known && known->type == ItemType::weapon && known->sub != arrowWeapon;
  // A table entry stands for a run of numbers that starts at its vnum, and the strength is the
  // place in that run, counted from 1. If an entry starts at 100, item 103 shows +4.
  if (weapon || (known && known->type == ItemType::armour))
    text += (weapon    ? english ? "\nAttack value +" : "\nTámadóérték +"
             : english ? "\nDefence +"
                       : "\nVédelem +") +
            std::to_string(1 + number - known->vnum);
  if (const std::string_view purpose = PurposeOf(number, english); !purpose.empty())
    text.append("\n").append(purpose);
  if (item.count > 1) text += (english ? "\nQuantity: " : "\nMennyiség: ") + std::to_string(item.count);
  // Type 0 marks a place without a bonus, such as those that Roll in the tools leaves when it
  // fills a later place.
  for (const QzAttribute& bonus : item.attributes)
    if (bonus.type != 0) text += '\n' + BonusLine(bonus, english);
  for (const int socket : item.sockets)
    if (socket != 0) text += '\n' + SocketLine(socket, english);
  return text;
}

QzQuestPage PageOf(std::string_view source, bool english) {
  // A tag counts only after a line break, so one at the very start of the source stays text. Nine
  // digits at most keep the number within what std::stoi can return as an int.
  static const Pattern tags(R"(\n\[(THING;(\d{1,9})|CHOICE|INPUT|NEXT|DONE)\]([^\n]*))");
  const auto found = tags.FindAll(source);
  // The text ends before the line break of the first tag. Whatever follows a tag without being one
  // itself is left out of the page.
  const std::string_view text =
      found.empty() ? source : source.substr(0, size_t(found[0][0].data() - source.data()));
  QzQuestPage page{.text = WithoutLabels(text, english), .supported = true};
  for (const auto& tag : found) {
    const std::string rest = WithoutLabels(tag[3], english);
    // Without a tab the whole rest is the title and the description is empty; the bounds keep
    // substr from starting past the end, where it would throw. "Potion<TAB>Heals" gives "Potion"
    // and "Heals".
    const size_t tab = std::min(rest.find('\t'), rest.size());
    if (!tag[2].empty())
      page.images.push_back(
          {std::stoi(std::string(tag[2])), rest.substr(0, tab), rest.substr(std::min(tab + 1, rest.size()))});
    else if (tag[1] == "CHOICE")
      page.choices.push_back(rest);
    // One such line anywhere on the page is enough to set its flag, and what is written behind the
    // bracket isn't used.
    page.input |= tag[1] == "INPUT";
    page.next |= tag[1] == "NEXT";
    page.done |= tag[1] == "DONE";
  }
  return page;
}

}  // namespace

void AddPracticeTexts(LocalModule& module) {
  // Shared by the handlers, which keep it alive after this function returns. The display is
  // Hungarian until it is told otherwise.
  auto english = std::make_shared<bool>(false);
  auto display = [english](PhoneObject, std::string_view text) { return WithoutLabels(text, *english); };
  module.On("encode1250", [](std::string_view text) { return ToWindows1250(text); });
  module.On("setDisplayLanguage222", [english](bool wanted) { *english = wanted; });
  module.On("displayText", display);
  module.On("questLabel", display);
  module.On("questPage", [english](PhoneObject, std::string_view source) {
    return WriteRecord(PageOf(source, *english));
  });
  module.On("skillGrade", [](int32_t, int32_t level) { return std::to_string(level); });
  module.On("itemDescription", [english](PhoneObject, int32_t number, std::string_view state) {
    return DescribeItem(number, std::string(state), *english);
  });
}
