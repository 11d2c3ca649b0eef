#pragma once
#include <memory>

#include "engine/core/object.h"

namespace engine {

class GateHold;

/// Pointer events flow only while nobody holds the gate closed. Closing ends running presses without a click.
class Gate {
 public:
  /// Closed until the hold ends or the owner is gone.
  [[nodiscard]] GateHold close(const Ref<Object>& owner);
  bool closed() const;
  /// Who holds it, for a log.
  std::string holders() const;

 private:
  friend class GateHold;
  struct Holder {
    Weak<Object> owner;
    int id;
  };
  void open(int id);

  mutable std::vector<Holder> holders_;
  int lastId_ = 0;
};

Gate& gate();

/// Keeps the gate closed as long as it lives.
class GateHold {
 public:
  GateHold() = default;
  GateHold(GateHold&& other) noexcept : id_(std::exchange(other.id_, 0)) {}
  GateHold& operator=(GateHold&& other) noexcept {
    std::swap(id_, other.id_);
    return *this;
  }
  ~GateHold() { open(); }
  void open();

 private:
  friend class Gate;
  explicit GateHold(int id) : id_(id) {}
  int id_ = 0;
};

}  // namespace engine
