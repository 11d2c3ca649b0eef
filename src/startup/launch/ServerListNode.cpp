#include "startup/launch/ServerListNode.h"

#include "engine/core/class_tables.h"
#include "engine/ui.h"
#include "startup/launch/WebConfig.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(GameLaunch::ServerListNode, (engine::Component), ())

namespace GameLaunch {

void ServerListNode::Init() {
  serverList_ = App::WebConfig::Instance()->ServerListData;
  auto place = container();
  auto entry = place->child(0);
  for (int i = 0; i < serverList_.size(); ++i) copyNode(*entry, place.get())->setActive(true);
}

void ServerListNode::RefreshData() {
  auto place = container();
  for (int i = 0; i < serverList_.size(); ++i) {
    auto entry = place->child(i + 1);  // after the one that they are copies of
    entry->componentBelow<Text>()->setText(serverList_[i]->props->name);
    OnTap(entry, {this, [this, i] { OnEnvSelected(i); }});
  }
  rebuildNow(Rect::of(*place));
}

}  // namespace GameLaunch
