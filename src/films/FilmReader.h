// FilmReader.h: a short film in a file, picture by picture. It comes from outside: what is damaged or huge is refused, and
// nothing is longer than a minute.
//
// What decodes films needs a hundred other libraries. So this one, films.so beside the program, is loaded with the first film
// that somebody watches, and knows nothing of the game.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

class FilmReader {
 public:
  static constexpr int LARGEST = 1280;    // pixels a side
  static constexpr double LONGEST = 60;   // seconds

  virtual ~FilmReader() = default;
  // Decodes the next picture, leaving out those that were due before so many seconds. False at the end.
  virtual bool Next(double from) = 0;
  virtual void Rewind() = 0;

  std::string problem;            // empty when it can be played
  int width = 0, height = 0;
  std::vector<uint8_t> picture;   // four bytes a pixel, highest row first
  double time = 0;                // of the picture, in seconds
  std::string sound;              // all of it, as a WAV file; empty when there is none
};

// What films.so is asked for, by this name. Takes a moment: it decodes the sound, and looks through all pictures.
extern "C" FilmReader* OpenFilm(const char* path);
