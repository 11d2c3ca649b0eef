#pragma once
#include "features/mail/MailBindings.h"
#include "features/mail/MailModel.h"

namespace Kiv::UI {

/// The mailbox: the list at the left, the opened mail at the right.
class MailPopUp : public UI::View::UIMailPopUp {
 public:
  Action<const Ref<DAOMail>&> OnMailOpen, OnMailClaim;
  Ref<DAOMail> openMail;

  void OnInitialize() override;
  void OnOpen() override;
  void OnShown() override;
  void OnPopupDone() { allowScrolling(true); }
  void OnClose() override { DisableUpdateHook(); }
  void OnHiden() override { DisableUpdateHook(); }
  void OnUpdate() override;

  /// The mail that is being read stays open as long as it is in the list; else the first one opens.
  void RefreshView() override;
  void UpdateMail(const Ref<DAOMail>& mail);
  void RefreshMailContent(const Ref<DAOMail>& mail);
  void SetExtraItems(const List<Ref<MailExtraInfo>>& extra);

  void OnMailItemClick(IUIScrollItem& item, bool isActive);
  void OnClaimClick() { OnMailClaim(openMail); }

  /// Below 0 when the first stands higher in the list.
  static int SortMail(const Ref<DAOMail>& a, const Ref<DAOMail>& b);
  static Ref<ConfigReward> MailExtra2Rward(const Ref<MailExtraInfo>& attachment);

 private:
  Ref<ScrollView> letter() const { return TextName->node().componentAbove<ScrollView>(); }
  void allowScrolling(bool allow);
  int rowOf(const Ref<DAOMail>& mail) const;

  Ref<MailModel> model;
  std::string wordWhenEmpty_;  // the layout's own
  int64_t lastUpdateTime = 0;
  Cells<CommonItemBox> extraItems;
};

}  // namespace Kiv::UI
