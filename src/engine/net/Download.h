// Download.h: the file into which the bytes of a reply go. It stands beside the wanted one, and takes its place only when
// Accept is called. Otherwise it deletes itself.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/files/OpenFile.h"

class Download {
 public:
  // The path of the wanted file.
  explicit Download(const std::string& wanted);
  ~Download();
  Download(const Download&) = delete;

  // Forgets what has come so far, for another try.
  void Restart();
  // Gives false when the disk has no room.
  [[nodiscard]] bool Add(std::string_view bytes);
  // All bytes have come. Gives false if they aren't all on the disk.
  [[nodiscard]] bool Finish();
  // Only for the main thread.
  [[nodiscard]] bool Accept();
  // Where the bytes are until then.
  const std::string& Path() const { return aside; }

 private:
  const std::string wanted;
  const std::string aside;
  std::optional<OpenFile> file;
};
