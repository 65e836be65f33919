// FileView.h: a file as if it had been read. Only the parts that one looks at come from the disk.
//
// Nobody may make the file shorter meanwhile: the program would crash when it looks at what is gone.
#pragma once
#include <string>
#include <string_view>

class FileView {
 public:
  explicit FileView(const std::string& path);
  ~FileView();
  FileView(const FileView&) = delete;

  // False if there is no such file, or if it is empty.
  bool IsOpen() const { return start != nullptr; }
  std::string_view Bytes() const { return {static_cast<const char*>(start), size}; }

 private:
  void* start = nullptr;
  size_t size = 0;
};
