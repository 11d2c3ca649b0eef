/*
 * Prints log lines to stderr and passes them to listeners, which are called on the main thread
 * only. Lines from other threads are printed at once but queued, until a later `log` call on the
 * main thread delivers them ahead of its own line. The mutex covers that queue, not the listeners,
 * so `listenToLog` belongs on the main thread.
 */
#include "engine/core/log.h"
#include <atomic>
#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {
namespace {

struct Line {
  LogLevel level;
  std::string text;
  std::string trace;
};

struct Listeners {
  std::vector<std::weak_ptr<LogListener>> all;
  bool running = false;
};

std::mutex lock;
std::vector<Line> fromOtherThreads;
std::atomic<LogLevel> threshold = LogLevel::Info;
std::atomic<bool> echo = true;
// Set during static initialisation, so the thread that runs it counts as the main one.
const std::thread::id mainThread = std::this_thread::get_id();

Listeners& listeners() {
  static Listeners listeners;
  return listeners;
}

/// Lines quote servers and players, and a terminal obeys control characters. Those above ASCII are the bytes
/// C2 80 to C2 9F.
std::string harmless(const std::string& text) {
  std::string shown;
  for (size_t i = 0; i < text.size(); ++i) {
    auto byte = uint8_t(text[i]), before = uint8_t(i > 0 ? text[i - 1] : 0);
    // The C2 was already copied, so it is overwritten: both bytes become a single '?'.
    if (before == 0xC2 && byte >= 0x80 && byte < 0xA0)
      shown.back() = '?';
    else if ((byte < ' ' && byte != '\n' && byte != '\t') || byte == 127)
      shown += '?';
    else
      shown += text[i];
  }
  return shown;
}

void print(const Line& line) {
  // Indexed by level, so the order must match LogLevel.
  static constexpr const char* names[] = {"debug", "info", "warning", "error", "exception"};
  std::fprintf(stderr, "%-9s %s\n", names[int(line.level)], harmless(line.text).c_str());
  if (!line.trace.empty()) std::fprintf(stderr, "%s\n", harmless(line.trace).c_str());
}

// A listener that fails must not stop whoever only wanted to log.
void tell(const Line& line) {
  // A listener may call `listenToLog`, which changes the list; the loop walks a copy.
  auto copy = listeners().all;
  for (auto& weak : copy) {
    auto listener = weak.lock();
    if (!listener) continue;
    try {
      (*listener)(line.level, line.text, line.trace);
    } catch (const std::exception& failure) {
      print({LogLevel::Exception, std::string("log listener: ") + failure.what(), {}});
    }
  }
}

}  // namespace

void log(LogLevel level, std::string_view text, std::string_view trace) {
  if (level < threshold) return;
  Line line{level, std::string(text), std::string(trace)};
  std::vector<Line> waiting;
  {
    std::lock_guard guard(lock);
    if (echo) print(line);
    if (std::this_thread::get_id() != mainThread) {
      fromOtherThreads.push_back(std::move(line));
      return;
    }
    // A listener that logs gets its line printed but not delivered, which prevents endless
    // recursion.
    if (listeners().running) return;
    // Listeners run after the mutex is released, since one that logs would lock it again.
    waiting.swap(fromOtherThreads);
  }
  listeners().running = true;
  for (const Line& earlier : waiting) tell(earlier);
  tell(line);
  listeners().running = false;
}

void setLogThreshold(LogLevel lowest) { threshold = lowest; }
void setLogEcho(bool on) { echo = on; }

// The caller must keep the token: only weak references are stored here, so dropping it ends the
// listening.
std::shared_ptr<void> listenToLog(LogListener listener) {
  auto token = std::make_shared<LogListener>(std::move(listener));
  std::erase_if(listeners().all, [](auto& weak) { return weak.expired(); });
  listeners().all.push_back(token);
  return token;
}

void logFailure(std::string_view owner, std::string_view label, const std::exception& failure) {
  std::string text(owner);
  if (!label.empty()) text += (text.empty() ? "" : ".") + std::string(label);
  text += ": ";
  text += failure.what();
  auto* known = dynamic_cast<const Failure*>(&failure);
  // Only a Failure knows its place. The result reads like "owner.label: message (file.cpp:12)".
  if (std::string place = known ? known->place() : std::string(); !place.empty()) text += " (" + place + ")";
  log(LogLevel::Exception, text);
}

}  // namespace engine
