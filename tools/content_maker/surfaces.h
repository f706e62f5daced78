#pragma once
#include "engine/device/image.h"

// Textures for ground, buildings and plants. They fit together at their edges.

Image GrassTexture();
Image MeadowTexture();  // grass with flowers
Image WoodsTexture();   // needles and old leaves
Image EarthTexture();
Image SandTexture();
Image RockTexture();
Image PavingTexture();

Image PlasterTexture();
Image WhitewashTexture();
Image WoodTexture();
Image WeatheredTexture();  // planks by the sea
Image StoneTexture();
Image TileTexture();
Image ThatchTexture();
Image ShingleTexture();
Image WindowTexture();
Image IronTexture();
Image CanvasTexture();  // striped cloth
Image PaintTexture();   // red, and old

Image BarkTexture();
Image LeafTexture();  // a twig with holes around the leaves
Image NeedleTexture();
Image ReedsTexture();
