#pragma once

// Which of the scene's 32 layers things lie on. Cameras, lights and casts choose by them.
inline constexpr int grassLayer = 31;
inline constexpr int previewLayer = 30;         // figures in panels, with a camera and lights of their own
inline constexpr int surfaceLayer = 29;         // floors that one can walk on
inline constexpr int bridgeLayer = 28;          // colliders of bridges
inline constexpr int actorLayer = 26;           // who is in the world, with all that they wear
inline constexpr int cameraObstacleLayer = 25;  // colliders that stop the camera and nothing else
inline constexpr int dragonPreviewLayer = 23;   // dragons in panels
inline constexpr int mountPreviewLayer = 22;    // mounts in panels
inline constexpr int tryOnLayer = 21;           // figures in panels on which items are tried, with effects
inline constexpr int trialLayer = 20;           // Uriel's table, in its panel
inline constexpr int guidePreviewLayer = 19;    // people whom the guide tells of, in panels
inline constexpr int unpickedLayer = 2;         // what the player's taps go through
