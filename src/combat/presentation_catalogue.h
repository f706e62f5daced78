#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "assets/effect_records.h"

// The effects of a fight that belong to no skill: what stones show, and how experience flies to whoever won
// it. They are known by their `source`.

struct QzPresentationFx222 {
  std::string source, file;
  std::vector<int> loops;  // 1 for each layer of particles that never ends when the effect is a lasting one
  std::vector<QzItemFxMeshSpec> meshes;  // has to be empty
};

// The smoke of one kind of stone.
struct QzStoneFx222 {
  int race = 0;
  std::string bone;
  std::vector<std::string> files;  // sources: one for each phase
};

struct QzStoneAttackFx222 {
  std::string file;  // a source
  float time = 0;    // s after the event
};

struct QzExpSpec222 {
  std::string source;
  std::string file, bomb;  // sources: of the orb, and of its arrival
  bool spreading = false, tailRect = false;
  int attachType = 0;
  float distance = 0, velocity = 0, cone = 0;
  float homingStart = 0, homingAngle = 0;
  float acceleration = 0, bombRange = 0, range = 0;
  float angularVelocity = 0, roll = 0;
  float amplitude = 0, period = 0;
  float tailLength = 0, tailSize = 0;
  uint32_t tailColor = 0;  // 0xAARRGGBB
};

struct QzCombatCatalog222 {
  int schema = 0;
  std::vector<QzPresentationFx222> definitions;
  std::vector<QzStoneFx222> stones;
  QzExpSpec222 exp;
  QzStoneAttackFx222 stoneAttack;
  std::vector<QzStoneAttackFx222> stoneDeath;

  const QzPresentationFx222* Find(std::string_view source) const;  // both: none if there is none
  const QzStoneFx222* SmokeOf(int race) const;
};

QzCombatCatalog222 ParseCombatPresentation(const std::string& text);  // throws a FormatError
