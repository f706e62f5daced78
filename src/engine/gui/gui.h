#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/gui/style.h"
#include "engine/input/keys.h"

class Engine;
class Material;
struct GuiContext;
struct GuiRecord;

// The immediate-mode interface. Each input event is a pass of all OnGui hooks, after a layout pass;
// so is the repaint, which makes the picture, where there is automatic layout.
//
// Rectangles have their origin top left, in units that the matrix turns into pixels. A control is
// known by its kind, rectangle and caption, or by its name, so others may come and go between the events.
class Gui {
 public:
  explicit Gui(Engine& engine);
  ~Gui();

  void RunFrame();  // all passes of this frame; the picture goes to the graphics

  // For tests: keeps what each repaint draws (see gui_probe.h). Off until it is asked for.
  const GuiRecord& Record();

 private:
  std::unique_ptr<GuiContext> context;
};

// What OnGui hooks call. Outside a pass nothing is drawn or pressed; measuring works everywhere.
namespace gui {

enum class Event { None, Layout, MouseDown, MouseUp, MouseDrag, MouseMove, Scroll, Key, Repaint, Used };

Event CurrentEvent();  // None outside a pass
inline bool Repainting() { return CurrentEvent() == Event::Repaint; }
unsigned Pictures();          // that are finished, so it is another number in each
Vec2 Pointer();               // far outside while no finger is down and there is no mouse
Vec2 CanvasPointer();         // the same in the canvas's units (see SetCanvas), wherever it is asked
Vec2 FromScreen(Vec2 point);  // a touch's place, in the units of where it is asked
Vec2 PointerMotion();         // since the event before; of Scroll: the wheel's notches, down positive
Key PressedKey();             // of Event::Key; Key::Count when it only brings text
std::string_view Typed();     // its text
void Use();                   // dealt with: nothing after this sees the event

// Each hook begins with these as they stand here.
inline bool enabled = true;            // false: controls are pale and can't be pressed
inline bool deliberate = false;        // true: who taps on presses nothing that came meanwhile
inline LinearColor color{};            // times everything that is drawn
inline LinearColor contentColor{};     // times texts and images in controls
inline LinearColor backgroundColor{};  // times the backgrounds of styles
inline int depth = 0;                  // what has more is drawn behind
const Mat4& Matrix();                  // units to pixels
void SetMatrix(const Mat4& matrix);
void SetCanvas(const Mat4& matrix);  // the same, for the units that the whole interface is laid out in

void BeginHook();  // for the scene

// Puts all of that back at the end of its block, however the block ends.
class Keep {
 public:
  [[nodiscard]] Keep();
  ~Keep();
  Keep(const Keep&) = delete;
  Keep& operator=(const Keep&) = delete;

 private:
  bool enabled, deliberate;
  LinearColor color, contentColor, backgroundColor;
  int depth;
  Mat4 matrix;
};

GuiSkin& Skin();

// Pictures.

enum class Fit { Stretch, Inside };  // Inside keeps the picture's shape, centred

void Fill(const Rect& rect, const LinearColor& color);                 // of gui::color only the alpha counts
void Disc(const Rect& rect, const LinearColor& color);                 // the same, round
void Border(const Rect& rect, float width, const LinearColor& color);  // the same, along its edges
void Picture(const Rect& rect, Texture* texture, Fit fit = Fit::Stretch);
void PicturePart(const Rect& rect, Texture* texture, const Rect& part);  // 0..1 from the lower left
void OpaquePicture(const Rect& rect, Texture* texture);                  // its alpha doesn't count
void ShadedPicture(const Rect& rect, Texture* texture, Material& material, int pass);

// Controls. A text may have several lines.

struct Content {
  std::string text;
  Handle<Texture> image;  // left of the text
  std::string tooltip;    // isn't shown; tests find a control without a text by it
};

void Label(const Rect& rect, std::string_view text, const Style& style = Skin().label);
void Label(const Rect& rect, const Content& content, const Style& style = Skin().label);
void Box(const Rect& rect, std::string_view text = {}, const Style& style = Skin().box);

// True in the event in which it is released over the control that it went down on.
bool Button(const Rect& rect, std::string_view text, const Style& style = Skin().button);
bool Button(const Rect& rect, const Content& content, const Style& style = Skin().button);
bool HitArea(const Rect& rect, std::string_view caption = {});  // a button that can't be seen

bool Toggle(const Rect& rect, bool on, std::string_view text, const Style& style = Skin().toggle);

// The middle of the thumb runs between the track's left and right padding.
float Slider(const Rect& rect, float value, float low, float high, const Style& track = Skin().slider,
             const Style& thumb = Skin().sliderThumb);

// Gives the text as it is after the event. Lengths count UTF-16 units. To refuse a change, pass the
// old text again.
std::string TextField(const Rect& rect, std::string_view text, int longest,
                      const Style& style = Skin().textField);

// A finger that goes down on a button which has just appeared, or says something else than before, means what
// was there. So it presses nothing.
struct Glance {
  double usual = 0;      // s that a button has to be seen for
  double doubleTap = 0;  // s after a press, where that ended
};
void SetGlance(const Glance& glance);  // none until this is called

int HotControl();                      // has the pointer since it went down; 0: none does
bool PointerPulls();                   // it moves a slider, a bar or a view, or selects text
void ReleaseHotControl();              // it presses and moves nothing until it goes down again
void NameNext(std::string_view name);  // the next text field
std::string FocusedName();             // of the text field that has the keyboard; it may have no name
bool HasKeyboard();                    // a text field has it
float TypedTo();                       // its lower edge, once the picture has it; 0: none
void Focus(std::string_view name);
void ClearFocus();

// Regions of the screen. They last as long as the object; rectangles inside begin at its corner.

class Region {
 public:
  ~Region();
  Region(const Region&) = delete;
  Region& operator=(const Region&) = delete;

 protected:
  Region();

 private:
  size_t level = 0;
  unsigned hook = 0;  // in which it was opened; after that it is closed anyway
};

struct Group : Region {  // nothing shows outside the rectangle
  [[nodiscard]] explicit Group(const Rect& rect);
};

// `position` follows a finger, the bars, the wheel and the keys; it must outlive the view. A finger that
// scrolls presses nothing of what it went down on.
struct ScrollView : Region {
  [[nodiscard]] ScrollView(const Rect& viewport, Vec2& position, Vec2 contentSize);
};

// One of many things that change places, such as rows of a list. Its controls are known by `id`, so a press
// stays with the thing on which it began.
struct Item : Region {
  [[nodiscard]] Item(const Rect& rect, int64_t id);
};

// Automatic layout: controls without a rectangle stand below each other in an area, or side by side
// in a row. What has no width of its own there gets an equal share of what is left.

struct Size {
  float width = 0, height = 0;  // 0: what the content needs, or what is left
};

struct Area : Region {
  [[nodiscard]] explicit Area(const Rect& rect);
};
struct Row : Region {
  [[nodiscard]] Row();
};
struct Column : Region {  // in a row
  [[nodiscard]] explicit Column(float width = 0);
};
struct ScrollColumn : Region {  // as high as the area has room for, if nothing is said
  [[nodiscard]] explicit ScrollColumn(Vec2& position, float height = 0);
};

void Label(std::string_view text, const Style& style = Skin().label, Size size = {});
void Label(const Content& content, const Style& style = Skin().label, Size size = {});
bool Button(std::string_view text, const Style& style = Skin().button, Size size = {});
bool Button(const Content& content, const Style& style = Skin().button, Size size = {});
std::string TextField(std::string_view text, int longest, const Style& style = Skin().textField,
                      Size size = {});
void Picture(Texture* texture, Size size);
void Space(float length);
Rect Place(Size size);  // for anything else
Rect LastPlaced();

// Measuring. Lengths don't depend on the matrix.

Vec2 SizeOf(std::string_view text, const Style& style);  // with padding
float HeightOf(std::string_view text, const Style& style, float width);
float LineHeight(const Style& style);
std::string Shorten(std::string_view text, const Style& style, float width);  // ends in "…" if it must
void PrepareGlyphs(std::string_view text, float size, bool bold = false);  // so that showing them won't wait

}  // namespace gui
