#pragma once
#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/gui/buttons_shown.h"
#include "engine/gui/control_numbers.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_record.h"
#include "engine/gui/layout.h"
#include "engine/gui/painter.h"
#include "engine/input/input.h"

constexpr float paleStrength = 0.5f;  // of controls that can't be pressed

inline Rect Inside(const Rect& rect, const Edges& padding) {
  return {rect.x + padding.left, rect.y + padding.top, std::max(0.0f, rect.width - padding.Across()),
          std::max(0.0f, rect.height - padding.Down())};
}

// A scroll view's content is larger than what shows of it.
struct Scrolling {
  Vec2& position;
  Rect viewport;
  Vec2 content;
  int bars[2] = {0, 0};  // down and across; 0: not needed
};

// The view that a finger scrolls.
struct FingerScroll {
  enum class Phase {
    None,
    Waits,    // the finger hasn't gone up or down yet, and may still press something
    Follows,  // the view keeps to the finger, which presses nothing any more
    Glides    // on after the finger
  };
  Phase phase = Phase::None;
  uint32_t view = 0;
  Vec2 start{0};     // where the finger went down
  float origin = 0;  // where the view stood then
  float left = 0;    // where the last pass left it; when it is elsewhere, others have moved it
  float speed = 0;   // units a second

  void Lift();  // the finger
};

// The text field that has the keyboard.
struct TextEditing {
  int id = 0;  // 0: none has it
  std::string name;
  size_t caret = 0, anchor = 0;  // bytes; what lies between them is selected
  float scrolled = 0;            // units that the text is moved to the left
  double since = 0;              // s; the caret blinks from then on
  bool seen = false;             // in this repaint
  float bottom = 0;              // its lower edge there, in pixels
  std::unique_ptr<ScreenKeyboard> keyboard;
};

// What the interface's own files share.
struct GuiContext {
  explicit GuiContext(Engine& engine);
  ~GuiContext();

  Engine& engine;
  Painter painter;
  std::vector<std::unique_ptr<Texture>> skinTextures;
  GuiSkin skin;
  std::unique_ptr<GuiRecord> record;  // none: nobody asks for it

  // The pass in progress
  gui::Event event = gui::Event::None;
  const InputEvent* input = nullptr;  // of the events that have one
  Vec2 pointer, motion{0};            // pixels from the top left
  Mat4 matrix{1};
  Layout layout;
  unsigned hook = 1;  // counts the hooks that were called
  std::string nextName;
  struct Surroundings {  // what a region changes, and finds again at its end
    Mat4 matrix;
    Rect clip;
    uint32_t path;
    size_t stacks;
    std::optional<Scrolling> scrolling{};
  };
  std::vector<Surroundings> regions;

  // What lasts from pass to pass
  bool held = false;                 // the left button, or a finger
  int hot = 0;                       // the control that has the pointer, or `nobody`
  static constexpr int nobody = -1;  // so that it presses nothing until it goes down again
  bool pulls = false;                // the control moves with the pointer
  FingerScroll fingerScroll;
  gui::Glance glance;
  ButtonsShown buttons;
  Vec2 lifted{0};           // pixels; where the last press ended
  double liftedAt = -1;     // s
  double meantAt = -1;      // s; when the last button was pressed that had been seen
  double tapsSince = -1;    // s; when the player began to tap on one button, without a rest since
  int keyBar = 0;           // of the view that keys scroll
  float grabbedAt = 0;      // where on its thumb a slider or bar is held, from the middle
  Mat4 canvas{1};           // of the last pass that set one
  std::string wantedFocus;  // a field of that name gets the keyboard once it is drawn
  TextEditing editing;

  void RunFrame();
  void BeginHook();

  void SetMatrix(const Mat4& next);
  Vec2 Pixel(Vec2 screenPoint) const;  // from the top left
  Vec2 PointerHere() const { return painter.place.ToUnits(pointer); }
  bool PointerIn(const Rect& rect) const {
    return painter.clip.Contains(pointer) && rect.Contains(PointerHere());
  }
  void OpenRegion();
  void Enter(const Rect& rect, Vec2 scrolled = {0, 0});  // the inside of the last region
  void EnterItem(const Rect& rect, int64_t id);
  void CloseRegion();
  void ScrollByFinger(const Rect& viewport, float& position, float hidden);

  enum class Kind : uint32_t { Button, Slider, TextField, ScrollBar, Area, Region };
  int IdOf(Kind kind, const Rect& rect) { return numbers.Next(PathTo(kind, rect)); }
  int IdOf(const Rect& rect, std::string_view caption);  // a button's
  int IdOf(std::string_view name);

  // The life of a press: true in the event in which it ends over the control that it began on.
  bool Press(int id, const Rect& rect);
  // The same for a button, which takes none before it was seen.
  bool PressButton(int id, const Rect& rect);
  bool Seen(int id, const Rect& rect) const;
  // The same for what is dragged: true in the events that move it. The finger scrolls nothing then.
  bool Pull(int id, const Rect& rect);
  void EndEditing() { editing = {}; }

  const Style::State& StateOf(const Style& style, int id, const Rect& rect, bool on = false) const;
  void DrawLook(const Rect& rect, std::string_view text, Texture* image, const Style& style,
                const Style::State& state, float strength = 1);
  void DrawControl(int id, const Rect& rect, std::string_view text, Texture* image, const Style& style,
                   bool on = false);

  // For tests; only called while there is a record.
  void Note(GuiItem::Kind kind, const Rect& rect, std::string_view text = {}, const LinearColor& color = {},
            const Texture* texture = nullptr);
  void NoteButton(GuiItem::Kind kind, int id, const Rect& rect, std::string_view caption);
  void NoteText(const Rect& rect, std::string_view text, const LinearColor& color, const Rect& covered,
                bool outlined = false);

 private:
  void TellEvent(const InputEvent& happened);
  void FollowPointer(const InputEvent& happened);
  void RunLayout();
  void RunPass(gui::Event passEvent);
  void Repaint();
  void DrawPicture();
  void TakeFinger(uint32_t view, float position);
  void FollowFinger(float& position);
  void Glide(float& position);
  uint32_t PathTo(Kind kind, const Rect& rect) const;

  uint32_t path = 0;  // tells apart what has the same place in different regions
  ControlNumbers numbers;
};

// The interface whose pass runs, or ran last; none before the first.
extern GuiContext* guiNow;

// Controls do nothing in the layout pass.
inline bool TakesInput() {
  const gui::Event event = gui::CurrentEvent();
  return event != gui::Event::None && event != gui::Event::Layout;
}
