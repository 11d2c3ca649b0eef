#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

/// A sprite that shapes are derived from.
class UIBaseImage : public engine::Graphic, public engine::LayoutPart {
 public:
  engine::Ref<engine::Sprite> sprite() const { return m_Sprite; }
  void setSprite(engine::Ref<engine::Sprite> sprite);
  /// The sprite that is shown: another one, while it is set, or the own.
  engine::Ref<engine::Sprite> overrideSprite() const {
    return m_OverrideSprite ? m_OverrideSprite : m_Sprite;
  }
  void setOverrideSprite(engine::Ref<engine::Sprite> sprite);
  engine::Ref<engine::Texture> mainTexture() const;
  /// How many pixels of the sprite a unit has.
  float pixelsPerUnit() const;

  engine::Component& part() override { return *this; }
  engine::Opt<engine::Extent> extent(int axis) override;

 protected:
  void onCreate() override;
  void onDestroy() override;
  void fill(engine::FlatMesh& mesh, engine::Color color) override;
  engine::Ref<engine::Texture> texture() const override { return mainTexture(); }

 private:
  void markChanged();

  engine::Ref<engine::Sprite> m_Sprite, m_OverrideSprite;
};

/// A disc or a ring, whole or as a part that begins at the right and grows counter-clockwise: the mask of a
/// skill that cools down. Touches count inside of what is drawn.
class UICircleImage : public UIBaseImage {
 public:
  using Rim = std::vector<engine::Vec2>;

  float fillPercent() const { return fillPercent_; }
  void setFillPercent(float share);
  bool filled() const { return filled_; }  ///< "fill" in layouts and scripts
  void setFilled(bool filled);             ///< false: a ring
  float thickness() const { return thickness_; }
  void setThickness(float thickness);  ///< of the ring
  int segements() const { return segements_; }
  void setSegements(int count);  ///< of the whole turn

  bool hits(engine::Vec2 local) const override;
  static bool Contains(engine::Vec2 point, const Rim& outer, const Rim& inner);
  /// Adds how often a ray from the point to the right crosses the rim.
  static void RayCrossing(engine::Vec2 point, const Rim& rim, int& crossings);

  // For scripts
  const Rim& innerVertices() const { return inner_; }
  const Rim& outterVertices() const { return outer_; }

 protected:
  void fill(engine::FlatMesh& mesh, engine::Color color) override;

 private:
  float fillPercent_ = 1;
  bool filled_ = true;
  float thickness_ = 5;
  int segements_ = 20;
  Rim inner_, outer_;  // as drawn last
};
