#pragma once
#include <optional>
#include <string_view>

#include "session/inventory_document.h"

class QzMorvGame;
struct PanelRow;
struct QzMutation;

// Throws some of a stack on the ground. The server prepares it, and the player confirms what it has prepared.
class ItemDrop {
 public:
  explicit ItemDrop(QzMorvGame& game) : game(game) {}

  void BeginDrop(const QzItemState& item, int64_t amount);
  PanelRow Row();
  void ReadDocuments();  // what has become of it?
  void ForgetWorld();

 private:
  QzMutation Newest() const;
  bool Prepared(const QzMutation& mutation) const;
  std::string_view Outcome(const QzMutation& mutation) const;
  void DropGUI();
  void Review(int32_t token);

  QzMorvGame& game;
  std::optional<QzItemState> dropPreview;  // with as many as are to be dropped
  int dropPreviewRevision = -1;
  int64_t former = 0;                   // token, of what was prepared before
  int64_t confirmed = 0;                // token, of what the player has confirmed
  bool awaited = false;                 // what becomes of that isn't told yet
  double askedAt = 0, confirmedAt = 0;  // s
};
