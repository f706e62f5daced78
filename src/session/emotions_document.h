/*
 * Plain data for the emotions, some of which need a target.
 */
#pragma once
#include <string>
#include <vector>

struct QzEmotion {
  int id = 0;
  std::string name, motion;
  bool targetRequired = false;
};

struct QzEmotions {
  std::vector<QzEmotion> items;
};
