/*
 * Ties the panel to a stage found by name in the scene, hands the hero on it to HeroRotate and
 * reports that the panel has loaded.
 */
#include "features/creation/shared/CreateHeroPanel.h"

#include "assets/ModelShowcase.h"
#include "core/FuncPanelType.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void CreateHeroPanel::OnInitialize() {
  OnTap(BtnBack, {this, [this] { OnBack(); }});
  showSpace = findNode("CreateShowCase");
  showCase = showSpace->child("Camera/Background/ActorCase");
  heroCamera = showSpace->child("Camera")->component<Camera>();
  // A GameCharacter must already stand below ActorCase, since its node is taken here.
  node().componentOrAdd<HeroRotate>()->SetControlHero(&showCase->componentBelow<GameCharacter>()->node());
  OnTap(Avatar->component<Button>(), {this, [this] { OnShowAnimation(); }});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::CREATE_HERO);
}

}  // namespace Kiv::UI
