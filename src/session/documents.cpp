#include "session/skills_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

template struct JsonTypeOf<QzWorldSnapshot>;
template struct JsonTypeOf<QzSkills>;
template struct JsonTypeOf<QzSystems>;
