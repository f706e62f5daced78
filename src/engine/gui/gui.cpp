/*
 * Turns a frame's input into passes of the OnGui hooks and ends with the picture. RunFrame hands
 * the events to TellEvent, which updates the pointer, runs the layout and then the event's own
 * pass; Repaint and DrawPicture follow. The hooks call the functions in namespace gui, which reach
 * the running context through guiNow. Passes are tied together by hot: 0 while the pointer is
 * free, a control's id while that has it, or nobody when the press is to have no effect.
 */
#include "engine/gui/gui.h"

#include <bit>
#include <span>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/context.h"
#include "engine/gui/skin.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"

GuiContext* guiNow = nullptr;

namespace {

constexpr Vec2 nowhere{-1e6f, -1e6f};  // pixels; the pointer's place while there is none
constexpr int mostLayouts = 3;         // for rows in columns in rows that weren't there before

gui::Event EventFor(const InputEvent& input, bool held) {
  switch (input.kind) {
    case InputEvent::Kind::Down:
      return gui::Event::MouseDown;
    case InputEvent::Kind::Up:
      return gui::Event::MouseUp;
    case InputEvent::Kind::Move:
      return held ? gui::Event::MouseDrag : gui::Event::MouseMove;
    case InputEvent::Kind::Wheel:
      return gui::Event::Scroll;
    case InputEvent::Kind::Key:
    case InputEvent::Kind::Text:
      return gui::Event::Key;
    case InputEvent::Kind::Lost:
      break;
  }
  return gui::Event::None;
}

}  // namespace

Gui::Gui(Engine& engine) : context(std::make_unique<GuiContext>(engine)) {}

Gui::~Gui() = default;

void Gui::RunFrame() { context->RunFrame(); }

const GuiRecord& Gui::Record() {
  // Repaint records only once this object exists, so the record is empty until the next repaint.
  // Later repaints overwrite the same object.
  if (!context->record) context->record = std::make_unique<GuiRecord>();
  return *context->record;
}

GuiContext::GuiContext(Engine& engine) : engine(engine), skin(MakeSkin(skinTextures)), pointer(nowhere) {
  guiNow = this;
}

GuiContext::~GuiContext() {
  if (guiNow == this) guiNow = nullptr;
}

// ---- Passes

void GuiContext::RunFrame() {
  guiNow = this;
  const IVec2 size = engine.graphics.SizeOf(engine.graphics.activeTarget);
  painter.SetTarget({0, 0, static_cast<float>(size.x), static_cast<float>(size.y)});

  const std::span<const InputEvent> events = engine.input.Events();
  for (size_t i = 0; i < events.size(); ++i) {
    // Skipped moves don't touch the pointer, so the last one brings the whole way: from 8 over 10
    // and 14 to 20 is one motion of 12.
    const bool goesOn = i + 1 < events.size() && events[i].kind == InputEvent::Kind::Move &&
                        events[i + 1].kind == InputEvent::Kind::Move;
    if (!goesOn) TellEvent(events[i]);  // moves in a row are told as one
  }
  // Comes after the events, so that the pass of a release still finds the pointer where it was let
  // go.
  if (!held && !engine.input.GetMouse().present) pointer = nowhere;
  motion = {0, 0};
  const bool placed = layout.Used();
  if (placed) RunLayout();
  Repaint();
  // The first picture is thrown away here if the layout had to guess in it; Repaint begins a new
  // list.
  if (placed || !layout.Guessed()) return DrawPicture();
  RunLayout();  // what has just come has to be placed before it is shown
  Repaint();
  DrawPicture();
}

void GuiContext::TellEvent(const InputEvent& happened) {
  if (happened.button != MouseButton::Left) return;
  FollowPointer(happened);
  const gui::Event next = EventFor(happened, held);
  if (next != gui::Event::None) {
    input = &happened;
    RunLayout();
    RunPass(next);
  }
  if (next == gui::Event::MouseDown && hot != editing.id) EndEditing();  // the player is busy elsewhere
  // Set after the pass; a press is judged by where and when the one before it ended.
  if (next == gui::Event::MouseUp) lifted = pointer, liftedAt = engine.clock.Now();
  if (next == gui::Event::MouseUp || happened.kind == InputEvent::Kind::Lost) held = false;
  if (held) return;
  hot = 0;  // also when the control that had the pointer didn't come
  // Also reached by keys and by moves without a button, which is why Lift leaves a glide as it is.
  fingerScroll.Lift();
}

void GuiContext::FollowPointer(const InputEvent& happened) {
  using Kind = InputEvent::Kind;
  motion = {0, 0};
  if (happened.kind == Kind::Key || happened.kind == Kind::Text) return;
  const Vec2 before = pointer;
  pointer = Pixel(happened.position);
  if (happened.kind == Kind::Wheel) motion = {happened.wheel.x, -happened.wheel.y};
  // Without the second test, the first move after an absence would be a jump of about a million
  // pixels.
  if (happened.kind == Kind::Move && before != nowhere) motion = pointer - before;
  if (happened.kind != Kind::Down) return;
  held = true, pulls = false;
  const double now = engine.clock.Now();
  // A quick press continues a series of taps, a later one begins a new series. With doubleTap 0.3
  // and a lift at 10.0, a press at 10.2 leaves tapsSince alone and one at 10.4 sets it to 10.4.
  if (now >= liftedAt + glance.doubleTap) tapsSince = now;
}

void GuiContext::RunLayout() {
  keyBar = 0;
  int tries = 0;
  // Runs once at least and three times at most, even if the layout still guesses then.
  do RunPass(gui::Event::Layout);
  while (layout.Guessed() && ++tries < mostLayouts);
}

void GuiContext::RunPass(gui::Event passEvent) {
  event = passEvent;
  numbers.BeginPass();
  layout.BeginPass(event == gui::Event::Layout);
  engine.scene.CallGui();
  BeginHook();  // nothing of the last one stays
  event = gui::Event::None;
}

void GuiContext::Repaint() {
  painter.Begin(engine.graphics.SpareGuiList());
  if (record) *record = {{}, canvas};
  // The text field has to set this again during the pass, or DrawPicture ends the editing.
  editing.seen = false;
  RunPass(gui::Event::Repaint);
}

void GuiContext::DrawPicture() {
  // Stands here and not in Repaint, so a frame that repaints twice counts as one picture. An empty
  // picture counts too.
  buttons.EndPicture();
  if (editing.id && (!editing.seen || !editing.keyboard->Active())) EndEditing();
  GuiList list = painter.Finish();
  if (list.quads.empty()) return;
  list.target = engine.graphics.activeTarget;
  engine.graphics.Draw(std::move(list));
}

void GuiContext::BeginHook() {
  // A region remembers this number, so one left open by an earlier hook can be told from those of
  // this hook. The canvas isn't reset below and stays for CanvasPointer.
  ++hook;
  gui::enabled = true;
  gui::deliberate = false;
  gui::color = gui::contentColor = gui::backgroundColor = {};
  gui::depth = 0;
  regions.clear();
  layout.BeginHook();
  path = 0;
  nextName.clear();
  painter.clip = painter.Target();
  SetMatrix(Mat4(1));
}

Vec2 GuiContext::Pixel(Vec2 point) const {
  // The input counts upwards from the lower edge, the interface downwards from the top: on a
  // screen 1080 high, 1000 becomes 80.
  return {point.x, static_cast<float>(engine.input.ScreenSize().y) - point.y};
}

void GuiContext::SetMatrix(const Mat4& next) {
  matrix = next;
  painter.place = Placement(next);
}

// ---- Controls

uint32_t GuiContext::PathTo(Kind kind, const Rect& rect) const {
  // The edges go in bit by bit, so a rectangle that moves by the smallest fraction gets another
  // number, and a press or scroll begun on the old one no longer fits.
  uint32_t mixed = path + static_cast<uint32_t>(kind);
  for (float edge : {rect.x, rect.y, rect.width, rect.height})
    mixed = Mix(mixed, std::bit_cast<uint32_t>(edge));
  return mixed;
}

// A press remembers what the button said.
int GuiContext::IdOf(const Rect& rect, std::string_view caption) {
  return numbers.Next(
      Mix(PathTo(Kind::Button, rect), static_cast<uint32_t>(std::hash<std::string_view>()(caption))));
}

int GuiContext::IdOf(std::string_view name) {
  return numbers.Next(Mix(path, static_cast<uint32_t>(std::hash<std::string_view>()(name))));
}

// The first control under the pointer takes the press, as Use hides the event from those after it.
// It keeps drags and the release even when the pointer has left it, but reports a press only if
// the release is over it. A control disabled meanwhile doesn't let go itself; TellEvent then
// clears hot.
bool GuiContext::Press(int id, const Rect& rect) {
  if (!gui::enabled) return false;
  switch (event) {
    case gui::Event::MouseDown:
      if (hot != 0 || !PointerIn(rect)) return false;
      hot = id;
      gui::Use();
      return false;
    case gui::Event::MouseDrag:
      if (hot == id) gui::Use();
      return false;
    case gui::Event::MouseUp:
      if (hot != id) return false;
      hot = 0;
      gui::Use();
      return PointerIn(rect);
    default:
      return false;
  }
}

bool GuiContext::PressButton(int id, const Rect& rect) {
  // Read before Press, which changes both the event and hot.
  const bool free = event == gui::Event::MouseDown && hot == 0;
  if (free && PointerIn(rect) && !rect.Contains(painter.place.ToUnits(lifted)))
    tapsSince = engine.clock.Now();  // the last tap meant something else
  const bool pressed = Press(id, rect);
  if (!free || hot != id) return pressed;
  if (Seen(id, rect))
    meantAt = engine.clock.Now();
  else
    hot = nobody;
  return pressed;
}

// Tells whether the player can have meant this button. It must have been there for glance.usual,
// and if it is new where the last tap ended, doubleTap must have passed since. With 0.2 and 0.4, a
// lift at 10.0 and a button there since 10.1, a press at 10.35 fails and one at 10.45 counts. With
// gui::deliberate, new means since the last press that counted or shortly before this series of
// taps, whichever is later, so a button that came before the last lift can be new too.
bool GuiContext::Seen(int id, const Rect& rect) const {
  const double now = engine.clock.Now(), since = buttons.Since(id, now);
  const bool isNew = since >= (gui::deliberate ? std::max(meantAt, tapsSince - glance.usual) : liftedAt);
  const bool underFinger = isNew && rect.Contains(painter.place.ToUnits(lifted));
  return now >= since + glance.usual && (!underFinger || now >= liftedAt + glance.doubleTap);
}

bool GuiContext::Pull(int id, const Rect& rect) {
  // Read before Press turns the event into Used. A release gives false, because Press has cleared
  // hot by then.
  const bool moves = event == gui::Event::MouseDown || event == gui::Event::MouseDrag;
  Press(id, rect);
  // Takes the finger from a view that claimed it earlier in the pass, so that a slider doesn't
  // scroll what it stands in.
  if (hot == id) pulls = true, fingerScroll = {};
  return moves && event == gui::Event::Used && hot == id;
}

// ---- What hooks ask for

namespace gui {

Event CurrentEvent() { return guiNow ? guiNow->event : Event::None; }

unsigned Pictures() { return guiNow ? guiNow->buttons.Pictures() : 0; }

Vec2 Pointer() { return guiNow ? guiNow->PointerHere() : nowhere; }

Vec2 CanvasPointer() { return guiNow ? Placement(guiNow->canvas).ToUnits(guiNow->pointer) : nowhere; }

Vec2 FromScreen(Vec2 point) { return guiNow ? guiNow->painter.place.ToUnits(guiNow->Pixel(point)) : point; }

Vec2 PointerMotion() {
  if (!guiNow) return {0, 0};
  if (guiNow->event == Event::Scroll) return guiNow->motion;
  const Placement& place = guiNow->painter.place;
  // The difference of two converted points drops the matrix's offset and keeps its scale: at 2
  // pixels a unit, 20 pixels give 10 units. Wheel notches aren't lengths and skip this.
  return place.ToUnits(guiNow->pointer) - place.ToUnits(guiNow->pointer - guiNow->motion);
}

// input is read during a key's pass alone, when TellEvent has set it. After Use, the key is gone
// for later callers.
Key PressedKey() { return CurrentEvent() == Event::Key ? guiNow->input->key : Key::Count; }

std::string_view Typed() {
  return CurrentEvent() == Event::Key ? std::string_view(guiNow->input->text) : std::string_view();
}

void Use() {
  const Event event = CurrentEvent();
  // Layout and repaint can't be used up, or the controls after the caller would be neither placed
  // nor drawn.
  if (event != Event::None && event != Event::Layout && event != Event::Repaint) guiNow->event = Event::Used;
}

const Mat4& Matrix() {
  static const Mat4 none(1);
  return guiNow ? guiNow->matrix : none;
}

void SetMatrix(const Mat4& matrix) {
  if (guiNow) guiNow->SetMatrix(matrix);
}

void SetCanvas(const Mat4& matrix) {
  if (guiNow) guiNow->canvas = matrix;
  SetMatrix(matrix);
}

void BeginHook() {
  if (guiNow) guiNow->BeginHook();
}

Keep::Keep()
    : enabled(gui::enabled),
      deliberate(gui::deliberate),
      color(gui::color),
      contentColor(gui::contentColor),
      backgroundColor(gui::backgroundColor),
      depth(gui::depth),
      matrix(Matrix()) {}

Keep::~Keep() {
  gui::enabled = enabled;
  gui::deliberate = deliberate;
  gui::color = color;
  gui::contentColor = contentColor;
  gui::backgroundColor = backgroundColor;
  gui::depth = depth;
  // Other members are plain values, but the matrix goes through SetMatrix so that the painter's
  // placement changes with it.
  if (guiNow && guiNow->matrix != matrix) guiNow->SetMatrix(matrix);
}

GuiSkin& Skin() {
  static GuiSkin plain;
  return guiNow ? guiNow->skin : plain;
}

void SetGlance(const Glance& glance) {
  if (guiNow) guiNow->glance = glance;
}

int HotControl() { return guiNow ? guiNow->hot : 0; }

bool PointerPulls() {
  // A hot control other than 0 implies that guiNow is set. A finger that still waits to be told
  // from a tap doesn't count as pulling.
  return HotControl() != 0 && (guiNow->pulls || guiNow->fingerScroll.phase == FingerScroll::Phase::Follows);
}

void ReleaseHotControl() {
  // held stays true, so the drags that follow find no owner. Without clearing fingerScroll, the
  // view would go on following the finger.
  if (guiNow) guiNow->hot = 0, guiNow->fingerScroll = {};
}

}  // namespace gui
