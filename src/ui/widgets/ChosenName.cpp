/*
 * Puts a name on one line: marks that turn the direction of writing are dropped, while control
 * characters and line separators become spaces, so that the words around them stay apart.
 */
#include "ui/widgets/ChosenName.h"

#include "engine/core/utf8.h"

namespace Kiv::UI {

namespace {

bool isIn(char32_t letter, char32_t first, char32_t last) { return first <= letter && letter <= last; }

bool turnsWriting(char32_t letter) {
  return letter == 0x61C || isIn(letter, 0x200E, 0x200F) || isIn(letter, 0x202A, 0x202E) ||
         isIn(letter, 0x2066, 0x2069);
}

bool breaksLine(char32_t letter) {
  return letter < ' ' || isIn(letter, 0x7F, 0x9F) || isIn(letter, 0x2028, 0x2029);
}

}  // namespace

std::string OneLine(std::string_view name) {
  std::string line;
  while (!name.empty()) {
    // Each call takes a character off the front of the name, which ends the loop.
    char32_t letter = takeCharacter(name);
    if (!turnsWriting(letter)) addCharacter(line, breaksLine(letter) ? ' ' : letter);
  }
  return line;
}

}  // namespace Kiv::UI
