/*
 * Reads an aura's emitters from a container without version or checksum, and tells what a picture
 * shows at its age. ReadEmitter takes the fields in the file's order, so none of its reads can
 * move. TextureAt and ValueAt keep no state and rely on what reading has ensured: at least one
 * texture, and at least one key in each curve.
 */
#include "assets/aura_file.h"

#include <algorithm>

#include "assets/asset_reader.h"

namespace {

constexpr int mostEmitters = 16, mostPictures = 64, mostTextures = 32, mostKeys = 128, longestName = 256;
constexpr float greatest = 1e7f, shortestKey = 0.0001f;

float Number(QzAssetReader& reader) {
  const float number = reader.Float();
  if (std::abs(number) > greatest) throw InvalidDataError("Aura number");
  return number;
}

int Blend(QzAssetReader& reader) {
  constexpr int known[] = {1, 2, 5, 6};
  const int blend = reader.Int();
  if (std::ranges::find(known, blend) == std::end(known)) throw InvalidDataError("Aura blend");
  return blend;
}

QzAuraEmitter::Curve ReadCurve(QzAssetReader& reader) {
  // A key is two floats here and in the file, so its size is also the least that each takes there.
  QzAuraEmitter::Curve curve(static_cast<size_t>(reader.Count(1, mostKeys, sizeof(QzAuraEmitter::Key))));
  for (auto& [time, value] : curve) {
    time = Number(reader);
    value = Number(reader);
  }
  return curve;
}

QzAuraEmitter ReadEmitter(QzAssetReader& reader) {
  QzAuraEmitter emitter{.start = Number(reader)};
  // It still has to be taken, or every later field would be read four bytes early.
  Number(reader);  // nobody needs it
  emitter.life = Number(reader);
  emitter.rate = Number(reader);
  // Read into names first, because the order in which a call's arguments are evaluated isn't
  // fixed. The file's (100, 200, 300) becomes (1, 3, -2).
  const float x = Number(reader), y = Number(reader), z = Number(reader);
  emitter.position = Vec3(x, z, -y) * 0.01f;
  const float width = Number(reader), height = Number(reader);
  emitter.size = Vec2(width, height) * 0.01f;
  emitter.max = reader.Int(1, mostPictures);
  emitter.src = Blend(reader);
  emitter.dest = Blend(reader);
  emitter.mode = reader.Int();
  emitter.random = reader.Int() != 0;
  emitter.delay = Number(reader);
  const int textures = reader.Int(1, mostTextures);
  if (emitter.life <= 0) throw InvalidDataError("Aura life");
  for (int i = 0; i < textures; ++i)
    if (emitter.textures.emplace_back(reader.Name()).size() > longestName)
      throw InvalidDataError("Aura texture");
  for (QzAuraEmitter::Curve& curve : emitter.curves) curve = ReadCurve(reader);
  return emitter;
}

}  // namespace

size_t QzAuraEmitter::TextureAt(uint32_t seed, float age) const {
  const auto count = static_cast<uint32_t>(textures.size());
  const uint32_t base = random ? seed % count : 0;
  if (delay <= 0 || count < 2) return base;
  const auto step = static_cast<uint32_t>(age / delay);
  if (mode == 1) return (base + step) % count;
  // Adding `count` first keeps the unsigned difference from going below zero: base 1, step 5 and 4
  // textures give (1 + 4 - 1) % 4 = 0.
  if (mode == 2) return (base + count - step % count) % count;
  // The products wrap at 32 bits. The same seed and step give the same texture again, so a picture
  // doesn't flicker within a step.
  if (mode == 3) return (step * 1013904223u + seed * 1664525u) % count;
  return base;
}

float ValueAt(const QzAuraEmitter::Curve& curve, float time) {
  const auto next = std::ranges::find_if(curve, [&](const auto& key) { return key.time > time; });
  if (next == curve.begin()) return next->value;
  if (next == curve.end()) return curve.back().value;
  const auto& from = next[-1];
  // Here from.time <= time < next->time. Keys (0, 2) and (0.5, 4) give 3 at 0.25. The least
  // distance keeps two keys that nearly coincide from dividing by almost nothing.
  return glm::mix(from.value, next->value,
                  (time - from.time) / std::max(shortestKey, next->time - from.time));
}

std::vector<QzAuraEmitter> ReadAura(std::string_view file) {
  QzAssetReader reader = QzAssetReader::WithoutHeader(file, "QZAURA1");
  std::vector<QzAuraEmitter> emitters;
  for (int left = reader.Int(1, mostEmitters); left > 0; --left) emitters.push_back(ReadEmitter(reader));
  return emitters;
}
