/*
 * Models a camp whose fields and methods cover a wide range of types: lists, maps, optionals, weak
 * references, callbacks, raw pointers and overloads. Camp holds its own stock and tents, and its
 * methods answer from these or from their arguments. A few reach further: Burn uses up wood, Sleep
 * counts a night after a frame, and Ranger raises a camp's wood for as long as it lives.
 */
#pragma once
#include "engine/core.h"
#include "engine/data/json.h"
#include "engine/scene.h"

#include <tuple>

// Every kind of field and parameter that scripts reach, and some that they must only leave alone.
namespace Game::Camps {

using namespace engine;

inline constexpr int MostTents = 12;
enum class Season { Spring = 1, Winter = 4 };
enum class Wind { Calm = 1, Storm = 9 };

struct Tent {
  int beds = 2;
  std::string owner;
};

inline const Tent StandardTent{6, "all"};

struct Stay {
  int from = 0, to = 0;
  // Pointers to both fields, in the order from, to, so that code can walk over them without naming
  // them.
  static constexpr std::tuple results{&Stay::from, &Stay::to};
};

// The unique pointers make this movable but not copyable.
struct Awkward {
  std::vector<std::unique_ptr<int>> owned;
};

template <class T>
class Single : public Object {
 public:
  // Makes a new object at each call, so a visit counted on one does not show on the next.
  static Ref<T> Instance() { return make<T>(); }
  static void Instance(const Ref<T>&) {}
  int Visits() { return ++visits; }
  int visits = 0;
};

class Camp : public Single<Camp> {
 public:
  static inline int founded = 3;
  int wood = 5, stone{6};
  const int number = 7;
  Season season = Season::Spring;
  Tent main;
  List<Tent> tents{{3, "Ann"}, {4, "Bob"}};
  Opt<Tent> spare;
  Map<int, std::string> names{{10, "ten"}, {20, "twenty"}};
  Map<std::string, List<int>> routes;
  Map<Season, Tent> bySeason{{Season::Winter, {8, "Eve"}}};
  Set<int> seen{4, 9};
  std::array<int, 3> lamps{1, 2, 3};
  Map<Season, Action<>> songs;
  Weak<Camp> neighbour;
  Action<int> OnBell;
  Signal<const std::string&> called;
  std::function<int(int)> Price = [](int beds) { return beds * 10; };
  const Tent* model = &StandardTent;

  List<Awkward> awkward;
  Camp* raw = nullptr;
  // Three signed bits hold -4 to 3.
  int bits : 3 = 0;
  int row[2] = {};
  // Another name for wood, so a write to either shows in both. A reference member also rules out
  // the default copy assignment.
  int& alias = wood;
  void (*plain)(int) = nullptr;
#ifdef NEVER_DEFINED
  int absent = 0;
  void Absent() {}
#endif

  virtual int Guards(int shifts = 2) const { return shifts * 3; }
  static std::string Motto(std::string first = "be", const std::string& second = "ready") {
    return first + " " + second;
  }
  bool Find(int key, std::string& name, int* place) const {
    name = names[key];
    *place = names.keys().indexOf(key);
    return true;
  }
  List<Tent> Pitch() const { return {{5, "a name that is too long to stand inside of its text"}}; }
  const Map<int, std::string>& Names() const { return names; }
  int Beds(const Tent& tent) const { return tent.beds; }
  template <class T>
  int Beds() const {
    // Takes the size of T as the number of beds and goes through the overload for a tent, so
    // Beds<char>() gives 1.
    return Beds(Tent{int(sizeof(T)), {}});
  }
  // The comma puts the adding first, so the count includes the owl, and the caller's set keeps it.
  int Hear(Set<std::string>& sounds) const { return sounds.add("owl"), sounds.size(); }
  int Cost(int beds) const { return beds * 10; }
  // The cast picks the int overload. Winter has the value 4, so it costs 4 * 10 + 1 = 41.
  int Cost(Season season) const { return Cost(int(season)) + 1; }
  // Needs at least one guest, since back() on an empty vector is undefined.
  int Seat(const std::vector<std::pair<std::string, int>>& guests) const { return guests.back().second; }
  bool Lacks(const JsonValue& data) const { return data.is_null(); }
  int Size(std::string_view text) const { return int(text.size()); }
  int Count(const Map<int, std::string>& map) const { return map.size(); }
  std::string Weather(Season) const { return "season"; }
  std::string Weather(Wind) const { return "wind"; }
  int WoodOf(const Camp* other) const { return other->wood; }
  // Takes over the log, which must not be null, and frees it by the end of the call. With 5 wood,
  // a log of 2 leaves 3.
  int Burn(std::unique_ptr<int> log) { return wood -= *log; }
  int CountTents(const std::function<bool(const Tent&)>& match) const {
    return int(std::ranges::count_if(tents, match));
  }
  Stay Booked(int days) const { return {3, 3 + days}; }
  const char* Flag() const { return nullptr; }
  Task<> Sleep() {
    co_await nextFrame();
    ++nights;
  }
  void Host(Task<> guest) { start(std::move(guest), EndWith{this}); }
  int nights = 0;
  // The result points into this camp and must not outlive it. It is null when the main tent has
  // another number of beds.
  const Tent* FindTent(int beds) const { return beds == main.beds ? &main : nullptr; }

 private:
  int secret_ = 42;
};

class WinterCamp : public Camp {};
class IceCamp : public WinterCamp {};

class Lantern : public Component {};

/// Who calls methods from his constructor and his destructor.
class Ranger : public Object {
 public:
  explicit Ranger(Camp& camp) : camp_(&camp) { Enter(); }
  // Undoes the constructor's Enter. The body runs before camp_ is released, so the camp is still
  // there to be changed.
  ~Ranger() override { Leave(); }
  void Enter() { ++camp_->wood; }
  void Leave() { --camp_->wood; }

 private:
  Ref<Camp> camp_;
};

}  // namespace Game::Camps
