#pragma once
#include "engine/base/math.h"

// Where things stand on the settings desk, in canvas units: the categories at the left, the pages of the
// chosen one beside them.
struct QzSettingsLayout246 {
  explicit QzSettingsLayout246(const Rect& safe);

  Rect Frame, Header, Rail, Tabs, Body, Close, Footer;

  Rect Nav(int index) const;  // of a category, by its place in the rail
  Rect Profile() const;       // at the rail's foot
  Rect Tab(int index, int count) const { return Cell(index, count, Tabs, 8); }
  Rect Row(float top, float height) const { return {Body.x, Body.y + top, Body.width, height}; }

  static Rect Cell(int index, int count, const Rect& row, float gap = 10);  // one of equal ones in a row
};
