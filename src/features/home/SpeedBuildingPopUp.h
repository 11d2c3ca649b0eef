#pragma once
#include "config/Items.h"
#include "features/home/BuildingBindings.h"
#include "features/home/BuildingRules.h"

namespace Kiv::Models {
class AccountModel;
}

namespace Kiv::UI {

/// A way to finish sooner: gems, or an item of which each saves some time.
struct SpeedBuildItemData : Object {
  SpeedBuildType type = SpeedBuildType::USE_GEM;
  Ref<ConfigItem> item;
  int lastTime = 0;  ///< seconds that gems would save
};

class SpeedBuildingItem : public UI::View::UISpeedBuildingItem {
 public:
  Action<int> OnFinish;  ///< gets the price
  Action<const Ref<ConfigItem>&> OnUse, OnBuy;
  int PARSE = 60;  ///< seconds for a gem

  void SetData(engine::Value value) override;
  const Ref<SpeedBuildItemData>& Value() const { return data; }
  void Value(const Ref<SpeedBuildItemData>& row) { SetData(row); }
  void SetActive(bool chosen) override { Active->setActive(chosen); }
  void RefreshGem();

  void OnRegister() override;
  void OnInitialize() override;
  void RefreshView() override;

 private:
  void finish();
  void use();
  void buy();

  Ref<Models::AccountModel> accountModel;
  Ref<SpeedBuildItemData> data;
  int finishPrice = -1;
};

/// Counts down a build and offers to shorten it. It closes when the time is over.
class SpeedBuildingPopUp : public UI::View::UISpeedBuildingPopUp {
 public:
  Action<const Ref<Object>&, int> OnFinish;
  Action<const Ref<Object>&, const Ref<ConfigItem>&> OnUse;
  Action<const Ref<ConfigItem>&, const Ref<DAOBuild>&> OnBuy;
  Action<> OnBuildFinish;

  /// What takes its time: a building, or a schedule of the account.
  void Value(const Ref<Object>& subject);
  /// The building's number; 0 for anything else.
  int Subject() const;

  void OnInitialize() override;
  void RefreshView() override;
  void OnOpen() override;
  void OnShown() override;
  void OnUpdate() override;

  // For scripts
  void ActiveItem() {}

 private:
  using Rows = List<Ref<SpeedBuildItemData>>;

  void InitScrollview();
  void SortSpeedBuildItemDataById(Rows& rows) const;
  void OnSpeedBuildItemActive(LumoSDK::UI::IUIScrollItem& cell);
  void UpdateUITime();
  void ShowProgressAnim();
  void OnFillComplete() { shown = false; }
  void end();

  Ref<Object> data;
  Ref<SpeedBuildItemData> gems_ = make<SpeedBuildItemData>();  // the first row
  int64_t timeAt = 0, shownSeconds_ = -1;
  int totalSec = 0;
  float fillAmount = 0;  // that the bar moves to
  bool shown = false;    // it is moving
  bool ended_ = false;
};

}  // namespace Kiv::UI
