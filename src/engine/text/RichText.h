// RichText.h: reads a text with tags, as "Level <b>12</b>", into the plain text and the looks of its parts. TextLayout lists
// the tags.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/types/Fields.h"

class Sprite;

struct RichText {
  // A stretch of text that looks alike. It goes as far as the next one.
  struct Run {
    size_t start = 0;     // its first byte in `plain`
    float scale = 1;      // of the font size
    float fixedSize = 0;  // above 0: a font size of its own, in place of that
    bool isBold = false;
    bool isColored = false;
    Color color;
    int link = -1;       // its place in `links`
    Res<Sprite> sprite;  // It is a picture: one character that stands for it.
  };

  std::string plain;
  std::vector<Run> runs;  // at least one
  std::vector<std::string> links;

  enum class eTags : uint8_t { Read, AreText };
  void Read(std::string_view text, eTags tags);
  // A text of players, to be put into one with tags: nothing in it is a tag.
  static std::string Literal(std::string_view text);
};
