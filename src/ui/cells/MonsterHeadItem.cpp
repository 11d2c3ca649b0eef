#include "ui/cells/MonsterHeadItem.h"

#include "config/GameConfigMgr.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

int frameOf(const Ref<ConfigMonsterShape>& monster) {
  if (!monster) return 0;
  if (monster->type == MonsterType::BOSS) return 2;
  return monster->type == MonsterType::NPC_PLUS ? 1 : 0;
}

}  // namespace

void MonsterHeadItem::OnInitialize() { OnTap(Icon, {this, &MonsterHeadItem::ShowTips}); }

void MonsterHeadItem::RefreshView() {
  auto id = parseNumber<int>(Data().to<std::string>().orElse(""));
  if (!id) return;
  monster = GameConfigMgr::Instance()->FindMonsterShapeById(*id);
  ShowPicture(Icon, "Face/" + (monster ? monster->icon : "-1"));
  Frame1->ChangeClipByIndex(frameOf(monster));
  Frame2->ChangeClipByIndex(frameOf(monster));
}

void MonsterHeadItem::ShowTips() {
  if (AllowTips) ShowTipsData::For(ShowTipType::MonsterHead, monster, Ref<Image>(Icon))->Post();
}

}  // namespace Kiv::UI
