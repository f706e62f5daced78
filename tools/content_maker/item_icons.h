#pragma once
#include "engine/device/image.h"

struct PracticeItem;
struct Starter;

// Pictures of things in the bags, which can be told apart where they are as small as a fingertip. What
// covers several cells has a picture that is as much higher.
Image ItemPicture(const PracticeItem& item);
Image StarterPicture(const Starter& starter);
