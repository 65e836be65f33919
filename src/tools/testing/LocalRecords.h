// LocalRecords.h: records of played levels that are kept beside the project instead of on the developers' file server.
#pragma once
#include <string>
#include <vector>

namespace APIAdapter {
std::string RecordPath();
void SaveRecordFileToLocal(const std::string& fileName, const std::string& content);
std::vector<std::string> GetAllRecordFiles();  // whole paths
}  // namespace APIAdapter
