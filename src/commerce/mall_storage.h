#pragma once
#include <optional>

#include "commerce/storage_password.h"
#include "engine/base/math.h"
#include "game/server_request.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "ui/panels.h"

class QzMorvGame;

// "Tárgypiac-raktár": what the account has bought in the mall. It opens with a password of its own, and the
// player takes whole stacks out into the bags.
class MallStorage {
 public:
  explicit MallStorage(QzMorvGame& game) : game(game), password(game) {}

  PanelRow Row();
  void ReadDocuments();
  void ForgetWorld();
  void Rest() { password.Forget(); }

 private:
  struct Chosen {
    int64_t owner, epoch;
    QzItemState item;
    bool operator==(const Chosen&) const = default;
  };

  const QzMallStorageV163& Storage() const;
  void Open();
  void Close();
  void OpenWhenAsked();
  ServerRequest::Revision State() const;  // another one as soon as the server tells more
  ServerRequest::Answer Told() const;     // of what is taken out

  Chosen Choice(const QzItemState& item) const;
  const QzItemState* StorageChosenV163() const;             // none: it isn't what it was
  int StorageEmptyCellV163(const QzItemState& item) const;  // of the main bag; -1: there is none
  bool Busy() const;  // nothing is taken out until it is known what came of the last time
  void Take(const QzItemState& item, int cell);
  void Unlock();

  void StoragePanelGUIV163();
  void DrawPassword();
  void DrawCells();
  void DrawCell(const QzItemState* item, const Rect& rect);
  void DrawChosen();
  void DrawFooter() const;
  void DrawClosed();

  QzMorvGame& game;
  StoragePassword password;
  int refusedPassword = -1;  // revision of the storage that told so
  int phase = -1;            // that was told last
  int page = 0;
  std::optional<Chosen> chosen;
  Vec2 scroll{0};
  ServerRequest opening, taking, unlocking;
  int lockedAt = -1, closedAt = -1;  // revisions of the storage
  QzItemState taken;                 // out last,
  int takenIn = 0;                   // and in which phase: the one before it, or that of the server at work
};
