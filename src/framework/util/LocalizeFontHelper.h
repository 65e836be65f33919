// LocalizeFontHelper.h: which letters a font must have for all texts of a language. See the program "letters".
#pragma once
#include <string>
#include <vector>

#include "engine/render/Font.h"

struct LocalizeFontHelper {
  std::string translationLanguageId = "en";
  std::vector<Res<Font>> baseFonts;     // that the language is shown with
  std::vector<Res<Font>> excludeFonts;  // that supply letters anyway

  std::string allCharacters;
  std::string charactersNotInTranslationSheet;  // the fonts have them, no text needs them
  std::string charactersNotInBaseFonts;         // texts need them, the fonts lack them

  void FindCharacters();
};
