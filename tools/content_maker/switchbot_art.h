#pragma once
class ContentFolder;

void MakeSwitchbotArt(const ContentFolder& assets);  // of the bonus switcher's buttons
