#pragma once
#include <cstdint>
#include <span>

class PracticeSession;
struct PracticeBeing;

// Another player, whom a request names by number and the name's hash. None: nobody near is that.
PracticeBeing* Addressee(PracticeSession& server, std::span<const int32_t> arguments);
