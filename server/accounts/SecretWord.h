// SecretWord.h: the word that opens an account. The database keeps only what a slow calculation makes of the word, so
// whoever steals the database has to try each word at that speed. Players often choose short words: the calculation is all
// that protects those.
//
//   std::string kept = SecretWord::Hash(word, SecretWord::NewRecipe(14, salt));   // for the database
//   bool isRight = SecretWord::IsSame(kept, SecretWord::Hash(typed, SecretWord::RecipeOf(kept)));
#pragma once
#include <string>

namespace home::SecretWord {

// What the word is mixed with: the cost, and random letters that make two equal words look different in the database. Each
// step more of the cost doubles time and memory; at 14 they are a tenth of a second and 16 MB.
std::string NewRecipe(int cost, const std::string& salt);
std::string RecipeOf(const std::string& kept);
// Begins with its recipe, and is nothing more when there is no memory for the calculation. Slow, so never call it while
// others wait for a lock. Capitals and blanks at the ends of the word don't count.
std::string Hash(const std::string& word, const std::string& recipe);
// For what never leaves the memory: takes no time, and protects nothing that is written down.
std::string QuickHash(const std::string& word, const std::string& salt);
// Takes equally long wherever the two differ.
bool IsSame(const std::string& kept, const std::string& hash);

}  // namespace home::SecretWord
