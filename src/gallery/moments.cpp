#include "gallery/moments.h"

#include "core/game.h"
#include "engine/device/screenshot.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"
#include "ui/panels.h"

void SaveMoments(QzMorvGame& game, std::span<const Moment> moments, const std::string& folder,
                 const std::string& handset) {
  Engine& engine = game.GetEngine();
  for (const auto& [name, set, wait] : moments) {
    game.ui->messageText.clear();
    game.ui->notices.Reset();
    set(game);
    for (const double end = engine.clock.Now() + wait; engine.clock.Now() < end;) engine.Frame();
    for (const std::string language : {"hu", "en"}) {
      game.language = language;
      engine.Frame();
      engine.Frame();
      SaveScreenshot(engine.graphics, folder + '/' + name + '-' + language + '-' + handset + ".png");
    }
    engine.input.ReleaseAll();
  }
  TryCloseJourneyPanel();
  game.offline = false;  // the server tells again what there is
}
