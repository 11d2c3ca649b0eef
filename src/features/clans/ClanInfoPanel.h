#pragma once
#include "features/clans/ClanBindings.h"
#include "features/clans/ClanModel.h"

namespace Kiv::UI {

class PlayerIconPanel;

enum class ClanInfoTabType : int { None = -1, ClanList = 0, ApplyList = 1 };

/// A line of the clan list: a clan, or an application of the player.
struct ClanInfoItemData : Object, IListRow {
  ClanInfoTabType tabType = ClanInfoTabType::None;
  std::string id;  ///< of the clan or the application
  int Icon = 0, Border = 0, ClanLv = 0;
  std::string ClanName, ClanHeadName, ClanDeclaration, MemberInfo, ApplyRequire;
  bool IsRejected = false;

  Value RowKey() const override { return id; }
  static Ref<ClanInfoItemData> Of(const DAOClanHallVo& clan);
  static Ref<ClanInfoItemData> Of(const DAOClanApproval& application);
};

/// Where a player finds a clan, applies to it, or founds one.
class ClanInfoPanel : public UI::View::UIClanInfoPanel {
 public:
  static constexpr int COUNTOFONEPAGE = 30;

  Action<const std::string&> ShowPopupMsg = tellPlayer;
  ClanInfoTabType toggleIndex = ClanInfoTabType::None;
  int mClanHallVoPage = 1;
  int selectClanIcon = 0, selectClanFrame = 0;  ///< of the clan to be founded

  void OnInitialize() override;
  void OnClickClanInfoItem(IUIScrollItem& cell);

 private:
  void changeTab(const Ref<UIToggle>& toggle, int index);
  void refreshClans() { search(SearchInputField->text()); }
  void search(const std::string& name);
  void lookAgain();
  List<Ref<ClanInfoItemData>> clansIn(const JsonValue& reply);
  void showClans(const JsonValue& reply);
  void renewClans(const JsonValue& reply);
  void showApplications(const JsonValue& reply);
  void applied(const Ref<ClanInfoItemData>& clan, const JsonValue& reply);
  void enterHall();

  void openFounding();
  void chooseEmblem(int iconId, int frameId);
  void openPicker();
  void wirePicker(PlayerIconPanel& picker);
  void takePicked(int iconId, int frameId);
  void found();
  void founded();

  Ref<ClanModel> clanModel;
  Ref<AccountModel> accountModel;
  Ref<ToggleMgr> toggleMgr;
  Map<std::string, std::string> clanNames_;  // by id, of all that were listed: applications don't tell them
};

class ClanInfoItem : public Shows<Ref<ClanInfoItemData>, UI::View::UIClanInfoItem> {
 public:
  Ref<ClanInfoItemData> clanInfoItemData;

  void OnInitialize() override;
  void RefreshView() override;
};

}  // namespace Kiv::UI
