#include "ui/kit.h"

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/scene/component.h"
#include "ui/english.h"
#include "ui/language_pick.h"

namespace {
UiKit* now = nullptr;
}

UiKit::UiKit(const Component& game) : game(game) { now = this; }

UiKit::~UiKit() {
  if (now != this) return;
  now = nullptr;
  QzEnglish222::Clear();
  QzEnglish222::English = false;
}

UiKit& UiKit::Now() {
  if (!now) throw InvalidOperationError("No game uses the drawing kit");
  return *now;
}

Engine& UiKit::GetEngine() const { return game.GetEngine(); }
double UiKit::Clock() const { return GetEngine().clock.Now(); }
int UiKit::Frame() const { return GetEngine().clock.Frame(); }

void UiKit::Poll() {
  now = this;
  PollUICanvasGeometry();
  PanelGesturePoll();
}

void UiKit::BeginPass() {
  now = this;
  SyncLanguage222();
  theme.SetupStyles();
  PrepareUICanvas();
}

bool InEnglish() { return now && now->language == "en"; }
