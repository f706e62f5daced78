#pragma once

// One finger that pages a panel. Positions are canvas units, times seconds.
class QzPanelGesturePolicy {
 public:
  int Finger = -1;          // the captured one; -1: none
  bool Dragged = false;     // it has left the place where it went down, and doesn't tap any more
  double Began = 0;         // s
  double BlockedUntil = 0;  // clicks don't count before

  bool Captured() const { return Finger >= 0; }
  bool Begin(int finger, float x, float y, bool inside, double now = 0);
  void Move(int finger, float x, float y);
  int End(int finger, float x, float y, double now, bool cancelled);  // pages to turn: -1, 0 or 1
  int Turns(float x, float y, double now) const;  // the same for a finger that is there, and still down
  void Cancel(double now);                        // what the finger would have pressed isn't
  void LetGo();                                   // the finger is another control's
  void Suppress(double now);
  bool BlocksClick(double now) const { return Dragged || now < BlockedUntil; }

  static int Pages(int count, int pageSize);
  static int Page(int page, int step, int pages);

 private:
  float startX = 0, startY = 0;
};

bool PanelGestureBlocksClick();
void ResetPanelGesture();  // the fingers that are down do nothing until they are up
