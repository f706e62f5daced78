#pragma once

class PracticeSession;
class PracticeWorld;
struct QzSkills;
struct QzSystems;
struct QzWorldSnapshot;

// Something that the practice server offers, such as a shop. It stands in a file of its own, which nobody
// else has to name:
//
//   class PracticeWell : public PracticeAddition {
//    public:
//     explicit PracticeWell(PracticeSession& session) : PracticeAddition(session) {
//       server.OnWorldAction("drink", [this](auto a) { return a.empty() && Drink(); });
//     }
//     void Enter() override { full = true; }
//     ...
//   };
//
//   const PartOfVillage<PracticeWell> added;
class PracticeAddition {
 public:
  explicit PracticeAddition(PracticeSession& server);
  virtual ~PracticeAddition() = default;

  virtual void Enter() {}    // a character has come into the world: all begins anew
  virtual void LetLive() {}  // time has passed there
  virtual void Leave() {}    // the character is about to go

  // Its part of the documents that are made of several, while somebody is in the world.
  virtual void DescribeState(QzWorldSnapshot&) const {}
  virtual void DescribeSystems(QzSystems&) const {}
  virtual void DescribeSkills(QzSkills&) const {}

 protected:
  PracticeSession& server;
  PracticeWorld& world;
};
