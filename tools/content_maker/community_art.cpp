/*
 * Draws the community window's icons and the gestures' icons from shapes, functions that give a
 * point's distance to an outline, negative inside. Shapes are joined with min and cut with
 * Without, then coloured by Brass or, on the page sheet, by their distance in pixels.
 * MakeCommunityArt and MakeEmotionIcons write separate folders and don't depend on each other.
 */
#include "community_art.h"

#include <array>
#include <vector>

#include "content_folder.h"
#include "emblems.h"
#include "icons.h"

namespace {

const std::string communityFolder = "ui/social238/", emotionFolder = "ui/emotions-v052/";

// ---- The community

float TwoPersons(Vec2 p) {
  // Scaling the point by 1.2 makes the figure smaller; dividing the result by 1.2 turns it back
  // into a true distance. The other shapes here do the same.
  const float front = Person(p * 1.2f + Vec2(0.36f, -0.1f)) / 1.2f;
  const float back = Person(p * 1.35f - Vec2(0.55f, 0)) / 1.35f;
  // Cuts the front person, widened by 0.08, out of the back one, which leaves a gap between them.
  return std::min(front, Without(back, front - 0.08f));
}
float NewPerson(Vec2 p) {
  const float plus = Plus((p - Vec2(0.56f, 0.42f)) * 2.4f) / 2.4f;
  return std::min(plus, Without(Person(p * 1.15f + Vec2(0.28f, 0)) / 1.15f, plus - 0.1f));
}
float Barred(Vec2 p) {
  return std::min(Ring(p, 0.66f, 0.11f), Line(p, {-0.44f, -0.44f}, {0.44f, 0.44f}, 0.11f));
}
float Minus(Vec2 p) { return Line(p, {-0.5f, 0}, {0.5f, 0}, 0.14f); }

// Four icons in a row; each page of the window uses its own copy.
Image PageSheet() {
  constexpr float step = 34;
  constexpr Rect first{4, 2, 29, 23};
  const Shape shapes[] = {TwoPersons, Shield, Barred, Star(5, 0.45f)};
  return Draw(149, 211, [&](Vec2 pixel) {
    // The sheet is wider than four steps, so pixels from 136 on would give icon 4; they are held
    // at 3 and then fall outside its place, which ends at 135.
    const int icon = std::min(3, static_cast<int>(pixel.x / step));
    const Rect place{first.x + step * static_cast<float>(icon), first.y, first.width, first.height};
    if (!place.Contains(pixel)) return Color{0, 0, 0, 0};
    // Half the height, 11.5 pixels, is one unit of the shape; multiplying by it again gives
    // pixels, so the dark outline below is one pixel wide.
    const float size = first.height / 2, distance = shapes[icon]((pixel - place.Center()) / size) * size;
    Color color = Lerp(dark, light, Inside(distance));
    color.a = Inside(distance - 1);
    return color;
  });
}

// ---- Gestures: small figures that show them

struct Posed {
  // Upright, arms hanging; y grows downwards. A gesture names just what differs from this.
  Vec2 head{0, -0.6f}, neck{0, -0.36f}, hips{0, 0.16f};
  std::array<Vec2, 2> hands{{{-0.34f, 0.06f}, {0.34f, 0.06f}}}, feet{{{-0.2f, 0.78f}, {0.2f, 0.78f}}};
};

float Shown(Vec2 p, const Posed& posed) {
  float shape = std::min(Disc(p, posed.head, 0.17f), Line(p, posed.neck, posed.hips, 0.1f));
  for (const Vec2& hand : posed.hands) shape = std::min(shape, Line(p, posed.neck, hand, 0.065f));
  for (const Vec2& foot : posed.feet) shape = std::min(shape, Line(p, posed.hips, foot, 0.075f));
  return shape;
}

Shape One(const Posed& posed) {
  // Holds its own copy of the pose, because the returned shape outlives the argument.
  return [posed](Vec2 p) { return Shown(p, posed); };
}
Shape Two(const Posed& left) {  // who face each other
  // Mirrors one figure at the middle. Its own x grows towards the partner and is 0.462 at the
  // mirror line, so a hand at 0.46 touches the other's hand.
  return [left](Vec2 p) { return Shown(Vec2(0.44f - std::abs(p.x), p.y) * 1.05f, left) / 1.05f; };
}

std::vector<Shape> Gestures() {
  // The order matters: the first entry becomes number 1 in the catalogue, and the last number 9.
  // The first five show one figure, the rest a pair.
  return {One({.hands = {{{-0.34f, 0.06f}, {0.42f, -0.78f}}}}),
          One({.head = {0.44f, -0.3f}, .neck = {0.24f, -0.2f}, .hands = {{{0.1f, 0.1f}, {0.2f, 0.2f}}}}),
          One({.hands = {{{0.4f, -0.3f}, {0.4f, -0.12f}}}}),
          One({.hands = {{{-0.44f, -0.8f}, {0.44f, -0.8f}}}, .feet = {{{-0.3f, 0.7f}, {0.3f, 0.7f}}}}),
          One({.hands = {{{-0.46f, -0.2f}, {0.46f, -0.52f}}}, .feet = {{{-0.12f, 0.78f}, {0.5f, 0.5f}}}}),
          Two({.hands = {{{-0.2f, 0.08f}, {0.46f, -0.08f}}}}),
          Two({.hands = {{{-0.2f, 0.08f}, {0.46f, -0.72f}}}}),
          Two({.head = {0.2f, -0.6f}, .neck = {0.16f, -0.36f}, .hands = {{{0.5f, -0.3f}, {0.5f, -0.1f}}}}),
          Two({.hands = {{{0.46f, -0.3f}, {-0.3f, -0.5f}}}, .feet = {{{-0.3f, 0.56f}, {0.14f, 0.78f}}}})};
}

}  // namespace

void MakeCommunityArt(const ContentFolder& assets) {
  const std::pair<const char*, Shape> icons[] = {{"add_friend_0", NewPerson},
                                                 {"whisper_0", Speech},
                                                 {"search_btn_0", Lens},
                                                 {"remove_0", Minus},
                                                 {"block_0", Barred}};
  for (const auto& [name, shape] : icons) {
    Image icon = IconSheet(1);
    Put(icon, 0, [&](Vec2 p) { return Brass(shape, p); });
    assets.Write(communityFolder + name + ".png", WritePng(icon));
  }
  // Encoded once, as all four files have the same content.
  const std::string pages = WritePng(PageSheet());
  for (int page = 0; page < 4; ++page)
    assets.Write(communityFolder + "page_" + std::to_string(page) + ".png", pages);
}

void MakeEmotionIcons(const ContentFolder& assets) {
  const std::vector<Shape> gestures = Gestures();
  const std::string file = emotionFolder + "icons.png";
  Image sheet = IconSheet(int(gestures.size()));
  std::string catalogue;
  for (int i = 0; i < int(gestures.size()); ++i) {
    Put(sheet, i, [&](Vec2 p) { return Brass(gestures[size_t(i)], p); });
    // Keys count from 1 but places from 0: gesture 3 lies at twice `iconSide`. The place has to
    // agree with the index given to Put.
    catalogue += SpriteRow(std::to_string(i + 1), file, {iconSide * i, 0}, IVec2(iconSide));
  }
  assets.Write(file, WritePng(sheet));
  assets.Write(emotionFolder + "catalog.tsv", catalogue);
}
