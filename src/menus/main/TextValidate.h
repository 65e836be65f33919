// TextValidate.h: checks what players write: names, searches, chat messages and gift codes. If a text is refused, the
// function that refuses it also shows the reason to the player (MessageMenu). If the next text is accepted, that reason goes.
#pragma once
#include <string>

namespace TextValidate {
constexpr size_t MIN_LENGTH_USER_NAME = 3;  // characters

// One character of a name or a search: letters of any script, digits, blanks and "_".
bool IsInputCharacterValid(char32_t addedChar);
// One character of a chat message, behind `before`: no picture signs, no loose accents.
bool IsInputChatCharacterValid(const std::string& before, char32_t addedChar);
// A whole text, once it is written. `need3Char`: it must have the length of a name.
bool IsInputTextValid(const std::string& text, bool need3Char);
bool IsInputGiftCodeValid(const std::string& giftCodeId);
// For InputField::validate: return the character, or 0 if it is refused.
char32_t NameCharacter(const std::string& text, int index, char32_t character);
char32_t ChatCharacter(const std::string& text, int index, char32_t character);
}  // namespace TextValidate

// ProfanityFilter: finds the words that are listed in assets/Texts/Blocked.txt, in capital and small letters. They are found as
// whole words, and as parts of words like "TwoWords", where a capital letter begins the next part.
namespace ProfanityFilter {
bool Contains(const std::string& text);
std::string Mask(const std::string& text);  // Replaces each letter of such a word by "*".
}  // namespace ProfanityFilter
