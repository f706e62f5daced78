#pragma once
#include <unordered_map>

// Since when each button has been on the screen.
class ButtonsShown {
 public:
  void Show(int id, double now) { shown.try_emplace(id, now).first->second.picture = picture; }
  // Once all are drawn: those that weren't among them are gone.
  void EndPicture() {
    std::erase_if(shown, [this](const auto& each) { return each.second.picture != picture; });
    ++picture;
  }
  unsigned Pictures() const { return picture; }  // so far
  // s; `now` for one that isn't there.
  double Since(int id, double now) const {
    const auto found = shown.find(id);
    return found == shown.end() ? now : found->second.since;
  }

 private:
  struct Shown {
    Shown(double now) : since(now) {}
    double since;
    unsigned picture = 0;
  };
  std::unordered_map<int, Shown> shown;
  unsigned picture = 0;
};
