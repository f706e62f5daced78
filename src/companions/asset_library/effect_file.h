#pragma once
#include <string>
#include <vector>

// What a classic effect's ".qzs" file of the practice content holds, as JSON: layers of particles that are
// born, drift and fade. Seconds and metres, with y up, in the space of whatever the effect hangs from.

struct EffectVector {
  float x = 0, y = 0, z = 0;
};

struct EffectColor {  // as a person picks it
  float r = 1, g = 1, b = 1, a = 1;
};

// Of a value that differs from particle to particle: each gets between `least` and `most`.
struct EffectRange {
  float least = 0, most = 0;
};

struct EffectLayer {
  std::string texture;                  // content path
  int pictures = 1;                     // side by side in it; each particle has one of them
  int source = 5, target = 6;           // classic blend numbers
  int operation = 4;                    // classic colour operation
  int scale = 1;                        // of the colours
  int capacity = 16;                    // particles at once, at most 128
  float start = 0, emits = 1;           // when particles begin to be born, and for how long
  float rate = 4;                       // born each second, at most 1000
  EffectRange life{1, 1};               // how long each is there
  EffectVector place, area;             // where they are born: up to `area` around `place`
  EffectVector velocity, spread;        // each second; up to `spread` more or less
  EffectVector pull;                    // that much faster each second: weight, warm air
  float drag = 0;                       // part of the speed that the air takes each second
  float sway = 0;                       // how far they stray from their way
  EffectRange size{0.1f, 0.1f};         // across
  std::vector<float> growth{1};         // sizes through the life, at even distances
  std::vector<EffectColor> colors{{}};  // the same for the colours
  float turns = 0;                      // up to so many degrees each second, either way
  float stretch = 0;                    // longer along the flight, for each m/s
  float flicker = 0;                    // part of the light that comes and goes
  bool flat = false;                    // lies on the ground instead of facing the viewer
};

struct EffectFile {
  int effect = 0;  // 1; tells these files from others of that name
  float duration = 1;
  std::vector<EffectLayer> layers;
};

std::string WriteEffect(EffectFile effect);
EffectFile ReadEffect(const std::string& text);  // throws a FormatError for what can't be played
