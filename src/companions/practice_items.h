#pragma once

class LocalModule;

// Adds what the asset and text module tells of items to it.
void AddPracticeItems(LocalModule& module);

// The number of what it looks like; 0: it is nothing that a new character can choose.
int StarterLook(int item);
