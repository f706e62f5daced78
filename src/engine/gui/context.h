#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/gui/gui.h"
#include "engine/gui/gui_record.h"
#include "engine/gui/painter.h"
#include "engine/input/input.h"

constexpr float paleStrength = 0.5f;  // of controls that can't be pressed

inline Rect Inside(const Rect& rect, const Edges& padding) {
  return {rect.x + padding.left, rect.y + padding.top, std::max(0.0f, rect.width - padding.Across()),
          std::max(0.0f, rect.height - padding.Down())};
}

inline uint32_t Mix(uint32_t a, uint32_t b) {
  return static_cast<uint32_t>((a * 0x9E3779B97F4A7C15u ^ b) * 0xFF51AFD7ED558CCDu >> 32);
}

// Numbers for controls: the same in each pass, whatever comes and goes around them.
class ControlNumbers {
 public:
  void BeginPass() { ++pass, used = 0; }
  // `kindAndPlace` says what the control is; equal ones are numbered by their order.
  int Next(uint32_t kindAndPlace);

 private:
  struct Slot {
    uint32_t kindAndPlace = 0, pass = 0, count = 0;
  };
  std::vector<Slot> slots = std::vector<Slot>(1024);
  uint32_t pass = 0, used = 0;
};

// A column or row that controls without a rectangle are placed in.
struct Stack {
  int id;
  Rect rect;  // no height: as high as what is in it
  bool across;
  bool inFlow = false;  // it takes room in the stack around it
  bool shares = false;  // as much as that one has left for it
  float length = 0;     // up to the end of the last control
  float thickness = 0;  // of the thickest one
  float margin = 0;     // that the last one wants behind it
  float fixed = 0;      // length that isn't shared
  int sharing = 0;      // how many take a share of the rest
  int inside = 0;       // stacks that were opened in it

  // The distance to the last control, when the next one wants that much.
  float Gap(float wanted) const { return length > 0 ? std::max(margin, wanted) : 0; }
  void Add(float gap, float itsLength, float itsThickness, float marginBehind, bool isShare);
};

// The text field that has the keyboard.
struct TextEditing {
  int id = 0;  // 0: none has it
  std::string name;
  size_t caret = 0, anchor = 0;  // bytes; what lies between them is selected
  float scrolled = 0;            // units that the text is moved to the left
  double since = 0;              // s; the caret blinks from then on
  bool seen = false;             // in this repaint
  std::unique_ptr<ScreenKeyboard> keyboard;
};

struct ScrollBar {
  Rect rect;
  bool across;
  float position, visible, whole;  // of the content, in units

  Rect Thumb() const;
  float PositionAt(float thumbMiddle) const;
};

// What the interface's own files share: the pass in progress, and what lasts from pass to pass.
struct GuiContext {
  explicit GuiContext(Engine& engine);
  ~GuiContext();

  Engine& engine;
  Painter painter;
  std::vector<std::unique_ptr<Texture>> skinTextures;
  GuiSkin skin;

  gui::Event event = gui::Event::None;
  const InputEvent* input = nullptr;  // none: layout and repaint
  Vec2 pointer{0}, motion{0};         // pixels from the top left
  bool held = false;                  // the left button, or a finger

  Mat4 matrix{1};
  float canvasScale = 1;  // of the last matrix that a hook set
  ControlNumbers numbers;
  int hot = 0;          // the control that has the pointer
  float grabbedAt = 0;  // where on its thumb a slider or bar is held, from the middle
  std::string nextName;
  std::string wantedFocus;  // the name of a field that gets the keyboard once it is drawn
  TextEditing editing;
  std::unique_ptr<GuiRecord> record;  // none: nobody asks for it

  // What a region changes, and finds again at its end.
  struct Surroundings {
    Mat4 matrix;
    Rect clip;
    uint32_t path;
    size_t stacks;
    Vec2* scrolled = nullptr;  // the rest: of scroll views
    Rect viewport{};
    Vec2 content{0};
    int bars[2] = {0, 0};  // across and down; 0: not needed
  };
  std::vector<Surroundings> regions;
  uint32_t path = 0;  // tells apart what has the same place in different regions
  unsigned hook = 0;  // counts the hooks that were called

  std::vector<Stack> stacks;
  std::unordered_map<int, Stack> plans, plansBefore;  // stacks as the last two layout passes left them
  bool unplanned = false;                             // a stack was new to the layout pass
  Rect lastPlaced;

  void RunFrame();
  void TellEvent(const InputEvent& happened);
  void Repaint();
  void RunLayout();
  void RunPass(gui::Event passEvent);
  void BeginHook();

  void SetMatrix(const Mat4& next);
  Vec2 PointerHere() const { return painter.place.ToUnits(pointer); }
  bool PointerIn(const Rect& rect) const {
    return painter.clip.Contains(pointer) && rect.Contains(PointerHere());
  }

  void OpenRegion();
  void CloseRegion();
  void Enter(const Rect& rect, Vec2 scrolled = {0, 0});
  void OpenScroll(const Rect& viewport, Vec2& position, Vec2 content);
  void CloseScroll(const Surroundings& view);
  void MoveBar(int id, const ScrollBar& bar, float& position);

  int NextStackId();
  void OpenStackInside(float width, bool across);
  void CloseStack();
  const Stack* PlanOf(int id);
  float ShareOf(const Stack& stack);
  float TopIn(const Stack& row, float height);
  // `needed` gives the height for a width; none: a share of what the column has left.
  Rect Place(gui::Size size, const Edges& margin, const std::function<float(float)>& needed = nullptr);
  Rect PlaceText(std::string_view text, const Style& style, gui::Size size);

  enum class Kind : uint32_t { Button, Slider, TextField, ScrollBar, Stack, Region, Other };
  uint32_t PathTo(Kind kind, const Rect& rect) const;
  int IdOf(Kind kind, const Rect& rect);

  // The life of a press: true in the event in which it ends over the control that it began on.
  bool Press(int id, const Rect& rect);

  const Style::State& StateOf(const Style& style, int id, const Rect& rect, bool on = false) const;
  void DrawLook(const Rect& rect, std::string_view text, Texture* image, const Style& style,
                const Style::State& state, float strength = 1);
  void DrawControl(int id, const Rect& rect, std::string_view text, Texture* image, const Style& style,
                   bool on);
  std::string EditText(const Rect& rect, std::string_view text, int longest, const Style& style);
  void BeginEditing(int id, std::string name, std::string_view text, int longest);
  void EndEditing();
  float TextStart(int id, const Rect& content, std::string_view text, const Style& style) const;
  void DrawTextField(int id, const Rect& rect, std::string_view text, const Style& style);
  void DrawToggle(int id, const Rect& rect, bool on, std::string_view text, const Style& style);
  float SliderIn(const Rect& rect, float value, float low, float high, const Style& track,
                 const Style& thumb);
  bool ButtonIn(const Rect& rect, std::string_view text, Texture* image, const Style& style);

  // For tests; only called while there is a record.
  void Note(GuiItem::Kind kind, const Rect& rect, std::string_view text = {}, const Color& color = {},
            const Texture* texture = nullptr);
  void NoteText(const Rect& rect, std::string_view text, const Color& color, const Rect& covered);
};

// The interface whose pass runs, or ran last; none before the first.
extern GuiContext* guiNow;
