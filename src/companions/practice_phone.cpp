#include "companions/practice_phone.h"

#include <filesystem>

#include "companions/practice_assets.h"
#include "companions/practice_session.h"
#include "companions/practice_texts.h"
#include "companions/practice_updates.h"
#include "engine/engine.h"
#include "engine/modules/local_module.h"

namespace {

std::shared_ptr<Module> LaunchIntent(std::vector<std::string> flags) {
  auto intent = std::make_shared<LocalModule>();
  intent->On("getBooleanExtra", [flags = std::move(flags)](std::string_view name, bool otherwise) {
    return std::ranges::find(flags, name) != flags.end() || otherwise;
  });
  return intent;
}

// Measures nothing, so that the engine's own safe area counts.
std::shared_ptr<Module> Screen() {
  auto screen = std::make_shared<LocalModule>();
  screen->On("apply", [](PhoneObject) {});
  screen->On("refresh", [](PhoneObject) {});
  screen->On("snapshot", [] { return std::string("{}"); });
  return screen;
}

std::shared_ptr<Module> ScreenEdges() {
  auto edges = std::make_shared<LocalModule>();
  edges->On("snapshot", [](PhoneObject) { return std::string("{}"); });
  return edges;
}

// Beside the program, where the build puts what the application brings along.
std::string PackagedContent() {
  return std::filesystem::canonical("/proc/self/exe").parent_path() / "content/assets";
}

std::shared_ptr<Module> AssetsAndTexts() {
  auto module = std::make_shared<LocalModule>();
  AddPracticeAssets(*module, PackagedContent());
  AddPracticeTexts(*module);
  return module;
}

}  // namespace

void PracticePhone::AddTo(Engine& engine) const {
  engine.modules.Add("android.content.Intent", LaunchIntent(launchFlags));
  engine.modules.Add("hu.skelna.mobile.ClientNative", std::make_shared<PracticeSession>(engine.clock));
  engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", AssetsAndTexts());
  engine.modules.Add("hu.skelna.mobile.QzAndroidScreen", Screen());
  engine.modules.Add("hu.skelna.mobile.QzEdges249", ScreenEdges());
  engine.modules.Add("hu.skelna.mobile.QzMobileUpdate", PracticeUpdates(engine.clock, updates));
}
