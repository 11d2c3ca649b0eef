#include "features/clans/ClanMainPanel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/IJumpController.h"

namespace Kiv::UI {

void ClanMainPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
  for (const Ref<ConfigClanMain>& row : tables().ClanMain)
    mainBtn.add(InstantiateViewComponent<ClanMainBtn>(GetDependency(ClanMainBtn::Layout), Content))
        ->SetData(row);
}

void ClanMainBtn::OnInitialize() { OnTap(root(), {this, &ClanMainBtn::OnSelfClick}); }

void ClanMainBtn::RefreshView() {
  configFamlyMain = shown();
  bool isOpen = configFamlyMain->open == 1;
  node().setActive(isOpen);
  btnName->setText(configFamlyMain->name);
  if (isOpen) ShowPicture(btnIcon, "Clan/Sprite/" + configFamlyMain->icon);
}

void ClanMainBtn::OnSelfClick() {
  int id = configFamlyMain->jumpId;
  auto target = GameConfigMgr::Instance()->FindJumpPoint(id);
  if (!target) return logError(format("跳转点未找到! {0}", id));
  mvc->Find<IJumpController>()->Jump(target);
}

}  // namespace Kiv::UI
