#include "companions/practice_texts.h"

#include "companions/windows_1250.h"
#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "engine/text/pattern.h"
#include "session/inventory_document.h"

namespace {

std::string Noun(std::string_view label, bool english) {
  if (label == "IN") return english ? "Item" : "Tárgy";
  if (label == "MN") return english ? "Monster" : "Szörny";
  return english ? "Skill" : "Képesség";
}

// A broken label stays as it is, by which the client sees that it wasn't resolved.
std::string WithoutLabels(std::string_view text, bool english) {
  static const Pattern labels(R"(\[(?:L[CS];([^;\]]*);([^\]]*)|(IN|MN|SN);(\d+))\])");
  std::string plain;
  const char* next = text.data();
  for (const auto& found : labels.FindAll(text)) {
    const std::string_view whole = found[0], hungarian = found[1], translated = found[2], kind = found[3];
    plain.append(next, whole.data());
    plain += kind.empty() ? std::string(english ? translated : hungarian)
                          : Noun(kind, english) + ' ' + std::string(found[4]);
    next = whole.data() + whole.size();
  }
  return plain.append(next, text.data() + text.size());
}

// Its name, how many there are, and its bonuses, each in a line.
std::string DescribeItem(int number, const std::string& state, bool english) {
  std::string text = Noun("IN", english) + ' ' + std::to_string(number);
  const QzItemState item = ReadRecord<QzItemState>(state).value_or(QzItemState());
  if (item.count > 1) text += (english ? "\nQuantity: " : "\nMennyiség: ") + std::to_string(item.count);
  for (const QzAttribute& bonus : item.attributes)
    if (bonus.type != 0)
      text += (english ? "\nBonus " : "\nBónusz ") + std::to_string(bonus.type) + ": " +
              std::to_string(bonus.value);
  return text;
}

}  // namespace

void AddPracticeTexts(LocalModule& module) {
  auto english = std::make_shared<bool>(false);
  auto display = [english](PhoneObject, std::string_view text) { return WithoutLabels(text, *english); };
  module.On("encode1250", [](std::string_view text) { return ToWindows1250(text); });
  module.On("setDisplayLanguage222", [english](bool wanted) { *english = wanted; });
  module.On("displayText", display);
  module.On("questLabel", display);
  module.On("itemDescription", [english](PhoneObject, int32_t number, std::string_view state) {
    return DescribeItem(number, std::string(state), *english);
  });
}
