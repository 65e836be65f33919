// Script.h: plays the game by the lines of a script, such as "tap MainMenu/Team". programs/drive.cpp lists all commands.
#pragma once
#include "support/Bed.h"

namespace Script {
struct Options {
  std::string scene = "Start", data;
  Int2 frame = {540, 960};
  bool draws = true;            // If not, `shot` does nothing.
  std::string language = "en";  // In others, `shot` also reports texts that are hard to read.
  std::string zone = "0";       // The device's time zone, as for the command `zone`.
  std::string pictures;         // The folder for pictures. Empty: the current folder.
  bool drawsTwice = false;      // Checks every seventh frame; see DrawTwice.h.
  bool numbered = false;        // "01 Home.png", "02 Shop.png" …
  bool isByHand = false;        // Somebody types the lines: a line that fails doesn't end the game.
  bool isLive = false;          // Runs in real time, with the rollix-server on this computer.
};

std::vector<std::string> Read(const std::string& file);  // "-" stands for the standard input.
// Plays all lines, and returns the device's time at the end. Each start of the game is a process of its own. The first line that
// fails throws a BedError, which names the line, the reason, and what was on the screen.
std::string Play(const std::vector<std::string>& lines, const Options& options);
}  // namespace Script
