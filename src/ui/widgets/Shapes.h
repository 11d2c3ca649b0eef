#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

// Graphics with a shape of their own.

namespace Kiv::UI {

/// A sprite that shapes are derived from.
class UIBaseImage : public Graphic, public LayoutPart {
 public:
  Ref<Sprite> sprite() const { return sprite_; }
  void setSprite(Ref<Sprite> sprite);
  /// The sprite that is shown: another one, while it is set, or the own.
  Ref<Sprite> overrideSprite() const { return override_ ? override_ : sprite_; }
  void setOverrideSprite(Ref<Sprite> sprite);

  Component& part() override { return *this; }
  Opt<Extent> extent(int axis) override;

 protected:
  void onCreate() override;
  void onDestroy() override;
  void fill(FlatMesh& mesh, Color color) override;
  Ref<Texture> texture() const override;
  /// How many pixels of the sprite a unit has.
  float pixelsPerUnit() const;

 private:
  void change(Ref<Sprite>& field, Ref<Sprite> sprite);
  Ref<Sprite> sprite_, override_;
};

/// A disc or a ring, whole or as a part that begins at the right and grows counter-clockwise: the mask of a
/// skill that cools down. Touches count inside of what is drawn.
class UICircleImage : public UIBaseImage {
 public:
  float fillPercent() const { return fillPercent_; }
  void setFillPercent(float share);
  bool filled() const { return filled_; }
  void setFilled(bool filled);  ///< false: a ring
  float thickness() const { return thickness_; }
  void setThickness(float thickness);  ///< of the ring
  int segements() const { return segements_; }
  void setSegements(int count);  ///< of the whole turn

  bool hits(Vec2 local) const override;
  const std::vector<Vec2>& innerVertices() const { return inner_; }
  const std::vector<Vec2>& outterVertices() const { return outer_; }

 protected:
  void fill(FlatMesh& mesh, Color color) override;

 private:
  float fillPercent_ = 1;
  bool filled_ = true;
  float thickness_ = 5;
  int segements_ = 20;
  std::vector<Vec2> inner_, outer_;  // the rims as drawn last
};

}  // namespace Kiv::UI

namespace LumoSDK::UI::Radar {

/// Six values as a hexagon. `UpdateValues` takes each with its maximum.
class UIRadarChart6 : public Graphic {
 public:
  void UpdateValues(List<Vec2> values);
  /// The corner of each value: lower right, bottom, lower left, upper left, upper right, top.
  std::array<Vec2, 6> corners() const;

 protected:
  void fill(FlatMesh& mesh, Color color) override;

 private:
  List<Vec2> values_;
};

}  // namespace LumoSDK::UI::Radar

namespace Kiv::UI {

/// A button that tells a fixed text.
class UIButtonData : public Component {
 public:
  std::string Value;
  Signal<const std::string&> onClick;

 protected:
  void onStart() override;
};

/// Fills the dropdown beside it from texts like "Red=1", and tells the value of the choice.
class UIDropdownData : public Component {
 public:
  List<std::string> datas;
  int selectIndex = 0;
  int type = 0;  ///< a GlobalCategory; others than NONE bring no entries
  bool hasEmpty = false;
  Signal<const Value&> onChange;

 protected:
  void onStart() override;
};

}  // namespace Kiv::UI
