/*
 * Plays a module from a table of prepared answers and logs each request as text. Says and Fails
 * fill the table by operation name, the later entry replacing the earlier; Answer writes the call
 * down, then returns or throws what the table holds.
 */
#include "companions/session_script.h"

namespace {

// Visitor that writes one argument in the log's notation. The suffixes keep types apart: 7 is 32
// bits wide, 7L is 64. Bytes go in as they are, without escaping.
struct Written {
  std::string operator()(bool value) const { return value ? "true" : "false"; }
  std::string operator()(int32_t value) const { return std::to_string(value); }
  std::string operator()(int64_t value) const { return std::to_string(value) + "L"; }
  std::string operator()(float value) const { return std::to_string(value) + "f"; }
  std::string operator()(std::string_view value) const { return '"' + std::string(value) + '"'; }
  std::string operator()(std::span<const uint8_t> bytes) const {
    return '<' + std::string(bytes.begin(), bytes.end()) + '>';
  }
  std::string operator()(std::span<const int32_t> values) const {
    std::string text = "[";
    for (const int32_t value : values) text += (text.size() > 1 ? " " : "") + std::to_string(value);
    return text + ']';
  }
  std::string operator()(PhoneObject) const { return "phone"; }
};

}  // namespace

SessionScript::SessionScript() {
  for (const char* document : {"inventory", "skills", "shop", "quickSlots", "party", "quest", "chat",
                               "emotions", "letters", "offlineShop"})
    Says(document, "{}");
  for (const char* text : {"tick", "actionStatus", "moveChecked", "movementWindow"}) Says(text, "");
  Says("systems", R"({"community226":{},"social224":{}})");
}

void SessionScript::Fails(std::string operation, std::string kind) {
  answers[std::move(operation)] = Failure{std::move(kind)};
}

int SessionScript::Calls(std::string_view operation) const {
  // The parenthesis makes the name match whole, so that "party" does not count calls of
  // "partyAction".
  const std::string start = std::string(operation) + '(';
  return static_cast<int>(
      std::ranges::count_if(calls, [&](const std::string& call) { return call.starts_with(start); }));
}

ModuleResult SessionScript::Answer(std::string_view operation, std::span<const ModuleArgument> arguments) {
  std::string call(operation);
  // The first argument is known by its address and opens the parenthesis; the others get a comma.
  for (const ModuleArgument& argument : arguments)
    call += (&argument == arguments.data() ? "(" : ", ") + std::visit(Written(), argument);
  // Logged before the answer is looked up, so requests that fail are counted as well.
  calls.push_back(call + (arguments.empty() ? "()" : ")"));
  const auto found = answers.find(operation);
  if (found == answers.end()) return true;
  if (const auto* failure = std::get_if<Failure>(&found->second)) throw Error(failure->kind, "scripted");
  return std::get<ModuleResult>(found->second);
}
