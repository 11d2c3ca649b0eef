#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"
#include "net/GameServer.h"

namespace GameLaunch {

/// Lets a developer choose the server. Its layout has the first entry, which the others are copies of.
class ServerListNode : public Component {
 public:
  Action<const Ref<App::GameServer>&> onEnvSelected;

  void Init();
  void RefreshData();

 private:
  void OnEnvSelected(int index) { onEnvSelected(serverList_[index]); }
  Ref<Node> container() const { return node().child("ServerList/ServerContainerPanel"); }

  List<Ref<App::GameServer>> serverList_;
};

}  // namespace GameLaunch
