#pragma once
#include "engine/render/renderers.h"

namespace engine {

/// A stream or a burst of small pictures. Pairs hold the least and the most of what each particle gets by
/// chance.
class Particles : public Renderer {
 public:
  float duration = 5;
  bool looping = true;
  bool playOnStart = true;
  bool worldSpace = false;  // particles stay where they are when the node moves

  float rate = 10;  // a second
  int burst = 0;    // at once, at the beginning and with each loop
  int most = 300;

  Vec2 life{1, 1};
  Vec2 speed{1, 1};
  Vec2 size{0.1f, 0.1f};
  Vec2 spin{0, 0};      // degrees a second
  float radius = 0.1f;  // of the ball in which they appear
  float spread = 20;    // degrees around the node's y axis; 180 is everywhere
  Vec3 gravity;
  float drag = 0;       // share of the speed lost in a second
  float endSize = 1;    // factor at the end of a life
  float fadeIn = 0.1f;  // share of a life
  float fadeOut = 0.3f;
  Color startColor{1};
  Color endColor{1};

  void play(bool withChildren = true);
  /// No new particles; those that fly live on.
  void stop(bool withChildren = true);
  void clear(bool withChildren = true);
  bool playing() const { return playing_; }
  /// Whether anything is to be seen or to come.
  bool alive(bool withChildren = true) const;
  int count() const { return int(particles_.size()); }
  float time() const { return time_; }

  void step(float seconds);
  void draw(Drawing& drawing) override;

 protected:
  void onStart() override;
  void onEnable() override;
  void onDisable() override;

 private:
  struct Particle {
    Vec3 position, speed;
    float size, angle, spin, age, life;
  };
  template <class Call>
  void each(bool withChildren, Call&& call) const;
  void emit(int count);
  void emitFor(float seconds);

  std::vector<Particle> particles_;
  bool started_ = false;
  bool playing_ = false;
  bool isNew_ = false;  // plays since the last step
  float time_ = 0;
  float owed_ = 0;  // a fraction of the next particle
};

}  // namespace engine
