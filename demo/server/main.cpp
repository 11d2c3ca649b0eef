/*
 * Runs the server as a program: it reads the options, locks the accounts, starts the server,
 * prints its address and sleeps until SIGINT or SIGTERM. Both signals are blocked first and then
 * fetched with sigwait, so the server is destroyed in the ordinary way when its block ends. An
 * exception on the way is printed and gives exit code 1.
 */
#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <string>
#include <system_error>

#include "demo/server/features/content.h"
#include "demo/server/features/gm.h"
#include "demo/server/server.h"

namespace {

const char* help =
    "Usage: demo_server [--port N] [--data FILE] [--keys FILE] [--content FOLDER] [--veteran] [--gm]\n"
    "  --port N          port on this machine (7800); 0 is any free one\n"
    "  --data FILE       keep the accounts there\n"
    "  --keys FILE       encipher bodies with these keys; a missing file is made\n"
    "  --content FOLDER  offer newer content for download\n"
    "  --veteran         new accounts are established ones, with every door open\n"
    "  --gm              do what the GM console of developer builds asks\n";

demo::Server::Options readOptions(int count, char** words) {
  // Newcomers are switched on here, though the default in Options is off.
  demo::Server::Options options{.port = 7800, .newcomers = true};
  for (int i = 1; i < count; ++i) {
    std::string name = words[i];
    // The switches without a value must be handled before the line that takes the next word as
    // one.
    if (name == "--veteran") {
      options.veterans = true;
      continue;
    }
    if (name == "--gm") {
      demo::obeyGm(true);
      continue;
    }
    std::string value = ++i < count ? words[i] : "";
    if (value.empty()) throw std::invalid_argument(help);
    if (name == "--port") {
      options.port = std::stoi(value);
    } else if (name == "--data") {
      options.dataFile = value;
    } else if (name == "--keys") {
      options.keys = demo::Keys::read(value);
      // New keys are written at once, so that the next start with the same file reads the same
      // ones.
      if (!options.keys) (options.keys = demo::Keys::generate())->write(value);
    } else if (name == "--content") {
      demo::offerContent(value);
    } else {
      throw std::invalid_argument(help);
    }
  }
  return options;
}

/// Each server writes the whole file: of two, one would undo what the other's players do. The lock ends with
/// this program.
void claim(const std::filesystem::path& accounts) {
  std::string lock = accounts.string() + ".lock";
  int file = open(lock.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  // The descriptor is left open on purpose: closing it would give the lock up. Only EWOULDBLOCK
  // means that someone else holds the lock; other errors are reported as they are.
  if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) == 0) return;
  if (file < 0 || errno != EWOULDBLOCK) throw std::system_error(errno, std::generic_category(), lock);
  throw std::runtime_error(
      "Another game with the players of " + accounts.string() +
      " is still open. Close it first; README.md tells how two play side by side.");
}

}  // namespace

int main(int count, char** words) {
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  sigprocmask(SIG_BLOCK, &ends, nullptr);  // also in the server's thread, which starts below
  try {
    demo::Server::Options options = readOptions(count, words);
    // The claim must come before the server is built, since its constructor already loads the
    // accounts.
    if (!options.dataFile.empty()) claim(options.dataFile);
    demo::Server server(std::move(options));
    std::printf("%s\n", server.url().c_str());
    // Output into a pipe is held back in a buffer, so without the flush a program waiting for the
    // address would not see it while the server runs.
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
