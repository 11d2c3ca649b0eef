#include "battle/hud/BattlePlayerIcon.h"

#include "battle/hud/Faces.h"
#include "battle/playback/BattleModel.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::BattlePlayerIcon, (engine::View), ())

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
  UI::FaceImages images{IconEye, IconFace, IconHair};
  auto hero = info.daoHero ? info.daoHero : Ref<DAOHero>(info.daoNpc);
  head->setActive(bool(info.daoHero));
  if (info.daoHero) HeadIcon->ChangeClipByIndex(int(info.daoHero->jobCategory) - 1);
  if (hero)
    images.ShowHero(*hero);
  else if (info.config)
    images.ShowPortrait("Face/" + info.config->icon);
}

void BattlePlayerIcon::RefreshHp() {
  if (auto info = actor()) hpImg_->setFillAmount(ratio(info->hp(), info->maxHp()) * maxValue_);
}

void BattlePlayerIcon::ShowCastText(const std::string& text) {
  LabelSkill->setText(text);
  SkillName->setActive(true);
  castText_.stop();
  castText_ =
      timer(this, CAST_TEXT_TIME, {this, [this] { SkillName->setActive(false); }}, {.clock = TimeKind::Real});
}

}  // namespace Kiv::Battle3
