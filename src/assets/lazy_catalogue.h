#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "engine/base/backoff.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"

// A table of the content that is read when it is first asked for. One that can't be read is tried again after
// a while, and the log tells of it once.
template <class Table>
class LazyCatalogue {
 public:
  // `read` throws what is wrong; the kind of that follows `warning` in the log.
  LazyCatalogue(std::string warning, std::function<Table()> read, Backoff retry = {.first = 0.5})
      : warning(std::move(warning)), read(std::move(read)), retry(retry) {}

  const Table* Get(double now) {  // none: it can't be read yet
    if (!table && retry.Due(now)) Read(now);
    return table ? &*table : nullptr;
  }

 private:
  void Read(double now) {
    try {
      table = read();
    } catch (const std::exception& failure) {
      if (retry.failures == 0) LogWarning(warning + ' ' + KindOf(failure));
      retry.Failed(now);
    }
  }

  std::string warning;
  std::function<Table()> read;
  std::optional<Table> table;
  Backoff retry;
};
