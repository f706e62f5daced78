#pragma once
#include <vector>

struct QzGuideTopic;

// What the guide has to say about the practice world.
std::vector<QzGuideTopic> GuideTopics();
