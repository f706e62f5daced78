#pragma once
#include "actors/actors.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "tests/support/client.h"
#include "world/world_projection.h"

// Pixels from the bottom left, on a screen of the canvas's size.
inline constexpr Vec2 stickMiddle{103.5f, 199.5f}, attackButton{1147, 155};

// A short touch on somebody in the world.
inline void TapOn(Client& client, int64_t actor) {
  const Vec3 body = client.game.actors->Find(actor)->node->Position() + Vec3(0, 0.4f, 0);
  client.engine.input.TouchDown(5, Vec2(QzWorldProjection::ScreenPoint(*client.game.view, body)));
  client.Frames(2);
  client.engine.input.TouchUp(5);
  client.Frames(2);
}

// By somebody who reads nothing.
inline void TapHastily(Client& client, Vec2 place) {
  client.engine.input.TouchDown(0,
                                {place.x, static_cast<float>(client.engine.input.ScreenSize().y) - place.y});
  client.Frames(1);
  client.engine.input.TouchUp(0);
  client.Frames(1);
}
inline void TapHastily(Client& client, std::string_view text) {
  TapHastily(client, client.screen.FindControl(text)->seen.Center());
}
