// letters: finds the letters that the texts of a language need, but that are missing in its fonts.
//
//   letters LANGUAGE [FONT…] [--without FONT…]      letters de Title --without Text
//
// Prints the missing letters, then the letters of the fonts that no text needs.
#include <cstdio>

#include "engine/data/Resources.h"
#include "framework/util/LocalizeFontHelper.h"

int main(int count, char** arguments) {
  LocalizeFontHelper helper;
  auto* fonts = &helper.baseFonts;
  for (int i = 2; i < count; i++) {
    std::string name = arguments[i];
    if (name == "--without") fonts = &helper.excludeFonts;
    else if (Res<Font> font = Resources::Load<Font>(name)) fonts->push_back(font);
    else return 1;
  }
  if (count < 2) {
    std::fprintf(stderr, "letters LANGUAGE [FONT…] [--without FONT…]\n");
    return 1;
  }
  if (helper.baseFonts.empty()) helper.baseFonts = {Resources::Load<Font>("Title"), Resources::Load<Font>("Text")};
  helper.translationLanguageId = arguments[1];
  helper.FindCharacters();
  std::printf("missing: %s\nnot needed: %s\n", helper.charactersNotInBaseFonts.c_str(),
              helper.charactersNotInTranslationSheet.c_str());
}
