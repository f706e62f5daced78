#pragma once
#include <map>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/json/record.h"
#include "engine/modules/modules.h"

// Stands in for the session module and says what a script tells it to. Without one it takes every request,
// and its documents are empty.
//
//   session.Says("tick", QzWorldSnapshot{.stage = "select"});
//   session.Says("select", false);
//   session.Fails("inventory", "TimeoutError");
//   EXPECT_EQ(session.Calls("partyAction"), 1);
class SessionScript : public Module {
 public:
  SessionScript();

  // From now on: a truth value, a text, or a document as its record.
  template <class Answer>
  void Says(std::string operation, const Answer& answer) {
    if constexpr (std::is_convertible_v<Answer, std::string_view>)
      answers[std::move(operation)] = std::string(answer);
    else if constexpr (std::is_aggregate_v<Answer>)
      answers[std::move(operation)] = WriteRecord(answer);
    else
      answers[std::move(operation)] = answer;
  }
  void Fails(std::string operation, std::string kind);  // `kind` is the failure's type name

  int Calls(std::string_view operation) const;  // so far
  std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

  std::vector<std::string> calls;  // as in moveItem(4, 3, 7, 27001L, 1L)

 protected:
  ModuleResult Answer(std::string_view operation, std::span<const ModuleArgument> arguments) override;

 private:
  struct Failure {
    std::string kind;
  };
  std::map<std::string, std::variant<ModuleResult, Failure>, std::less<>> answers;
};
