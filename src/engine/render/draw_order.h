#pragma once
#include <vector>

#include "engine/render/frame_list.h"

// Puts the items of one view into the order of drawing. Opaque ones with the same material stay together,
// since changing it costs the device more than what the depth test saves.
class DrawOrder {
 public:
  struct Entry {
    const DrawItem* item;
    uint32_t group;
    float depth;  // m from the camera
  };
  // What has the same material and sorting order.
  struct Group {
    const Material* material;
    int sortingOrder;
    int queue;
    bool canBeDrawn, throwsShadows;
    float nearest;   // m from the camera
    uint32_t place;  // among the groups, in the order of drawing
  };

  void BeginView();
  uint32_t GroupOf(const Material& material, int sortingOrder);
  const Group& At(uint32_t group) const { return groups[group]; }
  void Show(const Entry& entry);  // to the camera

  // What was shown: by queue, then by sorting order. Of opaque things the nearest begins, and within each
  // group, too; of transparent ones the farthest does, whatever its material.
  void Arrange(ViewList& view);
  DrawItems Grouped(const std::vector<Entry>& entries);

 private:
  void PlaceGroups();
  void SortByDepth(std::vector<Entry>& entries, bool farthestFirst);

  std::vector<Group> groups;
  std::vector<Entry> opaque, transparent;
  unsigned view = 0;

  struct Ranked {
    uint64_t rank;
    uint32_t group;
    auto operator<=>(const Ranked&) const = default;
  };
  std::vector<Ranked> ranked;
  std::vector<Entry> sorted;
  std::vector<uint32_t> places;  // in a list, by group
};
