#pragma once
#include <memory>
#include <string_view>

class Clock;
class Module;

// An update module for a client without a phone. It plays one of these stories: "none", "content",
// "program" (a new version is offered) or "failure" (the first try fails).
std::shared_ptr<Module> PracticeUpdates(const Clock& clock, std::string_view story);
