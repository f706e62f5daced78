#pragma once

class ContentFolder;

void MakeArrowMesh(const ContentFolder& assets);  // that bows shoot
