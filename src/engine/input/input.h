#pragma once
#include <bitset>
#include <deque>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/input/keys.h"
#include "engine/input/screen_keyboard.h"

class Engine;
union SDL_Event;

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

// One finger. All positions of the input are pixels from the bottom left of the screen.
struct Touch {
  int finger = 0;  // 0 and up; the same from Began to Ended
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{0};
  Vec2 delta{0};  // since the last frame

  bool Lifted() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }
};

enum class MouseButton { Left, Right, Middle };

// The finger that came first also moves the mouse and holds its left button, for all that only knows
// a pointer; but not one that was claimed. `present` tells whether there is a real mouse.
struct Mouse {
  bool present = false;
  Vec2 position{0};
  Vec2 motion{0};   // of a real mouse since the last frame; 1 is 20 pixels
  float wheel = 0;  // notches since the last frame, away from the player positive

  bool Held(MouseButton button = MouseButton::Left) const { return held[size_t(button)]; }
  bool Pressed(MouseButton button = MouseButton::Left) const { return pressed[size_t(button)]; }
  bool Released(MouseButton button = MouseButton::Left) const { return released[size_t(button)]; }

  std::bitset<3> held, pressed, released;  // the last two: in this frame
};

// What happened, one by one, for the interface.
struct InputEvent {
  enum class Kind {
    Down,
    Move,
    Up,
    Lost,  // the pointer's press is void: whatever it holds is let go, and nothing is pressed
    Wheel,
    Key,  // went down, or repeats while it is held
    Text
  };
  Kind kind = Kind::Move;
  Vec2 position{0};  // the pointer's
  MouseButton button = MouseButton::Left;
  Vec2 wheel{0};
  Key key = Key::Count;
  bool shift = false, control = false;
  std::string text;  // UTF-8
};

// Touches, mouse, keys and the on-screen keyboard, as they stand in this frame.
class Input {
 public:
  Input(Engine& engine, IVec2 screenSize);
  ~Input();

  std::span<const Touch> Touches() const { return touches; }          // in the order of their beginning
  std::span<const Touch> FreeTouches() const { return freeTouches; }  // the same without those claimed
  // Something follows that finger itself until it is lifted. The interface hears nothing of it, and the next
  // one takes its place as the pointer.
  void Claim(int finger);
  const Touch* FindTouch(int finger) const;
  const Mouse& GetMouse() const { return mouse; }
  bool Held(Key key) const { return heldKeys[size_t(key)] || pressedKeys[size_t(key)]; }
  bool Pressed(Key key) const { return pressedKeys[size_t(key)]; }  // went down in this frame
  float Horizontal() const;                                         // -1, 0 or 1: arrows, A and D
  float Vertical() const;                                           // arrows, S and W
  std::span<const InputEvent> Events() const { return events; }

  IVec2 ScreenSize() const { return screenSize; }
  Rect SafeArea() const;  // what no notch or rounded corner covers; from the bottom left
  void SetScreen(IVec2 size);
  void SetSafeArea(const Rect& area) { safeArea = area; }

  bool mobile;             // a phone or tablet; tests set it as they need
  bool multiTouch = true;  // false: one finger at a time
  bool showCursor = true;  // the system's own, in the window

  // On a desktop the real keyboard types into it.
  std::unique_ptr<ScreenKeyboard> OpenKeyboard(std::string text, KeyboardOptions options = {});
  ScreenKeyboard* VisibleKeyboard() const;  // none: hidden
  float KeyboardHeight() const;             // pixels that it covers; 0: hidden or not known
  void SetKeyboardHeight(float pixels) { keyboardHeight = pixels; }

  // What the player does: the window tells it, or a test. The next frame sees it. A finger or a button
  // never goes down and up in one frame: its release, and what comes after, waits for the next.
  void TouchDown(int finger, Vec2 position);
  void TouchMove(int finger, Vec2 position);
  void TouchUp(int finger);
  void TouchCancel(int finger);
  void MouseMove(Vec2 position);
  void MouseDown(MouseButton button = MouseButton::Left);
  void MouseUp(MouseButton button = MouseButton::Left);
  void MouseWheel(Vec2 notches);
  void KeyDown(Key key);
  void KeyUp(Key key);
  void Type(std::string text);
  void ReleaseAll();  // the window lost the player: touches are cancelled, keys and buttons go up

  void BeginFrame();  // takes what has happened since the last one

 private:
  using Happening = std::function<bool()>;  // false: not in this frame any more

  Touch* Find(int finger);
  void LiftTouch(int finger, TouchPhase phase);
  void MakePointer(const Touch& touch);
  void SortTouches();
  void PointerDown(MouseButton button);
  void PointerMove(Vec2 position);
  void PointerUp(MouseButton button, InputEvent::Kind kind);
  InputEvent& AddEvent(InputEvent::Kind kind);

  // window_events.cpp: the window's events become the calls above
  void TakeWindowEvents();
  void TakeWindowChange(const SDL_Event& event);
  void TakeFinger(const SDL_Event& event);
  Vec2 FromTopLeft(float x, float y) const;
  void ShowCursorAndKeyboard();

  Engine& engine;
  std::deque<Happening> happenings;
  std::vector<Touch> touches, freeTouches;
  std::vector<int> claimed;  // fingers
  int pointerFinger = -1;    // the touch that moves the mouse
  Mouse mouse;
  Vec2 realMouse{0};  // where the mouse is while a finger is the pointer
  std::bitset<size_t(Key::Count)> heldKeys, pressedKeys;
  std::vector<InputEvent> events;
  IVec2 screenSize;
  Rect safeArea;  // empty: the whole screen
  Handle<ScreenKeyboard> keyboard;
  float keyboardHeight = 0;

  static constexpr int64_t noFinger = -1;
  std::vector<int64_t> windowFingers;  // the window's names for fingers; ours are the places in here
};
