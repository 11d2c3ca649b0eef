#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

// Paths of the chapter map: smooth curves through anchors, each with two handles that bend them.

namespace Kiv::DrawCurve {

/// A line on the canvas through points of the world.
class CurveLine : public Graphic {
 public:
  float width = 10;
  const List<Vec3>& points() const { return points_; }
  void setPoints(List<Vec3> points);

 protected:
  void fill(FlatMesh& mesh, Color color) override;

 private:
  List<Vec3> points_;
};

/// An entry of a path: an anchor, or a handle.
struct CurvePosInfo {
  Ref<Node> trans;
  int stageId = 0;
  Vec3 vec{0};  ///< its place when the entry was made

  CurvePosInfo() = default;
  CurvePosInfo(const Ref<Node>& trans, int stageId)
      : trans(trans), stageId(stageId), vec(trans->localPosition()) {}
};

/// The path: anchor, its outgoing handle, the next one's incoming handle, the next anchor, and so on.
class DrawCurve : public Component {
 public:
  static constexpr int SEGMENT_COUNT = 60;
  static constexpr float CONST_Z = -10;
  static constexpr Vec3 CONST_OFFSET{0, 50, 0};

  /// The one of the scene, below the node "Area".
  static Ref<DrawCurve> Instance();

  /// Makes the line, and the points that all others are copies of.
  void Init();
  void SetLine();
  void Clear();
  Ref<Node> LoadPointByLocalPos(
      const Ref<Node>& sample, Vec3 localPos, const Ref<Node>& parent, bool showAuxiliaryLines);
  void UpdateLine(const Ref<Node>& anchorPoint, Vec3 offsetPos1, Vec3 offsetPos2);
  const List<CurvePosInfo>& points() const { return m_allPoints; }
  const List<Vec3>& line() const { return m_lineRenderer->points(); }

  static void DrawTheCurve(const List<CurvePosInfo>& allPoints, const Ref<CurveLine>& lineRenderer);
  static Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3);

  // For scripts
  /// Adds an anchor, with the handles between it and the last one. Stored places are taken from the end of
  /// `output`, as they were put there.
  void AddSinglePoint(const Ref<Node>& parent, int stageId, List<CurvePosInfo>* output = nullptr,
                      bool showAuxiliaryLines = true);
  void DeletePoint(Ref<Node> anchorPoint);
  List<CurvePosInfo> Output() const;

 protected:
  void onCreate() override { SetLine(); }
  void onLateFrame() override { DrawTheCurve(m_allPoints, m_lineRenderer); }

 private:
  Ref<Node> makeSample(const char* name, Color color);
  void remove(Ref<Node> point);

  List<CurvePosInfo> m_allPoints;
  Ref<Node> m_controlPoint, m_anchorPoint;
  Ref<CurveLine> m_lineRenderer;
};

/// A point that can be dragged. An anchor takes its handles along.
class CurvePointControl : public Component, public Handles<Pointer::Drag> {
 public:
  Ref<Node> m_controlObject;   ///< the incoming handle
  Ref<Node> m_controlObject2;  ///< the outgoing handle
  Vec3 offsetPos1 = DrawCurve::CONST_OFFSET, offsetPos2 = -DrawCurve::CONST_OFFSET;

  void onPointer(const PointerEvent& event) override { OnDrag(event); }
  void OnDrag(const PointerEvent& eventData);
  void DrawControlLine();

  // For scripts
  void HideAuxiliaryLines();

 protected:
  void onLateFrame() override { DrawControlLine(); }
  void onDestroy() override;

 private:
  Ref<CurveLine> lineRenderer;  // to the handles
};

}  // namespace Kiv::DrawCurve
