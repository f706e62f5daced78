/*
 * Draws the emojis and lists them in a catalogue. Small makers of shapes give the eyes and mouths,
 * All combines these into faces and adds single signs, and MakeEmojis turns each list of layers
 * into a PNG and an entry. The key of a picture is its place in that order, so inserting or moving
 * one renumbers those after it. The whisper art joins the same catalogue, which is written last,
 * once all entries are known.
 */
#include "emojis.h"

#include "content_folder.h"
#include "emblems.h"
#include "engine/json/record.h"
#include "glaze.h"
#include "icons.h"
#include "ui/sprites.h"
#include "whisper_art.h"

namespace {

using Layers = std::vector<Glaze>;

struct Catalogue {
  int schema;
  std::vector<SpriteEntry> sprites;
};

constexpr int side = 48;  // pixels
constexpr Color skin{1.00f, 0.78f, 0.20f}, ink{0.20f, 0.10f, 0.06f}, white{0.97f, 0.96f, 0.94f},
    red{0.90f, 0.16f, 0.20f}, blue{0.24f, 0.52f, 0.96f}, green{0.26f, 0.74f, 0.32f},
    violet{0.66f, 0.34f, 0.90f}, gold{0.98f, 0.74f, 0.22f}, steel{0.74f, 0.80f, 0.86f};

// The makers from here on bind the numbers of a plain distance function, so that the result can
// stand in a layer as a Shape.
Shape Rod(Vec2 from, Vec2 to, float half) {
  return [=](Vec2 p) { return Line(p, from, to, half); };
}
Shape Ball(Vec2 center, float radius) {
  return [=](Vec2 p) { return Disc(p, center, radius); };
}
// Only the right half of the given shape is ever asked for, so it has to lie at x above 0;
// whatever it has on the left is lost.
Shape Pair(const Shape& right) {  // and the same at the left
  return [=](Vec2 p) { return right({std::abs(p.x), p.y}); };
}
// Half of a ring: its lower one for a smile, its upper one for a frown.
Shape Arc(Vec2 center, float radius, float half, bool lower) {
  return [=](Vec2 p) {
    // Positive on the half to be dropped. As y grows downwards, the lower half is where p.y
    // exceeds center.y. The maximum with the ring cuts it off flat at the center's height.
    const float cut = lower ? center.y - p.y : p.y - center.y;
    return std::max(Ring(p - center, radius, half), cut);
  };
}
Shape Half(Vec2 center, float radius) {  // the lower one of a disc
  return [=](Vec2 p) { return std::max(Disc(p, center, radius), center.y - p.y); };
}

// Four kinds: open, closed with joy, winking and in love. The wink differs on its two sides, so it
// is the one that does without Pair. The hearts span about 0.15 to 0.54 on the right, clear of the
// middle where the mirroring would clip them.
std::vector<Layers> Eyes() {
  return {{{Pair(Ball({0.32f, -0.22f}, 0.12f)), ink, 0.9f}},
          {{Pair(Arc({0.34f, -0.16f}, 0.17f, 0.055f, false)), ink, 0}},
          {{Ball({-0.32f, -0.22f}, 0.12f), ink, 0.9f}, {Rod({0.18f, -0.2f}, {0.5f, -0.24f}, 0.055f), ink, 0}},
          {{Pair(Resized(Heart, 0.3f, {0.34f, -0.2f})), red, 0.5f}}};
}

// Eight kinds. Layers lie from back to front, so teeth and tongue follow the dark mouth they lie
// on. The tongue reaches down to y = 0.65 and the mouth only to 0.54, so it sticks out.
std::vector<Layers> Mouths() {
  return {{{Arc({0, 0.08f}, 0.42f, 0.055f, true), ink, 0}},
          {{Half({0, 0.14f}, 0.46f), ink, 0}, {Half({0, 0.16f}, 0.22f), white, 0}},
          {{Rod({-0.3f, 0.36f}, {0.3f, 0.36f}, 0.055f), ink, 0}},
          {{Arc({0, 0.62f}, 0.34f, 0.055f, false), ink, 0}},
          {{Ball({0, 0.38f}, 0.17f), ink, 0}},
          {{Half({0, 0.14f}, 0.4f), ink, 0}, {Ball({0.06f, 0.48f}, 0.17f), red, 0.3f}},
          {{Rod({-0.26f, 0.42f}, {0.3f, 0.28f}, 0.055f), ink, 0}},
          {{Arc({0, 0.08f}, 0.42f, 0.055f, true), ink, 0}, {Pair(Ball({0.6f, 0.12f}, 0.14f)), red, 0}}};
}

// One of each kind of mouth for each kind of eyes, then signs.
std::vector<Layers> All() {
  std::vector<Layers> all;
  for (const Layers& eyes : Eyes())
    for (const Layers& mouth : Mouths()) {
      // The skin has to come first, or it would cover the eyes and the mouth.
      Layers face{{Ball({0, 0}, 0.88f), skin, 0.3f, 0.5f}};
      face.insert(face.end(), eyes.begin(), eyes.end());
      face.insert(face.end(), mouth.begin(), mouth.end());
      all.push_back(std::move(face));
    }
  // With 4 kinds of eyes and 8 of mouths the faces take numbers 1 to 32, so the first sign here is
  // emoji33 and the last emoji64. One more kind of mouth would shift every sign by 4.
  const std::pair<Shape, Color> signs[] = {{Heart, red},
                                           {Heart, blue},
                                           {Heart, green},
                                           {Heart, violet},
                                           {Star(5, 0.45f), gold},
                                           {Star(5, 0.45f), blue},
                                           {Star(8, 0.6f), white},
                                           {Moon, gold},
                                           {Flame, red},
                                           {Drop, blue},
                                           {Bolt, gold},
                                           {Cloud, white},
                                           {Feather, green},
                                           {Spiral, violet},
                                           {Wings, white},
                                           {Claws, red},
                                           {Swords, steel},
                                           {Shield, steel},
                                           {Sword, steel},
                                           {Dagger, steel},
                                           {Arrow, green},
                                           {Skull, white},
                                           {Eye, blue},
                                           {Talisman, gold},
                                           {Bag, gold},
                                           {Flask, red},
                                           {Flask, blue},
                                           {Compass, gold},
                                           {Scroll, white},
                                           {Speech, green},
                                           {Plus, green},
                                           {Cross, red}};
  // Emblems reach about 0.75 from the middle; enlarged they reach about 0.86, which matches the
  // faces' radius of 0.88.
  for (const auto& [shape, color] : signs) all.push_back({{Resized(shape, 1.15f), color, 0.5f, 0.2f}});
  return all;
}

}  // namespace

void MakeEmojis(const ContentFolder& assets) {
  const std::string folder = "ui/pc-social-v166/";
  Catalogue art{.schema = 1, .sprites = {}};
  for (const Layers& layers : All()) {
    // The count is read before this picture's entry is added, so numbers start at 1.
    const std::string key = "emoji" + std::to_string(art.sprites.size() + 1);
    const std::string file = folder + key + ".png";
    assets.Write(file, WritePng(Glazed(layers, side)));
    art.sprites.push_back({.key = key, .file = file, .right = side, .bottom = side});
  }
  // Added only after the loop, as the emojis' numbers come from the size of this list. The
  // reference isn't const, so that entries can be moved out.
  for (SpriteEntry& part : MakeWhisperArt(assets)) art.sprites.push_back(std::move(part));
  assets.Write(folder + "catalog.json", WriteRecord(art));
}
