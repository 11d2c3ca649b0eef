/*
 * Draws single buffs, either as a small icon with a round counter or as a list entry with name,
 * description and remaining rounds. The icon setters store their value and draw through picture()
 * and showRounds(), which each kind of icon supplies.
 */
#include "battle/hud/BuffIcons.h"

#include "framework/GameSetting.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"

namespace UI::Battle {

void BuffIcon::icon(const std::string& name) {
  // An unchanged name loads nothing again; an empty one leaves the old picture standing, though
  // icon_ becomes empty.
  if (!name.empty() && name != icon_) Kiv::UI::ShowPicture(picture(), "Icon/" + name);
  icon_ = name;
}

void BuffIcon::cd(int rounds) {
  cd_ = rounds;
  showRounds(rounds);
}

void BuffIcon::showKey() {
  if (!icon_.empty()) Kiv::UI::ShowPicture(picture(), format("Icon/{0}", IconId));
}

void BattleBuffIcon::showRounds(int rounds) {
  Text->setText(rounds >= 1 && rounds <= 100 ? std::to_string(rounds) : "");
}

void BattleBossBuff::showRounds(int rounds) { Text->setText(rounds < 100 ? std::to_string(rounds) : ""); }

}  // namespace UI::Battle

namespace Kiv::Battle3 {

void BattleBuffRenderer::RefreshView() {
  auto buff = shown();
  auto row = buff->config();
  UI::ShowPicture(ImgBuff, "Icon/" + row->icon);
  std::string name = ToLang(row->name);
  TxtName->setText(GameSettingInstance::DevEnvironment ? format("{0} ({1})", name, buff->configId) : name);
  std::string text = ToLang(row->des);
  // A desParam of "5,2" gives two values to fill in; without one the text bypasses formatList()
  // and stays as it is.
  if (!row->desParam.empty()) {
    Values params;
    for (const std::string& param : split(row->desParam, ",")) params.emplace_back(param);
    text = formatList(text, params);
  }
  TxtDes->setText(text);
  constexpr int longest = 99;
  TxtNum->setText(buff->lifeTime > longest ? "" : std::to_string(buff->lifeTime));
}

}  // namespace Kiv::Battle3
