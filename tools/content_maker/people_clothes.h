#pragma once
#include "people_body.h"

// What people wear over their bodies. Heights and distances are m.

struct Hem {
  float y, out;
};
// Around the trunk, from the first hem to the last; it bends with the spine.
void AddWrap(Body& body, const std::vector<Hem>& hems, IVec2 cells, const Paint& paint, IVec2 pixels);
// From the belt down, swinging with the legs. `flare`: how much wider it is at its end.
void AddSkirt(Body& body, float top, float bottom, float flare, const Paint& paint, IVec2 pixels = {176, 80});
// Plates or cloths that hang over the skirt, on both sides or in the middle. `from` and `to`: around it, 0.5
// is the front's middle.
struct Hanging {
  float from, to, top, bottom, flare;
};
void AddPanels(Body& body, const Hanging& panel, const Paint& paint);
void AddBelt(Body& body, float y, float width, const Paint& paint);
// Shells that lie over each other on the shoulders.
void AddShoulders(Body& body, float size, int shells, const Paint& paint, bool both = true);
// Around a limb between two places along it, 0 at its root and 1 at its end.
void AddCuffs(Body& body, float from, float to, float out, float flare, const Paint& paint);
// Behind the back, in the air. `from`, `to`: its edges from the middle, m.
void AddCape(Body& body, float from, float to, float bottom, const Paint& paint, bool both = false);
void AddScarf(Body& body, float thick, const Paint& paint);
