#pragma once
#include <string>
#include <string_view>

#include "engine/base/errors.h"

// For readers that refuse a document as soon as something in it is wrong:
//
//   Require(schema == 3, "Static barrier schema");
template <class Failure = FormatError>
void Require(bool sound, std::string_view fault) {
  if (!sound) throw Failure(std::string(fault));
}
