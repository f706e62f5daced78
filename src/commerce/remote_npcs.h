#pragma once
#include <memory>
#include <string_view>

#include "actors/race_preview.h"
#include "commerce/remote_npc_policy.h"

class QzMorvGame;
class VipAccount;
struct PanelRow;
struct QzSystems;

// The panel "VIP NPC": members open the talk or the shop of ten people of the first map from anywhere.
class RemoteNpcs {
 public:
  RemoteNpcs(QzMorvGame& game, VipAccount& account);

  void RemoteNpcTick288();  // with each reading of the documents
  void ForgetWorld();
  void Rest() { figure.Release(); }
  void RemoteNpcBadge288();  // of the HUD
  PanelRow Row();

 private:
  void OpenRemoteNpc288();
  void RemoteNpcHello288();
  void Hear();
  void Command(const std::string& line);
  std::string_view RemoteNpcStatus288() const;
  void RemoteNpcGUI288();
  void DrawName(int index, const Rect& row);
  void DrawChosen(const Rect& column);

  QzMorvGame& game;
  VipAccount& account;
  QzRemoteNpcPolicy288 remoteNpc288;
  std::shared_ptr<const QzSystems> heard;  // the document whose events are known
  int remoteNpcChoice288 = 0;
  double remoteNpcHelloAt288 = -100;  // s
  RacePreview figure;
};
