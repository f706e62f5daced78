/*
 * Opens the area first, then the scrolling column inside it.
 */
#include "ui/touch_scroll.h"

#include "ui/kit.h"

TouchLayout::TouchLayout(const Rect& viewport) : area(viewport), column(UiKit::Now().panels.list.scroll) {}
