#pragma once
#include <functional>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/gui/gui.h"

// Places for controls that bring no rectangle: columns and rows, one inside the other. How much there
// is to share in one is only known at its end; the layout pass finds it out for the event that follows.
class Layout {
 public:
  void BeginPass(bool learns);
  bool Used() const { return used; }  // in this pass, or the last one
  // Something was new in it, so its places were guesses.
  bool Guessed() const { return guessed; }
  void BeginHook() { stacks.clear(); }

  size_t Open() const { return stacks.size(); }
  void CloseTo(size_t count);

  void OpenArea(int id, float width, float height);
  void OpenRow() { OpenInside(0, true); }
  void OpenColumn(float width) { OpenInside(width, false); }

  struct Scrolled {
    int id;
    Rect viewport;
    std::optional<float> length;  // of what is in it; none: not known yet
  };
  Scrolled PlaceScrolled(float height);
  void OpenScrolled(const Scrolled& scrolled, float width);

  // `needed` gives the height for a width; none: a share of what the column has left.
  using Needed = std::function<float(float width)>;
  Rect Place(gui::Size size, const Edges& margin, const Needed& needed = nullptr);
  void Space(float length);
  const Rect& LastPlaced() const { return lastPlaced; }

  static constexpr Edges usualMargin = Edges::All(4);

 private:
  struct Stack {
    int id;
    Rect rect;  // no height: as high as what is in it
    bool across;
    bool inFlow = false;  // it takes room in the stack around it
    bool shares = false;  // as much as that one has left for it
    float length = 0;     // up to the end of the last thing
    float thickness = 0;  // of the thickest one
    float margin = 0;     // that the last one wants behind it
    float fixed = 0;      // length that isn't shared
    int sharing = 0;      // how many take a share of the rest
    int inside = 0;       // stacks that were opened in it

    float GapBefore(float wanted) const { return length > 0 ? std::max(margin, wanted) : 0; }
    void Add(float gap, float itsLength, float itsThickness, float marginBehind, bool isShare);
  };

  void OpenInside(float width, bool across);
  void Close();
  int NextId();
  const Stack* Known(int id);
  float ShareOf(const Stack& stack);
  float TopIn(const Stack& row, float height);

  std::vector<Stack> stacks;
  std::unordered_map<int, Stack> learned, learnedBefore;  // stacks at the ends of the last two layout passes
  bool learns = false, used = false, guessed = false;
  Rect lastPlaced;
};
