/*
 * Turns what the window or a test reports into the state of one frame. The public calls change
 * nothing at once: they queue closures, which BeginFrame runs in order after clearing what
 * belonged to the last frame. A closure that returns false stays at the front and holds back all
 * behind it until the next frame. Touches, the mouse and the event list are changed together,
 * because one finger also plays the pointer.
 */
#include "engine/input/input.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/engine.h"

namespace {

constexpr float mouseStep = 20;  // pixels; camera code then turns as far by mouse as by finger

#ifdef __ANDROID__
constexpr bool onPhone = true;
#else
constexpr bool onPhone = false;
#endif

}  // namespace

Input::Input(Engine& engine, IVec2 screenSize) : mobile(onPhone), engine(engine), screenSize(screenSize) {}

Input::~Input() = default;

void Input::BeginFrame() {
  // A lifted touch stays for the one frame in which its Ended or Cancelled can be seen, and goes
  // here.
  std::erase_if(touches, [](const Touch& touch) { return touch.Lifted(); });
  for (Touch& touch : touches) {
    touch.phase = TouchPhase::Stationary;
    touch.delta = {0, 0};
  }
  mouse.pressed.reset();
  mouse.released.reset();
  mouse.motion = {0, 0};
  mouse.wheel = 0;
  pressedKeys.reset();
  events.clear();

  // Comes before the queue is run, since the window's events are added to that queue and would
  // otherwise be a frame late.
  TakeWindowEvents();
  while (!happenings.empty() && happenings.front()()) happenings.pop_front();
  // Claims end with their touches, and only then are the free ones sorted out.
  std::erase_if(claimed, [this](int finger) { return !FindTouch(finger); });
  SortTouches();
}

// Touches

const Touch* Input::FindTouch(int finger) const {
  auto found = std::ranges::find(touches, finger, &Touch::finger);
  return found == touches.end() ? nullptr : &*found;
}

Touch* Input::Find(int finger) { return const_cast<Touch*>(FindTouch(finger)); }

void Input::TouchDown(int finger, Vec2 position) {
  // If the finger is still known, its old touch has to end and be seen first. One that rests is
  // cancelled now and begins anew in the next frame; one that began in this frame is cancelled in
  // the next and begins anew in the one after.
  happenings.push_back([=, this] {
    if (Touch* before = Find(finger)) {
      // Its end was never told, or is being told in this frame.
      if (!before->Lifted() && before->phase != TouchPhase::Began) LiftTouch(finger, TouchPhase::Cancelled);
      return false;
    }
    // Returning true drops this finger for good: its moves and its release will find no touch and
    // do nothing.
    if (!multiTouch && !touches.empty()) return true;
    // The number may have been used by a claimed finger that was removed at the start of this
    // frame. BeginFrame would find the new touch under it and keep the old claim.
    std::erase(claimed, finger);
    touches.push_back({finger, TouchPhase::Began, position});
    // A finger that lands while another one or a mouse button is the pointer doesn't take over
    // later when that is let go; only Claim looks for a successor.
    if (pointerFinger < 0 && mouse.held.none()) MakePointer(touches.back());
    return true;
  });
}

void Input::MakePointer(const Touch& touch) {
  pointerFinger = touch.finger;
  // Set before PointerDown, whose event takes its position from the mouse.
  mouse.position = touch.position;
  PointerDown(MouseButton::Left);
}

// The free touches are copies, so they are rebuilt after each change of touches or claims. A span
// from FreeTouches() doesn't outlast a call of Claim.
void Input::SortTouches() {
  freeTouches.clear();
  std::ranges::copy_if(touches, std::back_inserter(freeTouches), [this](const Touch& touch) {
    return std::ranges::find(claimed, touch.finger) == claimed.end();
  });
}

// What it has pressed in the same frame, nobody has heard yet.
void Input::Claim(int finger) {
  const Touch* touch = FindTouch(finger);
  if (!touch || std::ranges::find(claimed, finger) != claimed.end()) return;
  claimed.push_back(finger);
  SortTouches();
  if (finger != pointerFinger) return;
  pointerFinger = -1;
  mouse.held.reset(size_t(MouseButton::Left));
  // A press from this very frame is erased as if it had never been; an older one is already known
  // to the interface and is called off by Lost. In neither case does the button count as released.
  if (touch->phase == TouchPhase::Began) {
    mouse.pressed.reset(size_t(MouseButton::Left));
    std::erase_if(events, [](const InputEvent& event) {
      return event.kind == InputEvent::Kind::Down || event.kind == InputEvent::Kind::Move;
    });
  } else {
    AddEvent(InputEvent::Kind::Lost);
  }
  // The successor's Down is added after the erasing above, which would take it away. Only a finger
  // that began in this frame qualifies.
  if (const auto* next = FindIn(freeTouches, TouchPhase::Began, &Touch::phase)) MakePointer(*next);
}

void Input::TouchMove(int finger, Vec2 position) {
  happenings.push_back([=, this] {
    Touch* touch = Find(finger);
    if (!touch || touch->Lifted() || touch->position == position) return true;
    // Several moves in a frame add up: from 10 to 14 and on to 20 gives 10.
    touch->delta += position - touch->position;
    touch->position = position;
    // Began must not turn into Moved: the game would miss the beginning, and TouchUp waits only
    // while it sees Began.
    if (touch->phase == TouchPhase::Stationary) touch->phase = TouchPhase::Moved;
    if (finger == pointerFinger) PointerMove(position);
    return true;
  });
}

void Input::TouchUp(int finger) {
  happenings.push_back([=, this] {
    const Touch* touch = Find(finger);
    if (touch && touch->phase == TouchPhase::Began) return false;
    LiftTouch(finger, TouchPhase::Ended);
    return true;
  });
}

void Input::TouchCancel(int finger) {
  happenings.push_back([=, this] {
    const Touch* touch = Find(finger);
    if (touch && touch->phase == TouchPhase::Began) return false;
    LiftTouch(finger, TouchPhase::Cancelled);
    return true;
  });
}

// A claimed finger is no longer the pointer, so its end changes the touch alone and adds no event.
void Input::LiftTouch(int finger, TouchPhase phase) {
  Touch* touch = Find(finger);
  if (!touch || touch->Lifted()) return;
  touch->phase = phase;
  if (finger != pointerFinger) return;
  pointerFinger = -1;
  PointerUp(MouseButton::Left, phase == TouchPhase::Ended ? InputEvent::Kind::Up : InputEvent::Kind::Lost);
}

// Mouse

void Input::MouseMove(Vec2 position) {
  happenings.push_back([=, this] {
    // The first report has nothing to be compared with and counts as no motion. After that, 40
    // pixels make 2.
    if (mouse.present) mouse.motion += (position - realMouse) / mouseStep;
    mouse.present = true;
    realMouse = position;
    // While a finger is the pointer, the real mouse still adds motion but doesn't pull the pointer
    // away.
    if (pointerFinger < 0) PointerMove(position);
    return true;
  });
}

void Input::MouseDown(MouseButton button) {
  happenings.push_back([=, this] {
    mouse.present = true;
    // A second click in the same frame waits, so that each press and each release has a frame of
    // its own.
    if (mouse.released[size_t(button)]) return false;
    if (!mouse.held[size_t(button)]) PointerDown(button);
    return true;
  });
}

void Input::MouseUp(MouseButton button) {
  happenings.push_back([=, this] {
    if (mouse.pressed[size_t(button)]) return false;
    if (mouse.held[size_t(button)] && pointerFinger < 0) PointerUp(button, InputEvent::Kind::Up);
    return true;
  });
}

void Input::MouseWheel(Vec2 notches) {
  happenings.push_back([=, this] {
    mouse.wheel += notches.y;
    AddEvent(InputEvent::Kind::Wheel).wheel = notches;
    return true;
  });
}

void Input::PointerDown(MouseButton button) {
  mouse.held.set(size_t(button));
  mouse.pressed.set(size_t(button));
  AddEvent(InputEvent::Kind::Down).button = button;
}

// Only a Move at the very end of the list is overwritten. After a Down or a key a new one is
// added, so places and presses keep their order.
void Input::PointerMove(Vec2 position) {
  if (mouse.position == position) return;
  mouse.position = position;
  // Each event is a pass of the whole interface, so a row of moves becomes one.
  if (!events.empty() && events.back().kind == InputEvent::Kind::Move)
    events.back().position = position;
  else
    AddEvent(InputEvent::Kind::Move);
}

void Input::PointerUp(MouseButton button, InputEvent::Kind kind) {
  mouse.held.reset(size_t(button));
  mouse.released.set(size_t(button));
  AddEvent(kind).button = button;
}

// The reference holds only until the next event is added, which may move the list. Position and
// held keys are read here, so callers update them first.
InputEvent& Input::AddEvent(InputEvent::Kind kind) {
  InputEvent& event = events.emplace_back();
  event.kind = kind;
  event.position = mouse.position;
  event.shift = heldKeys[size_t(Key::Shift)];
  event.control = heldKeys[size_t(Key::Control)];
  return event;
}

// Keys

void Input::KeyDown(Key key) {
  // Key::Count stands for no key and lies outside the bitsets.
  if (key == Key::Count) return;
  happenings.push_back([=, this] {
    if (ScreenKeyboard* open = VisibleKeyboard(); open && open->options.edits) {
      open->Press(key);
      // The game, too, hears the phone's back button, and what leads to the next field.
      if (key != Key::Escape && key != Key::Tab) return true;
    }
    // Repeats of a held key add an event each, but don't count as pressed again.
    if (!heldKeys[size_t(key)]) pressedKeys.set(size_t(key));
    heldKeys.set(size_t(key));
    AddEvent(InputEvent::Kind::Key).key = key;
    return true;
  });
}

void Input::KeyUp(Key key) {
  if (key == Key::Count) return;
  // Unlike a finger, a key may go down and up in one frame. Held() still tells of it then, through
  // pressedKeys.
  happenings.push_back([=, this] {
    heldKeys.reset(size_t(key));
    return true;
  });
}

void Input::Type(std::string text) {
  happenings.push_back([text = std::move(text), this] {
    if (ScreenKeyboard* open = VisibleKeyboard(); open && open->options.edits)
      open->Type(text);
    else
      AddEvent(InputEvent::Kind::Text).text = text;
    return true;
  });
}

float Input::Horizontal() const {
  // Opposite directions cancel out to 0, and an arrow together with its letter counts once.
  return float(Held(Key::Right) || Held(Key::D)) - float(Held(Key::Left) || Held(Key::A));
}

float Input::Vertical() const {
  return float(Held(Key::Up) || Held(Key::W)) - float(Held(Key::Down) || Held(Key::S));
}

void Input::ReleaseAll() {
  happenings.push_back([this] {
    auto began = [](const Touch& touch) { return touch.phase == TouchPhase::Began; };
    // Fresh presses get their frame first; the release then happens in the next one.
    if (std::ranges::any_of(touches, began) || mouse.pressed.any()) return false;
    for (const Touch& touch : touches) LiftTouch(touch.finger, TouchPhase::Cancelled);
    // The pointer's finger has let go of the left button in the loop above, so it gets no second
    // Lost here.
    for (size_t button = 0; button < mouse.held.size(); ++button)
      if (mouse.held[button]) PointerUp(MouseButton(button), InputEvent::Kind::Lost);
    heldKeys.reset();
    return true;
  });
}

// Screen and on-screen keyboard

void Input::SetScreen(IVec2 size) { screenSize = size; }

Rect Input::SafeArea() const {
  if (safeArea.width > 0) return safeArea;
  return {0, 0, float(screenSize.x), float(screenSize.y)};
}

std::unique_ptr<ScreenKeyboard> Input::OpenKeyboard(std::string text, KeyboardOptions options) {
  if (ScreenKeyboard* before = VisibleKeyboard()) before->Close();
  auto opened = std::make_unique<ScreenKeyboard>(std::move(text), std::move(options));
  // Only a handle is kept; the caller owns the keyboard.
  keyboard = *opened;
  return opened;
}

ScreenKeyboard* Input::VisibleKeyboard() const {
  return keyboard && keyboard->Active() ? keyboard.Get() : nullptr;
}

float Input::KeyboardHeight() const { return VisibleKeyboard() ? keyboardHeight : 0; }
