#pragma once
#include <memory>

#include "engine/render/texture.h"

// A letter that was taken out of its envelope.
std::unique_ptr<Texture> OpenEnvelopePicture();
