/*
 * Paints flat shapes and lit models into a grid of fine by fine samples for each pixel and
 * averages them into a PNG. Flat shapes describe themselves by a signed distance, which fill()
 * turns into coverage; clay() fits a model into a rectangle with laidOut() and finds its visible
 * points with a depth buffer of its own. Both end in lay(), which puts a colour over what is
 * there, so the order of calls is the order of layers. Places are given in pixels of the finished
 * picture, with y growing from the bottom to the top.
 */
#include "picture.h"

#include <algorithm>
#include <cmath>

#include "engine/render/bitmap.h"

namespace art {
namespace {

// The normal must have length 1. The viewer looks along +z, so the light's negative z puts it on
// the viewer's side.
vec3 lit(const SurfacePoint& point, vec3 normal) {
  static const vec3 light = glm::normalize(vec3(-0.45f, 0.8f, -0.65f));
  float sky = 0.5f + 0.5f * normal.y;
  // Light reaches a little past the edge of the shadow: a surface at right angles to it still gets
  // 0.2 / 1.2, about 0.17, and darkness begins only below -0.2. This keeps the shapes soft.
  float direct = std::max(0.f, (glm::dot(normal, light) + 0.2f) / 1.2f);
  float gleam = std::pow(std::max(0.f, glm::dot(normal, glm::normalize(light + vec3(0, 0, -1)))), 24.f);
  vec3 color =
      point.paint * point.shade *
      (glm::mix(vec3(0.5f, 0.44f, 0.42f), vec3(0.72f, 0.75f, 0.8f), sky) +
       vec3(0.62f, 0.56f, 0.46f) * direct);
  // The gleam is added without the paint, so it is white on any colour. The sum can exceed 1 and
  // is capped.
  return glm::min(color + gleam * 0.28f, vec3(1));
}

// Negative inside, zero on the edge, positive outside. For a box from 0 to 10 with round 2, the
// point (12, 5) gives beyond = (4, -3) and a distance of 4 - 2 = 2. Round must not exceed half the
// shorter side.
float boxDistance(vec2 at, vec2 low, vec2 high, float round) {
  vec2 beyond = glm::abs(at - (low + high) / 2.f) - (high - low) / 2.f + round;
  return glm::length(glm::max(beyond, vec2(0))) + std::min(std::max(beyond.x, beyond.y), 0.f) - round;
}

}  // namespace

vec4 solid(uint32_t color, float alpha) { return vec4(hex(color), alpha); }

// The rightmost turn acts first: half a turn brings the front, which models have at +z, to the
// viewer, and the tilt follows.
quat seen(float turn, float tilt) { return turned(-tilt, 0, 0) * turned(0, 180 + turn, 0); }

Picture::Picture(int width, int height)
    : width_(width), height_(height), pixels_(size_t(width) * size_t(height) * fine * fine) {}

// Stored colours are already multiplied by their alpha. Half-opaque white over solid black gives
// 0.5 + 0 * 0.5 for the colour and 0.5 + 1 * 0.5 = 1 for alpha. Here x and y count samples, not
// pixels.
void Picture::lay(int x, int y, vec4 color, float share) {
  float alpha = color.a * share;
  vec4& below = at(x, y);
  below = vec4(vec3(color) * alpha, alpha) + below * (1 - alpha);
}

template <class Distance>
void Picture::fill(
    Distance&& distance, vec2 low, vec2 high, vec4 top, vec4 bottom, float border, vec4 borderColor) {
  // One pixel is added on each side so that the soft edge isn't cut off, then the range is limited
  // to the picture.
  glm::ivec2 from = glm::max(glm::ivec2(glm::floor((low - 1.f) * float(fine))), glm::ivec2(0));
  glm::ivec2 to =
      glm::min(glm::ivec2(glm::ceil((high + 1.f) * float(fine))), glm::ivec2(width_, height_) * fine);
  for (int y = from.y; y < to.y; ++y)
    for (int x = from.x; x < to.x; ++x) {
      vec2 place = (vec2(x, y) + 0.5f) / float(fine);
      float away = distance(place);
      // The distance is measured in samples here: a sample right on the edge is covered by half,
      // and half a sample further out by nothing.
      float share = std::clamp(0.5f - away * fine, 0.f, 1.f);
      if (share <= 0) continue;
      // The border lies inside the shape. With a border of 3, a place 1 inside the edge has the
      // border's colour and one 5 inside has the fill.
      float inner = border > 0 ? std::clamp(0.5f - (away + border) * fine, 0.f, 1.f) : 1;
      vec4 color = glm::mix(bottom, top, std::clamp((place.y - low.y) / (high.y - low.y), 0.f, 1.f));
      lay(x, y, glm::mix(borderColor, color, inner), share);
    }
}

void Picture::box(vec2 low, vec2 high, float round, vec4 top, vec4 bottom, float border, vec4 borderColor) {
  fill([&](vec2 at) { return boxDistance(at, low, high, round); }, low, high, top, bottom, border,
       borderColor);
}

void Picture::crop(vec2 low, vec2 high, float round) {
  for (int y = 0; y < height_ * fine; ++y)
    for (int x = 0; x < width_ * fine; ++x) {
      float away = boxDistance((vec2(x, y) + 0.5f) / float(fine), low, high, round);
      // Scales alpha along with the colour, which is right because the colour is already
      // multiplied by it.
      at(x, y) *= std::clamp(0.5f - away * fine, 0.f, 1.f);
    }
}

void Picture::disc(vec2 center, float radius, vec4 top, vec4 bottom, float border, vec4 borderColor) {
  fill([&](vec2 at) { return glm::length(at - center) - radius; }, center - radius, center + radius, top,
       bottom, border, borderColor);
}

void Picture::line(vec2 from, vec2 to, float width, vec4 color) {
  vec2 way = to - from;
  auto distance = [&](vec2 at) {
    // Clamping to the two ends gives the line round caps. The ends must differ, or this divides by
    // zero.
    float along = std::clamp(glm::dot(at - from, way) / glm::dot(way, way), 0.f, 1.f);
    return glm::length(at - from - way * along) - width / 2;
  };
  fill(distance, glm::min(from, to) - width, glm::max(from, to) + width, color, color, 0, color);
}

void Picture::polygon(const std::vector<vec2>& corners, vec4 color) {
  vec2 low(1e9f), high(-1e9f);
  for (vec2 corner : corners) low = glm::min(low, corner), high = glm::max(high, corner);
  auto distance = [&](vec2 at) {
    float nearest = 1e9f;
    bool inside = false;
    for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
      vec2 a = corners[i], b = corners[j], way = b - a;
      float along = std::clamp(glm::dot(at - a, way) / glm::dot(way, way), 0.f, 1.f);
      nearest = std::min(nearest, glm::length(at - a - way * along));
      // Each edge crossed to the right of the point switches between outside and inside, so hollow
      // shapes work too. The first test also keeps level edges away from the division.
      if ((a.y > at.y) != (b.y > at.y) && at.x < (b.x - a.x) * (at.y - a.y) / (b.y - a.y) + a.x)
        inside = !inside;
    }
    return inside ? -nearest : nearest;
  };
  fill(distance, low, high, color, color, 0, color);
}

void Picture::shadow(vec2 center, vec2 reach, vec4 color) {
  glm::ivec2 from = glm::max(glm::ivec2((center - reach) * float(fine)), glm::ivec2(0)),
             to = glm::min(glm::ivec2((center + reach) * float(fine)), glm::ivec2(width_, height_) * fine);
  for (int y = from.y; y < to.y; ++y)
    for (int x = from.x; x < to.x; ++x) {
      vec2 out = ((vec2(x, y) + 0.5f) / float(fine) - center) / reach;
      // Full strength up to 0.35 of the reach, half at 0.675 and nothing at the rim. Dividing by
      // reach above turns the circle into an ellipse.
      lay(x, y, color, 1 - glm::smoothstep(0.35f, 1.f, glm::length(out)));
    }
}

std::vector<vec3> laidOut(const Surface& surface, quat turn, vec2 low, vec2 high, float outline, int parts) {
  std::vector<vec3> places;
  vec3 least(1e9f), most(-1e9f);
  for (const SurfacePoint& point : surface.points) places.push_back(turn * point.position);
  // Only points used by a triangle count for the size, so stray ones can't shrink the picture.
  for (uint32_t corner : surface.triangles) {
    least = glm::min(least, places[corner]);
    most = glm::max(most, places[corner]);
  }
  vec2 room = high - low - 2 * outline, size = vec2(most - least);
  // The smaller ratio keeps the proportions and lets the whole shape fit: a room of 100 by 50 for
  // a size of 2 by 2 gives 25. The outline was taken off both sides before. Depth stays unscaled,
  // as it is only compared.
  float scale = std::min(room.x / size.x, room.y / size.y) * float(parts);
  vec2 middle = (low + high) / 2.f * float(parts), center = vec2(most + least) / 2.f;
  for (vec3& place : places) place = vec3((vec2(place) - center) * scale + middle, place.z);
  return places;
}

void Picture::clay(
    const Surface& shown, quat turn, vec2 low, vec2 high, float outline, const Surface& cover) {
  Surface surface = shown;
  // The cover's triangles follow those of shown, which is how they are told apart below. The cover
  // also counts when the size is fitted.
  surface.add(cover);
  std::vector<vec3> places = laidOut(surface, turn, low, high, outline, fine);
  glm::ivec2 from = glm::max(glm::ivec2(low * float(fine)), glm::ivec2(0)),
             to = glm::min(glm::ivec2(high * float(fine)), glm::ivec2(width_, height_) * fine),
             area = glm::max(to - from, glm::ivec2(0));
  auto index = [&](int x, int y) { return size_t(y - from.y) * size_t(area.x) + size_t(x - from.x); };
  std::vector<vec4> seen(size_t(area.x) * size_t(area.y));
  std::vector<float> depth(seen.size(), 1e9f);
  for (size_t i = 0; i + 2 < surface.triangles.size(); i += 3) {
    const uint32_t* corner = &surface.triangles[i];
    vec3 a = places[corner[0]], b = places[corner[1]], c = places[corner[2]];
    float twice = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    // Triangles seen edge-on have no area to divide by. Either sign is accepted, so both sides of
    // a surface are drawn.
    if (std::abs(twice) < 1e-6f) continue;
    for (int y = std::max(from.y, int(std::min({a.y, b.y, c.y})));
         y <= std::min(to.y - 1, int(std::max({a.y, b.y, c.y}))); ++y)
      for (int x = std::max(from.x, int(std::min({a.x, b.x, c.x})));
           x <= std::min(to.x - 1, int(std::max({a.x, b.x, c.x}))); ++x) {
        vec2 p(float(x) + 0.5f, float(y) + 0.5f);
        // The weights of b and c; what is left to 1 belongs to a.
        float u = ((p.x - a.x) * (c.y - a.y) - (p.y - a.y) * (c.x - a.x)) / twice;
        float v = ((b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x)) / twice;
        if (u < 0 || v < 0 || u + v > 1) continue;
        size_t at = index(x, y);
        float near = a.z + (b.z - a.z) * u + (c.z - a.z) * v;
        if (near >= depth[at]) continue;
        depth[at] = near;
        // The cover has already written its depth, so it hides what lies behind it but leaves the
        // place empty. Parts in front of it are still drawn, whichever comes first.
        if (i >= shown.triangles.size()) {
          seen[at] = vec4(0);
          continue;
        }
        const SurfacePoint &pa = surface.points[corner[0]], &pb = surface.points[corner[1]],
                           &pc = surface.points[corner[2]];
        auto mixed = [&](vec3 at0, vec3 at1, vec3 at2) { return at0 + (at1 - at0) * u + (at2 - at0) * v; };
        SurfacePoint point;
        point.paint = mixed(pa.paint, pb.paint, pc.paint);
        point.shade = mixed(pa.shade, pb.shade, pc.shade);
        seen[at] = vec4(lit(point, glm::normalize(turn * mixed(pa.normal, pb.normal, pc.normal))), 1);
      }
  }

  int reach = int(std::lround(outline * fine));
  for (int y = from.y; y < to.y; ++y)
    for (int x = from.x; x < to.x; ++x) {
      vec4 here = seen[index(x, y)];
      if (here.a > 0) {
        lay(x, y, here, 1);
        continue;
      }
      bool near = false;
      // Looks for a drawn sample within a circle. It reads seen, which the outline never changes,
      // so the outline can't grow from itself. With a reach of 0 nothing is found and there is no
      // outline.
      for (int dy = -reach; dy <= reach && !near; ++dy)
        for (int dx = -reach; dx <= reach && !near; ++dx) {
          int nx = x + dx, ny = y + dy;
          bool isThere = nx >= from.x && ny >= from.y && nx < to.x && ny < to.y;
          near = isThere && dx * dx + dy * dy <= reach * reach && seen[index(nx, ny)].a > 0;
        }
      if (near) lay(x, y, solid(0x4a3226), 1);
    }
}

std::string Picture::png() const {
  engine::Bitmap bitmap(width_, height_);
  for (int y = 0; y < height_; ++y)
    for (int x = 0; x < width_; ++x) {
      vec4 sum(0);
      for (int dy = 0; dy < fine; ++dy)
        for (int dx = 0; dx < fine; ++dx)
          sum += pixels_[size_t(y * fine + dy) * size_t(width_ * fine) + size_t(x * fine + dx)] /
                 float(fine * fine);
      // Empty pixels are left alone, which also avoids dividing by zero.
      if (sum.a <= 0) continue;
      // Dividing by alpha gives back the plain colour that a PNG stores. If half the samples are
      // solid red and the rest empty, the pixel is full red with alpha 128, without a dark fringe.
      vec3 color = glm::clamp(vec3(sum) / sum.a, 0.f, 1.f) * 255.f + 0.5f;
      uint8_t* pixel = bitmap.at(x, y);
      pixel[0] = uint8_t(color.r), pixel[1] = uint8_t(color.g), pixel[2] = uint8_t(color.b);
      pixel[3] = uint8_t(sum.a * 255 + 0.5f);
    }
  return engine::writePng(bitmap);
}

}  // namespace art
