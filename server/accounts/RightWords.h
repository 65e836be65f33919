// RightWords.h: remembers for a day which secret words were right. If a player signs in with the same word again, the server
// needn't repeat the slow calculation, for which everybody else who signs in would have to wait, too.
//
// This stays in memory, and even there it has no word in the clear.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "Dates.h"
#include "accounts/SecretWord.h"

namespace home {

class RightWords {
 public:
  // `kept` is what the database keeps of the account's word. It changes with the word, so nothing here has to be forgotten then.
  void Add(const std::string& kept, const std::string& word, int64_t now) {
    std::erase_if(words, [now](const auto& each) { return each.second.until < now; });
    words[kept] = {SecretWord::QuickHash(word, kept), now + DAY};
  }

  // None if the account's word isn't remembered.
  std::optional<bool> IsRight(const std::string& kept, const std::string& word, int64_t now) const {
    auto found = words.find(kept);
    if (found == words.end() || found->second.until < now) return {};
    return SecretWord::IsSame(found->second.hash, SecretWord::QuickHash(word, kept));
  }

 private:
  struct Word {
    std::string hash;
    int64_t until = 0;
  };
  std::map<std::string, Word> words;  // by `kept`
};

}  // namespace home
