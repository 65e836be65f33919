// AssetFolder.h: a folder of assets that a test writes itself.
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/data/Resources.h"

// Makes a folder with the assets of the game. Those of `copied` can be changed there, and all others are links.
inline void LinkAssets(const std::filesystem::path& to, const std::set<std::string>& copied) {
  namespace fs = std::filesystem;
  fs::create_directory(to);
  for (const auto& entry : fs::directory_iterator(fs::read_symlink("/proc/self/exe").parent_path() / "assets")) {
    const fs::path from = fs::canonical(entry.path()), name = entry.path().filename();
    if (copied.contains(name)) fs::copy(from, to / name, fs::copy_options::recursive);
    else fs::create_symlink(from, to / name);
  }
}

struct AssetFolder : testing::Test {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("assets" + std::to_string(getpid()));
  int changes = 0;

  AssetFolder() {
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "empty.txt");
    Resources::Open(folder);
  }
  ~AssetFolder() override {
    Resources::Open();
    std::filesystem::remove_all(folder);
  }
  // Writes a file, also over an old one, and lets the game notice.
  void Put(const std::string& name, const std::string& text) {
    std::filesystem::path path = folder / name;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
    std::filesystem::last_write_time(path, std::filesystem::file_time_type::clock::now() + std::chrono::seconds(++changes));
    Resources::CheckFiles();
  }
};
