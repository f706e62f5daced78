#pragma once
#include <string>

class Graphics;

// The last finished frame as a PNG. False, with a warning in the log, when it couldn't be written.
bool SaveScreenshot(Graphics& graphics, const std::string& path);
