#pragma once

class ContentFolder;

void MakeCommunityArt(const ContentFolder& assets);  // icons of the window with friends and guild
void MakeEmotionIcons(const ContentFolder& assets);
