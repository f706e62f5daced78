#pragma once

class QzMorvGame;

// The HUD's button for the community. It makes way for the rail of the game's systems.
void CommunityHud226(const QzMorvGame& game);
