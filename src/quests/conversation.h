#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "session/quest_document.h"

class QzMorvGame;

// What somebody in the world, a letter or a task asks the player. The server sends a page at a time, and gets
// one answer to each.
class Conversation {
 public:
  explicit Conversation(QzMorvGame& game) : game(game) {}

  void Poll();  // each frame
  void ForgetWorld() { heard = {}; }
  void ExpectTalk();   // its first page is on its way
  void ExpectReply();  // the same, and the player waits for somebody

  bool Open() const;                              // a page waits for its answer
  int Turn() const { return turn; }               // counts the pages
  bool AsksForText() const;                       // the page is answered by one
  bool Refused() const { return heard.refused; }  // the last answer to the page wasn't taken
  const QzQuestPage* Page() const { return heard.page ? &*heard.page : nullptr; }  // none: it can't be read
  bool Loading() const;  // what it shows isn't there yet
  void PreparePage();    // before it is drawn
  void Reload();

  bool Answer(int answer);  // QzNpcDialogV157 tells which there are
  bool Write(std::string_view text);
  bool Close();  // false: only an answer ends it

 private:
  void Hurry();  // the next page is on its way
  void Read();
  void Adopt(QzQuest newest);
  void ObserveStay();
  void ReadPage();
  void ReceiveReply();
  void MissReply();
  bool Sent(bool taken);                                                 // an answer; gives `taken`
  int Serial() const { return heard.quest ? heard.quest->serial : -1; }  // of the page, by the server
  double Now() const;

  QzMorvGame& game;
  int turn = 0;
  double warned = -100;  // s

  struct Heard {
    std::optional<QzQuest> quest;
    double came = 0;                      // s; when it did
    std::map<int, std::string> answered;  // pages: their words by serial
    bool asked = false;                   // for a talk that hasn't begun
    bool refused = false;
    double nextRead = 0, hurriesUntil = 0;  // s
    std::optional<QzQuestPage> page;
    std::string language;  // that it is in
    double nextPageRead = 0, pageReadUntil = 0;
    double replyUntil = 0;  // 0: none is awaited
  } heard;
};
