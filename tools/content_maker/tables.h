#pragma once

class ContentFolder;

// The tables that the client reads at its start.
void MakeTables(const ContentFolder& assets);

// The looks of what a new character may start with; the others follow in the order of their list.
inline constexpr int starterShape = 1'000;
