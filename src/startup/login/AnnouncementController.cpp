#include "startup/login/AnnouncementController.h"

#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"
#include "startup/login/LoginController.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {
namespace {

/// A text of the layout, then the copies beside it.
List<Ref<Node>> copiesOf(const Text& text) {
  return text.node().parent()->children().where([&](auto& each) { return each->name == text.node().name; });
}

}  // namespace

void AnnouncementPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { onClose(); }});
  OnTap(BtnJumpFB, {this, [this] { onJumpFB(); }});
}

void AnnouncementPanel::RefreshView() {
  auto notice = Data().to<Ref<DAOAnnouncement>>();
  auto all = notice ? List<Ref<DAOAnnouncement>>{notice} : Data().as<List<Ref<DAOAnnouncement>>>();
  BtnJumpFB->node().setActive(bool(notice));
  Node& place = *Content;
  while (copiesOf(*TxtTittle).size() < all.size()) {
    copyNode(TxtTittle->node(), &place);
    copyNode(TxtContent->node(), &place);
  }
  auto titles = copiesOf(*TxtTittle), contents = copiesOf(*TxtContent);
  for (int i = 0; i < all.size(); ++i) {
    titles[i]->component<Text>()->setText(all[i]->title);
    contents[i]->component<Text>()->setText(all[i]->content);
  }
  rebuildNow(Rect::of(place));
}

}  // namespace Kiv::UI

namespace Kiv::Controllers {

constexpr const char* shownKey = "wex.announcement.shown.id";  // "id|time" of the last daily one

void AnnouncementController::OnRegister() {
  model = mvc->Find<SlashModel>();
  notifier->AddNotify(GameNotifyIds::ANNOUNCEMENT_ACQUIRED, {this, &AnnouncementController::ShowIfDue})
      .AddNotify(GameNotifyIds::LOGIN_SHOWUP, {this, &AnnouncementController::ShowIfDue})
      .AddNotify(GameNotifyIds::SHOW_ANNOUNCEMENT, {this, &AnnouncementController::ShowAnnouncementView});
}

bool AnnouncementController::ShowsByItself(const DAOAnnouncement& announcement, DateTime now) {
  if (announcement.type == DAOAnnouncement::TYPE_MAINTAIN) return true;
  if (announcement.showType == DAOAnnouncement::SHOW_TYPE_LOGIN) return true;
  if (announcement.showType != DAOAnnouncement::SHOW_TYPE_DAY) return false;
  auto shown = split(preferences().text(shownKey), "|");
  if (shown.size() < 2 || shown[0] != announcement.id) return true;
  auto time = parseDate(shown[1]);
  return !time || time->date() != now.date();
}

void AnnouncementController::ShowIfDue() {
  if (!model->announcements.empty() &&
      ShowsByItself(*model->announcements.first(), Zone::device().at(utcNow())))
    ShowAnnouncementView();
}

void AnnouncementController::ShowAnnouncementView() {
  if (model->announcements.empty() || !viewManager->FindView<LoginPanel>()) return;

  auto first = model->announcements.first();
  bool isNotice = first->type == DAOAnnouncement::TYPE_MAINTAIN;
  auto request = viewManager->ShowOnce<AnnouncementPanel>();
  request->data = isNotice ? Value(first) : Value(model->announcements);
  request->onStart = {this, &AnnouncementController::OnPanelShown};
  if (isNotice || first->showType != DAOAnnouncement::SHOW_TYPE_DAY) return;
  preferences().set(shownKey, first->id + "|" + Zone::device().at(utcNow()).text());
  preferences().save();
}

void AnnouncementController::OnPanelShown(AnnouncementPanel& panel) {
  panel.onClose = {this, [this] { viewManager->CloseView<AnnouncementPanel>(); }};
  panel.onJumpFB = {this, &AnnouncementController::OpenSocialPage};
}

void AnnouncementController::OpenSocialPage() {
  if (!device().openAddress(AppConfig::Instance()->facebookURL)) ShowPopupMsg("This page cannot be opened.");
}

}  // namespace Kiv::Controllers
