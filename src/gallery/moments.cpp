#include "gallery/moments.h"

#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/input/input.h"
#include "gallery/album.h"
#include "game/game.h"
#include "ui/kit.h"

void Press(const QzMorvGame& game, std::string_view text) {
  GuiProbe screen(game.GetEngine());
  game.GetEngine().Frame();
  screen.Press(text);
}

void Wait(const QzMorvGame& game, double seconds) {
  Engine& engine = game.GetEngine();
  for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
}

void SaveMoments(QzMorvGame& game, std::span<const Moment> moments, Album& album,
                 const std::string& handset) {
  Engine& engine = game.GetEngine();
  for (const auto& [name, set, wait] : moments) {
    game.language = "en";
    game.ui->messageText.clear();
    game.ui->notices.Reset();
    set(game);
    Wait(game, wait);
    for (const std::string& language : album.languages) {
      game.language = language;
      engine.Frame();
      album.Save(engine, name, '-' + language + '-' + handset);
    }
    if (album.WantsOnly(name)) return;
    engine.input.ReleaseAll();
  }
}
