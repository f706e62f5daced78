#pragma once

// Takes the heap's memory from the system in large pages, and keeps what was freed for the next picture or
// model: the first touch of each small page costs more than what is then done with it. Once is enough.
void PrepareHeap();
