#pragma once
#include "session/item_facts.h"

class LocalModule;

// Adds what the asset and text module tells of items to it.
void AddPracticeItems(LocalModule& module);

QzItemFact PracticeFact(int64_t item);  // without a place; its size is 0 when there is no such item

// The number of what it looks like; 0: it is neither a cap nor anything that a new character can choose.
int StarterLook(int item);
