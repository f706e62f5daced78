/*
 * Translates the window system's events into the calls that Input also offers to tests. BeginFrame
 * runs it before it works off its queue, so fingers, mouse, keys and text reported here count in
 * the same frame unless something ahead holds them back. Quitting, pausing and a new screen size
 * take effect at once. At the end the cursor and the system's text input are brought in line with
 * what the game wants.
 */
#include <SDL.h>

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/render/gl/window.h"

namespace {

// Works by distance within a row, so Key must list letters, digits and F-keys without gaps and in
// the same order: SDLK_c is 2 after SDLK_a and becomes the key 2 after Key::A. Anything unknown
// becomes Key::Count, which KeyDown and KeyUp ignore.
Key KeyOf(SDL_Keycode code) {
  auto inRow = [code](SDL_Keycode first, SDL_Keycode last) { return code >= first && code <= last; };
  if (inRow(SDLK_a, SDLK_z)) return Key(int(Key::A) + code - SDLK_a);
  if (inRow(SDLK_0, SDLK_9)) return Key(int(Key::Digit0) + code - SDLK_0);
  if (inRow(SDLK_F1, SDLK_F12)) return Key(int(Key::F1) + code - SDLK_F1);
  switch (code) {
    case SDLK_SPACE:
      return Key::Space;
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_RETURN:
      return Key::Return;
    case SDLK_KP_ENTER:
      return Key::KeypadEnter;
    case SDLK_TAB:
      return Key::Tab;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_PAGEUP:
      return Key::PageUp;
    case SDLK_PAGEDOWN:
      return Key::PageDown;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
      return Key::Shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
      return Key::Control;
    case SDLK_LALT:
    case SDLK_RALT:
      return Key::Alt;
    default:
      return Key::Count;
  }
}

// Any button besides the right and the middle one counts as the left.
MouseButton ButtonOf(Uint8 button) {
  return button == SDL_BUTTON_RIGHT    ? MouseButton::Right
         : button == SDL_BUTTON_MIDDLE ? MouseButton::Middle
                                       : MouseButton::Left;
}

}  // namespace

void Input::TakeWindowEvents() {
  for (SDL_Event event; NextWindowEvent(event);) {
    switch (event.type) {
      case SDL_QUIT:
      case SDL_RENDER_DEVICE_RESET:  // the phone took all pictures; the next start has them again
        engine.Quit();
        break;
      case SDL_APP_DIDENTERBACKGROUND:
        // This only joins the queue, while the keyboard is closed right away.
        ReleaseAll();
        if (ScreenKeyboard* open = VisibleKeyboard()) open->Close();
        engine.SetPaused(true);
        break;
      case SDL_APP_WILLENTERFOREGROUND:
        engine.SetPaused(false);
        break;
      case SDL_WINDOWEVENT:
        TakeWindowChange(event);
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP:
        TakeFinger(event);
        break;
      case SDL_MOUSEMOTION:
        MouseMove(FromTopLeft(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONDOWN:
        MouseDown(ButtonOf(event.button.button));
        break;
      case SDL_MOUSEBUTTONUP:
        MouseUp(ButtonOf(event.button.button));
        break;
      case SDL_MOUSEWHEEL:
        MouseWheel({event.wheel.preciseX, event.wheel.preciseY});
        break;
      case SDL_KEYDOWN:
        KeyDown(KeyOf(event.key.keysym.sym));
        break;
      case SDL_KEYUP:
        KeyUp(KeyOf(event.key.keysym.sym));
        break;
      case SDL_TEXTINPUT:
        Type(event.text.text);
        break;
    }
  }
  ShowCursorAndKeyboard();
}

// SDL counts y from the top. On a screen 600 high, 150 becomes 450.
Vec2 Input::FromTopLeft(float x, float y) const { return {x, float(screenSize.y) - y}; }

void Input::TakeWindowChange(const SDL_Event& event) {
  // Also when it is first shown: a phone gives it another size than was asked for.
  IVec2 size{0};
  SDL_GetWindowSizeInPixels(SDL_GetWindowFromID(event.window.windowID), &size.x, &size.y);
  // If no size comes back, the last one stays, as positions are computed from it.
  if (size.x > 0 && size.y > 0) SetScreen(size);

  switch (event.window.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      engine.SetFocused(true);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      ReleaseAll();
      engine.SetFocused(false);
      break;
  }
}

void Input::TakeFinger(const SDL_Event& event) {
  const SDL_TouchFingerEvent& touch = event.tfinger;
  const SDL_TouchDeviceType device = SDL_GetTouchDeviceType(touch.touchId);
  // Fingers on a trackpad don't touch the screen.
  if (device == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || device == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE) return;

  auto known = std::ranges::find(windowFingers, touch.fingerId);
  if (event.type == SDL_FINGERDOWN && known == windowFingers.end()) {
    // A free place is used again before the list grows, so numbers stay small. With two fingers as
    // 0 and 1, the first lifts and the next to land is 0 again.
    known = std::ranges::find(windowFingers, noFinger);
    if (known == windowFingers.end()) known = windowFingers.insert(known, noFinger);
    *known = touch.fingerId;
  }
  // A move or release of a finger whose landing wasn't seen is dropped.
  if (known == windowFingers.end()) return;

  const int finger = int(known - windowFingers.begin());
  // SDL gives finger positions as parts of the window, from 0 to 1: x of 0.5 on a width of 800 is
  // 400.
  const Vec2 position = FromTopLeft(touch.x * float(screenSize.x), touch.y * float(screenSize.y));
  if (event.type == SDL_FINGERDOWN) return TouchDown(finger, position);
  // A release has a position too, so the touch moves there before it is lifted.
  TouchMove(finger, position);
  if (event.type == SDL_FINGERMOTION) return;
  // The place is free at once, though the release may still wait in the queue. A new finger with
  // the same number is queued behind it and waits as well.
  TouchUp(finger);
  *known = noFinger;
}

void Input::ShowCursorAndKeyboard() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  SDL_ShowCursor(showCursor);
  const bool wanted = VisibleKeyboard() != nullptr;
  // Asks only when something changes, and only where the system has a keyboard on the screen;
  // elsewhere text input is left as it is.
  if (!SDL_HasScreenKeyboardSupport() || wanted == bool(SDL_IsTextInputActive())) return;
  wanted ? SDL_StartTextInput() : SDL_StopTextInput();
}
