/*
 * Offers the painted chest icon to other parts of the tool.
 */
#pragma once
#include "engine/device/image.h"

Image ChestIcon();
