/*
 * Steps the running animators once a frame. Each layer of the controller has its own run of a
 * state: step moves its time on, follows a state that has ended into the next one, and lays the
 * clip over the nodes through a binding, mixing two states while a fade lasts. play and crossFade
 * only choose the state and its time; the nodes change at a later step. Events met on the way are
 * gathered and sent once the layers are done.
 */
#include "engine/anim/animator.h"

#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"

namespace engine {

namespace {

void stepAnimators() {
  auto& all = Animator::all();
  // The size is read anew each round and the Ref held through the step, because hearers of events
  // may make or drop animators.
  for (size_t i = 0; i < all.size(); ++i) {
    Ref<Animator> animator = all[i];
    // Whoever still refers to one that is gone keeps it in this list.
    if (animator && animator->running())
      guard(animator.raw(), "step", [&] { animator->step(clock().delta); });
  }
}

const Link bound = stage(Stage::Animators).add([] { stepAnimators(); });

}  // namespace

int AnimatorLayer::find(std::string_view state) const {
  return states.indexWhere([&](const AnimatorState& known) { return known.name == state; });
}

void Animator::setController(Ref<AnimatorController> controller) {
  if (controller == controller_ && controller) return;
  controller_ = std::move(controller);
  layers_.clear();
  if (!controller_) return;
  for (const AnimatorLayer& layer : controller_->layers) {
    LayerRun run{.weight = layer.weight};
    run.now.state = layer.start.empty() ? (layer.states.empty() ? -1 : 0) : layer.find(layer.start);
    layers_.add(std::move(run));
  }
}

void Animator::play(std::string_view state, int layer, float time) {
  Place place = find(state, layer);
  if (place.state < 0) return;
  auto& clip = controller_->layers[place.layer].states[place.state].clip;
  enter(place, 0, clip ? double(time) * clip->length : 0);
}

void Animator::crossFade(std::string_view state, float duration, FadeTime unit, int layer) {
  Place place = find(state, layer);
  if (place.state < 0) return;
  if (unit == FadeTime::OfRunning) {
    const Run& running = layers_[place.layer].now;
    // A duration of 0.25 over a running clip of 2 seconds fades for 0.5; with no clip running it
    // becomes 0, an immediate change.
    auto clip = running.state < 0 ? nullptr : stateOf(place.layer, running).clip;
    duration *= clip ? clip->length : 0;
  }
  enter(place, duration, 0);
}

std::string Animator::state(int layer) const {
  if (!layers_.hasIndex(layer) || layers_[layer].now.state < 0) return {};
  return stateOf(layer, layers_[layer].now).name;
}

float Animator::normalizedTime(int layer) const {
  if (state(layer).empty()) return 0;
  const Run& run = layers_[layer].now;
  auto& clip = stateOf(layer, run).clip;
  double time = std::max(run.time, 0.0);
  // 3 seconds into a clip of 2 give 1.5. A state with nothing to play counts as ended, so waiting
  // for 1 does not hang.
  return clip && clip->length > 0 ? float(time / clip->length) : 1;
}

float Animator::weight(int layer) const { return layers_.hasIndex(layer) ? layers_[layer].weight : 0; }

void Animator::setWeight(int layer, float weight) {
  if (layers_.hasIndex(layer)) layers_[layer].weight = clamp01(weight);
}

List<Ref<AnimationClip>> Animator::clips() const {
  List<Ref<AnimationClip>> all;
  if (!controller_) return all;
  for (const AnimatorLayer& layer : controller_->layers)
    for (const AnimatorState& state : layer.states)
      if (state.clip && !all.contains(state.clip)) all.add(state.clip);
  return all;
}

void Animator::step(float seconds) {
  due_.clear();
  // A timeline's frame stops only the showing; times, fades and events go on.
  bool shows = yielded_ != clock().frame;
  for (int i = 0; i < layers_.size(); ++i) {
    LayerRun& layer = layers_[i];
    if (layer.now.state < 0) continue;
    double passed = double(seconds * speed);
    // This may enter the next state, so the fade is worked out only afterwards.
    move(i, layer.now, passed, true);

    float part = 1;
    if (layer.before.state >= 0) {
      layer.faded += std::abs(float(passed));
      part = layer.fade > 0 ? std::min(layer.faded / layer.fade, 1.0f) : 1;
      if (part < 1)
        move(i, layer.before, passed, false);
      else
        layer.before = {};
    }
    float weight = i == 0 ? 1 : layer.weight;
    if (!shows) continue;
    // The old state goes first and the new one is mixed over it: 0.1 into a fade of 0.4 seconds,
    // by a quarter of the layer's weight.
    if (layer.before.state >= 0) show(i, layer.before, weight);
    show(i, layer.now, weight * part);
  }
  // last, because who hears them may play another state or exchange the controller
  for (const ClipEvent& event : due_)
    if (running()) sendAnimationEvent(node(), event.name, event.value);
}

// Holds for the present frame number only, so it must come before this frame's step and again in
// each further frame.
void Animator::yieldFrame() { yielded_ = clock().frame; }

Animator::Place Animator::find(std::string_view state, int layer) const {
  for (int i = 0; controller_ && i < controller_->layers.size(); ++i)
    if (layer == anyLayer || layer == i)
      if (int found = controller_->layers[i].find(state); found >= 0) return {i, found};
  return {};
}

const AnimatorState& Animator::stateOf(int layer, const Run& run) const {
  return controller_->layers[layer].states[run.state];
}

void Animator::enter(Place place, float fade, double time) {
  LayerRun& layer = layers_[place.layer];
  // A state that has not begun, its time still -1, is not faded out. An entry during a fade drops
  // the older of the two states.
  layer.before = fade > 0 && layer.now.state >= 0 && layer.now.time >= 0 ? std::move(layer.now) : Run();
  layer.fade = fade;
  layer.faded = 0;
  layer.now = {.state = place.state, .time = -1, .binding = {}};
  if (time > 0) layer.now.time = time;
}

void Animator::move(int layer, Run& run, double seconds, bool tells) {
  const AnimatorState& state = stateOf(layer, run);
  double before = run.time;
  // The first move lands on 0 whatever time has passed, so nothing of the clip's start is skipped.
  run.time = before < 0 ? 0 : std::max(before + seconds * double(state.speed), 0.0);
  if (!tells || !state.clip) return;
  state.clip->eachEvent(before, run.time, state.loop, [this](const ClipEvent& event) {
    due_.push_back(event);
  });

  bool ended = !state.loop && run.time >= double(state.clip->length) && !state.next.empty();
  if (int next = ended ? controller_->layers[layer].find(state.next) : -1; next >= 0)
    enter({layer, next}, state.fade, 0);
}

void Animator::show(int layer, Run& run, float weight) {
  const AnimatorState& state = stateOf(layer, run);
  if (!state.clip || weight <= 0) return;
  if (run.binding.clip() != state.clip) run.binding = ClipBinding(state.clip, node());
  double length = double(state.clip->length);
  bool wraps = state.loop && length > 0;
  // The run's own time keeps growing for normalizedTime; only the shown time wraps, 2.5 seconds in
  // a loop of 2 showing 0.5.
  run.binding.show(float(wraps ? std::fmod(std::max(run.time, 0.0), length) : run.time), weight);
}

}  // namespace engine

ENGINE_CLASS(engine::AnimationClip, (engine::Asset), ())
ENGINE_CLASS(engine::AnimatorController, (engine::Asset), ())
ENGINE_CLASS(engine::Animator, (engine::Component), (speed))
ENGINE_PROPERTIES(engine::Animator, ((controller, setController)))
