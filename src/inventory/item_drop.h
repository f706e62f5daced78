#pragma once
#include <optional>
#include <string_view>

#include "game/server_request.h"
#include "session/inventory_document.h"
#include "ui/confirmation.h"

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
  using Result = ServerRequest::Result;

  const QzMutation& Mutation() const;
  bool Prepared(const QzMutation& mutation) const;
  static std::string_view Outcome(Result result);  // `Nothing`: nothing was dropped
  void DropGUI();
  void Review(int64_t token);
  void Confirm(int64_t token);

  QzMorvGame& game;
  std::optional<QzItemState> dropPreview;  // with as many as are to be dropped
  int dropPreviewRevision = -1;
  Confirmation<QzItemState> confirmation;
  int64_t confirmed = 0;  // the server's token that went back
  ServerRequest preparing, dropping;
  Result last = Result::Nothing;  // of the drop
};
