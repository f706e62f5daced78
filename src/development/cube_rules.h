#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

struct QzCubeRecipe;
struct QzCubeState;

// What the server may be asked for at an exchange. It decides; this only keeps the client from asking in
// vain.
namespace CubeRules {

inline constexpr int noRecipe = 8192;  // from there on the server means none

// Phases of a request
inline constexpr int waiting = 1, uncertain = 2, done = 3;
bool UnderWay(const QzCubeState& cube);

int Most(const QzCubeRecipe& recipe);                                            // exchanges at once
std::optional<int> Quantity(const QzCubeRecipe& recipe, std::string_view text);  // none: it can't be so many
// `inventory`: the revision of the bags that the player sees.
bool CanExchange(const QzCubeState& cube, const QzCubeRecipe& recipe, int quantity, int inventory,
                 int64_t gold);

}  // namespace CubeRules
