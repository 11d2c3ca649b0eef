/*
 * Offers two kinds of building for a free place and shows how many of each the player owns and may
 * own. Both kinds run through the same loops over choices(), which ties a category to its widgets.
 * A tap marks the kind and passes it on with the place; nothing is built here.
 */
#include "features/home/SelectBuildingPanel.h"

#include "config/GameConfigMgr.h"
#include "core/FuncPanelType.h"
#include "features/home/BuildingModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

using enum BUILD_CATEGORY;

List<SelectBuildingPanel::Choice> SelectBuildingPanel::choices() {
  return {{GOLDMINE, GoldItem, GoldNew, GoldActive, GoldIcon, GoldNewText, GoldOwn, GoldMax},
          {ROTISSERIE, MeatItem, MeatNew, MeatActive, MeatIcon, MeatNewText, MeatOwn, MeatMax}};
}

void SelectBuildingPanel::OnInitialize() {
  Build = shown();
  OnTap(BtnBack, {this, &SelectBuildingPanel::OnCloseClick});
  OnTap(Mask, {this, &SelectBuildingPanel::OnCloseClick});
  for (const Choice& each : choices()) {
    OnTap(each.item, {this, [this, kind = each.kind] { choose(kind); }});
    if (auto row = BuildingRules::LevelRow(GameConfigMgr::Instance()->FindBuild(int(each.kind)), 1))
      ShowIcon(each.icon, row->icon);
  }
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::SELECT_BUILDING_PANEL);
}

void SelectBuildingPanel::RefreshView() {
  auto model = mvc->Find<BuildingModel>();
  auto castle = model->CastleRow();
  // The limits stand in the castle's row, so without it the texts stay as they are.
  if (!castle) return;
  for (const Choice& each : choices()) {
    int owned = model->FindBuilsByConfigId(int(each.kind)).size();
    int limit = each.kind == GOLDMINE ? castle->goldMineBuildLimit : castle->rotisserieBuildLimit;
    each.own->setText(format(
        ToLang("{0} : {1}"), ToLang("TEXTL_OWNED"),
        format("<color=#{0}>{1}</color>", owned < limit ? "00ff00" : "ff0000", owned)));
    each.most->setText(format(ToLang("{0} : {1}"), ToLang("TEXT_MAX"), limit));
    // With a limit of 2, owning 0 shows the "new" tag, owning 1 hides it and owning 2 shows "max".
    // A limit of 0 shows "max" as well.
    bool isNew = owned == 0 && limit >= 1;
    each.isNew->setActive(isNew || owned == limit);
    each.tag->setText(ToLang(isNew ? "TEXT_NEW" : "TEXT_MAX"));
  }
}

void SelectBuildingPanel::choose(BUILD_CATEGORY kind) {
  for (const Choice& each : choices()) each.active->setActive(each.kind == kind);
  if (Build) OnSelectBuild(*Build, GameConfigMgr::Instance()->FindBuild(int(kind)));
}

}  // namespace Kiv::UI
