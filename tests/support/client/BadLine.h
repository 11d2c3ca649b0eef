#pragma once
#include "engine/core/random.h"
#include "engine/net.h"

/// Stands between client and server and spoils a share of the answers, the same ones for the same seed.
class BadLine {
 public:
  enum class Kind {
    Good,
    Failing,   // no answer, an error status, a refusal, garbage
    Spoiling,  // a member of a reply is null, absent or of another type
  };
  using Server = std::function<engine::WebAnswer()>;

  BadLine(Kind kind, int seed);

  /// Pages and heartbeats are `routine`: they are hit less often, so that the player gets somewhere.
  engine::WebAnswer carry(const Server& server, bool routine);

  std::string fault;  ///< what it did to the last answer; empty: nothing

 private:
  engine::WebAnswer fail(const Server& server);
  engine::WebAnswer spoil(engine::WebAnswer good);
  template <class T>
  T oneOf(std::initializer_list<T> all) {
    return all.begin()[dice_.between(0, int(all.size()))];
  }

  Kind kind_;
  int percent_;
  int outage_ = 0;  // requests that the line stays dead for
  engine::Random dice_;
};
