#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "ui/list.h"

// Where a finger turns pages.
struct SwipeSurface {
  Rect rect;
  int pages = 1;
  bool underFinger = false;            // they turn while it is still down; else once it is lifted
  std::function<void(int step)> turn;  // by a page: -1 or 1
};

// A panel, as its feature describes it. What isn't said is as for any panel.
struct PanelRow {
  std::vector<std::string_view> names;     // in Hungarian
  std::function<void()> draw;              // none: the window is empty
  bool ownWindow = false;                  // else it is drawn in the standard window
  bool coversHud = true;                   // false: the HUD stays in use beside it
  bool coversScreen = false;               // it owns the pointer beside its window, too
  std::function<Rect()> bounds;            // of the window; none: the standard one
  std::function<bool(Vec2 point)> covers;  // also beside that, such as with a list that hangs out

  std::function<void(std::string_view requested)> opened;  // by that name, which may be an alias
  std::function<void()> gone;                              // closed by whomever, or replaced by another panel
  std::function<bool()> left;                              // another panel takes its place; false: it can't
  std::function<bool()> back;    // takes a step back inside the panel; false: there is none
  std::function<bool()> closed;  // by the player; false: it has to stay, and told why

  std::function<std::string()> context;  // its page or filter: a swipe from one doesn't go on in another
  std::function<std::optional<SwipeSurface>(Vec2 point)> swipe;
};

// The panel that is open, and the one table of all that there are.
struct PanelRouter {
  std::string panel;  // the open one's name; empty: none
  ScrollList list;    // its own, for a panel with only one
  Rect covered;       // by it, or by the one that was open last
  std::vector<PanelRow> rows;
  std::vector<std::function<void()>> whenClosed;  // what other features forget then

  const PanelRow* Find(std::string_view name) const;  // none: nobody draws it
  const PanelRow* Row() const;                        // of the open one
  bool Shows(std::string_view name) const;            // also by another of its names

 private:
  mutable size_t last = 0;  // place of the row that was found last: each pass asks for it many times
};

void PanelGUI();  // draws the open panel
void OpenPanel(std::string_view name);
void TogglePanel(std::string_view name);
bool TryCloseJourneyPanel();  // Back; false: the panel refused, and stays
void DropPanel();             // at once, and whatever it says
Rect PanelBounds();
bool Modal();                  // something takes the player's input from the world
bool PanelCovers(Vec2 point);  // the open one lies there
bool KeyboardOpen();           // one of the phone's, over the lower part of the screen
bool HandsFree();  // no finger was down just now, nobody types or fights. What opens by itself waits for that

std::string PanelGestureContext();  // what is on the screen, as far as touches are concerned
std::string BrowseContext245();     // the same, with the stage of the session and the world
void PanelGesturePoll();            // each frame
void SuppressGestureGUIEvent();     // in each pass, before anything is drawn
