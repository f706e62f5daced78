/*
 * Checks how raw input becomes the state that a frame sees. Calls such as TouchDown or KeyDown
 * only queue something; BeginFrame takes it up and sets touches, mouse, keys and events for that
 * one frame. A test therefore queues, begins a frame and looks. What doesn't fit into one frame,
 * such as a down and an up of the same finger, is spread over the following ones.
 */
#include "engine/input/input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/engine.h"

namespace {

using Kind = InputEvent::Kind;

class InputTest : public testing::Test {
 protected:
  std::vector<Kind> Kinds() const {
    std::vector<Kind> kinds;
    for (const InputEvent& event : input.Events()) kinds.push_back(event.kind);
    return kinds;
  }
  TouchPhase PhaseOf(int finger) const {
    const Touch* touch = input.FindTouch(finger);
    return touch ? touch->phase : throw std::runtime_error("no such finger");
  }

  // Has to come before the reference to its input.
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  Input& input = engine.input;
};

TEST_F(InputTest, AFingerGoesThroughItsPhasesFrameByFrame) {
  input.TouchDown(3, {10, 20});
  // Moving in the same frame doesn't hide the beginning: the finger is seen as Began first.
  input.TouchMove(3, {11, 20});
  input.BeginFrame();
  EXPECT_EQ(PhaseOf(3), TouchPhase::Began);

  input.BeginFrame();
  EXPECT_EQ(PhaseOf(3), TouchPhase::Stationary);

  input.TouchMove(3, {15, 22});
  input.TouchMove(3, {17, 24});
  input.BeginFrame();
  EXPECT_EQ(PhaseOf(3), TouchPhase::Moved);
  // Both moves together, counted from where the last frame saw it: (17, 24) - (11, 20).
  EXPECT_EQ(input.FindTouch(3)->delta, Vec2(6, 4));

  input.TouchUp(3);
  input.BeginFrame();
  EXPECT_EQ(PhaseOf(3), TouchPhase::Ended);
  // An ended finger is still there for one frame, at its last place, and gone in the next.
  EXPECT_EQ(input.FindTouch(3)->position, Vec2(17, 24));

  input.BeginFrame();
  EXPECT_TRUE(input.Touches().empty());
}

TEST_F(InputTest, ATapShorterThanAFrameIsSeenWhole) {
  // Both taps are queued before any frame begins and take four frames: down, up, down, up.
  for (int tap = 0; tap < 2; ++tap) {
    input.TouchDown(0, {1, 1});
    input.TouchUp(0);
  }
  for (int tap = 0; tap < 2; ++tap) {
    input.BeginFrame();
    EXPECT_EQ(PhaseOf(0), TouchPhase::Began);
    EXPECT_TRUE(input.GetMouse().Pressed());
    EXPECT_EQ(Kinds(), std::vector{Kind::Down});
    input.BeginFrame();
    EXPECT_EQ(PhaseOf(0), TouchPhase::Ended);
    EXPECT_TRUE(input.GetMouse().Released());
    EXPECT_EQ(Kinds(), std::vector{Kind::Up});
  }
}

TEST_F(InputTest, TheFirstFingerIsThePointer) {
  for (int finger = 0; finger < 10; ++finger) input.TouchDown(finger, {finger, 0});
  input.BeginFrame();
  ASSERT_EQ(input.Touches().size(), 10u);
  EXPECT_EQ(input.Touches()[9].finger, 9);
  // Ten fingers, but only the first one makes pointer events.
  EXPECT_EQ(Kinds(), std::vector{Kind::Down});
  EXPECT_FALSE(input.GetMouse().present);

  // Lifting another finger says nothing to the pointer. The cancelled first one gives Lost instead
  // of Up, so that it can't press anything.
  input.TouchUp(5);
  input.TouchCancel(0);
  input.BeginFrame();
  EXPECT_EQ(PhaseOf(0), TouchPhase::Cancelled);
  EXPECT_EQ(Kinds(), std::vector{Kind::Lost});
  EXPECT_FALSE(input.GetMouse().Held());
}

TEST_F(InputTest, AFingerWhoseEndWasNeverToldIsCancelled) {
  input.TouchDown(0, {1, 1});
  input.BeginFrame();
  input.BeginFrame();
  // The same finger goes down again without having gone up. The old touch is ended first, and the
  // new one waits a frame.
  input.TouchDown(0, {5, 5});
  input.BeginFrame();
  EXPECT_EQ(PhaseOf(0), TouchPhase::Cancelled);
  input.BeginFrame();
  EXPECT_EQ(PhaseOf(0), TouchPhase::Began);
  EXPECT_EQ(input.FindTouch(0)->position, Vec2(5, 5));
}

TEST_F(InputTest, TheMouseMovesPressesAndScrolls) {
  input.MouseMove({100, 100});
  input.BeginFrame();
  EXPECT_EQ(input.GetMouse().motion, Vec2(0, 0));  // it wasn't known before

  input.MouseMove({120, 90});
  input.MouseMove({140, 90});
  input.MouseDown(MouseButton::Right);
  input.MouseWheel({0, -2});
  input.BeginFrame();
  const Mouse& mouse = input.GetMouse();
  // It moved by (40, -10) in all, and motion counts a twentieth of that.
  EXPECT_EQ(mouse.motion, Vec2(2, -0.5f));
  EXPECT_EQ(mouse.wheel, -2);
  EXPECT_TRUE(mouse.Held(MouseButton::Right) && mouse.Pressed(MouseButton::Right) && !mouse.Held());
  // The two moves are one event, ahead of the press.
  EXPECT_EQ(Kinds(), (std::vector{Kind::Move, Kind::Down, Kind::Wheel}));

  input.ReleaseAll();
  input.BeginFrame();
  // The mouse is held by reference, so it shows the new frame.
  EXPECT_FALSE(mouse.Held(MouseButton::Right));
  EXPECT_EQ(Kinds(), std::vector{Kind::Lost});
}

TEST_F(InputTest, KeysArePressedOnceAndHeld) {
  input.KeyDown(Key::W);
  input.KeyDown(Key::Left);
  input.KeyDown(Key::Space);
  input.KeyUp(Key::Space);
  input.BeginFrame();
  EXPECT_TRUE(input.Held(Key::Space));  // however short
  EXPECT_EQ(input.Vertical(), 1);
  EXPECT_EQ(input.Horizontal(), -1);

  // A repeat is an event again, for text fields, but no new press.
  input.KeyDown(Key::W);  // repeats
  input.KeyDown(Key::D);
  input.BeginFrame();
  EXPECT_FALSE(input.Held(Key::Space));
  EXPECT_TRUE(input.Held(Key::W));
  EXPECT_FALSE(input.Pressed(Key::W));
  // Left is still held and D pulls the other way, so they cancel out.
  EXPECT_EQ(input.Horizontal(), 0);
  EXPECT_EQ(input.Events().size(), 2u);
}

TEST_F(InputTest, TheOnScreenKeyboardTakesWhatIsTyped) {
  auto keyboard = input.OpenKeyboard("Ő", {.limit = 5});
  input.SetKeyboardHeight(300);
  // The limit counts the smile as two: 1 + 2 + 2 = 5, just full.
  input.Type("rű😀");
  input.KeyDown(Key::I);
  input.BeginFrame();
  EXPECT_EQ(keyboard->Text(), "Őrű😀");
  EXPECT_FALSE(input.Pressed(Key::I));  // a letter, not a shortcut
  EXPECT_TRUE(input.Events().empty());
  EXPECT_EQ(input.KeyboardHeight(), 300);

  input.KeyDown(Key::Backspace);
  // Backspace took the smile as a whole and left three. The a makes four, and another smile would
  // make six.
  input.Type("a😀");  // the second one doesn't fit whole
  input.KeyDown(Key::Return);
  input.BeginFrame();
  EXPECT_EQ(keyboard->Text(), "Őrűa");
  EXPECT_EQ(keyboard->GetStatus(), ScreenKeyboard::Status::Done);
  EXPECT_FALSE(input.VisibleKeyboard());
  // The height told before no longer counts once the keyboard is closed.
  EXPECT_EQ(input.KeyboardHeight(), 0);
}

TEST_F(InputTest, OneOnScreenKeyboardAtATime) {
  auto first = input.OpenKeyboard("first", {.multiline = true});
  // With several lines Return is a letter and doesn't end the input.
  input.KeyDown(Key::Return);
  input.BeginFrame();
  EXPECT_EQ(first->Text(), "first\n");

  auto second = input.OpenKeyboard("");
  EXPECT_EQ(first->GetStatus(), ScreenKeyboard::Status::LostFocus);

  input.KeyDown(Key::Escape);
  input.BeginFrame();
  EXPECT_EQ(second->GetStatus(), ScreenKeyboard::Status::Cancelled);
  EXPECT_TRUE(input.Pressed(Key::Escape));  // the phone's back button

  auto third = input.OpenKeyboard("");
  EXPECT_TRUE(input.VisibleKeyboard());
  // The input doesn't keep a keyboard alive; when its owner lets go, it closes.
  third.reset();
  EXPECT_FALSE(input.VisibleKeyboard());
}

TEST_F(InputTest, WhoeverLostAllPicturesEnds) {
  // SDL's driver without a screen, so that the test runs on a machine that has none.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
  // SDL reports with this that the textures are lost and would have to be made again; the engine
  // stops instead.
  SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
  SDL_PushEvent(&event);
  input.BeginFrame();
  EXPECT_FALSE(engine.Running());
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(InputTest, TheWindowsEventsArrive) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
  // Clears the whole event first, then lets the caller fill in what its type needs.
  auto push = [](Uint32 type, auto change) {
    SDL_Event event{};
    event.type = type;
    change(event);
    SDL_PushEvent(&event);
  };
  auto finger = [](SDL_Event& event) {
    event.tfinger.fingerId = 77;
    event.tfinger.x = 0.5f;
    event.tfinger.y = 0.25f;
  };
  push(SDL_FINGERDOWN, finger);
  push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_AC_BACK; });
  push(SDL_TEXTINPUT, [](SDL_Event& event) { SDL_strlcpy(event.text.text, "ő", sizeof event.text.text); });
  input.BeginFrame();
  ASSERT_EQ(input.Touches().size(), 1u);
  // SDL's finger numbers can be anything; the first finger is 0 here.
  EXPECT_EQ(input.Touches()[0].finger, 0);
  // SDL gives parts of the window from the top: 0.5 * 1280 = 640 and (1 - 0.25) * 720 = 540.
  EXPECT_EQ(input.Touches()[0].position, Vec2(640, 540));
  EXPECT_TRUE(input.Pressed(Key::Escape));
  EXPECT_EQ(input.Events().back().text, "ő");

  push(SDL_FINGERUP, finger);
  push(SDL_MOUSEMOTION, [](SDL_Event& event) { event.motion.x = 10, event.motion.y = 20; });
  push(SDL_QUIT, [](SDL_Event&) {});
  input.BeginFrame();
  EXPECT_EQ(PhaseOf(0), TouchPhase::Ended);
  // The mouse comes in pixels from the top, so 20 becomes 720 - 20.
  EXPECT_EQ(input.GetMouse().position, Vec2(10, 700));
  EXPECT_FALSE(engine.Running());
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

}  // namespace
