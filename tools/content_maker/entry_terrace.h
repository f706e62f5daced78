#pragma once
#include "engine/device/image.h"

// Behind the characters that one chooses from: a terrace above the harbour, with a round stone for a person
// and one for a mount.
Image EntryTerrace();
