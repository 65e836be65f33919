// Script.h: plays the game by lines of text; programs/drive.cpp lists the commands.
#pragma once
#include "support/Bed.h"

namespace Script {
struct Options {
  std::string scene = "Start", data;
  Int2 frame = {540, 960};
  bool draws = true;      // else `shot` does nothing
  std::string language = "en";  // in another one, `shot` also tells which texts are hard to read
  std::string zone = "0";   // where the device is at first, as the command `zone` has it
  std::string pictures;   // folder of the pictures; the current one when empty
  bool drawsTwice = false;  // looks whether each frame is drawn wherever it has changed
  bool numbered = false;  // "01 Home.png", "02 Shop.png" …
  bool isByHand = false;  // each line is read when the one before is done, and one that fails ends nothing
  bool isLive = false;    // real time, and the rollix-server that runs on this machine
};

std::vector<std::string> Read(const std::string& file);  // "-" is the standard input
// Each start of the game is a process of its own. The first line that fails throws BedError: it tells the line, what is
// wrong, and what was on the screen. Gives the device's time at the end.
std::string Play(const std::vector<std::string>& lines, const Options& options);
}  // namespace Script
