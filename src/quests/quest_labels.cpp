/*
 * Puts a title or answer from the server into the player's language. For English, a small table of
 * fixed phrases is tried first; whatever it doesn't settle goes through the label cache, which is
 * handed a call into the native module for the text it needs.
 */
#include "quests/quest_labels.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/modules/modules.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

// The server has these in one language only.
struct QzPickupLabels241 {
  std::string_view source, english;
};
constexpr QzPickupLabels241 pickupLabels[] = {{"Autó tárgy felszedő", "Automatic item pickup"},
                                              {"Car object collector", "Automatic item pickup"},
                                              {"További lehetőségek:", "Additional options"},
                                              {"More options:", "Additional options"},
                                              {"Additional options:", "Additional options"}};

}  // namespace

std::string_view QuestLabels::QuestLabel(std::string_view source) {
  // Trimmed for the table only; the cache gets the text as it came. In English, " More options: "
  // gives "Additional options".
  const auto* known = FindIn(pickupLabels, Trim(source), &QzPickupLabels241::source);
  if (InEnglish() && known) return known->english;
  const Engine& engine = game.GetEngine();
  return cache.Get(source, engine.clock.RealTime(), game.ui->Frame(), [&](std::string_view text) {
    return engine.modules.Find("hu.skelna.mobile.MorvAssetsNative")
        ->Call<std::string>("questLabel", PhoneObject::AssetManager, text);
  });
}
