#pragma once
#include "engine/input.h"
#include "features/home/HomeBindings.h"
#include "features/home/HomeBuild.h"
#include "features/home/shared/HomePopMenuId.h"

namespace Kiv::Models {
class BuildingModel;
}

namespace Kiv::UI {

/// One thing that can be done with a building.
class HomePopMenuButton : public UI::View::UIPopMenuButton {
 public:
  Action<HomePopMenuId> OnClick;

  HomePopMenuId ID() const { return id; }
  void ID(HomePopMenuId value);
  void SetHomeBuild(const Ref<HomeBuild>& build) { homeBuild = build; }
  /// Shows a lock; a tap on it tells why.
  void Disabled(bool value);

  void OnInitialize() override;
  void RefreshView() override;

 private:
  bool ShowRed() const;
  bool showsAmount() const;
  int amount() const;
  void tap();
  void tellWhyLocked() const;

  HomePopMenuId id{};
  Ref<HomeBuild> homeBuild;
  Ref<Models::BuildingModel> buildingModel;
};

/// The menu over a chosen building: a row of buttons, by its kind and what it is doing.
class HomePopMenu : public Shows<Ref<HomeBuild>, UI::View::UIHomePopMenu> {
 public:
  Action<HomePopMenuId> OnClick;
  Ref<HomeBuild> Build;

  /// After the building has changed.
  void RefreshPopMenuButton() { RefreshView(); }
  void OnClosePanel() { OnCloseClick(); }
  const List<HomePopMenuId>& Entries() const { return ids; }
  const List<Ref<HomePopMenuButton>>& Buttons() const { return buttons; }

  void OnInitialize() override;
  void RefreshView() override;
  void OnClose() override;

 private:
  void OnChildButtonClick(HomePopMenuId id) { OnClick(id); }
  void fillEntries();
  void showEntry(HomePopMenuButton& button, HomePopMenuId entry);

  List<HomePopMenuId> ids;
  List<Ref<HomePopMenuButton>> buttons;
};

/// Lets a finger on the menu move the home camera. Scripts add it.
class HomePopMenuDrag
    : public Component,
      public Handles<Pointer::Down, Pointer::BeginDrag, Pointer::Drag, Pointer::Click> {
 public:
  Action<> OnClosePanel;
  void onPointer(const PointerEvent& event) override;

  // For scripts
  void SetCamera(const Ref<Node>& camera) { controlCamera = camera; }

 private:
  Opt<Vec3> worldPoint(const PointerEvent& event) const;

  Ref<Node> controlCamera;
  Vec3 offset{0};
  Vec2 startPos{0};
};

}  // namespace Kiv::UI
