/*
 * Keeps two readings of the screen's edges, each from a phone module of its own: one tells of the
 * keyboard, the other bounds the area for touches. Both are polled together at most once a second,
 * unless ScreenHasChanged clears the deadline. Each keeps the text it came from, so an unchanged
 * answer is not parsed again.
 */
#include "platform/device_screen.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "engine/render/graphics.h"
#include "game/game.h"

namespace {

constexpr const char* screenModule = "hu.skelna.mobile.QzAndroidScreen";
constexpr const char* edgeModule = "hu.skelna.mobile.QzEdges249";
constexpr double pollPause = 1;  // s

}  // namespace

void DeviceScreen::ConfigureMobileScreen() {
  Engine& engine = game.GetEngine();
  if (engine.input.mobile) engine.graphics.SetFullScreen(true);
  try {
    // If the module fails, the engine's own full screen stays in force.
    engine.modules.Find(screenModule)->Call("apply", PhoneObject::Activity);
  } catch (const std::exception& failure) {
    LogWarning("QZ_ANDROID_FULLSCREEN_FALLBACK " + KindOf(failure));
  }
}

void DeviceScreen::PollAndroidInsets() {
  Engine& engine = game.GetEngine();
  if (engine.clock.Now() < nextAndroidInsets) return;
  // Set before the modules are called, so one that throws is tried again after a second and not
  // each frame.
  nextAndroidInsets = engine.clock.Now() + pollPause;
  // Catches its own failures, so the keyboard is still read when this module is missing.
  Edges249Poll();
  try {
    auto module = engine.modules.Find(screenModule);
    module->Call("refresh", PhoneObject::Activity);
    auto text = module->Call<std::string>("snapshot");
    if (text == previousAndroidInsets) return;
    // A text that can't be read changes neither the values nor the remembered text, so the next
    // poll tries it again.
    if (auto read = ReadRecord<QzAndroidInsets>(text)) {
      androidInsets = *read;
      previousAndroidInsets = text;
    }
  } catch (const std::exception&) {  // the engine alone tells of the keyboard then
  }
}

void DeviceScreen::Edges249Poll() {
  try {
    auto text =
        game.GetEngine().modules.Find(edgeModule)->Call<std::string>("snapshot", PhoneObject::Activity);
    if (text == rawEdges249) return;
    // Here an unreadable text does replace the old edges, by the defaults, and is remembered, so
    // it isn't parsed again until it changes.
    edges249 = ReadRecord<QzAndroidInsets>(text).value_or(QzAndroidInsets());
    rawEdges249 = text;
  } catch (const std::exception&) {
    edges249.ready = false;  // an old reading would be worse than the engine's
    rawEdges249.clear();     // and the same one counts again when the module is back
  }
}

Rect DeviceScreen::SurfaceTouch249() const {
  const Input& input = game.GetEngine().input;
  return QzHudEdges249::Touch(Vec2(input.ScreenSize()), edges249, input.SafeArea());
}
