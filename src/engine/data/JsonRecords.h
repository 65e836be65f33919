// JsonRecords.h: resources that are records in JSON files. Resources.cpp asks it for all types that have no loader of their
// own.
#pragma once
#include "engine/types/Fields.h"

namespace JsonRecords {
// Empty when there is no such type or no such file.
std::shared_ptr<Resource> Load(std::string_view type, const std::string& name);
// Reads a file that has changed into the same record again, so that all who use it see the new values. False when no record
// came from this file.
bool ReadAgain(const std::string& file);
}  // namespace JsonRecords
