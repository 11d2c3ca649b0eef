#pragma once
#include "demo/server/features/clans.h"
#include "demo/server/features/townsfolk.h"
#include "features/clans/ClanMainPanel.h"
#include "features/clans/ClanModel.h"
#include "tests/support/client/DrawnClientTest.h"
#include "tests/support/client/OtherPlayer.h"

/// What the tests of clans and of their hunts share.
template <class Fixture>
class ClanPlay : public Fixture {
 protected:
  engine::Ref<Kiv::ClanModel> clans() { return this->mvc()->template Find<Kiv::ClanModel>(); }
  demo::Clan clanOnServer() { return *demo::Clan::of(this->world, this->onServer()); }
  demo::Account& player(std::string_view name) { return *demo::findPlayer(this->world, "name", name); }

  /// Through the clan house and the clan's hub.
  template <class Screen>
  engine::Ref<Screen> enter(std::string_view building) {
    if (!this->template view<Kiv::ClanMainPanel>()) {
      this->tapBuilding(Kiv::BUILD_CATEGORY::GUILD);
      this->choose(Kiv::HomePopMenuId::MENUID_CLANMAIN);
    }
    this->tapText(building);
    return this->template waitFor<Screen>();
  }

  /// The cell of a list whose label reads so.
  template <class Cell>
  engine::Ref<Cell> cell(const engine::Ref<Kiv::UIScroller>& list, auto label, const std::string& text) {
    for (const auto& item : list->GetItems())
      if (auto one = item.template as<Cell>(); ((*one).*label)->text() == text) return one;
    return {};
  }

  /// Keeps a finger on a widget while looking.
  void hold(const engine::Node& node, const std::function<void()>& look) {
    engine::Vec2 at = this->reach(node);
    this->app->press(at);
    this->wait(0.2);
    look();
    this->app->release(at);
    this->wait(0.2);
  }
};
