#pragma once

class ContentFolder;

// The tables that the client reads at its start.
void MakeTables(const ContentFolder& resources, const ContentFolder& assets);
