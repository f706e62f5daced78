/*
 * Gives the lists of moments their tools, and plays them. The helpers act as a player would,
 * through controls, keys and talk, and let time pass by drawing frames. SaveMoments runs a list in
 * order on one game, so state carries over from one moment to the next.
 */
#include "gallery/moments.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "control/control.h"
#include "control/npc_talk.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/input/input.h"
#include "gallery/album.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/kit.h"

void Press(const QzMorvGame& game, std::string_view text) {
  GuiProbe screen(game.GetEngine());
  // The frame comes between making the probe and pressing, so that the controls are the current
  // ones.
  game.GetEngine().Frame();
  screen.Press(text);
}

void Wait(const QzMorvGame& game, double seconds) {
  Engine& engine = game.GetEngine();
  // Relies on Frame to move the clock. Zero seconds draws nothing, and a longer wait may overrun
  // by part of a frame.
  for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
}

void DismissNews(const QzMorvGame& game) {
  constexpr double newsCome = 8;  // s
  GuiProbe screen(game.GetEngine());
  for (const char* button : {"Later", "×"}) {
    Wait(game, newsCome);
    // A button that is not there is passed over, so this takes 16 s whether news comes or not.
    if (screen.FindControl(button)) screen.Press(button);
  }
}

void TalkTo(QzMorvGame& game, std::string_view who, std::string_view about) {
  constexpr double greeting = 1.5;  // s
  InteractNpc(game, *std::ranges::find(game.state->actors, who, &QzActorSnapshot::name));
  Wait(game, greeting);
  Press(game, "1.   " + std::string(about));
}

void Visit(QzMorvGame& game, std::string_view name) {
  constexpr float near = 300;      // cm
  constexpr double answers = 1.5;  // s
  // Looked up anew at each use, as the actors may change with a frame. The person must be in the
  // world throughout.
  const auto person = [&]() -> const QzActorSnapshot& {
    return *std::ranges::find(game.state->actors, name, &QzActorSnapshot::name);
  };
  Engine& engine = game.GetEngine();
  engine.input.KeyDown(Key::W);
  while (AwayFrom(game, person()) > near) {
    const Vec2 way = Vec2(person().x, person().y) - game.control->ServerPlace();
    // Turns to the person before each step: for one straight along x, atan2 gives 90 degrees and
    // the look is 90; straight along y it is 0 and 180.
    game.control->Look(180 - glm::degrees(std::atan2(way.x, way.y)), 34);
    engine.Frame();
  }
  engine.input.KeyUp(Key::W);
  Wait(game, answers);
  InteractNpc(game, person());
  Wait(game, answers);
}

void Pretend(QzMorvGame& game, const std::function<void(QzSystems&)>& change) {
  for (const auto last = game.systems; game.systems == last;)
    game.GetEngine().Frame();  // the next is far now
  auto systems = std::make_shared<QzSystems>(*game.systems);
  change(*systems);
  game.StandInDocuments().systems = systems;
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
      // The moment is set once; only the language changes between its pictures, and this frame
      // draws the new one.
      engine.Frame();
      album.Save(engine, name, '-' + language + '-' + handset);
    }
    // Checked after saving, so the moments before the wanted one are still played and lead up to
    // it.
    if (album.WantsOnly(name)) return;
    engine.input.ReleaseAll();
  }
}
