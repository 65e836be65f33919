// FilmReader.h: reads a short film from a file, picture by picture. Films come from outside: those that are damaged or huge
// are refused, and of long ones only the first minute plays.
//
// What decodes films needs a hundred other libraries. So this one is a library of its own, films.so beside the program. The
// game loads it with the first film that somebody watches, and it knows nothing of the game.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

class FilmReader {
 public:
  static constexpr int LARGEST = 1280;   // pixels of a side
  static constexpr double LONGEST = 60;  // seconds

  virtual ~FilmReader() = default;
  // Decodes the next picture into `picture`, and leaves out those that were due before `from` seconds. False at the end.
  virtual bool Next(double from) = 0;
  // The next picture is the first one again.
  virtual void Rewind() = 0;

  std::string problem;  // why the film can't be played; empty if it can
  int width = 0, height = 0;
  std::vector<uint8_t> picture;  // four bytes a pixel, highest row first
  double time = 0;               // when this picture is due, in seconds
  std::string sound;             // all of the film's sound, as a WAV file; empty if it has none
};

// The game finds this function by its name. It takes a moment, since it decodes the whole sound and looks through all
// pictures. The caller deletes the reader.
extern "C" FilmReader* OpenFilm(const char* path);
