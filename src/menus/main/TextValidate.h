// TextValidate.h: what players may write: names, searches, chat, gift codes. A refusal shows its message.
#pragma once
#include <string>

namespace TextValidate {
constexpr size_t MIN_LENGTH_USER_NAME = 3;

// One character of a name or a search: letters of any script, digits, blanks and "_".
bool IsInputCharacterValid(char32_t addedChar);
// One character of a chat message: no picture signs, no loose accents.
bool IsInputChatCharacterValid(char32_t addedChar);
// A whole name (`need3Char`) or other text.
bool IsInputTextValid(const std::string& text, bool need3Char);
bool IsInputGiftCodeValid(const std::string& giftCodeId);
// For InputField::validate: the character, or 0.
char32_t NameCharacter(const std::string& text, int index, char32_t character);
char32_t ChatCharacter(const std::string& text, int index, char32_t character);
}  // namespace TextValidate

// ProfanityFilter: finds the words of assets/Texts/Blocked.txt, whole and in any case.
namespace ProfanityFilter {
bool Contains(const std::string& text);
std::string Mask(const std::string& text);  // with "*" for each letter
}  // namespace ProfanityFilter
