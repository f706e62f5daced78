#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/backoff.h"
#include "support/help_dialogue.h"
#include "support/help_transport.h"

class HelpGuidance;
class QzMorvGame;
class ScreenKeyboard;

struct HelpLine272 {
  enum class From { Helper, Player, Staff };
  From from = From::Helper;
  std::string body;
  bool operator==(const HelpLine272&) const = default;
};

// What a player talks about with the helper and with the staff. Another player finds nothing of it; who comes
// back, even after the application has ended, finds only what the staff may not have received.
class Helper {
 public:
  static constexpr std::string_view panel = "Segíthetek?";

  Helper(QzMorvGame& game, HelpGuidance& guidance);
  ~Helper();

  void HelpTick272();   // each frame
  void ResetHelp272();  // somebody else is played, or nobody

  // What the panel's buttons do. A question is answered in the next frame.
  void HelpAsk272(std::string question);
  void HelpChoose272(size_t index);
  void HelpSend272();    // what was typed: to the helper, or into the open case
  void HelpReview272();  // shows what the staff would get
  void HandOver();       // that, confirmed
  void ShowCases(bool show);
  void RefreshCases();
  void StartOver();
  void Write();  // opens the phone's keyboard
  void CloseHelpKeyboard272();

  bool Ready() const { return help272 != nullptr; }
  bool Failed() const {
    return !help272 && retry.failures > 0;
  }                                                  // its records can't be read; it goes on trying
  const std::vector<HelpLine272>& Lines() const;     // of what is shown
  int LinesChanged() const { return linesChanged; }  // another number: there are other lines
  const std::optional<QzHelpReply272>& Reply() const { return helpReply272; }
  QzHelpTransport272* Transport() { return helpTransport272.get(); }  // none: the staff wasn't needed yet
  bool Busy() const;     // the staff's desk is asked for something
  bool Settled() const;  // neither that, nor is a message's arrival uncertain
  bool MayStartOver() const;
  const std::string& Draft() const { return helpDraft272; }
  const std::string& ReviewBody() const { return helpReviewBody272; }
  bool Writing() const { return helpKeyboard272 != nullptr; }

  bool helpCases272 = false;   // the player looks at the cases
  bool helpReview272 = false;  // and at what would be handed over
  bool helpUnread272 = false;  // something has come from the staff meanwhile

 private:
  int64_t Player() const;
  bool Open() const;
  void FollowKeyboard();
  void FollowTransport();
  void EnsureHelp272();
  void EnsureHelpTransport272(std::optional<QzHelpRequest272> left = {});
  void TakeUp();
  void AddHelp272(HelpLine272::From from, std::string_view text);
  void Answer(const std::string& question);
  void Show(QzHelpReply272 reply);

  QzMorvGame& game;
  HelpGuidance& guidance;

  int64_t helpPlayer272 = 0;              // whose all of this is; 0: nobody's
  std::vector<HelpLine272> helpLines272;  // with the helper
  std::vector<HelpLine272> caseLines;     // of the open case
  int linesChanged = 0;
  std::unique_ptr<QzHelpDialogue272> help272;
  std::string helpLanguageOwner272;         // its language
  Backoff retry{.first = 2, .longest = 2};  // of its records
  std::string asked;                        // and not answered yet
  std::optional<QzHelpReply272> helpReply272;

  std::unique_ptr<QzHelpTransport272> helpTransport272;
  int helpTicketRevision272 = -1;

  std::string helpDraft272, helpLastQuestion272, helpReviewBody272;
  std::string handedOver;  // the draft that was sent
  std::unique_ptr<ScreenKeyboard> helpKeyboard272;
  std::string unanswered;  // question that it was opened with; what is typed next takes its place
};
