/*
 * Keeps a short history of where a blade's hilt and tip were, and rebuilds a smooth band from it.
 * Observe adds the newest sample and drops those that the band no longer reaches. Fill then runs
 * one curve through the hilts and one through the tips, both at the same time steps, so that the
 * two rails match place by place. It writes two corners for each place, the tip first, and leaves
 * the mesh empty when there is nothing to draw.
 */
#include "combat/weapon_trace_spline.h"

#include <algorithm>
#include <cmath>

#include "engine/render/mesh.h"

namespace {

constexpr float life = 0.18f, step = 0.003f;  // s that the band reaches back, and between two of its places
constexpr size_t mostSamples = 64;
constexpr double longestPause = 0.25, leastPause = 0.00001;  // s between two samples
constexpr float leastSegment = 0.000001f;                    // s
constexpr float farthestMove = 5;                            // m; a blade that went farther was carried
constexpr Color light{0.3f, 0.8f, 1, 1};

}  // namespace

void QzPcWeaponTraceSpline::Observe(double now, const std::optional<Blade>& blade) {
  if (!std::isfinite(now) || (blade && !(IsFinite(blade->hilt) && IsFinite(blade->tip)))) return Reset();
  // A clock that ran back, a gap of more than 0.25 s or a jump of more than 5 m begins a new band,
  // so that no streak spans the break.
  const bool paused = now < lastNow || now - lastNow > longestPause;
  const bool carried =
      blade && !samples.empty() && glm::distance(blade->hilt, samples[0].blade.hilt) > farthestMove;
  if (paused || carried) Reset();
  lastNow = now;
  if (blade && (samples.empty() || now - samples[0].born > leastPause)) {
    samples.insert(samples.begin(), {now, *blade});
    if (samples.size() > mostSamples) samples.pop_back();
  }
  // One older than the band stays, so that the curve reaches its end.
  while (samples.size() >= 3 && now - samples[samples.size() - 2].born > life) samples.pop_back();
  // The loop above leaves at least two samples, so the end of the band is decided here: once even
  // the newest is older than 0.18 s.
  if (!samples.empty() && now - samples[0].born > life) Reset();
}

float QzPcWeaponTraceSpline::Between(size_t later) const {
  return static_cast<float>(samples[later].born - samples[later + 1].born);
}

// Of a natural cubic curve through all samples, by time back from the newest.
std::vector<Vec3> QzPcWeaponTraceSpline::Tangents(Vec3 Blade::*end) const {
  // Needs at least two samples. One pass forward eliminates, one pass back substitutes. With two
  // samples both tangents come out as slope(0) / 3, the plain velocity between them, and the curve
  // is a straight line.
  const size_t last = samples.size() - 1;
  const auto slope = [&](size_t k) {
    return 3.f * (samples[k + 1].blade.*end - samples[k].blade.*end) / Between(k);
  };
  std::vector<Vec3> tangents(last + 1);
  std::vector<float> factors(last);
  factors[0] = 0.5f;
  tangents[0] = slope(0) / 2.f;
  for (size_t k = 1; k < last; ++k) {
    factors[k] = 1 / (4 - factors[k - 1]);
    tangents[k] = (slope(k) + slope(k - 1) - tangents[k - 1]) * factors[k];
  }
  tangents[last] = (slope(last - 1) - tangents[last - 1]) / (2 - factors[last - 1]);
  for (size_t k = last; k-- > 0;) tangents[k] -= factors[k] * tangents[k + 1];
  return tangents;
}

std::vector<Vec3> QzPcWeaponTraceSpline::Rail(double now, Vec3 Blade::*end) const {
  const size_t segments = samples.size() - 1;
  // The divisions by a segment's length below need it well above zero. An empty rail makes Fill
  // draw nothing.
  for (size_t k = 0; k < segments; ++k)
    if (Between(k) <= leastSegment) return {};
  const std::vector<Vec3> tangents = Tangents(end);
  const float reach = std::min(static_cast<float>(now - samples.back().born), life);
  std::vector<Vec3> rail;
  size_t k = 0;
  float begin = 0;  // of the segment
  for (float back = 0; back <= reach; back += step) {
    while (k + 1 < segments && back > begin + Between(k)) begin += Between(k++);
    const float h = Between(k), s = back - begin;
    const Vec3 from = samples[k].blade.*end, way = samples[k + 1].blade.*end - from;
    // With these factors the cubic begins at one sample and reaches the next at s = h, with the
    // tangents of both, so neighbouring segments join without a kink.
    const Vec3 c = (3.f * way - h * (tangents[k + 1] + 2.f * tangents[k])) / (h * h);
    const Vec3 d = (h * (tangents[k + 1] + tangents[k]) - 2.f * way) / (h * h * h);
    rail.push_back(from + s * (tangents[k] + s * (c + s * d)));
  }
  return rail;
}

void QzPcWeaponTraceSpline::Fill(double now, const Mat4& worldToLocal, Mesh& mesh) const {
  mesh.positions.clear();
  mesh.colors.clear();
  mesh.uvs.clear();
  if (samples.size() < 2 || !(now >= samples[0].born)) return;
  const std::vector<Vec3> hilts = Rail(now, &Blade::hilt), tips = Rail(now, &Blade::tip);
  if (hilts.size() < 2) return;
  for (size_t i = 0; i < hilts.size(); ++i) {
    const float back = static_cast<float>(i) * step;
    const float age = std::clamp((back + static_cast<float>(now - samples[0].born)) / life, 0.f, 1.f);
    Color edge = light;
    // The newest place gets an alpha of 0.3. At half the life it is 0.25 / 2.5 - 0.1 = 0, so the
    // band can't be seen from 0.09 s on.
    edge.a = std::clamp((1 - age) * (1 - age) / 2.5f - 0.1f, 0.f, 1.f);
    mesh.positions.insert(mesh.positions.end(),
                          {TransformPoint(worldToLocal, tips[i]), TransformPoint(worldToLocal, hilts[i])});
    mesh.colors.insert(mesh.colors.end(), {ToColor32(edge), ToColor32({light.r, light.g, light.b, 0})});
    mesh.uvs.insert(mesh.uvs.end(), {{back / life, 0}, {back / life, 1}});
  }
}
