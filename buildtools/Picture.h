// Picture.h: a picture of the atlas: its SVG file, and what the game has to know about it. The head of atlas.cpp lists the
// attributes that a designer can write into the file.
#pragma once
#include <cstdint>
#include <filesystem>
#include <string>

#include "Drawing.h"

// The size of a drawing, and the part of it that is left without its transparent margin. The cache keeps it in this form.
struct PictureSize {
  int32_t width, height;          // of what is left
  int32_t fullWidth, fullHeight;  // with the margin
  int32_t left, bottom;           // how much of the margin was cut off there
};

struct Picture {
  Picture(const std::filesystem::path& file, const std::string& name);
  void ReadAttributes(const std::string& svg);  // Throws if one of them can't be used.

  // Whether the transparent margin must stay, since the game stretches or repeats the picture.
  bool NeedsMargin() const { return own || border[0] != 0 || border[1] != 0 || border[2] != 0 || border[3] != 0; }

  std::filesystem::path file;
  std::string name;   // "UI/Panel"
  std::string pages;  // the folder whose pages it lies on
  float border[4] = {}, pivot[2] = {0.5f, 0.5f};
  float pixelsPerUnit = 100, scale = 1;
  bool own = false;  // a texture of its own

  uint64_t key = 0;  // a hash of everything that decides how it looks
  PictureSize size{};
};

// A drawing in pixels, as the cache keeps it.
struct DrawnPicture {
  PictureSize size;
  Pixels pixels;
};
DrawnPicture Whole(Pixels full);
DrawnPicture WithoutMargin(const Pixels& full);

// Takes the place of a picture that can't be drawn. It is pink and white, so that nobody can overlook it.
DrawnPicture Placeholder();
