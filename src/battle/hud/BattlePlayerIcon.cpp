#include "battle/hud/BattlePlayerIcon.h"

#include "battle/playback/BattleModel.h"
#include "ui/cells/HeroFace.h"

namespace Kiv::Battle3 {

void BattlePlayerIcon::OnInitialize() {
  hpImg_ = HpCircle->node().component<Image>();
  maxValue_ = hpImg_->fillAmount();
}

void BattlePlayerIcon::RefreshView() {
  auto info = actor();
  if (!info) return;
  showFace(*info);
  RefreshHp();
  HpCircle->ChangeClipByIndex(mvc->Find<BattleModel>()->IsActorInHostTeam(*info) ? 0 : 1);
}

void BattlePlayerIcon::showFace(const AvatarInfo& info) {
  auto hero = info.daoHero ? info.daoHero : Ref<DAOHero>(info.daoNpc);
  head->setActive(bool(info.daoHero));
  if (info.daoHero) HeadIcon->ChangeClipByIndex(int(info.daoHero->jobCategory) - 1);
  if (hero)
    UI::ShowFace(*hero, IconEye, IconFace, IconHair);
  else if (info.config)
    UI::ShowFace("Face/" + info.config->icon, IconEye, IconFace, IconHair);
}

void BattlePlayerIcon::RefreshHp() {
  if (auto info = actor()) hpImg_->setFillAmount(GetRatio(info->hp(), info->maxHp()));
}

void BattlePlayerIcon::ShowCastText(const std::string& text) {
  LabelSkill->setText(text);
  SkillName->setActive(true);
  castText_.stop();
  castText_ =
      timer(this, CAST_TEXT_TIME, {this, [this] { SkillName->setActive(false); }}, {.clock = TimeKind::Real});
}

}  // namespace Kiv::Battle3
