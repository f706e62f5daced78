#pragma once

// How hot the phone is, and whether it has to save power. Negative: not known.
struct QzAndroidPowerSample {
  int thermalStatus = -1;  // 0..6, higher is hotter
  int api = 0;             // of the phone's system
  float headroom = -1;     // from 1 on the phone slows down
  bool powerSave = false;
};
