#include "content.h"

#include <algorithm>
#include <atomic>
#include <boost/json.hpp>
#include <fstream>
#include <future>
#include <stdexcept>
#include <thread>

namespace art {
namespace {

// Unchanged files keep their time: nobody who watches the folder reads them again.
void save(const std::filesystem::path& path, const std::string& bytes) {
  std::filesystem::create_directories(path.parent_path());
  std::ifstream old(path, std::ios::binary);
  if (old && std::string(std::istreambuf_iterator<char>(old), {}) == bytes) return;
  std::ofstream file(path, std::ios::binary);
  if (!file.write(bytes.data(), std::streamsize(bytes.size())))
    throw std::runtime_error("cannot write " + path.string());
}

}  // namespace

void Content::add(const std::string& address, const std::string& kind, const std::string& ending, Make make,
                  std::vector<std::string> needs) {
  entries_.push_back({address, kind, address + ending, std::move(needs), std::move(make)});
}

void Content::add(const std::string& address, const std::string& kind, const std::string& ending,
                  std::string bytes, std::vector<std::string> needs) {
  add(
      address, kind, ending, [bytes] { return bytes; }, std::move(needs));
}

void Content::addBox(const std::string& address, std::string png, int border) {
  std::string picture = address + "_picture";
  boost::json::object sprite{
      {"picture", picture.substr(picture.rfind('/') + 1) + ".png"},
      {"border", {border, border, border, border}}};
  add(picture, "bytes", ".png", std::move(png));
  add(address, "sprite", ".json", boost::json::serialize(sprite));
}

void Content::share(const std::string& address, const std::string& kind, const std::string& other) {
  auto from = std::find_if(entries_.begin(), entries_.end(), [&](const Entry& entry) {
    return entry.address == other;
  });
  if (from == entries_.end()) throw std::runtime_error("nothing is called " + other);
  entries_.push_back({address, kind, from->file, {}, nullptr});
}

void Content::write(const std::filesystem::path& folder) {
  std::atomic<size_t> next = 0;
  auto work = [&] {
    for (size_t i; (i = next++) < entries_.size();) {
      if (!entries_[i].make) continue;
      std::string bytes = entries_[i].make();
      entries_[i].size = bytes.size();
      save(folder / entries_[i].file, bytes);
    }
  };
  std::vector<std::future<void>> workers;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.push_back(std::async(std::launch::async, work));
  for (std::future<void>& worker : workers) worker.get();

  boost::json::array entries;
  for (const Entry& entry : entries_) {
    boost::json::object one{
        {"address", entry.address}, {"kind", entry.kind}, {"file", entry.file}, {"size", entry.size}};
    if (!entry.needs.empty()) one["needs"] = boost::json::value_from(entry.needs);
    entries.push_back(std::move(one));
  }
  boost::json::object aliases;
  for (const auto& [name, address] : aliases_) aliases[name] = address;
  std::filesystem::remove(folder / "catalogue.json");  // its time tells the build that all is made
  save(folder / "catalogue.json",
       boost::json::serialize(boost::json::object{{"entries", entries}, {"aliases", aliases}}));
}

}  // namespace art
