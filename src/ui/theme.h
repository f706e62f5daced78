#pragma once
#include <array>
#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/gui/style.h"

// The styles that all panels share, made from the engine's skin in the first interface pass.
struct MobileTheme {
  Style label, small, title, center;
  Style button, box, input;
  Style noticeText, noticeTitle;  // of the notice toast
  Style worldNotice;              // what the server tells everybody
  Style frameTitle;               // captions of windows
  bool styles = false;            // they are made

  void SetupStyles();  // in each pass

  std::unordered_map<int, Style> captionStyles, type238;
  std::unordered_map<uint64_t, Style> mallStylesV155;
  std::unique_ptr<std::array<Style, 2>>
      pcSystemTabStyles;  // normal and selected; none: made from `button` when needed
  std::unique_ptr<Style> pcCloseStyle;

 private:
  void CreateMobileTheme();
  Style::State Face(const Color& text, const Color& top, const Color& bottom, const Color& edge);
  std::vector<std::unique_ptr<Texture>> surfaces;
};

const MobileTheme& Theme();
constexpr Color hintColor{0.60f, 0.64f, 0.65f};  // of what an empty field asks for

// Styles for a size and a place, each made once.
const Style& Caption(int size, Anchor anchor);  // in the colour of the theme's labels
const Style& MallTextV155(int size, const Color& color, Anchor anchor);  // alpha counts only the first time

// A background that is lighter at the top, with an edge of one pixel.
std::unique_ptr<Texture> ThemeSurface(const Color& top, const Color& bottom, const Color& edge);
std::unique_ptr<Texture> UIColor(const Color& color);
