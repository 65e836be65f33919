// LocalRecords.h: keeps recorded games (RecordUserInput.h) in the project's folder, instead of on the developers' file server.
#pragma once
#include <string>
#include <vector>

namespace APIAdapter {
std::string RecordPath();
[[nodiscard]] bool SaveRecordFileToLocal(const std::string& fileName, const std::string& content);
std::vector<std::string> GetAllRecordFiles();  // Their full paths.
}  // namespace APIAdapter
