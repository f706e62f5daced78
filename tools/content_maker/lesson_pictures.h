#pragma once

class ContentFolder;

// What Yonah shows while she teaches: how pots are decorated, three in each picture.
void MakeLessonPictures(const ContentFolder& assets);
