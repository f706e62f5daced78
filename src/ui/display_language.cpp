/*
 * Keeps three things in step with the player's language: the flag that lookups read, the catalogue
 * of rows and the phone's text module. `SyncLanguage222` records the language in the kit's
 * `displayLanguage` once both steps succeed, or else starts a delay there. `ServerText` resolves
 * tokens through the module, by way of the cache in the same state, and then passes the outcome to
 * the catalogue.
 */
#include "ui/display_language.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/modules/modules.h"
#include "ui/english.h"
#include "ui/kit.h"
#include "ui/language_pick.h"

namespace {

constexpr const char* textModule = "hu.skelna.mobile.MorvAssetsNative";
constexpr const char* catalogue = "locale/display-en-v222.json";

// False, with a line in the log, when it failed.
bool Try(const std::function<void()>& work, const std::string& pending) {
  try {
    work();
    return true;
  } catch (const std::exception& failure) {
    LogWarning(pending + ' ' + KindOf(failure));
    return false;
  }
}

std::string ReadServerText(std::string_view text) {
  return UiKit::Now()
      .GetEngine()
      .modules.Find(textModule)
      ->Call<std::string>("displayText", PhoneObject::AssetManager, text);
}

}  // namespace

void SyncLanguage222() {
  UiKit& kit = UiKit::Now();
  QzEnglish222::English = kit.language == "en";
  DisplayLanguageState& state = kit.displayLanguage;
  // The flag is set before this return, so lookups follow a switch of language at once, even while
  // a retry waits.
  if (state.localeApplied222 == kit.language || !state.retry.Due(kit.Clock())) return;
  const auto load = [&] {
    // Rows already in memory are kept, so a retry for the module alone doesn't read the document
    // again.
    if (QzEnglish222::Count() == 0) QzEnglish222::Load(kit.questions.ContentText(catalogue));
  };
  const auto tellModule = [&] {
    kit.GetEngine().modules.Find(textModule)->Call("setDisplayLanguage222", QzEnglish222::English);
  };
  // The module is told only after `load` has succeeded. Either failure leaves `localeApplied222`
  // as it was, so a later pass tries again.
  if (Try(load, "QZ_LOCALE222_PENDING") && Try(tellModule, "QZ_LOCALE222_BRIDGE_PENDING"))
    state.localeApplied222 = kit.language;
  else
    state.retry.Failed(kit.Clock());
}

std::string_view ServerText(std::string_view text) {
  if (QzLocalizedLabelCache::HasTokens(text)) {
    UiKit& kit = UiKit::Now();
    text = kit.displayLanguage.serverTextCache.Get(text, kit.GetEngine().clock.RealTime(), kit.Frame(),
                                                   ReadServerText);
    if (text == QzLocalizedLabelCache::Pending)
      return LL("A szöveg betöltése folyamatban…", "Loading translated text…");
  }
  return QzEnglish222::SystemText(text);
}
