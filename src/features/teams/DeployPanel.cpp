#include "features/teams/DeployPanel.h"

#include "engine/core/class_tables.h"
#include "features/heroes/HeroModel.h"
#include "features/teams/DeployHeroPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

ENGINE_CLASS(Kiv::UI::DeployPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int guideNumber = 3;  // of this panel
constexpr int guideStep = 10;   // that ends when the panel is left

}  // namespace

void DeployPanel::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(LeftArrow), {this, &DeployPanel::LeftArrowOnClick});
  ImageExtentions::AddClick(Ref<Image>(RightArrow), {this, &DeployPanel::RightArrowOnClick});
  ImageExtentions::AddClick(Ref<Image>(BtnBack), {this, &DeployPanel::OnBackClick});
  ButtonExtentions::AddClick(BtnBattle, {this, &DeployPanel::OnBattleClick});
}

void DeployPanel::OnDestroy() {
  UIDeployPanel::OnDestroy();
  if (space) destroy(space);
  if (util) util->Clear();
}

void DeployPanel::EntryCost(int value) {
  cost = value;
  EntryPay->setText(std::to_string(value));
}

void DeployPanel::type(DeployType value) {
  _type = value;
  bool isAttack = value == DeployType::PVP_POS_TYPE_ATTACK, isGuard = value == DeployType::PVP_POS_TYPE_GUARD;
  bool isStage = value == DeployType::PVE_POS;
  FormationTypeText->setText(
      isAttack  ? "TEXT_DEPLOY_TYPE_PVP_ATTACK"
      : isGuard ? "TEXT_DEPLOY_TYPE_PVP_DEFENSE"
                : "TEXT_DEPLOY_TYPE_PVE");
  BtnBattleText->setText(isStage ? "TEXT_GO" : "TEXT_MATCH");
  BtnBattle->node().setActive(!isGuard);
  ImgPay->ChangeClipByIndex(isStage ? 0 : 1);
}

// The stage

void DeployPanel::ShowHeroes(const List<Ref<DAOHero>>& heroes) {
  if (!space) InitHeroSlot();
  util->HideModels();
  util->heros = heroes;
  bench_.Fill(*this, GetDependency("UI/Quest/DeployHeroItem"), Content, heroes);
  for (auto& item : bench_.all()) {
    item->OnClick = {this, &DeployPanel::OnHeroItemClick};
    auto slot = item->DragObj->componentOrAdd<DeployStorageSlot>();
    slot->util = util;
    slot->UIControl = item;
  }
  for (auto& slot : util->Slots) slot->UpdateView();
  for (auto& hero : heroes) start(util->BuildModel(hero), EndWith{space});
  showJoined();
  turnTo(CurrentPageIndex);
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, guideNumber);
}

void DeployPanel::InitHeroSlot() {
  space = util->BuildStage(*this, *Bg, Heads, OverUI);
  util->Changed.add({this, &DeployPanel::showJoined});
}

void DeployPanel::ShowDeployCamera(bool flag) {
  if (space) space->setActive(flag);
}

// The bench

void DeployPanel::showJoined() {
  for (int i = 0; i < bench_.size(); ++i) bench_[i]->IsJoin(util->CheckHeroJoin(util->heros[i]->id));
}

void DeployPanel::OnHeroItemClick(DeployStorageItem& item) {
  auto hero = mvc->Find<HeroModel>()->FindHeroOrNpc(item.hero()->id);
  Vec2 face = Canvas::toScreen(item.IconFace->node().position(), item.IconFace->rect());
  auto request = viewManager()->ShowView<DeployHeroPanel>();
  request->data = hero;
  request->parent = node().parent();
  request->onStart = {
      this, [this, face](DeployHeroPanel& panel) {
        panel.type = _type;
        panel.SetPosition(face);
      }};
}

void DeployPanel::turnTo(int page) {
  int last = std::max(pages() - 1, 0);
  CurrentPageIndex = std::clamp(page, 0, last);
  Scroll->stop();
  if (CurrentPageIndex == last) {  // shows the end, whole
    Scroll->setPosition({last > 0 ? 1 : 0, 0});
  } else {
    constexpr float cellWidth = 160;
    Rect& content = Rect::of(*Content);
    content.setAnchoredPosition(
        {-float(CurrentPageIndex * PAGE_HERO_COUNT) * cellWidth, content.anchoredPosition().y});
  }
  LeftArrow->node().setActive(CurrentPageIndex > 0);
  RightArrow->node().setActive(CurrentPageIndex < last);
}

// Leaving

void DeployPanel::OnBattleClick() {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, guideStep);
  OnBattle();
}

void DeployPanel::OnBackClick() {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, guideStep);
  OnBack();
}

}  // namespace Kiv::UI
