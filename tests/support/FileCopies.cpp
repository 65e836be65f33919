/*
 * Copies the game's levels and the server's content to places where scripts may change them, and
 * edits such a copy by replacing one text in it.
 */
#include "support/FileCopies.h"

#include <filesystem>

#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "support/Bed.h"
#include "tools/editor/LevelEditorUI.h"

void FileCopies::OpenLevels(bool isEmpty) {
  std::string from = Resources::Folder() + "Levels/", to = Files::DataFolder() + (isEmpty ? "Empty" : "Designs");
  Files::MakeFolder(to);
  LevelEditorUI::SetLevelFolder(to);
  if (isEmpty) return;
  for (const char* folder : {"Normal", "LevelPatterns"})
    for (const std::string& file : Files::List(from + folder)) {
      std::string target = to + (folder == std::string("Normal") ? "/" : "/LevelPatterns/");
      Files::MakeFolder(target);
      Write(target + file, Files::Read(from + folder + "/" + file).value());
    }
}

void FileCopies::MakeContent(const std::string& folder) {
  namespace fs = std::filesystem;
  // The content is found beside the running program, through Linux's /proc/self/exe, so the
  // working directory doesn't matter.
  fs::copy(fs::read_symlink("/proc/self/exe").parent_path() / "server/content", folder,
           fs::copy_options::recursive | fs::copy_options::overwrite_existing);
}

void FileCopies::Write(const std::string& file, const std::string& text) {
  if (!Files::Write(file, text)) throw BedError(file + " can't be written");
}

void FileCopies::Edit(const std::string& file, const std::string& change) {
  size_t arrow = change.find(" => ");
  std::string text = Files::Read(file).value_or("");
  size_t at = text.find(change.substr(0, arrow));
  if (arrow == change.npos || at == text.npos) throw BedError("edit FILE OLD => NEW: the file holds no such text");
  // `arrow` is also the length of the old text, and + 4 skips " => ": in "7/28@8 => 3/28@8" it is
  // 6, and the new text starts at 10. Just the first match is replaced.
  Write(file, text.replace(at, arrow, change.substr(arrow + 4)));
}
