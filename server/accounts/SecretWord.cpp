#include "accounts/SecretWord.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <semaphore>

#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

std::string SecretWord::NewRecipe(int cost, const std::string& salt) { return std::to_string(cost) + " " + salt + " "; }

std::string SecretWord::RecipeOf(const std::string& kept) { return kept.substr(0, kept.rfind(' ') + 1); }

static std::string Calculate(const std::string& word, const std::string& recipe) {
  constexpr uint64_t BLOCKS = 8, PASSES = 5, MOST_MEMORY = 64 << 20;
  const std::string plain = PlayerText::ToCompare(Text::Trim(word));
  const uint64_t rounds = uint64_t(1) << std::stoi(recipe);
  unsigned char key[32];
  int isDone = EVP_PBE_scrypt(plain.data(), plain.size(), reinterpret_cast<const unsigned char*>(recipe.data()), recipe.size(),
                              rounds, BLOCKS, PASSES, MOST_MEMORY, key, sizeof key);
  if (!isDone) return recipe;

  std::string hash = recipe;
  for (unsigned char byte : key) hash += "0123456789abcdef"[byte >> 4], hash += "0123456789abcdef"[byte & 15];
  return hash;
}

std::string SecretWord::Hash(const std::string& word, const std::string& recipe) {
  // A whole class may sign in at once, on a small computer with four cores: the others wait here, so that one core stays
  // free for all other calls, and the memory is enough.
  constexpr int AT_ONCE = 3;
  static std::counting_semaphore<AT_ONCE> places(AT_ONCE);
  places.acquire();
  std::string hash = Calculate(word, recipe);
  places.release();
  return hash;
}

std::string SecretWord::QuickHash(const std::string& word, const std::string& salt) {
  constexpr int LOWEST_COST = 1;
  return Calculate(word, NewRecipe(LOWEST_COST, salt));
}

bool SecretWord::IsSame(const std::string& kept, const std::string& hash) {
  return kept.size() == hash.size() && CRYPTO_memcmp(kept.data(), hash.data(), kept.size()) == 0;
}

}  // namespace home
