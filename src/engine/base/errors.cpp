/*
 * Finds a failure's kind through its runtime type, by dynamic_cast.
 */
#include "engine/base/errors.h"

std::string KindOf(const std::exception& failure) {
  const auto* error = dynamic_cast<const Error*>(&failure);
  return error ? error->Kind() : "UnexpectedError";
}
