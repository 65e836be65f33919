/*
 * Estimates reading time from the number of words, which are runs of characters between blanks or
 * line feeds.
 */
#include "framework/util/ReadingTime.h"

int ReadingTime::Words(std::string_view text) {
  int words = 0;
  bool isInWord = false;
  for (const char c : text) {
    const bool isBlank = c == ' ' || c == '\n';
    if (!isBlank && !isInWord) words++;
    isInWord = !isBlank;
  }
  return words;
}

double ReadingTime::Of(std::string_view text) {
  constexpr double SECONDS_TO_NOTICE = 1, WORDS_PER_SECOND = 3;
  // Six words give 1 + 6 / 3 = 3 seconds.
  return SECONDS_TO_NOTICE + Words(text) / WORDS_PER_SECOND;
}
