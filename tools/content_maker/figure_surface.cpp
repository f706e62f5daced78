/*
 * Turns the patches of a figure into one mesh and one picture. Make() bends each patch into a
 * lattice of vertices, Shadow() compares all lattices with each other, and Pack() gives each a
 * corner in the picture; PaintOn() and Emit() read that light and corner, so they have to come
 * later. FillGaps() is last, since it knows unpainted pixels by their alpha of 0. Tube() makes a
 * shape from rings. A lattice only points to its patch, which has to stay in place meanwhile.
 */
#include "figure_surface.h"

#include <algorithm>
#include <glm/gtc/constants.hpp>
#include <map>
#include <numeric>
#include <stdexcept>

namespace {

constexpr int margin =
    3;  // pixels around a patch's picture, so that smaller ones don't mix its neighbours in
constexpr float shadowReach = 0.22f;  // m; what is farther away moves on its own

struct Lattice {
  const Patch* patch = nullptr;
  std::vector<Vec3> places, normals;
  std::vector<float> light;  // what other parts leave of it, 0..1
  IVec2 corner{0};           // in the picture

  size_t Index(int column, int row) const { return static_cast<size_t>(row * (patch->cells.x + 1) + column); }
  template <class Value>
  Value Between(const std::vector<Value>& values, Vec2 at) const {
    const Vec2 cell = glm::clamp(at, Vec2(0), Vec2(1)) * Vec2(patch->cells);
    // The far edge belongs to the last cell. With 4 cells, `at` 1 gives cell 3 and part 1, so
    // nothing beyond the lattice is read.
    const IVec2 low = glm::min(IVec2(cell), patch->cells - 1);
    const Vec2 part = cell - Vec2(low);
    const auto value = [&](int x, int y) { return values[Index(low.x + x, low.y + y)]; };
    return glm::mix(glm::mix(value(0, 0), value(1, 0), part.x), glm::mix(value(0, 1), value(1, 1), part.x),
                    part.y);
  }
};

// Triangles (a, b, c) with their visible side at (b - a) x (c - a).
template <class Use>
void ForTriangles(const Lattice& lattice, Use use) {
  const IVec2 cells = lattice.patch->cells;
  for (int row = 0; row < cells.y; ++row)
    for (int column = 0; column < cells.x; ++column) {
      const size_t a = lattice.Index(column, row), b = lattice.Index(column + 1, row);
      const size_t c = lattice.Index(column, row + 1), d = lattice.Index(column + 1, row + 1);
      for (const auto& triangle : {std::array{a, b, c}, std::array{b, d, c}}) {
        const auto [i, j, k] = triangle;
        const Vec3 across =
            glm::cross(lattice.places[j] - lattice.places[i], lattice.places[k] - lattice.places[i]);
        // Shadow() divides by the length of `across`, so it relies on triangles without area being
        // left out here.
        if (glm::dot(across, across) > 1e-16f) use(triangle, across);  // none where a tube closes
      }
    }
}

Lattice Bend(const Patch& patch) {
  Lattice lattice{.patch = &patch};
  for (int row = 0; row <= patch.cells.y; ++row)
    for (int column = 0; column <= patch.cells.x; ++column)
      lattice.places.push_back(patch.shape(Vec2(column, row) / Vec2(patch.cells)));

  // Where edges meet, or close to a point, they share what they see.
  std::map<std::array<int, 3>, Vec3> shared;
  const auto key = [&](size_t vertex) {
    // Places are rounded to 1/20000 m, so vertices that differ only by rounding errors mostly
    // share a key: 0.10001 and 0.10002 both become 2000.
    const Vec3 place = lattice.places[vertex] * 20000.f;
    return std::array{static_cast<int>(std::lround(place.x)), static_cast<int>(std::lround(place.y)),
                      static_cast<int>(std::lround(place.z))};
  };
  ForTriangles(lattice, [&](const auto& triangle, Vec3 across) {
    // `across` is as long as twice the triangle's area, so large triangles count for more in the
    // shared normal.
    for (size_t vertex : triangle) shared[key(vertex)] += across;
  });
  for (size_t vertex = 0; vertex < lattice.places.size(); ++vertex) {
    const Vec3 normal = shared[key(vertex)];
    // A vertex that no triangle with an area touches has a zero sum, which can't be normalized, so
    // it points up.
    lattice.normals.push_back(glm::dot(normal, normal) > 0 ? glm::normalize(normal) : Vec3(0, 1, 0));
  }
  return lattice;
}

// How much light reaches each vertex between the other parts, so that folds and gaps are dark.
void Shadow(std::vector<Lattice>& lattices) {
  struct Cover {
    Vec3 place, normal;
    float area;
  };
  std::vector<Cover> covers;
  for (const Lattice& lattice : lattices)
    ForTriangles(lattice, [&](const auto& triangle, Vec3 across) {
      const auto [a, b, c] = triangle;
      const Vec3 middle = (lattice.places[a] + lattice.places[b] + lattice.places[c]) / 3.f;
      const float twice = glm::length(across);
      for (float side : {1.f, -1.f}) {
        // A patch for both sides also covers from its mirrored place. Only the drawn side gets
        // light values, because both sides use the same part of the picture.
        if (side < 0 && !lattice.patch->both) continue;
        const Vec3 mirror(side, 1, 1);
        covers.push_back({middle * mirror, across / twice * mirror, twice / 2});
      }
    });
  const auto height = [](const Cover& cover) { return cover.place.y; };
  std::ranges::sort(covers, {}, height);  // so that only near ones are asked
  for (Lattice& lattice : lattices)
    for (size_t vertex = 0; vertex < lattice.places.size(); ++vertex) {
      // Starting 4 mm off the surface keeps the vertex from being darkened by the triangles it
      // belongs to.
      const Vec3 normal = lattice.normals[vertex], from = lattice.places[vertex] + normal * 0.004f;
      float dark = 0;
      for (auto cover = std::ranges::lower_bound(covers, from.y - shadowReach, {}, height);
           cover != covers.end() && cover->place.y < from.y + shadowReach; ++cover) {
        const Vec3 way = cover->place - from;
        // `far` is the squared distance, with a little added so that it is never 0. `near` fades
        // from about 1 to 0 at the reach: at 0.11 m it is about 0.75.
        const float far = glm::dot(way, way) + 1e-5f, near = 1 - far / (shadowReach * shadowReach);
        if (near <= 0) continue;
        const float above = glm::dot(normal, way), behind = glm::dot(cover->normal, way);
        // A cover counts only if it lies before the vertex and turns its back to it, as the
        // outside of a part does that lies over another.
        if (above <= 0 || behind <= 0) continue;
        // Dividing by `far` makes cosines of the two dot products, and the area in the divisor
        // keeps a very close cover from growing without limit.
        dark += near * cover->area * above * behind / (far * (glm::pi<float>() * far + cover->area));
      }
      // Without cover the light is 1, and it never falls below 0. With `dark` 0.5 and a patch's
      // `shadow` of 1 it is about 0.52.
      lattice.light.push_back(std::exp(-1.3f * dark * lattice.patch->shadow));
    }
}

// The highest pictures first, each where it comes to lie highest.
void Pack(std::vector<Lattice>& lattices, int side) {
  std::vector<size_t> order(lattices.size());
  std::iota(order.begin(), order.end(), size_t{0});
  // A stable sort keeps patches of equal height in their given order, so the layout doesn't depend
  // on the sorting library.
  std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return lattices[i].patch->pixels.y; });
  std::vector<int> taken(static_cast<size_t>(side));  // rows, in each column
  for (size_t i : order) {
    const IVec2 size = lattices[i].patch->pixels + 2 * margin;
    IVec2 best(0, side);
    for (int x = 0; x + size.x <= side; ++x) {
      // The picture has to lie below whatever is taken in any of its columns, so the fullest one
      // decides. Of equal rows the leftmost wins, as only a smaller y replaces the best.
      const int y = *std::max_element(taken.begin() + x, taken.begin() + x + size.x);
      if (y < best.y) best = {x, y};
    }
    // If no column fits, or the patch is wider than the picture, `best.y` is still `side` and this
    // throws.
    if (best.y + size.y > side) throw std::logic_error("a figure's picture is full");
    // The corner skips the margin, which PaintOn() fills from negative coordinates. A patch of 100
    // x 50 pixels takes up 106 x 56.
    lattices[i].corner = best + margin;
    std::fill_n(taken.begin() + best.x, size.x, best.y + size.y);
  }
}

void PaintOn(const Lattice& lattice, Image& picture) {
  const Patch& patch = *lattice.patch;
  constexpr float samples[]{0.25f, 0.75f};  // of a pixel, along its diagonal
  for (int y = -margin; y < patch.pixels.y + margin; ++y)
    for (int x = -margin; x < patch.pixels.x + margin; ++x) {
      const auto place = [&](float part) {
        // Clamping repeats the patch's edge colors in the margin.
        return glm::clamp((Vec2(x, y) + part) / Vec2(patch.pixels), Vec2(0), Vec2(1));
      };
      const Vec3 normal = Normalized(lattice.Between(lattice.normals, place(0.5f)));
      // Shadows keep some warmth, and what looks up is a little brighter.
      const float light = lattice.Between(lattice.light, place(0.5f)), sky = 0.97f + 0.07f * normal.y;
      // The warmth is strongest in half light and gone at 0 and 1: light 0.5 gives red 0.545,
      // green 0.5 and blue 0.515 before `sky`.
      const Vec3 shade =
          Vec3(light + 0.18f * light * (1 - light), light, light + 0.06f * light * (1 - light)) * sky;
      Vec3 color(0);
      for (const float sample : samples) {
        const Vec2 at = place(sample);
        const Color painted = patch.paint({at, lattice.Between(lattice.places, at), normal});
        color += Vec3(painted.r, painted.g, painted.b) * shade / static_cast<float>(std::size(samples));
      }
      const IVec2 pixel = lattice.corner + IVec2(x, y);
      picture.pixels[static_cast<size_t>(pixel.y * picture.width + pixel.x)] =
          ToColor32({color.x, color.y, color.z, 1});
    }
}

int OtherSide(const Skeleton& skeleton, int bone) {
  std::string name = skeleton.Bones()[static_cast<size_t>(bone)].name;
  const size_t side = name.find(" R ");
  if (side == std::string::npos) return bone;
  // "Bip01 R Hand" becomes "Bip01 L Hand"; Find() throws if there is no such bone. Only R is
  // exchanged for L, so a mirrored patch has to be bound to the right side.
  return skeleton.Find(name.replace(side, 3, " L "));
}

void Emit(const Lattice& lattice, const Skeleton& skeleton, FigurePart& part, int side) {
  const Patch& patch = *lattice.patch;
  for (const bool mirrored : {false, true}) {
    if (mirrored && !patch.both) break;
    const Vec3 mirror(mirrored ? -1 : 1, 1, 1);
    const auto first = static_cast<uint32_t>(part.vertices.size());
    for (size_t i = 0; i < lattice.places.size(); ++i) {
      const IVec2 cell(static_cast<int>(i) % (patch.cells.x + 1), static_cast<int>(i) / (patch.cells.x + 1));
      // The mirrored copy gets the same coordinates, so both sides share one painted patch.
      const Vec2 at = Vec2(lattice.corner) + Vec2(cell) / Vec2(patch.cells) * Vec2(patch.pixels);
      FigureVertex vertex{lattice.places[i] * mirror, lattice.normals[i] * mirror,
                          at / static_cast<float>(side)};
      std::vector<BoneWeight> weights = patch.bones(lattice.places[i]);
      std::ranges::sort(weights, std::greater(), &BoneWeight::weight);
      // Only the heaviest bones fit in a vertex, so what remains is scaled to add up to 1 again:
      // 0.5 and 0.3 become 0.625 and 0.375.
      weights.resize(std::min(weights.size(), vertex.weights.size()));
      float sum = 0;
      for (const BoneWeight& each : weights) sum += each.weight;
      vertex.weights = {};
      for (size_t k = 0; k < weights.size(); ++k) {
        const int bone = mirrored ? OtherSide(skeleton, weights[k].bone) : weights[k].bone;
        vertex.bones[k] = static_cast<uint16_t>(bone);
        vertex.weights[k] = weights[k].weight / sum;
      }
      part.vertices.push_back(vertex);
    }
    ForTriangles(lattice, [&](const auto& triangle, Vec3) {
      const auto [a, b, c] = triangle;
      // Mirroring turns a triangle's visible side inwards, and swapping two corners turns it back.
      for (size_t vertex : {a, mirrored ? c : b, mirrored ? b : c})
        part.indices.push_back(first + static_cast<uint32_t>(vertex));
    });
  }
}

// Small pictures of the whole mix in what lies between the patches, so that gets their mean color.
void FillGaps(Image& picture) {
  Vec4 sum(0);
  for (Color32 pixel : picture.pixels) sum += Vec4(pixel.r, pixel.g, pixel.b, 255) * (pixel.a / 255.f);
  // Each painted pixel adds 255 to `sum.a`, so the division gives the mean in 0..1. The lower
  // limit of 1 avoids dividing by 0 when nothing is painted.
  const Vec4 mean = sum / std::max(sum.a, 1.f);
  for (Color32& pixel : picture.pixels)
    if (pixel.a == 0) pixel = ToColor32({mean.r, mean.g, mean.b, 1});
}

}  // namespace

std::function<Vec3(Vec2)> Tube(std::vector<Hoop> rings, Vec3 front) {
  const int last = static_cast<int>(rings.size()) - 1;
  const auto ringAt = [last](const auto& list, int i) -> const auto& {
    return list[static_cast<size_t>(std::clamp(i, 0, last))];
  };
  std::vector<Vec3> ways;
  // A ring's direction runs from the ring before to the one after, and at the ends from the only
  // neighbour. At least two rings with different centers are needed.
  for (int i = 0; i <= last; ++i)
    ways.push_back(Normalized(ringAt(rings, i + 1).center - ringAt(rings, i - 1).center));

  return [rings = std::move(rings), ways = std::move(ways), ringAt, last, front](Vec2 at) {
    const float place = at.y * static_cast<float>(last);
    // With 5 rings, `at.y` 0.6 lies at 2.4, so part 2 and t 0.4. The limit lets `at.y` 1 end in
    // the last part with t 1.
    const int part = std::min(static_cast<int>(place), last - 1);
    const float t = place - static_cast<float>(part);
    const auto smooth = [&](auto Hoop::*member) {
      const auto a = ringAt(rings, part - 1).*member, b = ringAt(rings, part).*member;
      const auto c = ringAt(rings, part + 1).*member, d = ringAt(rings, part + 2).*member;
      const auto in = (c - a) * 0.5f, out = (d - b) * 0.5f;
      // A cubic that meets ring b at t 0 and ring c at t 1, and keeps its slope from one part to
      // the next.
      return b + t * (in + t * ((c - b) * 3.f - in * 2.f - out + t * ((b - c) * 2.f + in + out)));
    };
    const Vec3 way = glm::mix(ringAt(ways, part), ringAt(ways, part + 1), t);
    // Takes from `front` what runs along the tube, so that rings stand across it. `front` must not
    // be parallel to the tube, or nothing would be left.
    const Vec3 ahead = Normalized(front - way * (glm::dot(front, way) / glm::dot(way, way)));
    const Vec3 aside = Normalized(glm::cross(ahead, way));

    const float angle = at.x * glm::two_pi<float>();
    // `square` 2 gives power 1, an ellipse. Larger values push the diagonals out: with 4, the sine
    // of 45 degrees grows from 0.71 to 0.84.
    const auto bulge = [power = 2 / smooth(&Hoop::square)](float value) {
      return std::copysign(std::pow(std::abs(value), power), value);
    };
    // `at.x` 0 and 1 meet at the back, and 0.5 is the front.
    const float across = bulge(std::sin(angle)), forth = bulge(-std::cos(angle));
    // The cubic can overshoot below 0 between rings, which would turn the tube inside out, so
    // widths and depths stop at 0.
    return smooth(&Hoop::center) + aside * across * std::max(smooth(&Hoop::width), 0.f) +
           ahead * forth * std::max(smooth(forth > 0 ? &Hoop::front : &Hoop::back), 0.f);
  };
}

FigureSkin::Made FigureSkin::Make(const std::string& texture, int side) const {
  std::vector<Lattice> lattices;
  for (const Patch& patch : patches) lattices.push_back(Bend(patch));
  Shadow(lattices);
  Pack(lattices, side);

  Made made{
      .picture = {side, side, std::vector<Color32>(static_cast<size_t>(side * side), Color32{0, 0, 0, 0})}};
  for (const Lattice& lattice : lattices) {
    PaintOn(lattice, made.picture);
    Emit(lattice, skeleton, made.part, side);
  }
  FillGaps(made.picture);
  made.part.ranges = {{0, static_cast<int>(made.part.indices.size()), texture}};
  return made;
}
