#pragma once
#include <memory>

#include "engine/base/errors.h"
#include "engine/json/record.h"

// A panel's document: ReadPanel<QzShop>(bridge.ReadShop()). Fails when there is none.
template <class Document>
std::shared_ptr<const Document> ReadPanel(const std::string& text) {
  std::optional<Document> document = ReadRecord<Document>(text);
  if (!document) throw InvalidDataError("The session module has no such document");
  return std::make_shared<const Document>(std::move(*document));
}
