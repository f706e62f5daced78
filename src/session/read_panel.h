#pragma once
#include <memory>

#include "engine/base/errors.h"
#include "engine/json/record.h"

// Amounts, prices and times beyond it are taken for it, so that they can be added up without a thought.
inline constexpr int64_t greatestTold = int64_t{1} << 53;
void LimitNumbers(const JsonType& type, void* value);

// A document of the session, as `ReadRecord` reads it.
template <class Document>
std::optional<Document> ReadDocument(const std::string& text) {
  std::optional<Document> document = ReadRecord<Document>(text);
  if (document) LimitNumbers(JsonTypeOf<Document>::type, &*document);
  return document;
}

// A panel's document: ReadPanel<QzShop>(bridge.ReadShop()). Fails when there is none.
template <class Document>
std::shared_ptr<const Document> ReadPanel(const std::string& text) {
  std::optional<Document> document = ReadDocument<Document>(text);
  if (!document) throw InvalidDataError("The session module has no such document");
  return std::make_shared<const Document>(std::move(*document));
}
