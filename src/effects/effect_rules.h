#pragma once
#include <optional>

#include "engine/base/math.h"

struct QzSkillFxEvent;

inline constexpr float shortestEffect = 0.05f, longestEffect = 42;  // s that one stays which plays once

// How old an effect may be when it begins, and how far one frame may take it. All times in seconds.
struct QzOmbrelEffectClock {
  static constexpr float MaximumCatchup = 0.8f, MaximumStep = 0.2f;

  static bool Age(float age);
  static float PresentationDelta(double previous, double now);  // infinite for impossible readings
  // What is due `cue` after the start: 0 not yet, 1 now, -1 later than `latest` or never.
  static int VisualState(double cue, double elapsed, double latest = MaximumCatchup);
  static int Steps(float delta);  // in which a frame's time is taken; 0: it is too long
};

struct QzItemEffectPolicy {
  // The corners of one batch of particles at most; throws for what the game doesn't know.
  static int BatchVertices(int version, int maximum, int faces, int operation);
};

struct QzPcEffectAttachment {
  static bool Stays(const QzSkillFxEvent& spec);  // where it started, whatever its owner does
  // The place from which an effect hangs; none when its bone isn't there. `world` is its owner's.
  static std::optional<Mat4> TryParent(const QzSkillFxEvent& spec, const Mat4& world,
                                       const std::optional<Mat4>& bone);
};

struct QzMeshBillboard267 {
  // How a part of an effect mesh turns. 1: towards the camera; 2: the same, but upright; 3: along its motion.
  static Mat4 Rotation(int kind, Quat camera, Vec3 motion);
};
