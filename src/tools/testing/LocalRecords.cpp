// LocalRecords.cpp: keeps recorded games in the project's folder.
#include "tools/testing/LocalRecords.h"

#include "engine/files/Files.h"
#include "tools/levelfiles/LevelFiles.h"

// Saving and listing share this one folder, which a save makes if it is missing.
std::string APIAdapter::RecordPath() { return LevelFiles::ProjectFolder() + "/Record"; }

bool APIAdapter::SaveRecordFileToLocal(const std::string& fileName, const std::string& content) {
  return Files::MakeFolder(RecordPath()) && Files::Write(RecordPath() + "/" + fileName, content);
}

std::vector<std::string> APIAdapter::GetAllRecordFiles() {
  std::vector<std::string> paths;
  // Without a folder nothing has been saved yet, which counts as an empty list and not as a
  // failure.
  if (!Files::IsFolder(RecordPath())) return paths;
  for (const std::string& name : Files::List(RecordPath())) paths.push_back(RecordPath() + "/" + name);
  return paths;
}
