// LocalizeFontHelper.h: finds out which letters a font must have so that all texts of a language can be shown. The program
// "letters" uses it.
#pragma once
#include <string>
#include <vector>

#include "engine/text/Font.h"

struct LocalizeFontHelper {
  std::string translationLanguageId = "en";
  std::vector<Res<Font>> baseFonts;     // the fonts that show the language
  std::vector<Res<Font>> excludeFonts;  // fonts that are always there, and supply letters that the others lack

  std::string allCharacters;
  std::string charactersNotInTranslationSheet;  // The fonts have these, but no text needs them.
  std::string charactersNotInBaseFonts;         // Texts need these, but all fonts lack them.

  void FindCharacters();
};
