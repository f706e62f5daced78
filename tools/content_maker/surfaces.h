#pragma once
#include "engine/device/image.h"

// Textures for ground, buildings and trees. They fit together at their edges.
Image GrassTexture();
Image EarthTexture();
Image SandTexture();
Image RockTexture();
Image PlasterTexture();
Image WoodTexture();
Image StoneTexture();
Image TileTexture();
Image WindowTexture();
Image BarkTexture();
Image LeafTexture();  // a twig with holes around the leaves
