// tours: plays tours, and draws one sheet of pictures for each, with the name of each stop above its picture. drive.cpp
// explains how to write a tour.
//
//   tours [--language de] [--size 540x1200] FOLDER [NAME…]        the tours with these names, or all of tests/tours
#include <filesystem>
#include <iostream>

#include "engine/core/Text.h"
#include "support/Apart.h"
#include "support/Script.h"
#include "support/Sheet.h"

namespace fs = std::filesystem;

// Plays one tour and draws its sheet. Returns what went wrong, or an empty text.
static std::string Draw(const std::string& name, const std::string& folder, Script::Options options) {
  std::string pictures = Bed::NewDataFolder(), problem;
  options.pictures = pictures;
  options.numbered = true;
  try {
    Script::Play(Script::Read(TOURS "/" + name + ".txt"), options);
  } catch (const std::exception& error) {
    problem = name + ".txt, " + error.what();
  }
  Apart sheet([&] {
    Bed::Start();
    std::vector<std::string> files;
    for (const auto& entry : fs::directory_iterator(pictures))
      if (entry.path().extension() == ".png") files.push_back(entry.path());
    std::ranges::sort(files);
    std::vector<SheetPicture> shown;
    for (const std::string& file : files) {
      Res<Texture> picture = Texture::FromFile(file);
      bool isWide = picture->Width() > picture->Height();  // A designers' tool, not the game.
      float width = std::round(640.f * picture->Width() / picture->Height());
      shown.push_back({fs::path(file).stem(), picture, isWide ? Vec2(1138, 640) : Vec2(width, 640)});
    }
    bool isTool = !shown.empty() && shown[0].size.x > 1000;
    if (!shown.empty()) DrawSheet(shown, isTool ? 3 : 8, folder + "/" + name + ".png");
    return std::string();
  });
  sheet.Result();
  return problem;
}

int main(int count, char** arguments) {
  Script::Options options;
  for (; count > 2 && arguments[1][0] == '-'; count -= 2, arguments += 2) {
    std::string word = arguments[1];
    if (word == "--language") options.language = arguments[2];
    else if (word == "--size") FromText(Text::Replace(arguments[2], "x", ","), options.frame);
    else break;
  }
  if (count < 2 || arguments[1][0] == '-') {
    std::cerr << "tours [--language de] [--size 540x1200] FOLDER [NAME…]" << std::endl;
    return 1;
  }
  std::string folder = arguments[1];
  fs::create_directories(folder);
  std::vector<std::string> names(arguments + 2, arguments + count);
  if (names.empty())
    for (const auto& entry : fs::directory_iterator(TOURS)) names.push_back(entry.path().stem());
  std::ranges::sort(names);
  bool good = true;
  constexpr size_t AT_ONCE = 3;
  for (size_t first = 0; first < names.size(); first += AT_ONCE) {
    std::vector<Apart> running;
    for (size_t i = first; i < std::min(first + AT_ONCE, names.size()); i++)
      running.emplace_back([&, name = names[i]] { return Draw(name, folder, options); });
    for (size_t i = 0; i < running.size(); i++) {
      std::string problem = running[i].Result();
      good &= problem.empty();
      std::cout << (problem.empty() ? folder + "/" + names[first + i] + ".png" : problem) << std::endl;
    }
  }
  return good ? 0 : 1;
}
