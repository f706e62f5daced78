#pragma once
#include <span>

class PracticeSession;
class PracticeWorld;
struct PracticeBeing;

// What villagers say to requests of the player. Friends are glad to be asked; duels aren't for them.
class PracticeCompany {
 public:
  PracticeCompany(PracticeSession& server, PracticeWorld& world);

 private:
  bool AskForDuel(PracticeBeing& player);

  PracticeWorld& world;
};

// Another player, whom a request names by number and the name's hash. None: nobody near is that.
PracticeBeing* Addressee(PracticeSession& server, PracticeWorld& world, std::span<const int32_t> arguments);
