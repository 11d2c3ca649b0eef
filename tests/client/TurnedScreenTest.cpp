// Players turn their phones at any time: what is open then lies as if it had been opened on that screen.
#include "features/home/HomePanel.h"
#include "features/mail/MailPopUp.h"
#include "features/missions/MissionPopUp.h"
#include "features/stages/QuestPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/ClientTest.h"
#include "ui/dialogs/CommTips.h"
#include "ui/dialogs/ShowTipsData.h"

namespace Kiv {
namespace {

using namespace UI;

struct TurnedScreenTest : ClientTest {
  using View = Ref<MVCViewBase>;
  using Places = std::map<std::string, Vec4>;  // lower left and upper right corners, by path

  void prepareScreen() override { turn(isTall); }
  void turn(bool toTall) {
    gpu::use(toTall ? gpu::nullBackend(750, 1334) : gpu::nullBackend(1334, 750));
    if (mvc()) wait();
  }

  View openMail() {
    NotifyHelper::Send(GameNotifyIds::SHOW_MAIL);
    return waitFor<MailPopUp>();
  }
  View openTheDay() {
    NotifyHelper::Send(GameNotifyIds::SHOW_MISSION);
    auto popup = waitFor<MissionPopUp>();
    tap(popup->TogDaily);
    wait();
    return popup;
  }
  View openTip() {
    Ref<Image> icon = view<HomePanel>()->PlayerIcon;
    ShowTipsData::For(ShowTipType::Item, ItemFace::Money(Currency::GEM), icon)->Post();
    return waitFor<CommTips>();
  }
  View openMap() {
    tapBuilding(BUILD_CATEGORY::QUEST);
    choose(HomePopMenuId::MENUID_QUEST);
    return waitFor<QuestPanel>();
  }

  static Places placesOn(const MVCViewBase& view) {
    Places places;
    for (Component* component : allComponents()) {
      auto* graphic = dynamic_cast<Graphic*>(component);
      if (!graphic || !graphic->running() || !graphic->node().path().starts_with(view.node().path()))
        continue;
      const Rect& rect = graphic->rect();
      auto corner = [&](Vec2 at) { return Canvas::toScreen(graphic->node().toWorld(Vec3(at, 0)), rect); };
      std::string name = graphic->node().path();
      while (places.contains(name)) name += "'";
      places[name] = {corner(rect.min()), corner(rect.max())};
    }
    return places;
  }

  bool isTall = false;
};

TEST_F(TurnedScreenTest, WhatIsOpenLiesAsIfOpenedThere) {
  const std::pair<const char*, View (TurnedScreenTest::*)()> screens[] = {
      {"mail", &TurnedScreenTest::openMail},
      {"missions of the day", &TurnedScreenTest::openTheDay},
      {"a tip", &TurnedScreenTest::openTip},
      {"the map", &TurnedScreenTest::openMap}};
  std::map<std::pair<std::string, bool>, Places> opened, turned;
  for (bool tall : {false, true}) {
    isTall = tall;
    forget();  // nothing was read yet
    playAsVeteran();
    for (auto [name, open] : screens) {
      auto view = (this->*open)();
      ASSERT_TRUE(view) << name;
      opened[{name, tall}] = placesOn(*view);
      turn(!tall);
      turned[{name, !tall}] = placesOn(*view);
      turn(tall);
      view->viewManager()->CloseView(*view);
      wait();
    }
  }
  for (const auto& [screen, places] : opened)
    for (const auto& [widget, place] : places) {
      Vec4 apart = glm::abs(turned[screen][widget] - place);
      EXPECT_LT(std::max({apart.x, apart.y, apart.z, apart.w}), 3)
          << screen.first << (screen.second ? " on a tall screen: " : " on a wide screen: ") << widget;
    }
}

}  // namespace
}  // namespace Kiv
