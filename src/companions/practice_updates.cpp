/*
 * Plays the states of an update by the clock. Each story is a list of steps; PracticeUpdates
 * starts the one asked for, and three actions swap in another, so an offer can lead to the
 * installation and a failure to a second try that succeeds.
 */
#include "companions/practice_updates.h"

#include "companions/update_script.h"

namespace {

using Steps = std::vector<UpdateScript::Step>;

constexpr int64_t contentSize = 48'000'000, patchSize = 16'000'000;  // bytes

Steps Download(int64_t size) {
  // work is carried from step to step, so total and transferStarted223 stay set while it verifies
  // and applies.
  QzUpdateSnapshot work{.state = "download", .total = size, .transferStarted223 = true};
  Steps steps{{work, 4}};
  work.state = "verify";
  steps.push_back({work, 1.5});
  work.state = "applying";
  steps.push_back({work, 1});
  return steps;
}

Steps Content() {
  Steps steps = Download(contentSize);
  steps.insert(steps.begin(), {{.state = "checking"}, 1});
  steps.push_back({{.state = "ready", .activatedContent237 = true}});
  return steps;
}

// Ends where the phone would close the client and open the new one.
Steps Program() {
  Steps steps = Download(patchSize);
  steps.push_back({{.state = "installing"}, 2});
  steps.push_back({{.state = "waiting-approval"}, 2});
  steps.push_back({{.state = "restarting"}});
  return steps;
}

Steps Bundled() { return {{{.state = "checking"}, 0.5}, {{.state = "bundled"}}}; }

Steps Offer() {
  return {
      {{.state = "checking"}, 1},
      {{.state = "program-optional", .later248 = true, .available249 = true, .sourceCanInstall237 = true}}};
}

Steps Failure() { return {{{.state = "checking"}, 1}, {{.state = "error", .error = "UPDATE_DISK_SPACE"}}}; }

}  // namespace

std::shared_ptr<Module> PracticeUpdates(const Clock& clock, std::string_view story) {
  // Any other name, "none" among them, gives the bundled story.
  auto updates = std::make_shared<UpdateScript>(clock, story == "content"   ? Content()
                                                       : story == "program" ? Offer()
                                                       : story == "failure" ? Failure()
                                                                            : Bundled());
  // A plain pointer, because the handlers go to the module itself; a shared_ptr in them would keep
  // it alive for good.
  auto play = [script = updates.get()](Steps steps) {
    return [script, steps](PhoneObject) {
      script->Play(steps);
      return true;
    };
  };
  updates->On("choose248", play(Program()));
  updates->On("later248", play(Bundled()));
  updates->On("retry248", play(Content()));
  return updates;
}
