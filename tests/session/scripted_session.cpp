/*
 * Puts the bridge on a new node and registers the script as its module.
 */
#include "tests/session/scripted_session.h"

#include "engine/scene/scene.h"

ScriptedSession::ScriptedSession() : bridge(engine.scene.AddNode("Qz").Add<QzMorvSessionBridge>()) {
  engine.modules.Add("hu.skelna.mobile.ClientNative", module);
  engine.clock.SetFrameLength(0.1);
}
