#pragma once

class BoxCollider;
class Node;

// Lets the player tap on all that is seen of a villager, however wide that is.
struct QzNpcHitBounds245 {
  static BoxCollider* Configure(Node& actor);  // none: it has no size that a figure could have
};
