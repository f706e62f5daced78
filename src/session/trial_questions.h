#pragma once
#include <string>
#include <vector>

// The trial's quiz, which comes with the content and not from the server.

struct QzTrialQuestion {
  int id = 0;
  std::string scene, text;
  std::vector<std::string> options;
};

struct QzTrialQuestionList {
  std::vector<QzTrialQuestion> questions;
};
