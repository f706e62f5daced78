/*
 * Finds a camera's view by name, searching backwards so that its latest drawing wins.
 */
#include "engine/render/frame_list.h"

const ViewList* FrameList::View(std::string_view cameraName) const {
  for (auto item = items.rbegin(); item != items.rend(); ++item)
    if (const ViewList* view = std::get_if<ViewList>(&*item); view && view->name == cameraName) return view;
  return nullptr;
}
