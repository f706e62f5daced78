/*
 * Writes the two files of the trial: the practice riddles in Hungarian as indented JSON, and a
 * sign drawn from two stars and a flame. The questions come straight from the riddles' table, so a
 * change there shows here at the next run.
 */
#include "trial_files.h"

#include "companions/trial_list.h"
#include "content_folder.h"
#include "emblems.h"
#include "engine/json/record.h"
#include "glaze.h"
#include "session/trial_questions.h"

namespace {

constexpr Color gold{0.95f, 0.72f, 0.24f}, paper{0.95f, 0.88f, 0.70f}, red{0.76f, 0.14f, 0.12f};

std::string Questions() {
  QzTrialQuestionList list;
  for (const PracticeRiddle& riddle : practiceRiddles) {
    // The id is the count of questions so far, so ids run 0, 1, 2 in the riddles' order.
    QzTrialQuestion question{.id = static_cast<int>(list.questions.size()),
                             .scene = std::string(riddle.scene),
                             .text = std::string(riddle.question.hungarian)};
    for (const auto& option : riddle.options) question.options.emplace_back(option.hungarian);
    list.questions.push_back(std::move(question));
  }
  return WriteRecord(list, JsonStyle::Indented);
}

}  // namespace

void MakeTrial(const ContentFolder& assets) {
  assets.Write("ui/trial-v064/questions.json", Questions());
  assets.Write("ui/trial-v064/qz-logo.png", WritePng(Glazed({{Resized(Star(8, 0.62f), 1.2f), gold, 0.8f},
                                                             {Resized(Star(8, 0.62f), 0.85f), red, 0.5f},
                                                             {Resized(Flame, 0.55f), paper, 0.5f}},
                                                            160)));
}
