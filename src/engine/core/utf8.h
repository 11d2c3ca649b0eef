#pragma once
#include <string>
#include <string_view>

namespace engine {

// Texts are UTF-8. A damaged byte counts as one character, U+FFFD.

/// Removes the first character from `rest`, which must not be empty, and answers it.
char32_t takeCharacter(std::string_view& rest);
void addCharacter(std::string& text, char32_t character);

int countCharacters(std::string_view text);
/// The first `count` characters, or all when there are fewer.
std::string_view firstCharacters(std::string_view text, int count);
/// The text with U+FFFD in place of damaged bytes, for texts from outside.
std::string repaired(std::string_view text);

bool isSpace(char32_t character);
char32_t lowerCase(char32_t character);
char32_t upperCase(char32_t character);
std::string lowerCase(std::string_view text);
std::string upperCase(std::string_view text);

}  // namespace engine
