#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/math.h"

class QzMorvGame;
class Texture;
struct OverlayRow;

// Envelopes beside the minimap, one for each private conversation. Who hasn't been read yet comes first.
class Messenger {
 public:
  explicit Messenger(QzMorvGame& game);
  ~Messenger();

  OverlayRow Row();

 private:
  void Dock238();
  std::vector<std::string> Waiting() const;
  Rect DockRow238(int index, int rows) const;
  void DrawRow(const Rect& row, const std::string& name, int more);  // 0: it isn't for the rest of them

  QzMorvGame& game;
  std::unique_ptr<Texture> openEnvelope238;
};
