#pragma once

union SDL_Event;

// The next thing that has happened at the window, the oldest first; false: nothing more for now.
// Mouse positions are pixels from the top left, fingers 0..1 of the window. Off-screen nothing happens.
//
//   for (SDL_Event event; NextWindowEvent(event);) ...
bool NextWindowEvent(SDL_Event& event);
