/*
 * Lists the special buffs of a fight in two sections, those of the scene and those of the player.
 * Refreshing appends each title to the content, followed by one copied row per buff or by a node
 * that says there are none. The row template and both of those nodes are hidden at the start and
 * live in the popup's own layout.
 */
#include "battle/hud/SpecialBuffViewPopup.h"

#include "config/GameConfigMgr.h"
#include "framework/Languages.h"
#include "framework/mvc/IMVCViewManager.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void SpecialBuffViewPopup::OnInitialize() {
  for (auto* hidden : {&ItemRenderer, &ItemNoBlessBuff, &ItemNoStageBuff}) (*hidden)->setActive(false);
  OnTap(BtnClose, {this, &SpecialBuffViewPopup::CloseClick});
}

void SpecialBuffViewPopup::CloseClick() { viewManager()->CloseView(*this); }

void SpecialBuffViewPopup::RefreshView() {
  showSection(SceneBuffTitle, sceneBuffs, ItemNoStageBuff);
  showSection(PlayerBuffTitle, playerBuffs, ItemNoBlessBuff);
}

/// The title and what belongs to it become the last ones of the list.
void SpecialBuffViewPopup::showSection(
    const Ref<Node>& title, const Opt<List<int>>& buffs, const Ref<Node>& nothing) {
  auto append = [&](const Ref<Node>& part) {
    part->setParent(Content.get(), Place::Local);
    part->setActive(true);
  };
  append(title);
  // A list that was not set and an empty one are treated alike.
  if (!buffs || buffs->empty()) return append(nothing);
  for (int id : *buffs)
    if (auto row = GameConfigMgr::Instance()->FindConfigMonsterHidden(id)) addRow(*row);
}

void SpecialBuffViewPopup::addRow(const ConfigMonsterHidden& buff) {
  auto row = copyNode(*ItemRenderer, Content.get());
  row->setActive(true);
  auto icon = row->child("ImgIcon")->component<Image>();
  UIComponentExtensions::DOGray(icon, !activeBuffs || !activeBuffs->contains(buff.id));
  ShowPicture(icon, "Icon/" + buff.icon);

  auto write = [&](const char* label, const std::string& key, const List<std::string>& params) {
    Values values;
    for (const std::string& param : params) values.emplace_back(param);
    std::string text = ToLang(key);
    // A text without parameters skips formatList(), so it is shown exactly as translated.
    row->child(label)->component<Text>()->setText(values.empty() ? text : formatList(text, values));
  };
  write("TxtTitle", buff.title, buff.titleParams);
  write("TxtDes", buff.des, buff.desParams);

  row->child("GoQuality")->setActive(buff.quality >= 1);
  // Below quality 1 the whole badge is hidden, and its clip and text need no values.
  if (buff.quality < 1) return;
  row->child("GoQuality/ImgClipQuality")->component<UIImageClip>()->ChangeClipByIndex(buff.quality);
  auto quality = row->child("GoQuality/TxtQuality")->component<Text>();
  // The label's own text is a pattern: the quality is put into it, and the result is the key to
  // translate. This works once per row, since setText() overwrites the pattern; each row is a
  // fresh copy of the template.
  quality->setText(ToLang(format(quality->text(), buff.quality)));
}

}  // namespace Kiv::UI
