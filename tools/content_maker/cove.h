#pragma once

class ContentFolder;
class Models;

// A fishing cove below pine hills, "kelvor2_map_a3", with a path along the cliffs to a lighthouse. Players
// come to its landing place, and self-tests to the lighthouse.
void MakeCove(const ContentFolder& assets, Models& models);
