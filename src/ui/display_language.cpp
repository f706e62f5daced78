#include "ui/display_language.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/modules/modules.h"
#include "ui/english.h"
#include "ui/ui.h"

namespace {

constexpr const char* textModule = "hu.skelna.mobile.MorvAssetsNative";
constexpr const char* catalogue = "locale/display-en-v222.json";

// False, with a line in the log, when it failed: the next pass tries again.
bool Try(const std::function<void()>& work, const std::string& pending) {
  try {
    work();
    return true;
  } catch (const std::exception& failure) {
    LogWarning(pending + ' ' + KindOf(failure));
    return false;
  }
}

}  // namespace

DisplayLanguage::DisplayLanguage(Engine& engine, ReadContent readContent)
    : engine(engine), readContent(std::move(readContent)) {}

DisplayLanguage::~DisplayLanguage() {
  QzEnglish222::Clear();
  QzEnglish222::English = false;
}

void DisplayLanguage::SyncLanguage222(std::string_view language) {
  QzEnglish222::English = language == "en";
  if (localeApplied222 == language) return;
  const auto load = [&] {
    if (QzEnglish222::Count() == 0) QzEnglish222::Load(readContent(catalogue));
  };
  const auto tellModule = [&] {
    engine.modules.Find(textModule)->Call("setDisplayLanguage222", QzEnglish222::English);
  };
  if (Try(load, "QZ_LOCALE222_PENDING") && Try(tellModule, "QZ_LOCALE222_BRIDGE_PENDING"))
    localeApplied222 = language;
}

std::string_view DisplayLanguage::ServerText(std::string_view text) {
  if (QzLocalizedLabelCache::HasTokens(text)) {
    const Clock& clock = engine.clock;
    text = serverTextCache.Get(text, clock.RealTime(), clock.Frame(),
                               [this](std::string_view source) { return ReadServerText(source); });
    if (text == QzLocalizedLabelCache::Pending)
      return LL("A szöveg betöltése folyamatban…", "Loading translated text…", QzEnglish222::English);
  }
  return QzEnglish222::SystemText(text);
}

std::string DisplayLanguage::ReadServerText(std::string_view text) const {
  return engine.modules.Find(textModule)->Call<std::string>("displayText", PhoneObject::AssetManager, text);
}
