#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// What a ".gr2" file of the practice content holds: bones, a body, a motion, or several of them at once.
//
// Metres, with y up. A figure looks along +z and has its right hand at +x; the game mirrors it on its way
// into the world. So triangles are wound, and pictures and letters stand, as one would see them there.

struct FigureBone {
  std::string name;  // such as "Bip01 Spine2"
  int parent = -1;   // an earlier bone; -1: none
  Vec3 position{0};  // at rest, from the parent
  Quat rotation = noRotation;
};

struct FigureVertex {
  Vec3 position, normal;                     // of the whole figure, with all bones at rest
  Vec2 uv;                                   // v grows downwards in the picture
  std::array<uint16_t, 4> bones{};           // of the same file; without any bones the figure is rigid
  std::array<float, 4> weights{1, 0, 0, 0};  // together 1
};

struct FigureRange {
  int first = 0, count = 0;  // indices
  std::string texture;       // content path
  bool cutout = false;
};

struct FigurePart {
  std::vector<FigureVertex> vertices;
  std::vector<uint32_t> indices;  // triangles
  std::vector<FigureRange> ranges;
};

// How one bone moves, the shorter way from key to key. A bone without a track stays at rest. What is to run
// on and on ends as it begins.
struct FigureKey {
  float time = 0;  // s, rising
  Vec3 position{0};
  Quat rotation = noRotation;
};
struct FigureTrack {
  std::string bone;
  std::vector<FigureKey> keys;
};

struct FigurePoint {
  std::string name;  // "fly target": where projectiles aim
  std::string bone;
  Vec3 position{0};  // from the bone
};

struct Figure {
  std::string sameAs;  // content path; the file is only another name for that one, and holds nothing else
  std::vector<FigureBone> bones;
  std::vector<FigurePart> parts;
  std::vector<FigurePoint> points;
  float seconds = 0;  // of the motion; 0: none
  std::vector<FigureTrack> tracks;
};

// Both throw a FormatError for anything that doesn't fit together.
std::string WriteFigure(const Figure& figure);
Figure ReadFigure(std::string_view file);
