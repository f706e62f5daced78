#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "session/whisper_inbox.h"

class QzMorvGame;
class Texture;

// Envelopes beside the minimap, one for each private conversation. Who hasn't been read yet comes first.
class Messenger {
 public:
  explicit Messenger(QzMorvGame& game);
  ~Messenger();

  void TrackWhispers();  // about three times a second
  void Observe(const QzChat& chat);
  void ForgetWorld();
  void Dock238();

  std::string peer;                 // whose conversation the whisper window shows; empty: nobody's
  bool whisperThreadsV166 = false;  // it shows the list of all of them

 private:
  bool Open() const;  // the whisper window is
  std::vector<std::string> Waiting() const;
  Rect DockRow238(int index) const;
  void DrawRow(const Rect& row, const std::string& name, int more);  // 0: it isn't for the rest of them
  void OpenEnvelope238(const std::string& name, bool list);

  QzMorvGame& game;
  QzWhisperInbox whisperInbox;
  std::unique_ptr<Texture> openEnvelope238;
};
