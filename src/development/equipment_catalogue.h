#pragma once
#include <future>
#include <memory>

#include "development/equipment_book.h"

class QzMorvGame;

// Reads the content's list of equipment once, on another thread while a world is on its way, so that nobody
// who opens a panel waits for it. One that can't be read is none for the whole run.
class EquipmentCatalogue {
 public:
  explicit EquipmentCatalogue(QzMorvGame& game) : game(game) {}

  void Prepare();
  const EquipmentBook* Get();                // none: it isn't there (yet)
  const QzEquipment273* Find(int64_t item);  // the same of one thing

 private:
  QzMorvGame& game;
  bool begun = false;
  std::future<std::unique_ptr<const EquipmentBook>> reading;
  std::unique_ptr<const EquipmentBook> book;
};
