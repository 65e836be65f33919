#include "framework/util/PlayerText.h"

#include "engine/core/Text.h"

namespace PlayerText {

bool IsForNames(char32_t character) {
  return Text::IsLetter(character) || Text::IsMark(character) || Text::IsDigit(character) || Text::IsConnector(character) ||
         Text::IsSpace(character);
}

BlockedWords::BlockedWords(std::string_view list) {
  for (const std::string& line : Text::Split(list, '\n'))
    if (std::string_view word = Text::Trim(line); !word.empty()) words.insert(Text::Lower(word));
}

std::string BlockedWords::Mask(const std::string& text) const {
  std::string masked, word;
  auto endWord = [&] {
    masked += words.contains(Text::Lower(word)) ? std::string(Text::Length(word), '*') : word;
    word.clear();
  };
  for (char32_t letter : Text::Characters(text)) {
    if (Text::IsLetter(letter) || Text::IsDigit(letter)) {
      Text::Append(word, letter);
    } else {
      endWord();
      Text::Append(masked, letter);
    }
  }
  endWord();
  return masked;
}

}  // namespace PlayerText
