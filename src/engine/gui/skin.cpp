/*
 * Paints small box pictures pixel by pixel and builds the default styles around them. Each call of
 * Draw adds one texture to the caller's vector, which owns it, and returns a state that refers to
 * it. Most styles start as a copy of an earlier one, so the order of the assignments matters: a
 * copy takes over just what was set before it.
 */
#include "engine/gui/skin.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int side = 16;  // pixels of a picture
constexpr float radius = 4;
// Wider than the radius, so the round corners lie wholly in the part that isn't stretched.
constexpr Edges corners = Edges::All(5);

constexpr Color text{0.94f, 0.92f, 0.88f};

// A rounded box with an edge, lighter at the top.
class BoxPictures {
 public:
  explicit BoxPictures(std::vector<std::unique_ptr<Texture>>& textures) : textures(textures) {}

  Style::State Draw(const Color& fill, const Color& edge, const Color& textColor = text) {
    textures.push_back(std::make_unique<Texture>(side, side, TextureOptions{.wrap = Wrap::Clamp}, "Skin"));
    std::span<Color32> pixels = textures.back()->Write();
    for (int y = 0; y < side; ++y)
      for (int x = 0; x < side; ++x) {
        // Taken at the pixel's centre: 0.5 in the outermost row of a straight side, 1.5 in the
        // next.
        const float inside = Depth({x + 0.5f, y + 0.5f});
        const float light = 0.9f + 0.18f * static_cast<float>(y) / (side - 1);
        // At a depth of 0.5 this is all edge and from 1.5 on all fill, which makes the edge one
        // pixel wide.
        Color color = Lerp(edge, fill * Color{light, light, light}, std::clamp(inside - 0.5f, 0.0f, 1.0f));
        // Fades over the pixel that the rim passes through, which smooths the corners.
        color.a *= std::clamp(inside + 0.5f, 0.0f, 1.0f);
        pixels[size_t(y * side + x)] = ToColor32(color);
      }
    return {textures.back().get(), textColor};
  }

 private:
  // Pixels from the box's rim; negative outside.
  static float Depth(Vec2 point) {
    // A distance to a smaller box, widened by the radius. The last term counts only inside that
    // smaller box, where the depth goes on growing, up to 8 in the middle.
    const Vec2 middle(side / 2.0f);
    const Vec2 beyond = glm::abs(point - middle) - (middle - radius);
    return radius - glm::length(glm::max(beyond, Vec2(0))) - std::min(std::max(beyond.x, beyond.y), 0.0f);
  }

  std::vector<std::unique_ptr<Texture>>& textures;
};

}  // namespace

GuiSkin MakeSkin(std::vector<std::unique_ptr<Texture>>& textures) {
  BoxPictures boxes(textures);
  constexpr Color dark{0.11f, 0.13f, 0.15f}, slate{0.19f, 0.21f, 0.235f}, lit{0.29f, 0.31f, 0.33f};
  constexpr Color bronze{0.44f, 0.37f, 0.25f}, gold{0.77f, 0.63f, 0.38f}, none{0, 0, 0, 0}, white{};

  GuiSkin skin;
  skin.label.margin = Edges::All(4);
  skin.label.SetText(text);

  skin.box = skin.label;
  skin.box.border = corners;
  skin.box.padding = Edges::All(8);
  skin.box.anchor = Anchor::UpperCenter;
  skin.box.normal = boxes.Draw(dark, bronze);

  skin.button = skin.label;
  skin.button.border = corners;
  skin.button.padding = {8, 8, 5, 5};
  skin.button.anchor = Anchor::MiddleCenter;
  skin.button.clip = true;
  skin.button.normal = boxes.Draw(slate, bronze);
  skin.button.hover = boxes.Draw(lit, gold, white);
  skin.button.active = boxes.Draw(bronze, gold, white);
  skin.button.onNormal = boxes.Draw(bronze, gold);

  skin.textField = skin.label;
  skin.textField.border = corners;
  skin.textField.padding = {8, 8, 5, 5};
  skin.textField.anchor = Anchor::MiddleLeft;
  skin.textField.normal = boxes.Draw(dark, bronze);
  skin.textField.focused = boxes.Draw(dark, gold, white);

  skin.toggle = skin.label;
  skin.toggle.border = corners;
  skin.toggle.padding = {30, 0, 0, 0};
  skin.toggle.anchor = Anchor::MiddleLeft;
  skin.toggle.normal = boxes.Draw(dark, bronze);
  skin.toggle.hover = boxes.Draw(slate, gold, white);
  skin.toggle.onNormal = boxes.Draw(gold, gold);

  skin.slider = skin.textField;
  skin.slider.fixedHeight = 10;
  skin.slider.padding = {10, 10, 0, 0};
  // Clears what was copied from the text field, so that a focused slider looks as a normal one.
  skin.slider.focused = {};
  skin.sliderThumb = skin.button;
  skin.sliderThumb.fixedWidth = 20;
  skin.sliderThumb.fixedHeight = 24;

  // These two don't start from the label, so they have no margin or padding.
  skin.scrollBar.border = skin.scrollThumb.border = corners;
  // With a clear edge the outermost ring of pixels is invisible, and the bar looks a little
  // slimmer than its rectangle.
  skin.scrollBar.normal = boxes.Draw(dark, none);
  skin.scrollThumb.normal = boxes.Draw(bronze, none);
  skin.scrollThumb.hover = skin.scrollThumb.active = boxes.Draw(gold, none);
  return skin;
}
