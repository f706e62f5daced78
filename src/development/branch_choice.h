#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "game/server_request.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct PanelRow;
struct QzSkills;
struct QzTrainingState;

// Each class has two combat branches, whose skills differ. From level 5 on, a character chooses one for good.
struct QzSkillTrainingPolicy {
  static bool Eligible(int race, int level, int group, bool ready);  // it is to be chosen
  static std::string_view Name(int race, int group, bool english);   // empty: there is none
  static bool CanConfirm(int race, int level, const QzSkills& skills, int branch);
};

class BranchChoice {
 public:
  explicit BranchChoice(QzMorvGame& game) : game(game) {}

  bool Due() const;
  std::string_view Name() const;  // of the player's branch; empty: none yet
  PanelRow Row();
  void SkillTrainingPoll();  // each frame in the world
  void SkillTrainingGUI();
  void ResetSkillTraining();

 private:
  // What the player has chosen and not confirmed yet, as the character was then.
  struct Mark {
    int branch;
    int revision;
    bool operator==(const Mark&) const = default;
  };

  int Race() const;
  void ObserveAnswer();
  bool Open() const;  // the server takes a choice
  void DrawBranch(int branch);
  void AskToConfirm();
  void Send();
  std::string_view Footer() const;

  QzMorvGame& game;
  bool offered = false;  // in this world
  std::optional<Mark> mark;
  Confirmation<Mark> confirmation;
  ServerRequest request;
  bool begun = false;  // the server has said that it works on it
};
