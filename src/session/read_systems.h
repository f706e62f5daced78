#pragma once
#include <memory>
#include <string>

struct QzSystems;

// The session module's document of the systems; none: it has none. The proof for the support desk that may be
// in it doesn't stay in memory.
std::shared_ptr<const QzSystems> ReadSystems(std::string text);
