#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

namespace LumoSDK::Notification {

/// The id of a message: a text that code, scripts and tables share, with its hash worked out beforehand.
class NotifyId {
 public:
  constexpr NotifyId() = default;
  template <size_t N>
  consteval NotifyId(const char (&text)[N]) : text_(text, N - 1), hash_(hashOf(text_)) {}

  /// For ids that come from scripts or tables; the text is kept for the rest of the run.
  static NotifyId of(std::string_view text);

  constexpr std::string_view text() const { return text_; }
  constexpr uint64_t hash() const { return hash_; }

  friend constexpr bool operator==(const NotifyId& a, const NotifyId& b) {
    return a.hash_ == b.hash_ && (a.text_.data() == b.text_.data() || a.text_ == b.text_);
  }

 private:
  explicit constexpr NotifyId(std::string_view kept) : text_(kept), hash_(hashOf(kept)) {}

  static constexpr uint64_t hashOf(std::string_view text) {  // FNV-1a
    uint64_t hash = 14695981039346656037u;
    for (char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 1099511628211u;
    return hash;
  }

  std::string_view text_;
  uint64_t hash_ = 0;
};

}  // namespace LumoSDK::Notification

template <>
struct std::hash<LumoSDK::Notification::NotifyId> {
  size_t operator()(const LumoSDK::Notification::NotifyId& id) const noexcept { return id.hash(); }
};
