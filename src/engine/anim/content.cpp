/*
 * Turns the text and model files of this module into clips, curves, animators and timelines. For
 * each kind a pair of functions is registered while the program starts: the first makes text or
 * model data of the file, the second builds the asset from that. Timelines and animators written
 * as JSON name other assets by address, and these must be loaded before their own second step
 * runs. A model can also give clips and a controller, and a hook adds an animator to models that
 * have clips.
 */
#include "engine/anim/animator.h"
#include "engine/anim/curve.h"
#include "engine/anim/timeline.h"
#include "engine/assets/catalogue.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/data/records.h"
#include "engine/render/model.h"

// How the files of this module become assets.
namespace engine {

/// {"length": 1, "tracks": [{"path": "Box", "member": "Image.fill", "keys": [[0, 0], [1, 1]]}]}: each key is
/// a time and up to four numbers.
struct ClipFile {
  struct Track {
    std::string path, member;
    ClipTrack::Way way = ClipTrack::Way::Linear;
    List<List<float>> keys;
  };
  // At 0 or below, makeClip takes the length from the keys instead.
  float length = 0;
  List<Track> tracks;
  // May stand in any order, as makeClip sorts them by time.
  List<ClipEvent> events;
};

struct CurveFile {
  List<CurveKey> keys;
};

struct AnimatorFile {
  List<AnimatorLayer> layers;
};

struct TimelineFile {
  float length = 0;
  List<TimelineTrack> tracks;
};

}  // namespace engine

ENGINE_ENUM(engine::ClipTrack::Way, (Step, Linear, Smooth, Cubic))
ENGINE_CLASS(engine::ClipEvent, (), (time, name, value))
ENGINE_CLASS(engine::ClipFile::Track, (), (path, member, way, keys))
ENGINE_CLASS(engine::ClipFile, (), (length, tracks, events))
ENGINE_CLASS(engine::CurveFile, (), (keys))
ENGINE_CLASS(engine::AnimatorState, (), (name, (address, "clip"), speed, loop, next, fade))
ENGINE_CLASS(engine::AnimatorLayer, (), (name, weight, start, states))
ENGINE_CLASS(engine::AnimatorFile, (), (layers))
ENGINE_CLASS(engine::TimelineClip, (), (name, start, length, (address, "asset"), target))
ENGINE_CLASS(engine::TimelineTrack, (), (name, kind, target, clips))
ENGINE_CLASS(engine::TimelineFile, (), (length, tracks))

namespace engine {

namespace {

/// A worker only hands the text over: records are read on the main thread. They are read leniently, so that
/// enums are written by name.
std::string readText(const AssetFile& file) { return file.bytes; }

// Splits each key into its time and its value, and throws at the first key that does not fit, so
// that a clip is made whole or not at all.
ClipTrack trackOf(const ClipFile::Track& file) {
  ClipTrack track{file.path, file.member, file.way, {}, {}};
  for (const List<float>& key : file.keys) {
    // The first key may have any time. A later one may share the time of the key before it, but
    // not go back.
    bool late = track.times.empty() || key.first() >= track.times.back();
    if (!late || key.size() < 2 || key.size() > 5)
      throw Failure("a key of " + file.path + "." + file.member + " is out of order or has the wrong length");
    Vec4 value;
    // The time takes place 0 of the key, so the numbers move down by one: [2, 5, 6] puts 5 into
    // value[0] and 6 into value[1].
    for (int i = 1; i < key.size(); ++i) value[i - 1] = key[i];
    track.times.push_back(key[0]);
    track.values.push_back(value);
  }
  // A cubic track holds three values for each time, while the loop above adds one.
  if (file.way == ClipTrack::Way::Cubic) throw Failure("cubic keys come from model files only");
  return track;
}

Ref<AnimationClip> makeClip(const ClipFile& file, const std::string& name) {
  auto clip = make<AnimationClip>();
  clip->name = name;
  clip->length = file.length;
  for (const ClipFile::Track& track : file.tracks) {
    clip->tracks.push_back(trackOf(track));
    // trackOf has thrown if keys were out of order, so the last key is the latest. Without a
    // length in the file, tracks that end at 1 and 2.5 give 2.5.
    if (file.length <= 0 && !track.keys.empty()) clip->length = std::max(clip->length, track.keys.last()[0]);
  }
  clip->events.assign(file.events.items().begin(), file.events.items().end());
  // Stable, so that events of the same time keep their order from the file.
  std::ranges::stable_sort(clip->events, {}, &ClipEvent::time);
  return clip;
}

// "models/hero/Run" gives "Run". Without a slash the search returns npos, which wraps to 0 with
// the + 1 and gives the whole address.
std::string lastPart(const std::string& address) { return address.substr(address.find_last_of('/') + 1); }

// Binary glTF starts with these four letters, and glTF written as JSON must have an "asset" member
// at the top. Text that does not parse counts as no model.
bool isModel(const AssetFile& file) {
  if (file.bytes.starts_with("glTF")) return true;
  ParsedJson json = parseJson(file.bytes);
  return json && json.value.is_object() && find(json.value, "asset");
}

/// Clips and animators are JSON of their own, or come out of a model file.
using Source = std::variant<std::string, ModelData>;

Source readSource(const AssetFile& file) {
  if (isModel(file)) return readModel(file.bytes, file.beside);
  return readText(file);
}

// For a model the last part of the address chooses the clip by its name; of two clips with the
// same name the first is taken.
Ref<AnimationClip> makeClip(const Source& source, const CatalogueEntry& entry) {
  std::string name = lastPart(entry.address);
  if (auto* text = std::get_if<std::string>(&source)) return makeClip(read<ClipFile>(*text), name);
  auto clips = clipsOf(std::get<ModelData>(source));
  for (const Ref<AnimationClip>& clip : clips)
    if (clip->name == name) return clip;
  throw Failure("the model has no clip " + name);
}

// Finds what is loaded already and does not start loading. An empty address is allowed and gives
// an empty reference; an address that is not loaded throws.
template <class T>
Ref<T> needed(const std::string& address) {
  if (address.empty()) return {};
  auto asset = catalogue().loaded<T>(address);
  if (!asset) throw Failure("needs " + address);
  return asset;
}

Ref<Curve> makeCurve(const std::string& text, const CatalogueEntry&) {
  auto curve = make<Curve>();
  curve->keys = read<CurveFile>(text).keys;
  // Curve::at searches by halves, which needs the keys in order of time.
  curve->keys.sortBy([](const CurveKey& key) { return key.time; });
  return curve;
}

/// A state for each clip. Where the file does not say what repeats, the first clip is how the model rests:
/// that one repeats, and the others lead back to it. Layers beside the first show once they get a weight.
Ref<AnimatorController> controllerOf(const ModelData& model) {
  auto controller = make<AnimatorController>();
  auto& layers = controller->layers;
  layers.add({});
  auto clips = clipsOf(model);
  // Clips and their data are matched by index, so clipsOf has to keep the order and number of
  // model.clips.
  for (size_t i = 0; i < clips.size(); ++i) {
    const ModelData::Clip& from = model.clips[i];
    int layer = layers.indexWhere([&](const AnimatorLayer& known) { return known.name == from.layer; });
    if (layer < 0) {
      layer = layers.size();
      layers.add({.name = from.layer, .weight = 0});
    }
    layers[layer].states.add({.name = from.name, .clip = clips[i], .loop = from.loop, .next = from.next});
  }
  // One clip that loops or names a next one is enough: then the file is taken at its word for all
  // clips.
  bool told = std::ranges::any_of(model.clips, [](const ModelData::Clip& clip) {
    return clip.loop || !clip.next.empty();
  });
  auto& states = layers[0].states;
  if (!told && !states.empty()) {
    // With Idle, Run and Jump in the first layer, all three get Idle as next and Idle alone loops.
    // Other layers stay as they are.
    for (AnimatorState& state : states) state.next = states[0].name;
    states[0].loop = true;
  }
  return controller;
}

Ref<AnimatorController> makeController(const Source& source, const CatalogueEntry&) {
  if (auto* model = std::get_if<ModelData>(&source)) return controllerOf(*model);
  auto file = read<AnimatorFile>(std::get<std::string>(source));
  // The file holds addresses only, so the clips are filled in before the layers move to the
  // controller.
  for (AnimatorLayer& layer : file.layers)
    for (AnimatorState& state : layer.states) state.clip = needed<AnimationClip>(state.address);
  auto controller = make<AnimatorController>();
  controller->layers = std::move(file.layers);
  return controller;
}

Ref<Timeline> makeTimeline(const std::string& text, const CatalogueEntry&) {
  auto file = read<TimelineFile>(text);
  for (TimelineTrack& track : file.tracks)
    for (TimelineClip& clip : track.clips) clip.asset = needed<Asset>(clip.address);
  auto timeline = make<Timeline>();
  timeline->length = file.length;
  timeline->tracks = std::move(file.tracks);
  return timeline;
}

/// A model with clips brings its own animator.
void addAnimator(Template& model, const ModelData& data) {
  if (!data.clips.empty())
    model.plan.components.push_back({"engine.Animator", {{"controller", controllerOf(data)}}});
}

// Initialising this constant is what runs the registration; its value has no other use.
const bool registered = [] {
  // There are two functions named makeClip, and the bare name would not say which is meant, so a
  // lambda chooses.
  addAssetKind<AnimationClip>("clip", readSource, [](const Source& source, const CatalogueEntry& entry) {
    return makeClip(source, entry);
  });
  addAssetKind<Curve>("curve", readText, makeCurve);
  addAssetKind<AnimatorController>("animator", readSource, makeController);
  addAssetKind<Timeline>("timeline", readText, makeTimeline);
  addToModels = addAnimator;
  return true;
}();

}  // namespace
}  // namespace engine
