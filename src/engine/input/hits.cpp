#include "engine/input/hits.h"

#include <algorithm>
#include <tuple>

namespace engine {

namespace {

HitSource* widgets = nullptr;

void collectColliders(Vec2 screen, std::vector<Hit>& hits) {
  for (Camera* camera : Camera::all()) {
    if (!camera->running() || camera->target || !camera->pickMask) continue;
    for (const RayHit& hit : castRay(camera->ray(screen), camera->far, camera->pickMask))
      hits.push_back(
          {.node = &hit.collider->node(),
           .camera = camera,
           .order = camera->order,
           .distance = hit.distance});
  }
}

bool inFront(const Hit& a, const Hit& b) {
  return std::tuple(-a.order, !a.widget, -a.drawn, a.distance) <
         std::tuple(-b.order, !b.widget, -b.drawn, b.distance);
}

}  // namespace

void setWidgetHits(HitSource* source) { widgets = source; }
HitSource* widgetHits() { return widgets; }

std::vector<Hit> hitsAt(Vec2 screen) {
  std::vector<Hit> hits;
  if (widgets) widgets->collectHits(screen, hits);
  collectColliders(screen, hits);
  std::erase_if(hits, [](const Hit& hit) { return !hit.node || hit.node->doomed(); });
  std::stable_sort(hits.begin(), hits.end(), inFront);
  return hits;
}

}  // namespace engine
