#pragma once
#include <vector>

class QzMorvGame;
struct OverlayRow;
struct PanelRow;

// A subsystem, as the game's frame knows it: its door derives from this, and overrides what concerns it. When
// each call comes is written out in `QzMorvGame`; among themselves the rooms take turns in the order of
// `QzMorvGame::rooms`. A failure ends only the call of the room that it happens in.
class Room {
 public:
  explicit Room(QzMorvGame& game) : game(game) {}
  virtual ~Room() = default;
  Room(const Room&) = delete;
  Room& operator=(const Room&) = delete;

  virtual void ReadPreferences() {}  // once the content is ready
  virtual void ForgetWorld() {}      // it is left, for another one or for good
  virtual void ForgetPlayer() {}     // somebody else is played now, or nobody
  virtual void ForgetSession() {}    // it is over, however it ended
  virtual void LetGo() {}            // what fingers and keys hold doesn't count any more
  virtual void Rest() {}             // the player leaves the application for a while
  virtual void Resume() {}           // and comes back

  // In each frame
  virtual void Poll() {}           // whatever the session's stage
  virtual void Act() {}            // in a world that shows: what the player does
  virtual void Witness() {}        // the same, once everybody has their place: what has happened
  virtual void UseDocuments() {}   // the panels' documents are as new as they get
  virtual void PresentPosed() {}   // after the animation, with the bones of this frame
  virtual void ReadDocuments() {}  // not in each frame, but about three times a second while playing

  // In an interface pass, in a world that shows
  virtual void DrawLabels() {}  // on the world itself, such as names
  virtual void DrawHud() {}
  virtual void DrawOverPanels() {}

  virtual std::vector<PanelRow> Panels();                // that it draws
  virtual std::vector<OverlayRow> Overlays();            // what lies over others: ui/overlays.h
  virtual bool HoldsThePlayer() const { return false; }  // it takes all input from the world

  // A text is typed on a keyboard of the phone that the engine doesn't know; and the back button ends that.
  virtual bool Typing() const { return false; }
  virtual void EndTyping() {}

 protected:
  QzMorvGame& game;
};
