/*
 * Emits, moves and draws particles on the CPU. Once a frame the Particles stage steps the running
 * systems; a step moves and ages what flies, removes what is spent and then emits what is due.
 * Drawing only reads that state and turns each particle into a quad that faces the viewpoint.
 * Playing governs emission alone, so particles in flight go on after a stop, while disabling
 * clears them.
 */
#include "engine/render/particles.h"

#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/loop/clock.h"
#include "engine/loop/frame.h"
#include "engine/render/surroundings.h"

namespace engine {
namespace {

float between(Vec2 range) { return randomFloat(range.x, range.y); }

// A unit vector within spread degrees of the y axis. Slices of a sphere of equal height have equal
// area, so an even choice of y spreads directions evenly. At 180, y runs from -1 to 1, the whole
// sphere; at 20, from about 0.94 to 1.
Vec3 direction(float spread) {
  float tilt = std::cos(glm::radians(std::clamp(spread, 0.f, 180.f)));
  float y = randomFloat(tilt, 1.f), around = randomFloat(0.f, 2 * float(M_PI)),
        out = std::sqrt(std::max(0.f, 1 - y * y));
  return {out * std::cos(around), y, out * std::sin(around)};
}

const Link stepsEachFrame = stage(Stage::Particles).add([] {
  // Goes by index and reads the size anew each time, so the loop stays valid if a step changes the
  // list.
  for (size_t i = 0; i < Drawn::all().size(); ++i)
    if (auto* particles = dynamic_cast<Particles*>(Drawn::all()[i]); particles && particles->running())
      guard(particles, "step", [&] { particles->step(clock().delta); });
});

}  // namespace

template <class Call>
void Particles::each(bool withChildren, Call&& call) const {
  // The cast lets the const alive() share this with the methods that change things.
  if (!withChildren || !nodeOrNull()) return call(const_cast<Particles&>(*this));
  for (const Ref<Particles>& one : node().componentsBelow<Particles>()) call(*one);
}

// Calls onEnable itself, because an earlier call did nothing while started_ was false.
void Particles::onStart() {
  started_ = true;
  onEnable();
}

// Before the first start its creator may still be setting the members.
void Particles::onEnable() {
  if (started_ && playOnStart) play(false);
}

void Particles::onDisable() {
  stop(false);
  clear(false);
}

void Particles::play(bool withChildren) {
  each(withChildren, [](Particles& one) {
    // Playing again while it plays neither restarts the time nor repeats the burst.
    if (one.playing_) return;
    one.playing_ = one.isNew_ = true;
    one.time_ = one.owed_ = 0;
    one.emit(one.burst);
  });
}

void Particles::stop(bool withChildren) {
  each(withChildren, [](Particles& one) { one.playing_ = false; });
}

void Particles::clear(bool withChildren) {
  each(withChildren, [](Particles& one) { one.particles_.clear(); });
}

bool Particles::alive(bool withChildren) const {
  bool any = false;
  each(withChildren, [&](Particles& one) { any |= one.playing_ || !one.particles_.empty(); });
  return any;
}

void Particles::emit(int count) {
  // Keeps the number alive within most: with 290 of 300, a burst of 50 gives 10. If most was
  // lowered below the number alive, this is negative and the loop does not run.
  count = std::min(count, most - this->count());
  for (int i = 0; i < count; ++i) {
    Particle made;
    Vec3 way = direction(spread);
    // The cube root fills the ball evenly; without it particles would crowd at the centre. A draw
    // of 0.5 lands at 0.79 of the radius.
    made.position = direction(180) * radius * std::cbrt(randomFloat(0.f, 1.f));
    made.speed = way * between(speed);
    if (worldSpace) {
      made.position = node().toWorld(made.position);
      // Only turned, not scaled, so the node's scale does not change the speed in the world.
      made.speed = node().rotation() * made.speed;
    }
    made.size = between(size);
    made.spin = between(spin);
    made.angle = spin == Vec2() ? 0.f : randomFloat(0.f, 360.f);
    made.age = 0;
    // Drawing divides the age by this, so it must not be 0.
    made.life = std::max(between(life), 0.01f);
    particles_.push_back(made);
  }
}

void Particles::emitFor(float seconds) {
  time_ += seconds;
  if (time_ >= duration) {
    playing_ = looping;
    // Carries the excess into the next loop: 5.2 seconds of 5 leave 0.2. A duration of 0 is kept
    // out, as fmod by 0 is not a number. However many loops a long step spans, it bursts once.
    if (looping && duration > 0) time_ = std::fmod(time_, duration);
    if (looping) emit(burst);
  }
  // At a rate of 10, a step of 0.25 seconds owes 2.5: two are emitted and 0.5 is kept. Those that
  // most turns away are not owed later.
  owed_ += rate * seconds;
  int due = truncate(owed_);
  owed_ -= float(due);
  emit(due);
}

/// A burst is seen on slow devices too: the time before it does not count, but for that of a usual frame.
void Particles::step(float seconds) {
  constexpr float usual = 1 / 30.f;
  if (std::exchange(isNew_, false)) seconds = std::min(seconds, usual);
  for (Particle& particle : particles_) {
    particle.age += seconds;
    particle.speed += gravity * seconds;
    // Held at 0, since a long step with strong drag would otherwise reverse the flight.
    particle.speed *= std::max(0.f, 1 - drag * seconds);
    particle.position += particle.speed * seconds;
    particle.angle += particle.spin * seconds;
  }
  std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
  // Comes last, so particles emitted here are first seen where they appear, at age 0.
  if (playing_) emitFor(seconds);
}

void Particles::draw(Drawing& drawing) {
  if (particles_.empty()) return;
  const Viewpoint& view = drawing.view;
  const Mat4& place = node().matrix();
  // Particles in the node's space grow with its scale, measured along its y axis; those in world
  // space do not.
  float scale = worldSpace ? 1 : glm::length(Vec3(place[1]));
  FlatMesh& flat = drawing.addFlat({}, material(), sortingOrder, node().position());
  bool glows = material() && material()->additive;  // before the body on which it appears; smoke rises behind
  for (const Particle& particle : particles_) {
    float spent = particle.age / particle.life;
    Color color = lerp(startColor, endColor, spent);
    if (fadeIn > 0) color.a *= clamp01(spent / fadeIn);
    if (fadeOut > 0) color.a *= clamp01((1 - spent) / fadeOut);
    float half = particle.size * scale * lerp(1.f, endSize, spent) / 2, turn = glm::radians(particle.angle);
    Vec3 x = (view.right * std::cos(turn) + view.up * std::sin(turn)) * half;
    Vec3 y = (view.up * std::cos(turn) - view.right * std::sin(turn)) * half;
    Vec3 center = worldSpace ? particle.position : Vec3(place * Vec4(particle.position, 1));
    size_t first = flat.vertices.size();
    flat.quad({-1, -1}, {1, 1}, {0, 0, 1, 1}, packColor(color));
    // The quad's corners are -1 and 1 at first and serve as factors for the two turned half axes.
    // Starting at first leaves vertices alone that were in the mesh before.
    for (size_t i = first; i < flat.vertices.size(); ++i) {
      Vec3& corner = flat.vertices[i].position;
      corner = center + x * corner.x + y * corner.y;
      corner = aboveFloor(view, glows ? towardsEye(view, corner, half) : corner);
    }
  }
}

}  // namespace engine

ENGINE_CLASS(engine::Particles, (engine::Renderer),
             (duration, looping, playOnStart, worldSpace, rate, burst, most, life, speed, size, spin, radius,
              spread, gravity, drag, endSize, fadeIn, fadeOut, startColor, endColor))
