/*
 * Turns a Figure into the bytes of its file and back. One template, Pass, walks through the fields
 * of a value for both directions; whether they are written or read depends on the Writer or Reader
 * it is given, so the two can't drift apart. A header with a magic and a checksum goes ahead of
 * the fields. Check runs before writing and after reading, and the code that loads and poses
 * figures relies on the rules it enforces.
 */
#include "companions/asset_library/figure_file.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <tuple>
#include <type_traits>

#include "engine/base/errors.h"
#include "engine/device/hash.h"

// Numbers are copied as they lie in memory, so the byte order of the machine is that of the file.
static_assert(std::endian::native == std::endian::little);

namespace {

constexpr std::string_view magic = "QZFIGURE";
constexpr size_t headerSize = 12;  // bytes: the magic and a checksum of the rest
constexpr float tolerance = 0.01f;
// Vertices name their bones in 16 bits.
constexpr size_t mostBones = UINT16_MAX;

// The fields in the order in which they are written, once for reader and writer.
template <class T, class Plain>
concept Is = std::same_as<std::remove_const_t<T>, Plain>;

// The order within each tie is the file format: swapping, adding or removing a field makes
// existing files unreadable. Is lets one function serve a const value for the writer and a mutable
// one for the reader.
auto Fields(Is<FigureBone> auto& bone) {
  return std::tie(bone.name, bone.parent, bone.position, bone.rotation);
}
auto Fields(Is<FigureRange> auto& range) {
  return std::tie(range.first, range.count, range.texture, range.cutout);
}
auto Fields(Is<FigurePart> auto& part) { return std::tie(part.vertices, part.indices, part.ranges); }
auto Fields(Is<FigureTrack> auto& track) { return std::tie(track.bone, track.keys); }
auto Fields(Is<FigurePoint> auto& point) { return std::tie(point.name, point.bone, point.position); }
auto Fields(Is<Figure> auto& figure) {
  return std::tie(figure.sameAs, figure.bones, figure.parts, figure.points, figure.seconds, figure.tracks);
}

// Whatever can be resized, so strings as well as vectors; a std::array can't, and passes as plain
// bytes.
template <class T>
concept IsList = requires(std::remove_const_t<T> value) {
  value.resize(1);
};
// Types without a Fields function, such as FigureVertex and FigureKey, are copied whole, so the
// layout of their members is part of the format too.
template <class T>
constexpr bool hasParts = IsList<T> || requires(T value) {
  Fields(value);
};

// A list is its length and its elements. What has neither fields nor elements passes as it lies in memory.
template <class File, class T>
void Pass(File& file, T& value) {
  if constexpr (IsList<T>) {
    file.PassLength(value);
    if constexpr (hasParts<typename T::value_type>)
      for (auto& element : value) Pass(file, element);
    else
      file.PassBytes(value.data(), value.size() * sizeof(typename T::value_type));
  } else if constexpr (hasParts<T>) {
    // The comma fold keeps the fields in order from left to right.
    std::apply([&](auto&... fields) { (Pass(file, fields), ...); }, Fields(value));
  } else if constexpr (Is<T, bool>) {
    file.PassFlag(value);
  } else {
    file.PassBytes(&value, sizeof value);
  }
}

struct Writer {
  std::string bytes;

  void PassBytes(const void* from, size_t size) { bytes.append(static_cast<const char*>(from), size); }
  void PassFlag(bool flag) { bytes += flag ? 1 : 0; }
  void PassLength(const auto& list) {
    const auto length = static_cast<uint32_t>(list.size());
    PassBytes(&length, sizeof length);
  }
};

struct Reader {
  std::string_view rest;

  void PassBytes(void* to, size_t size) {
    if (size > rest.size()) throw FormatError("figure: ends too early");
    if (size) std::memcpy(to, rest.data(), size);
    rest.remove_prefix(size);
  }
  // Goes through a char, since a bool may not hold any other byte than 0 or 1.
  void PassFlag(bool& flag) {
    char byte = 0;
    PassBytes(&byte, 1);
    flag = byte != 0;
  }
  // With 10 bytes left, a list of 3 indices at 4 bytes each is refused, because 10 / 4 allows only
  // 2. A damaged length thus can't ask for gigabytes.
  template <class List>
  void PassLength(List& list) {
    using Element = typename List::value_type;
    uint32_t length = 0;
    PassBytes(&length, sizeof length);
    // Before any memory is asked for. An element with lists of its own takes at least a length.
    const size_t least = hasParts<Element> ? sizeof length : sizeof(Element);
    if (length > rest.size() / least) throw FormatError("figure: ends too early");
    list.resize(length);
  }
};

void Require(bool sound, const char* what) {
  if (!sound) throw FormatError(std::string("figure: wrong ") + what);
}

// Compares the squared length, so lengths from about 0.995 to 1.005 pass. NaN fails, as every
// comparison with it is false.
bool IsTurn(Quat rotation) { return std::abs(glm::dot(rotation, rotation) - 1) < tolerance; }

void CheckBones(const std::vector<FigureBone>& bones) {
  Require(bones.size() <= mostBones, "number of bones");
  // A parent must come before its children, so bone 0 can have none. This lets places be worked
  // out in a single pass, and rules out circles.
  for (int i = 0; const FigureBone& bone : bones)
    Require(bone.parent >= -1 && bone.parent < i++ && IsFinite(bone.position) && IsTurn(bone.rotation),
            "bone");
}

void CheckVertex(const FigureVertex& vertex, size_t bones) {
  float weights = 0;
  for (int i = 0; i < 4; ++i) {
    // A figure without bones may name only bone 0, which stands for the figure as a whole.
    Require(vertex.bones[i] < std::max<size_t>(bones, 1) && vertex.weights[i] >= 0, "weight");
    weights += vertex.weights[i];
  }
  Require(std::abs(weights - 1) < tolerance, "weight");
  Require(IsFinite(vertex.position) && IsFinite(vertex.normal) && IsFinite(Vec3(vertex.uv, 0)), "vertex");
}

void CheckPart(const FigurePart& part, size_t bones) {
  for (const FigureVertex& vertex : part.vertices) CheckVertex(vertex, bones);
  Require(!part.indices.empty() && part.indices.size() % 3 == 0, "triangles");
  for (uint32_t index : part.indices) Require(index < part.vertices.size(), "triangles");
  Require(!part.ranges.empty(), "range");
  // In 64 bits, and with the count subtracted instead of added, so that large values can't
  // overflow. Of 30 indices, a range of 9 from 24 fails, since 24 is more than 21.
  const auto indices = static_cast<int64_t>(part.indices.size());
  for (const FigureRange& range : part.ranges)
    Require(
        range.first >= 0 && range.count >= 0 && range.count % 3 == 0 && range.first <= indices - range.count,
        "range");
}

void CheckTrack(const FigureTrack& track) {
  Require(!track.keys.empty(), "track");
  // Below any valid time, so that a first key at 0 passes. Times must rise strictly, for JointAt
  // searches the keys by time.
  float last = -1;
  for (const FigureKey& key : track.keys) {
    Require(key.time > last && std::isfinite(key.time) && key.time >= 0 && IsFinite(key.position) &&
                IsTurn(key.rotation),
            "track");
    last = key.time;
  }
}

// Bones named by points and tracks are not looked up here: a motion may lie in a file without
// them, and Model passes over a track whose bone it lacks.
void Check(const Figure& figure) {
  CheckBones(figure.bones);
  for (const FigurePart& part : figure.parts) CheckPart(part, figure.bones.size());
  for (const FigurePoint& point : figure.points) Require(IsFinite(point.position), "point");
  Require(figure.seconds >= 0 && std::isfinite(figure.seconds), "length");
  for (const FigureTrack& track : figure.tracks) CheckTrack(track);
}

}  // namespace

std::string WriteFigure(const Figure& figure) {
  // Whatever gets written is thereby held to the same rules as what is read.
  Check(figure);
  Writer writer;
  Pass(writer, figure);
  const uint32_t checksum = Fnv1a32(writer.bytes);
  std::string file(magic);
  file.append(reinterpret_cast<const char*>(&checksum), sizeof checksum);
  return file + writer.bytes;
}

Figure ReadFigure(std::string_view file) {
  if (file.size() < headerSize || !file.starts_with(magic)) throw FormatError("not a figure");
  uint32_t checksum = 0;
  std::memcpy(&checksum, file.data() + magic.size(), sizeof checksum);
  Reader reader{file.substr(headerSize)};
  // Before anything is parsed, so that a damaged file is reported as such and not as some odd
  // field.
  if (Fnv1a32(reader.rest) != checksum) throw FormatError("figure: damaged");

  Figure figure;
  Pass(reader, figure);
  // Bytes left over mean that the file was laid out differently.
  Require(reader.rest.empty(), "end");
  Check(figure);
  return figure;
}
