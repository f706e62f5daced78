#pragma once
#include <cstdint>
#include <memory>
#include <unordered_map>

class QzMorvGame;
struct Actor;

// Who is in the world, as the player sees them.
class Actors {
 public:
  explicit Actors(QzMorvGame& game);
  ~Actors();

  void SynchronizeActors();  // each frame in the world: who comes, goes, walks
  void SeatBodies();         // after the animation of the frame
  void Clear();              // the world is left

  Actor* Find(int64_t id);  // none: not shown
  Actor* Own();
  const std::unordered_map<int64_t, Actor>& All() const { return actors; }

 private:
  QzMorvGame& game;
  std::unordered_map<int64_t, Actor> actors;
};
