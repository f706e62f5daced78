/*
 * Takes the place of the Android classes that the game calls, so that it can run on a desktop.
 * Each helper builds a module that answers the methods of one class, and AddTo registers them
 * under the full class names. AddTo also creates the practice session, which answers as the game's
 * native client, and writes into the preferences where the game finds its server and support desk.
 * Some modules keep references to the engine's parts, so the engine has to outlive them.
 */
#include "companions/practice_phone.h"

#include <fstream>

#include "companions/practice_assets.h"
#include "companions/practice_items.h"
#include "companions/practice_keyboards.h"
#include "companions/practice_session.h"
#include "companions/practice_support.h"
#include "companions/practice_texts.h"
#include "companions/practice_updates.h"
#include "companions/windows_1250.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "session/power_sample.h"

namespace {

// As on Android, a flag that isn't there gives the caller's default. A listed flag gives true, so
// the list can switch something on but never off.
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

// An empty JSON object gives no edges, so nothing is measured here either.
std::shared_ptr<Module> ScreenEdges() {
  auto edges = std::make_shared<LocalModule>();
  edges->On("snapshot", [](PhoneObject) { return std::string("{}"); });
  return edges;
}

// On Android this path leads to the installed package, which is a zip archive too.
std::shared_ptr<Module> Application() {
  auto application = std::make_shared<LocalModule>();
  application->On("getPackageCodePath", [] { return BuiltContent("application.zip"); });
  return application;
}

// The game asks a single class for assets, items and texts, so all three helpers fill the same
// module.
std::shared_ptr<Module> AssetsAndTexts() {
  auto module = std::make_shared<LocalModule>();
  AddPracticeAssets(*module, BuiltContent("assets"));
  AddPracticeItems(*module);
  AddPracticeTexts(*module);
  module->On("deviceToken", [](PhoneObject) { return ToWindows1250("practice phone"); });
  return module;
}

// A desktop doesn't tell how hot it is, nor does it save power.
std::shared_ptr<Module> Power() {
  auto power = std::make_shared<LocalModule>();
  power->On("sample", [](PhoneObject) { return WriteRecord(QzAndroidPowerSample()); });
  return power;
}

// Keeps which game rules the player has accepted.
std::shared_ptr<Module> RulesReceipt(Preferences& preferences) {
  // There is one receipt: the flag that both methods get is ignored, and accepting again replaces
  // the earlier fingerprint. `accept` returns what Save does, so the caller learns whether it was
  // kept.
  constexpr const char* key = "PracticeRulesReceipt";
  auto receipt = std::make_shared<LocalModule>();
  receipt->On("read", [&preferences](PhoneObject, bool) { return preferences.GetText(key); });
  receipt->On("accept", [&preferences](PhoneObject, bool, std::string_view fingerprint) {
    preferences.SetText(key, fingerprint);
    return preferences.Save();
  });
  return receipt;
}

// Reads the report word by word and takes the number after "Pss:". The whole word has to match, so
// that lines such as "Pss_Anon:" aren't taken for the total. If the report can't be opened, the
// loop ends at once and the function throws.
int64_t MemoryShare() {  // KiB, with what is shared counted in part
  std::ifstream report("/proc/self/smaps_rollup");
  for (std::string word; report >> word;)
    if (int64_t size = 0; word == "Pss:" && report >> size) return size;
  throw InputOutputError("The system doesn't tell how much memory is used");
}

std::shared_ptr<Module> Memory(const Device& device) {
  auto memory = std::make_shared<LocalModule>();
  memory->On("getPss", MemoryShare);
  memory->On("getNativeHeapAllocatedSize", [&device] { return device.HeapUse().allocated; });
  return memory;
}

}  // namespace

void PracticePhone::AddTo(Engine& engine) const {
  // The session is shared: the module list keeps it alive after this function returns.
  const auto server = std::make_shared<PracticeSession>(engine.clock, "");
  server->lateness = serverLateness;
  server->richly = richly;
  // The practice server runs within this process, so the game is pointed at its own machine.
  engine.preferences.SetText("QzGameServer", "127.0.0.1");
  // The game reads the desk's address and certificate from the preferences, so both have to come
  // from the desk of this very session.
  const PracticeSupportDesk& desk = server->Get<PracticeSupport>().Desk();
  engine.preferences.SetText("QzSupportDesk", desk.Address());
  engine.preferences.SetText("QzSupportCertificate", desk.Certificate());
  // The names have to match those by which the game looks up its classes, with their numbers at
  // the end.
  engine.modules.Add("android.content.Context", Application());
  engine.modules.Add("android.content.Intent", LaunchIntent(launchFlags));
  engine.modules.Add("android.os.Debug", Memory(engine.device));
  engine.modules.Add("hu.skelna.mobile.ClientNative", server);
  engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", AssetsAndTexts());
  engine.modules.Add("hu.skelna.mobile.QzAndroidPower", Power());
  engine.modules.Add("hu.skelna.mobile.QzAndroidScreen", Screen());
  engine.modules.Add("hu.skelna.mobile.QzChatKeyboard", PracticeChatKeyboard(engine.input));
  engine.modules.Add("hu.skelna.mobile.QzEdges249", ScreenEdges());
  engine.modules.Add("hu.skelna.mobile.QzLoginKeyboard208", PracticeLoginKeyboard(engine.input));
  engine.modules.Add("hu.skelna.mobile.QzMobileUpdate", PracticeUpdates(engine.clock, updates));
  engine.modules.Add("hu.skelna.mobile.QzRulesReceipt237", RulesReceipt(engine.preferences));
}
