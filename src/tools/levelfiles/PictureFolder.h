// PictureFolder.h: collects pictures of levels in one folder of the project, and remembers what couldn't be written.
//
//   PictureFolder pictures("CaptureAll");
//   pictures.Add(index, [](const std::string& file) { return Device::CaptureTo(file); });
#pragma once
#include <functional>
#include <string>

class PictureFolder {
 public:
  explicit PictureFolder(const std::string& name);
  // `take` writes the picture into this file, and returns false if that fails.
  void Add(int levelIndex, const std::function<bool(const std::string& file)>& take);

  const std::string& Path() const { return path; }
  int Count() const { return count; }                     // Pictures that were written.
  const std::string& Failure() const { return failure; }  // What couldn't be written: a file, or the folder itself.

 private:
  std::string path, failure;
  int count = 0;
};
