/*
 * Builds a sleigh with two reindeer and bakes its three motions. ReindeerSleigh gathers body,
 * seat, runners, pole and lanterns in one skin that hangs rigidly on bone 0, then Join copies the
 * harnessed horse into the figure once for each place in `team`. SleighClips has Drawn bake the
 * sleigh's own sway and append the horse's tracks for each animal. Figure and clips meet only
 * through bone names and places, so Harnessed and `team` must serve both alike.
 */
#include "sleigh.h"

#include <glm/gtc/constants.hpp>

#include "figure_motion.h"
#include "horse.h"
#include "people_paint.h"

namespace {

constexpr Color red{0.60f, 0.08f, 0.09f}, gold{0.86f, 0.64f, 0.28f}, wood{0.34f, 0.20f, 0.12f},
    linen{0.92f, 0.88f, 0.78f}, fur{0.93f, 0.91f, 0.88f}, cushion{0.12f, 0.26f, 0.20f};
// The animals stand 2.5 m ahead and 0.45 m to each side. Join moves the figures there and Drawn
// moves the root keys there, so both must read the same array.
constexpr Vec3 seat{0, 1.02f, 0}, team[]{{-0.45f, 0, 2.5f}, {0.45f, 0, 2.5f}};
constexpr float floorHeight = 0.36f;

// `who` counts from 0, so the first bones begin with "Reindeer 1 ". The prefix keeps the names of
// the two equal skeletons apart.
std::string Harnessed(int who) { return "Reindeer " + std::to_string(who + 1) + ' '; }  // begins their bones

Skeleton SleighBones() {
  // The inner Add runs first, so "Sleigh" becomes bone 0, on which ReindeerSleigh fixes the whole
  // skin, and "saddle" hangs from it.
  Skeleton bones;
  bones.Add("saddle", bones.Add("Sleigh", -1, {0, 0.3f, 0}), seat);
  return bones;
}

// The body's side at a place along it, 0 behind and 1 ahead: how far it stands out, and how high it is.
struct Side {
  float z, width, rim;
};
Side SideAt(float t) {
  // The sine of a float pi comes out slightly below zero, and a fractional power of that would be
  // NaN, hence the max.
  const float low = std::max(0.f, std::sin(t * glm::pi<float>()));
  // From behind to ahead the rim goes from 1.48 m at t = 0 down to about 1.16 at 0.5 and up again
  // to 1.19 at 1, while the half width goes 0.84, 1.02, 0.84.
  return {glm::mix(-0.66f, 0.98f, t), 0.84f + 0.18f * std::pow(low, 0.6f),
          1.06f + 0.42f * std::pow(1 - t, 2.2f) + 0.13f * std::pow(t, 4.f)};
}

constexpr float steep = 4.5f, broad = 0.32f;  // the corners under its sides

// From the left rim down, under the seat and up to the right one. `in`: m that it is smaller.
Vec3 Hull(float across, float along, float in) {
  const auto [z, width, rim] = SideAt(along);
  // `up` is 0 on the floor and 1 at the rim. The high power keeps the floor flat and the low one
  // sends x outwards early: at side 0.5 the height is only 0.04 of the way up, but x is already
  // 0.80 of the width.
  const float side = across * 2 - 1, up = std::pow(std::abs(side), steep);
  const float bulge = 1 + 0.10f * std::sin(up * glm::pi<float>());
  const float x = std::copysign(std::pow(std::abs(side), broad), side) * (width - in) * bulge;
  // At up = 1 `in` cancels out, so the hull and its smaller lining end at the same rim height,
  // with the thickness showing only in width and floor.
  return {x, floorHeight + in + (rim - floorHeight - in) * up, z};
}

Color Panel(const Spot& s) {  // with a golden rim, and a row of flowers along each side
  // Height as a share of the side at this place, 0 on the floor and 1 at the rim, so that bands
  // and flowers follow the curved rim.
  const float up = (s.place.y - floorHeight) / (SideAt(s.at.y).rim - floorHeight);
  if (up > 0.93f || s.at.y < 0.02f || s.at.y > 0.98f) return Metal(gold, s);
  if (std::abs(up - 0.22f) < 0.02f) return Metal(gold, s);
  // Six flowers stand along each side, centred at 0.58 of its height. They are drawn only above
  // 0.26, clear of the golden band that ends at 0.24.
  const float across = s.at.y * 6, height = (up - 0.58f) / 0.46f;
  const float flower = up > 0.26f ? Tulip({(across - std::floor(across) - 0.5f) * 0.8f, height}) : 0;
  const float grain = Noise(s.place.z * 9 + 40, s.place.y * 60, 111);
  return Lerp(Shade(red, 0.86f + 0.20f * grain), linen, flower);
}

Color Fur(const Spot& s) {
  const float tuft = Noise(s.at.x * 26, s.at.y * 20, 112), hair = Noise(s.at.x * 120, s.at.y * 60, 113);
  return Shade(fur, 0.74f + 0.22f * tuft + 0.14f * hair);
}

void AddBody(FigureSkin& skin, const Binding& all) {
  // The outer hull runs across in the opposite direction to the lining below, so that the two
  // surfaces face opposite ways.
  skin.Add({.cells = {22, 14},
            .shape = [](Vec2 at) { return Hull(1 - at.x, at.y, 0); },
            .paint = Panel,
            .bones = all,
            .pixels = {288, 192}});
  skin.Add({.cells = {16, 10},
            .shape = [](Vec2 at) { return Hull(at.x, at.y, 0.035f); },
            .paint = [](const Spot& s) { return Cloth(cushion, s); },
            .bones = all,
            .pixels = {96, 64}});
  // Behind the backs, and before the feet.
  for (const bool ahead : {false, true}) {
    // Makes the shape of an end wall, shifted by `out` along z. at.y is 0 on its top edge and 1 on
    // its bottom edge. The top arches above the rim by 0.16 m behind and 0.02 m ahead, and leans
    // outwards; arch and lean both fade to nothing at the sides, where the wall has to meet the
    // hull.
    const auto wall = [ahead](float out) {
      return [=](Vec2 at) {
        const float along = ahead ? 1 : 0, across = at.x * 2 - 1;
        // Hull raises side to `broad` for x and to `steep` for height, so height over x goes with
        // the power steep / broad, about 14. At 0.8 of the width the bottom has risen only 0.04 of
        // the way. Changing either constant there keeps this edge fitting.
        const float low = std::pow(std::abs(across), steep / broad);  // as the body is there
        const float top = SideAt(along).rim + (ahead ? 0.02f : 0.16f) * (1 - across * across);
        const float lean = (ahead ? 0.16f : -0.20f) * (1 - at.y) * (1 - across * across);
        const float bulge = 1 + 0.10f * std::sin((1 - at.y) * glm::pi<float>());
        return Vec3(across * SideAt(along).width * bulge,
                    glm::mix(top, glm::mix(floorHeight, top, low), at.y), SideAt(along).z + lean + out);
      };
    };
    const float outwards = ahead ? 1.f : -1.f;
    for (const bool inside : {false, true}) {
      // The inner wall stands 0.035 m further in, the same thickness as the lining of the hull.
      const auto shape = wall(inside ? -0.035f * outwards : 0);
      // The outside ahead and the inside behind both face ahead and keep one direction; the other
      // two face back and are mirrored.
      const bool turned = ahead == inside;  // so that its picture stands upright for who looks at it
      skin.Add({.cells = {12, 8},
                .shape =
                    [=](Vec2 at) {
                      return shape({turned ? at.x : 1 - at.x, at.y});
                    },
                .paint =
                    [=](const Spot& s) {
                      if (s.at.y < 0.06f) return Metal(gold, s);
                      if (inside)
                        return Shade(Cloth(cushion, s),
                                     std::sin(s.at.x * 50) * std::sin(s.at.y * 40) > 0.9f ? 1.7f : 1);
                      const float flower = Tulip({(s.at.x - 0.5f) * 2.6f, (0.46f - s.at.y) * 1.7f});
                      return Lerp(Shade(red, 0.95f), gold, flower);
                    },
                .bones = all,
                .pixels = {112, 96}});
    }
  }
}

void AddSeat(FigureSkin& skin, const Binding& all) {
  // The tube starts and ends with hoops of size 0, which close it.
  const auto ring = [](float z, float y, float high) { return Hoop{{0, y, z}, 0.76f, high, 0.20f, 5}; };
  skin.Add({.cells = {14, 6},
            .shape = Tube({{{0, 0.78f, -0.55f}, 0, 0, 0},
                           ring(-0.54f, 0.80f, 0.11f),
                           ring(-0.30f, 0.80f, 0.14f),
                           ring(0.10f, 0.80f, 0.14f),
                           ring(0.20f, 0.78f, 0.10f),
                           {{0, 0.78f, 0.21f}, 0, 0, 0}},
                          {0, 1, 0}),
            .paint = [](const Spot& s) { return Cloth(Shade(red, 1.1f), s, 1.5f); },
            .bones = all,
            .pixels = {96, 48}});
  // A fur over the knees, which hangs over the sides.
  skin.Add({.cells = {20, 10},
            .shape =
                [](Vec2 at) {
                  const float side = at.x * 2 - 1, out = std::abs(side), z = glm::mix(0.86f, 0.15f, at.y);
                  // Turns SideAt's z back into its t: z runs 1.64 m from -0.66, so z = 0.16 gives
                  // 0.5. If the ends in SideAt change, these numbers must too.
                  const auto [at0, width, rim] = SideAt((z + 0.66f) / 1.64f);
                  const float hangs = SmoothStep((out - 0.80f) / 0.2f);
                  const float knees = 0.035f * std::sin(side * 9.4f) * at.y;
                  // The fur lies 0.045 m above the rim and is highest in the middle. From 0.80 of
                  // the half width it bends down, 0.17 m at the edge, and is pushed outwards as it
                  // does so to stay clear of the hull's bulge.
                  const float y = rim + 0.045f + (0.05f + knees) * (1 - out * out) - 0.17f * hangs;
                  return Vec3(side * (width + 0.055f) * (1 + 0.05f * hangs), y,
                              z + 0.015f * std::sin(side * 21));
                },
            .paint = Fur,
            .bones = all,
            .pixels = {160, 96}});
}

void AddRunners(FigureSkin& skin, const Binding& all) {
  const auto bar = [](Vec3 at, float size) { return Hoop{at, size, size, size, 3}; };
  constexpr float x = 0.66f;
  // Only the side at positive x is described, and `both` asks for the other. The front is tilted
  // by 0.02 because the path runs straight up at z = 1.42, along a plain {0, 1, 0}.
  skin.Add(
      {.cells = {7, 26},
       .shape = Tube(
           {bar({x, 0.034f, -1.02f}, 0), bar({x, 0.034f, -1.00f}, 0.030f), bar({x, 0.032f, -0.4f}, 0.030f),
            bar({x, 0.032f, 0.4f}, 0.030f), bar({x, 0.040f, 0.95f}, 0.030f), bar({x, 0.12f, 1.24f}, 0.029f),
            bar({x, 0.30f, 1.42f}, 0.028f), bar({x, 0.50f, 1.42f}, 0.027f), bar({x, 0.63f, 1.29f}, 0.025f),
            bar({x, 0.62f, 1.16f}, 0.023f), bar({x, 0.54f, 1.12f}, 0.022f), bar({x, 0.50f, 1.17f}, 0)},
           {0, 1, 0.02f}),
       .paint = [](const Spot& s) { return Metal(gold, s); },
       .bones = all,
       .pixels = {32, 128},
       .both = true});
  // The struts start above the hull's floor at 0.36 and end inside the runner, so that no gap
  // shows at either joint.
  for (const float z : {-0.52f, 0.08f, 0.68f})
    skin.Add({.cells = {6, 4},
              .shape = Tube({bar({x - 0.10f, 0.42f, z}, 0.030f), bar({x - 0.02f, 0.30f, z + 0.02f}, 0.022f),
                             bar({x + 0.02f, 0.16f, z}, 0.020f), bar({x, 0.03f, z}, 0.026f)}),
              .paint = [](const Spot& s) { return Leather(wood, s); },
              .bones = all,
              .pixels = {24, 32},
              .both = true});
}

// Between the two who draw it
void AddPole(FigureSkin& skin, const Binding& all) {
  const auto pole = [](Vec3 at, float size) { return Hoop{at, size, size, size}; };
  const auto add = [&](std::vector<Hoop> rings, Vec3 front, bool both) {
    skin.Add({.cells = {6, 12},
              .shape = Tube(std::move(rings), front),
              .paint =
                  [](const Spot& s) {
                    const bool capped = s.at.y > 0.94f || s.at.y < 0.03f;
                    return capped ? Metal(gold, s) : Leather(Shade(wood, 1.4f), s);
                  },
              .bones = all,
              .pixels = {24, 112},
              .both = both});
  };
  // The pole lies in the middle and needs no twin. The bar across it and the traces are given for
  // one side only.
  add({pole({0, 0.56f, 0.95f}, 0.026f), pole({0, 0.64f, 1.40f}, 0.026f), pole({0, 0.86f, 2.10f}, 0.024f),
       pole({0, 1.02f, 2.95f}, 0.022f), pole({0, 1.04f, 3.10f}, 0.030f), pole({0, 1.04f, 3.14f}, 0)},
      {0, 1, 0}, false);
  add({pole({0, 0.66f, 1.46f}, 0.020f), pole({0.40f, 0.67f, 1.47f}, 0.020f),
       pole({0.82f, 0.66f, 1.46f}, 0.018f), pole({0.84f, 0.66f, 1.46f}, 0)},
      {0, 1, 0}, true);
  // These run from near the end of the bar to 0.27 m outside the middle of an animal, which stands
  // at x = 0.45.
  add({pole({0.74f, 0.67f, 1.47f}, 0.009f), pole({0.76f, 0.86f, 2.00f}, 0.009f),
       pole({0.72f, 1.05f, 2.62f}, 0.009f)},
      {0, 1, 0}, true);  // traces
}

void AddLanterns(FigureSkin& skin, const Binding& all) {
  // The front end of the rim: SideAt(1) gives width 0.84, rim 1.19 and z 0.98. If the hull
  // changes, this must follow by hand.
  constexpr Vec3 at{0.86f, 1.19f, 0.98f};
  const auto ring = [=](float y, float size) { return Hoop{at + Vec3(0, y, 0), size, size, size, 2.8f}; };
  skin.Add({.cells = {8, 12},
            .shape = Tube({ring(0.26f, 0), ring(0.24f, 0.018f), ring(0.215f, 0.030f), ring(0.20f, 0.068f),
                           ring(0.185f, 0.060f), ring(0.06f, 0.050f), ring(0.045f, 0.060f),
                           ring(0.03f, 0.040f), ring(0.0f, 0.014f), ring(-0.22f, 0.014f)}),
            .paint =
                [=](const Spot& s) {
                  const float y = s.place.y - at.y;
                  // The glass lies between the collars at 0.06 and 0.185. The sine is zero at four
                  // places around the lantern, which leaves four golden bars there.
                  const bool glass =
                      y > 0.065f && y < 0.182f && std::abs(std::sin(s.at.x * 4 * glm::pi<float>())) > 0.3f;
                  return glass ? Color{1.0f, 0.86f, 0.48f} : Metal(gold, s);
                },
            .bones = all,
            .pixels = {48, 72},
            .shadow = 0.2f,
            .both = true});
}

// Puts another figure beside one, with its bones under names of their own.
void Join(Figure& figure, const Figure& other, Vec3 place, const std::string& names) {
  // Taken before anything is added, as it shifts each index of the newcomer. With 2 bones already
  // there, its bone 0 becomes 2, and a child of bone 0 gets parent 2. Shifted indices must still
  // fit the 16 bits of a vertex.
  const auto first = static_cast<int>(figure.bones.size());
  for (FigureBone bone : other.bones) {
    bone.name = names + bone.name;
    // Only a root is moved, and its children follow it; the vertices, which are moved one by one
    // below, need the place themselves.
    if (bone.parent < 0) bone.position += place;
    bone.parent = bone.parent < 0 ? -1 : bone.parent + first;
    figure.bones.push_back(std::move(bone));
  }
  for (FigurePart part : other.parts) {
    for (FigureVertex& vertex : part.vertices) {
      vertex.position += place;
      for (uint16_t& bone : vertex.bones) bone = static_cast<uint16_t>(bone + first);
    }
    figure.parts.push_back(std::move(part));
  }
}

// It sways behind the team. `slower`: than they run on the ground.
Figure Drawn(const Figure& horse, float sway, float slower = 1) {
  const Skeleton bones = SleighBones();
  const float seconds = horse.seconds * slower;
  Figure clip = Bake(bones, {seconds, true}, {}, [&](Pose& pose, float time) {
    // One whole turn in a clip, so the sway ends where it began and the loop has no jump. With
    // `sway` 0 the sleigh stands still.
    const float phase = time / seconds * glm::two_pi<float>();
    pose.Begin(bones.At(0) + Vec3(0, 0.012f * sway * std::sin(phase), 0),
               Euler(0.5f * sway * std::sin(phase + 1), 0, 0.6f * sway * std::cos(phase)));
  });
  const std::string root = HorseBones().Bones()[0].name;
  for (int who = 0; who < int(std::size(team)); ++who)
    for (FigureTrack track : horse.tracks) {
      for (FigureKey& key : track.keys) {
        // Root keys need the same shift that Join gave the root bone, or the animal would leap to
        // the middle. The test must come before the track gets its new name.
        if (track.bone == root) key.position += team[who];
        // Keys are stretched like the clip: with `slower` 1.7 a key at 0.5 s moves to 0.85 s.
        key.time *= slower;
      }
      track.bone = Harnessed(who) + track.bone;
      clip.tracks.push_back(std::move(track));
    }
  return clip;
}

}  // namespace

Sleigh ReindeerSleigh(const std::string& folder) {
  const Skeleton bones = SleighBones();
  FigureSkin skin(bones);
  const Binding all = Fixed(0);
  AddBody(skin, all);
  AddSeat(skin, all);
  AddRunners(skin, all);
  AddPole(skin, all);
  AddLanterns(skin, all);
  Sleigh sleigh{.painted = {Finish(bones, skin, folder + "sleigh.tga", 1024),
                            Horse(santasReindeer, Tack::Harness, folder + "reindeer.tga")}};
  // A copy, so painted[0] stays the sleigh alone and painted[1] a single reindeer, while `figure`
  // grows to hold everything. Both animals are taken from that one model.
  sleigh.figure = sleigh.painted[0].figure;
  for (int who = 0; who < int(std::size(team)); ++who)
    Join(sleigh.figure, sleigh.painted[1].figure, team[who], Harnessed(who));
  return sleigh;
}

SleighMotions SleighClips() {
  constexpr float inTheAir = 1.7f;  // times as long a bound
  const HorseMotions horse = HorseClips();
  // Flying is the run again, with each bound 1.7 times as long and the sway 1.6 times as wide.
  return {Drawn(horse.wait, 0), Drawn(horse.run, 1), Drawn(horse.run, 1.6f, inTheAir)};
}
