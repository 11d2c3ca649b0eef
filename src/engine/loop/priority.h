#pragma once

namespace engine {

/// Background jobs leave half of the processors to the frames, except while one of these lives.
class HighPriority {
 public:
  HighPriority();
  ~HighPriority();
  HighPriority(const HighPriority&) = delete;
};

}  // namespace engine
