#include "support/support.h"

Support::Support(QzMorvGame& game) : Room(game) {}
Support::~Support() = default;
