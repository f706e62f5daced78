/*
 * Runs the whole client for a test and lets its time pass frame by frame. The constructor puts the
 * scripted modules into the engine and calls no frame itself, so a test can still prepare things.
 * Frames(), Seconds(), Until() and Press() then drive the same engine.
 */
#include "tests/support/client.h"

#include "assets/native_assets.h"
#include "companions/practice_phone.h"
#include "control/control.h"
#include "engine/device/preferences.h"
#include "engine/device/screenshot.h"
#include "engine/scene/scene.h"
#include "support/support.h"

namespace {
constexpr double patience = 30;  // s
}

// updates needs engine.clock and game needs engine.scene, so engine must stay declared before
// both: members are built in the order of the class.
Client::Client(std::vector<UpdateScript::Step> updateSteps, const Options& options)
    : engine({.size = options.size,
              .draw = options.draw,
              .time = Clock::Mode::Steady,
              .dataFolder = options.dataFolder,
              .resourceFolder = options.resourceFolder}),
      updates(std::make_shared<UpdateScript>(engine.clock, std::move(updateSteps))),
      game(engine.scene.AddNode("Halvanor").Add<QzMorvGame>()) {
  PracticePhone().AddTo(engine);
  engine.modules.Add("hu.skelna.mobile.QzMobileUpdate", updates);
  engine.modules.Add("hu.skelna.mobile.ClientNative", session);
  engine.preferences.SetText("QzLoginLanguage", options.language);
  game.support->offers = false;  // they would lie over what a test taps on
  game.control->Look(180, 34);   // so that the way up leads to a larger y
}

void Client::Frames(int count) {
  for (int i = 0; i < count; ++i) engine.Frame();
}

void Client::Seconds(double seconds) {
  // At thirty frames a second 0.5 takes about 15 of them; zero or less runs none.
  for (double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
}

bool Client::Until(const std::function<bool()>& done) {
  // done is asked before the first frame, so none runs if it holds already, and once more at the
  // end; it shouldn't change anything itself.
  for (const double end = engine.clock.Now() + patience; !done() && engine.clock.Now() < end;) engine.Frame();
  return done();
}

void Client::Press(Key key) {
  engine.input.KeyDown(key);
  Frames(1);
  engine.input.KeyUp(key);
  Frames(1);
}

void Client::Download(const std::string& folder) {
  // Captured by copy, since the handler is kept after this call has returned.
  updates->On("activeRoot", [folder] { return folder; });
  game.assets->Initialize(true);
}

void Client::SavePicture(const std::string& path) { SaveScreenshot(engine.graphics, path); }
