#include "ui/dialogs/CommRewardShowcase.h"

#include "framework/Framework.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/mvc/MVCPopUpMask.h"
#include "ui/widgets/ComeIn.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void CommRewardShowcase::Show(Value rewards, Action<> then) {
  auto request = Framework::Instance()->mvc->Find<IMVCViewManager>()->ShowView<CommRewardShowcase>();
  request->data = std::move(rewards);
  request->onStart = {request, [then](CommRewardShowcase& view) { view.OnSeen = then; }};
}

void CommRewardShowcase::OnInitialize() { OnTap(BtnClose, {this, &CommRewardShowcase::OnCloseView}); }

Opt<List<Value>> CommRewardShowcase::rewards() const {
  if (Data().isList()) return List<Value>(std::vector<Value>(Data().items()));
  if (Data().to<Ref<ConfigEquipment>>()) return List<Value>{Data()};
  if (auto bundle = Data().to<Ref<ConfigBundle>>())
    return bundle->items.map([](const Ref<ConfigBundleItem>& entry) { return Value(entry); });
  return {};
}

void CommRewardShowcase::RefreshView() {
  auto shown = rewards();
  if (!shown) return;
  cells_.Fill(*this, GetDependency("UI/Common/CommonRewardItemBox"), SetUI(shown->size()), *shown);
  for (const auto& cell : cells_.all()) cell->TxtItemName->node().setActive(false);
  ComeInTurn(cells_.all());
  uiScrollView->setPosition({0, 1});
}

/// Up to three stand in a short row, up to six in a long one, more in a list.
Ref<Node> CommRewardShowcase::SetUI(int count) {
  bool few = count <= 3, many = count > 6;
  LessThanTree->setActive(few);
  MoreThanTree->setActive(!few);
  uiScrollView->node().setActive(many);
  BtnClose->node().setLocalPosition({-12, few ? closeBtnYPosUp : closeBtnYPosDown, 0});
  return few ? LessRewards : many ? Content : MoreRewards;
}

void CommRewardShowcase::OnCloseView() {
  viewManager()->CloseView(*this);
  OnCloseViewCb();
}

void CommRewardShowcase::DelayClose() {
  BtnClose->node().setActive(false);
  if (auto mask = node().parent()->component<MVCPopUpMask>()) mask->maskClose = false;
  StartTask([this]() -> Task<> {
    co_await seconds(2);
    viewManager()->CloseView(*this);
  });
}

}  // namespace Kiv::UI
