#pragma once
// The drawing kit of every screen. A panel includes this and writes
//
//   Frame(bounds, "Csoport");
//   Text({282, 150, 742, 40}, LL("Még nincs csoportod.", "You have no party yet."), 17);
//   if (UiButtonV158({282, 575, 200, 44}, LL("Kilépés", "Leave"))) Leave();
//
// All of it belongs into an interface pass, and works on the kit of the game that runs it (ui/kit.h).
#include "ui/buttons.h"
#include "ui/canvas.h"
#include "ui/character_art.h"
#include "ui/character_parts.h"
#include "ui/choice_list.h"
#include "ui/clarity.h"
#include "ui/color_design.h"
#include "ui/display_language.h"
#include "ui/english.h"
#include "ui/entry_art.h"
#include "ui/fills.h"
#include "ui/inputs.h"
#include "ui/language_pick.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/panel_gesture.h"
#include "ui/panels.h"
#include "ui/phrase.h"
#include "ui/pictures.h"
#include "ui/sprites.h"
#include "ui/taskbar_art.h"
#include "ui/theme.h"
#include "ui/touch_scroll.h"
#include "ui/windows.h"
