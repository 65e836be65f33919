// levels: takes a picture of each level, some seconds after its start, and saves it as FOLDER/1.png and so on.
//
//   levels [--play 0] [--after 4] [--size 540x960] FOLDER [NUMBER…]       the levels with these numbers, or all levels
//
// --play lets the automatic player play for so many seconds. --after is how many seconds pass then until the picture is taken.
#include <iostream>

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

int main(int count, char** arguments) {
  Bed::Options options;
  options.scene = "Main";
  float after = 4, play = 0;
  std::string folder;
  std::vector<int> numbers;
  for (int i = 1; i < count; i++) {
    std::string word = arguments[i];
    if (word == "--after" && i + 1 < count) after = Text::ToFloat(arguments[++i]).value_or(after);
    else if (word == "--play" && i + 1 < count) play = Text::ToFloat(arguments[++i]).value_or(play);
    else if (word == "--size" && i + 1 < count) FromText(Text::Replace(arguments[++i], "x", ","), options.frame);
    else if (folder.empty()) folder = word;
    else numbers.push_back(std::atoi(word.c_str()));
  }
  if (folder.empty() || folder[0] == '-' || Text::ToInt(folder)) {
    std::cerr << "levels [--play SECONDS] [--after SECONDS] [--size WxH] FOLDER [NUMBER…]     the pictures go into FOLDER"
              << std::endl;
    return 1;
  }
  auto exists = [](int number) { return Resources::Exists("Levels/Normal/" + std::to_string(number), ".txt"); };
  for (int number : numbers) {
    if (exists(number)) continue;
    std::cerr << "There is no level " << number << ": describe it in assets/Levels/make_levels.py and run that" << std::endl;
    return 1;
  }
  if (numbers.empty())
    for (int i = 1; exists(i); i++) numbers.push_back(i);
  Bed::Start(options);
  for (int number : numbers) {
    AutoPlayer::StartLevel(number);
    AutoPlayer::WaitForPlay();  // Until then a card with the level's goal lies over the level.
    if (play > 0) AutoPlayer::PlayFor(play);
    Bed::Run(after);
    Bed::Shot(folder + "/" + std::to_string(number) + ".png");
  }
}
