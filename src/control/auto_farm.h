#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/base/math.h"
#include "game/server_request.h"

class QzMorvGame;
struct QzActorSnapshot;
struct QzSystems;

// Destroys as many stones as the player wants: walks from one to the next and strikes them. The server says
// when it begins and which stone is next, counts them, and ends it. It also ends when the player steers or
// dies; the server is then told until it has heard.
class AutoFarm {
 public:
  explicit AutoFarm(QzMorvGame& game) : game(game) {}

  static constexpr int mostStones = 9999, complete = 4;
  struct Progress {  // as the server tells it
    bool active = false;
    int current = 0, total = 0;
    int code = 0;  // `complete`, or something else
  };

  const Progress& Counted() const { return run.progress; }  // of the newest run
  double Lasts() const;                                     // s
  bool Requested() const { return run.requested; }          // and not ended yet
  bool MayStart() const;
  bool MayStop() const { return run.requested || run.stopPending; }

  void StartAutoFarm(int goal);
  void StopAutoFarm(std::string_view why);  // which the player reads
  void Poll();                              // each frame in a world
  Vec3 AutoFarmDirection();                 // of length 1; zero: there is nowhere to walk
  void Forget();                            // the world

 private:
  struct Goal {
    Vec2 place;                    // in the server's world
    const QzActorSnapshot* stone;  // none: it is out of sight
  };

  void ObserveStart();
  void End();
  bool Ending() const;
  void ReadAutoFarm(const QzSystems& systems);
  void RetryFarmStop();
  std::optional<Goal> NextStone() const;
  bool Strike(const QzActorSnapshot& stone, float away);
  Vec3 Walk(Vec3 direction);

  QzMorvGame& game;
  struct {
    Progress progress;
    double since = 0;  // s; when it became active
    bool requested = false;
    int startRevision = 0;     // of the systems document then; what it told before is of a former run
    bool stopPending = false;  // the server doesn't know yet that it has ended
    double nextStop = 0;       // s
    double endsUntil = 0;      // s; by then the server has told that a stopped run has ended
    int64_t target = 0;        // the stone that the server wants next; 0: it hasn't said
    Vec2 remote{0};            // its place in the server's world
    std::optional<double> blockedSince;  // s
  } run;
  ServerRequest start;  // until the server has begun
  int revision = -1;    // of the systems document that was read last
};
