#include "Words.h"

#include <locale.h>
#include <wctype.h>

#include <fstream>

#include "World.h"

namespace home {

struct Letter {
  size_t begin, length;  // in bytes
  wint_t code;
  bool IsOfWord() const { return ::iswalnum_l(code, Unicode()); }
  bool IsSpace() const { return ::iswspace_l(code, Unicode()); }
  static locale_t Unicode() {
    static const locale_t unicode = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return unicode;
  }
};

// What is no UTF-8 gives other letters, and no more of them than it has bytes.
static std::vector<Letter> Letters(const std::string& text) {
  std::vector<Letter> letters;
  for (size_t i = 0; i < text.size();) {
    unsigned char first = uint8_t(text[i]);
    size_t length = first < 0x80 ? 1 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
    wint_t code = length == 1 ? first : first & (0x7f >> length);
    for (size_t k = 1; k < length && i + k < text.size(); k++) code = code << 6 | (uint8_t(text[i + k]) & 0x3f);
    letters.push_back({i, length, code});
    i += length;
  }
  return letters;
}

static std::wstring Lower(const std::vector<Letter>& letters) {
  std::wstring lower;
  for (const Letter& letter : letters) lower += wchar_t(::towlower_l(letter.code, Letter::Unicode()));
  return lower;
}

std::wstring Words::Lower(const std::string& text) { return home::Lower(Letters(text)); }

const std::set<std::wstring>& Words::Blocked() const {
  static const std::set<std::wstring> words = [this] {
    std::set<std::wstring> all;
    std::ifstream file(world.options.assets + "/Texts/Blocked.txt");
    for (std::string line; std::getline(file, line);)
      if (!line.empty()) all.insert(Lower(line));
    return all;
  }();
  return words;
}

std::string Words::Masked(const std::string& text) const {
  std::string masked;
  std::vector<Letter> word;
  auto end = [&] {
    if (Blocked().contains(home::Lower(word))) masked += std::string(word.size(), '*');
    else
      for (const Letter& letter : word) masked += text.substr(letter.begin, letter.length);
    word.clear();
  };
  for (const Letter& letter : Letters(text)) {
    if (letter.IsOfWord()) {
      word.push_back(letter);
      continue;
    }
    end();
    masked += text.substr(letter.begin, letter.length);
  }
  end();
  return masked;
}

bool Words::IsGoodName(const std::string& name) const {
  int units = 0;
  for (const Letter& letter : Letters(name)) {
    if (!letter.IsOfWord() && !letter.IsSpace() && letter.code != '_') return false;
    units += letter.length == 4 ? 2 : 1;
  }
  return units >= 3 && units <= 15 && Masked(name) == name;
}

}  // namespace home
