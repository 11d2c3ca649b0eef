/*
 * Edits and draws a smooth path of points that can be dragged. AddSinglePoint puts anchors and
 * handles into m_allPoints in path order; DrawTheCurve takes four neighbours at a time as one
 * cubic curve and hands the samples to a CurveLine, which builds the mesh. CurvePointControl moves
 * its node when dragged and lets UpdateLine take the handles along. The curve is read from the
 * nodes' places in each late frame, so a move needs no further notice.
 */
#include "ui/widgets/DrawCurve.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::DrawCurve::CurveLine, (engine::Graphic), (width))
ENGINE_CLASS(Kiv::DrawCurve::CurvePosInfo, (), (stageId, vec))
ENGINE_CLASS(Kiv::DrawCurve::DrawCurve, (engine::Component), ())
ENGINE_CLASS(Kiv::DrawCurve::CurvePointControl, (engine::Component), (m_controlObject, m_controlObject2))

namespace Kiv::DrawCurve {

namespace {

constexpr int uiLayer = 5;
constexpr const char* anchorName = "AnchorPoint";

Ref<CurveLine> makeLine(const char* name, Node* parent, Color color) {
  auto place = Node::create(name, parent);
  Rect::of(*place);
  place->layer = uiLayer;
  auto line = place->add<CurveLine>();
  line->setColor(color);
  line->takesHits = false;
  return line;
}

}  // namespace

// The line

void CurveLine::setPoints(List<Vec3> points) {
  // DrawTheCurve hands over the whole line in each late frame; a path that did not move must not
  // have its mesh built anew.
  if (points == points_) return;
  points_ = std::move(points);
  markShape();
}

void CurveLine::fill(FlatMesh& mesh, Color color) {
  uint32_t packed = packColor(color);
  for (int i = 1; i < points_.size(); ++i) {
    Vec2 from(node().toLocal(points_[i - 1])), to(node().toLocal(points_[i]));
    // Two equal points have no direction: normalizing a zero vector would put NaN into the mesh.
    if (from == to) continue;
    // Half the width, at a right angle to the segment: from (0, 0) to (10, 0) with width 10, side
    // is (0, 5) and the corners are (0, -5), (0, 5), (10, 5), (10, -5).
    Vec2 way = glm::normalize(to - from) * width / 2.0f, side(-way.y, way.x);
    auto first = uint32_t(mesh.vertices.size());
    for (Vec2 corner : {from - side, from + side, to + side, to - side})
      mesh.vertices.push_back({.position = Vec3(corner, 0), .color = packed});
    mesh.triangle(first, first + 1, first + 2);
    mesh.triangle(first, first + 2, first + 3);
  }
}

// The path

Ref<DrawCurve> DrawCurve::Instance() {
  auto known = all<DrawCurve>();
  if (!known.empty()) return known.first();
  auto place = Node::create("LineRenderer", findNode("Area").get());
  Rect::of(*place);
  place->layer = uiLayer;
  return place->add<DrawCurve>();
}

void DrawCurve::Init() {
  SetLine();
  if (!m_controlPoint) m_controlPoint = makeSample("ControlPoint", {1, 0, 0, 1});
  if (!m_anchorPoint) m_anchorPoint = makeSample(anchorName, {0, 1, 0, 1});
}

void DrawCurve::SetLine() {
  if (!m_lineRenderer) m_lineRenderer = makeLine("Line", &node(), {0, 0, 1, 1});
}

void DrawCurve::Clear() {
  for (const CurvePosInfo& point : std::exchange(m_allPoints, {}))
    if (point.trans) destroy(point.trans);
  m_lineRenderer->setPoints({});
}

Ref<Node> DrawCurve::makeSample(const char* name, Color color) {
  auto sample = Node::create(name, &node());
  sample->setActive(false);
  sample->layer = uiLayer;
  Rect::of(*sample).setSize({20, 20});
  sample->add<Image>()->setColor(color);
  sample->add<CurvePointControl>();
  return sample;
}

Ref<Node> DrawCurve::LoadPointByLocalPos(
    const Ref<Node>& sample, Vec3 localPos, const Ref<Node>& parent, bool showAuxiliaryLines) {
  if (!sample) return {};
  auto point = copyNode(*sample, parent.get());
  // DeletePoint and DrawControlLine know an anchor by its name alone, so a copy has to carry the
  // sample's name exactly.
  point->name = sample->name;
  point->setLocal({{localPos.x, localPos.y, CONST_Z}, euler(Vec3(0)), Vec3(1)});
  point->setActive(showAuxiliaryLines);
  return point;
}

void DrawCurve::AddSinglePoint(
    const Ref<Node>& parent, int stageId, List<CurvePosInfo>* output, bool showAuxiliaryLines) {
  // Takes the last stored place off the list, or the usual one when none is left. The order of the
  // calls below thus matters: outgoing handle, incoming handle, anchor. A list in the order of
  // Output is used up from its end, so A, a, b, B comes back as B, b, a, A.
  auto next = [&](Vec3 usual) {
    if (!output || output->empty()) return usual;
    Vec3 stored = output->last().vec;
    output->removeAt(output->size() - 1);
    return stored;
  };
  Init();
  Ref<Node> incoming;
  if (!m_allPoints.empty()) {
    auto last = m_allPoints.last().trans;
    // The outgoing handle hangs beside the old anchor, not the new one, because UpdateLine reckons
    // its place from that anchor's local position.
    auto outgoing =
        LoadPointByLocalPos(m_controlPoint, next(-CONST_OFFSET), last->parent(), showAuxiliaryLines);
    incoming = LoadPointByLocalPos(m_controlPoint, next(CONST_OFFSET), parent, showAuxiliaryLines);
    last->component<CurvePointControl>()->m_controlObject2 = outgoing;
    m_allPoints.add({outgoing, stageId});
    m_allPoints.add({incoming, stageId});
  }
  auto anchor = LoadPointByLocalPos(m_anchorPoint, next(Vec3(0)), parent, showAuxiliaryLines);
  anchor->component<CurvePointControl>()->m_controlObject = incoming;
  m_allPoints.add({anchor, stageId});
}

void DrawCurve::remove(Ref<Node> point) {
  if (!point) return;
  m_allPoints.removeWhere([&](const CurvePosInfo& entry) { return entry.trans == point; });
  destroy(point);
}

void DrawCurve::DeletePoint(Ref<Node> anchorPoint) {
  auto control = anchorPoint ? anchorPoint->component<CurvePointControl>() : nullptr;
  if (!control || anchorPoint->name != anchorName) return;
  // Asked before anything is removed, as another entry is last afterwards. With A, a, b, B,
  // deleting B takes b and B, then the dangling a, and leaves A alone.
  bool isLast = !m_allPoints.empty() && m_allPoints.last().trans == anchorPoint;
  remove(control->m_controlObject);
  remove(control->m_controlObject2);
  remove(anchorPoint);
  if (isLast && m_allPoints.size() > 1) {  // the anchor before leads nowhere now
    auto dangling = m_allPoints.last().trans;
    remove(dangling);
    if (auto before = m_allPoints.last().trans->component<CurvePointControl>())
      before->m_controlObject2 = nullptr;
  }
  // DrawTheCurve does not touch the line below four entries, so the old curve has to be wiped
  // here.
  if (m_allPoints.size() <= 1) m_lineRenderer->setPoints({});
}

void DrawCurve::UpdateLine(const Ref<Node>& anchorPoint, Vec3 offsetPos1, Vec3 offsetPos2) {
  auto control = anchorPoint->component<CurvePointControl>();
  if (!control) return;
  Vec3 at = anchorPoint->localPosition();
  // Handles are set, not shifted: with the usual offsets an anchor at (100, 20) puts them at (100,
  // 70) and (100, -30).
  if (control->m_controlObject) control->m_controlObject->setLocalPosition(at + offsetPos1);
  if (control->m_controlObject2) control->m_controlObject2->setLocalPosition(at + offsetPos2);
}

List<CurvePosInfo> DrawCurve::Output() const {
  return m_allPoints.map([](const CurvePosInfo& point) {
    CurvePosInfo stored;
    stored.stageId = point.stageId;
    // Read from the node, because the entry's own vec still holds the place from before any drag.
    stored.vec = point.trans->localPosition();
    return stored;
  });
}

Vec3 DrawCurve::CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
  float u = 1 - t;
  return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
}

void DrawCurve::DrawTheCurve(const List<CurvePosInfo>& allPoints, const Ref<CurveLine>& lineRenderer) {
  if (allPoints.size() < 4) return;
  List<Vec3> line;
  // Neighbouring curves share an anchor, hence steps of 3: seven entries give curves from 0 and 3,
  // 120 points in all. Steps count from 1, so the shared anchor comes up once.
  for (int i = 0; i + 3 < allPoints.size(); i += 3)
    for (int step = 1; step <= SEGMENT_COUNT; ++step)
      line.add(CalculateCubicBezierPoint(
          float(step) / SEGMENT_COUNT, allPoints[i].trans->position(), allPoints[i + 1].trans->position(),
          allPoints[i + 2].trans->position(), allPoints[i + 3].trans->position()));
  lineRenderer->setPoints(std::move(line));
}

// A point

void CurvePointControl::OnDrag(const PointerEvent& eventData) {
  auto parent = node().parent();
  if (!parent || !parent->rect) return;
  auto at = Canvas::toLocal(eventData.position, Rect::of(*parent));
  if (!at) return;
  node().setLocalPosition({*at, DrawCurve::CONST_Z});
  // A handle has no handles of its own, so for it this moves nothing.
  DrawCurve::Instance()->UpdateLine(&node(), offsetPos1, offsetPos2);
}

void CurvePointControl::HideAuxiliaryLines() {
  if (lineRenderer) lineRenderer->node().setActive(false);
  node().setActive(false);
}

void CurvePointControl::DrawControlLine() {
  if (node().name != anchorName || (!m_controlObject && !m_controlObject2)) return;
  if (!lineRenderer)
    lineRenderer = makeLine("AnchorPointLineRender", node().parentOrNull(), {1, 0.92f, 0.016f, 1});
  List<Vec3> points;
  if (m_controlObject) points.add(m_controlObject->position());
  points.add(node().position());
  if (m_controlObject2) points.add(m_controlObject2->position());
  lineRenderer->setPoints(std::move(points));
}

void CurvePointControl::onDestroy() {
  // The line hangs beside the point, not below it, so it would outlive the point.
  if (lineRenderer) destroy(Ref<Object>(&lineRenderer->node()));
}

}  // namespace Kiv::DrawCurve
