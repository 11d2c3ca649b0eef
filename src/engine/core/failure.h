#pragma once
#include <exception>
#include <source_location>
#include <string>
#include <string_view>

namespace engine {

/// What misuse throws: using none, a bad index, an absent key, a value of another kind.
/// Whoever runs hooks, handlers and callbacks catches it, logs it and goes on (see `guard`).
class Failure : public std::exception {
 public:
  explicit Failure(std::string text, std::source_location at = std::source_location::current());
  /// For operators, which cannot know their caller's source line: the return address stands in for it.
  Failure(std::string text, std::string_view cls, const void* address);

  const char* what() const noexcept override { return text_.c_str(); }
  const std::string& cls() const { return cls_; }
  /// Where it happened, as well as that is known: "file.cpp:12", or the name of the function.
  std::string place() const;

 private:
  std::string text_;
  std::string cls_;
  std::source_location at_;
  const void* address_ = nullptr;
};

/// Throws a Failure that names the class concerned and the function that called the checked operator.
[[noreturn, gnu::noinline, gnu::cold]] void fail(std::string_view text, std::string_view cls);

/// The name of T as the compiler writes it, with namespaces.
template <class T>
consteval std::string_view typeName() {
  std::string_view text = __PRETTY_FUNCTION__;
  auto from = text.find("T = ") + 4;
  return text.substr(from, text.find_first_of(";]", from) - from);
}

}  // namespace engine
