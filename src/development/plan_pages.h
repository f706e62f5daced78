#pragma once
#include <optional>
#include <string_view>

class PlanRequests;
struct PanelRow;
struct QzProgress273;

// "Következő felszerelés": what the way leads to. `plan`: none yet.
PanelRow NextEquipmentPage(const std::optional<QzProgress273>& plan);

// "Első tárgyad": asks whether things are to be picked up automatically.
inline constexpr std::string_view firstItemPanel = "Első tárgyad";
PanelRow FirstItemPage(PlanRequests& requests);
