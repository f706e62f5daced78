/*
 * Splits a matrix of 16 floats into a position and a rotation, and leaves out its scale. The order
 * of the tests matters: an axis needs some length before it is divided by it, and the tests for
 * skewed and mirrored axes need unit axes.
 */
#include "models/attachment_pose.h"

#include <algorithm>
#include <cmath>

constexpr float mostBottomRow = 0.0001f;
constexpr double shortestAxis = 0.00001, mostSkew = 0.01, leastVolume = 0.99;

std::optional<QzMorvAttachmentPose> QzMorvAttachmentPose::TryRead(std::span<const float> matrix) {
  if (matrix.size() != 16 || !std::ranges::all_of(matrix, [](float x) { return std::isfinite(x); }))
    return {};
  glm::dmat3 axes;
  for (int column = 0; column < 4; ++column) {
    const float* from = &matrix[static_cast<size_t>(column) * 4];
    if (std::abs(from[3] - (column == 3 ? 1.0f : 0.0f)) > mostBottomRow) return {};
    if (column == 3) break;
    const glm::dvec3 axis(from[0], from[1], from[2]);
    const double length = glm::length(axis);
    if (length < shortestAxis) return {};
    axes[column] = axis / length;
  }
  for (int i = 0; i < 3; ++i)
    if (std::abs(glm::dot(axes[i], axes[(i + 1) % 3])) > mostSkew) return {};
  // Unit axes at right angles give 1, mirrored ones -1, and no quaternion can hold a mirroring.
  if (glm::determinant(axes) < leastVolume) return {};
  return QzMorvAttachmentPose{{matrix[12], matrix[13], matrix[14]},
                              glm::normalize(Quat(glm::quat_cast(axes)))};
}
