#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "audio/voice_glyphs.h"
#include "engine/base/math.h"

class QzMorvGame;
class QzMorvVoiceConnection;
struct OverlayRow;

// Two buttons beside the minimap, for whom one hears and whom one talks to. Each opens a menu.
class VoiceHud {
 public:
  explicit VoiceHud(QzMorvGame& game);
  ~VoiceHud();

  void Poll(bool resting);  // each frame
  void Suspend();
  void DrawButtons();
  void DrawOverPanels();  // nobody is listened to without seeing it
  OverlayRow Menu();

  QzMorvVoiceConnection* Connection() const { return connection.get(); }  // none before the first world

 private:
  enum class Open { None, Speaker, Microphone };

  bool InParty() const;
  Rect SpeakerBounds() const;
  Rect MicrophoneBounds() const;
  Rect VoiceMenuBounds() const;
  void DrawSpeaker();
  void DrawMicrophone(const Rect& place);
  void DrawButton(const Rect& rect, bool microphone, int mode, bool active);
  void DrawMenu();
  void Choose(int mode);
  void Toggle(Open menu) { voiceMenu = voiceMenu == menu ? Open::None : menu; }

  QzMorvGame& game;
  std::unique_ptr<QzMorvVoiceConnection> connection;
  QzVoiceGlyphs glyphs;
  Open voiceMenu = Open::None;
  std::string observedVoiceError;
};
