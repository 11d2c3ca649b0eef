/*
 * Answers for the desktop by calling SDL. Strings that SDL hands out are copied and freed here, so
 * callers never own memory of SDL.
 */
#include "engine/app/sdl_device.h"
#include <SDL.h>
#include <unistd.h>
#include <cstdlib>
#include <sstream>
#include "engine/core/log.h"

namespace engine {
namespace {

// Tries the folders of PATH in order and stops at the first with a program this process may
// execute. An unset PATH counts as empty and finds nothing.
bool isInstalled(const std::string& program) {
  const char* path = std::getenv("PATH");
  std::istringstream folders(path ? path : "");
  for (std::string folder; std::getline(folders, folder, ':');)
    if (access((folder + "/" + program).c_str(), X_OK) == 0) return true;
  return false;
}

}  // namespace

std::string SdlDevice::language() const {
  std::string language = "en";
  if (SDL_Locale* chosen = SDL_GetPreferredLocales()) {
    if (chosen->language) language = chosen->language;
    // "pt" with the country "BR" gives "pt-BR"; without a country the language stands alone. The
    // list is one allocation with the preferred locale first, so one `SDL_free` releases all of
    // it.
    if (chosen->language && chosen->country) language += std::string("-") + chosen->country;
    SDL_free(chosen);
  }
  return language;
}

void SdlDevice::keepAwake(bool on) {
  if (on)
    SDL_DisableScreenSaver();
  else
    SDL_EnableScreenSaver();
}

std::string SdlDevice::clipboard() const {
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void SdlDevice::setClipboard(const std::string& text) {
  if (SDL_SetClipboardText(text.c_str()) != 0) logWarning(std::string("Nothing copied: ") + SDL_GetError());
}

// SDL starts the desktop's opener as a program with one argument; no shell reads the address. It doesn't
// notice when there is no opener.
bool SdlDevice::openPage(const std::string& address) {
  if (platform() == Platform::Linux && !isInstalled("xdg-open")) return false;
  return SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace engine
