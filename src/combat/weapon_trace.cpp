/*
 * Turns the recent path of a blade into a translucent strip mesh on a child of the figure's node.
 * Tick passes the blade's ends, or none while no strike runs, to that hand's spline, lets it
 * refill the mesh, and sets how much of the fixed index list is drawn. A hand is made at its first
 * blade and then kept, so its band can still fade out after the strike.
 */
#include "combat/weapon_trace.h"

#include "effects/effect_material.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"

namespace {

constexpr uint32_t mostQuads = 63;
constexpr EffectLook translucent{.src = 5, .dest = 6, .rgbScale = 1, .operation = 4};

}  // namespace

QzMorvWeaponTrace::QzMorvWeaponTrace(QzMorvNativeAssets& assets) : assets(assets) {}
QzMorvWeaponTrace::~QzMorvWeaponTrace() = default;

QzMorvWeaponTrace::Hand QzMorvWeaponTrace::MakeHand() {
  Hand hand{.mesh = std::make_unique<Mesh>("PC WeaponTrace spline"),
            .material = EffectMaterial(assets, GetEngine().graphics.shaders, "", translucent)};
  hand.mesh->dynamic = true;
  // Two triangles join a pair of corners to the next pair. The last of the 63 quads ends at corner
  // 127, so the list covers up to 64 places along the band.
  for (uint32_t corner = 0; corner < 2 * mostQuads; corner += 2)
    for (uint32_t next : {0, 1, 2, 2, 1, 3}) hand.mesh->indices.push_back(corner + next);
  Node& node = GetNode().AddChild("Eredeti PC fegyvercsóva");
  node.SetLayer(GetNode().Layer());
  hand.renderer = node.Add<MeshRenderer>();
  hand.renderer->mesh = *hand.mesh;
  hand.renderer->materials = {*hand.material};
  hand.renderer->castsShadows = hand.renderer->receivesShadows = false;
  return hand;
}

void QzMorvWeaponTrace::Tick(QzMorvOriginalModel& model) {
  const double now = GetEngine().clock.Now();
  for (size_t side = 0; side < hands.size(); ++side) {
    std::optional<Hand>& hand = hands[side];
    const auto blade = model.WeaponTraceActive() ? model.WeaponTraceEndpoints(side == 1) : std::nullopt;
    if (!hand && !blade) continue;
    if (!hand) hand = MakeHand();
    hand->spline.Observe(now, blade);
    hand->spline.Fill(now, GetNode().WorldToLocal(), *hand->mesh);
    const int corners = static_cast<int>(hand->mesh->positions.size());
    hand->renderer->SetEnabled(corners >= 4);
    if (corners < 4) continue;
    // Corners come in pairs: 10 of them make 5 places, 4 quads and 24 indices. Fewer than 4 make
    // no quad, hence the way out above.
    hand->mesh->parts = {{0, (corners / 2 - 1) * 6}};
    hand->mesh->RecalculateBounds();
    hand->mesh->VerticesChanged();
  }
}

void QzMorvWeaponTrace::Clear() {
  for (std::optional<Hand>& hand : hands) {
    if (!hand) continue;
    hand->spline.Reset();
    if (hand->renderer) hand->renderer->SetEnabled(false);
  }
}
