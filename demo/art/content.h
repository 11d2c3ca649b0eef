// The folder that the game reads, with its catalogue.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace art {

/// Collects what is to be made, makes it on all cores, and lists it.
class Content {
 public:
  using Make = std::function<std::string()>;

  /// The file is named after the address; its ending tells people what it is.
  void add(const std::string& address, const std::string& kind, const std::string& ending, Make make,
           std::vector<std::string> needs = {});
  void add(const std::string& address, const std::string& kind, const std::string& ending, std::string bytes,
           std::vector<std::string> needs = {});
  /// A picture that is stretched in its middle; at each edge as many pixels as `border` keep their size.
  void addBox(const std::string& address, std::string png, int border);
  /// Another thing that is read from the same file.
  void share(const std::string& address, const std::string& kind, const std::string& other);
  /// Another name for the same thing.
  void alias(const std::string& name, const std::string& address) { aliases_.emplace_back(name, address); }

  void write(const std::filesystem::path& folder);

 private:
  struct Entry {
    std::string address, kind, file;
    std::vector<std::string> needs;
    Make make;
    size_t size = 0;
  };
  std::vector<Entry> entries_;
  std::vector<std::pair<std::string, std::string>> aliases_;
};

}  // namespace art
