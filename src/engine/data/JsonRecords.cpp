/*
 * Loads records from JSON files and keeps each one under its file name, so that a changed file can
 * reach those who already hold the record. Reading again goes into a new record first, and its
 * fields are copied over only if the text was correct.
 */
#include "engine/data/JsonRecords.h"

#include <map>

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"

namespace {
struct LoadedRecord {
  const TypeInfo* type;
  std::shared_ptr<void> record;
};
std::map<std::string, LoadedRecord> records;  // by file

// False if the file isn't JSON.
bool ReadInto(const LoadedRecord& loaded, const std::string& file) {
  try {
    Json::Read(Resources::Read(file, ""), *loaded.type, loaded.record.get(), Json::eFields::All);
    return true;
  } catch (const JsonError& error) {
    Log::Error(file + ":" + error.what());
    return false;
  }
}
}  // namespace

std::shared_ptr<Resource> JsonRecords::Load(std::string_view typeName, const std::string& name) {
  const TypeInfo* type = TypeInfo::Find(typeName);
  if (!type || !type->asResource || !Resources::Exists(name, ".json")) return nullptr;
  const std::string file = name + ".json";
  const LoadedRecord loaded{type, type->createShared()};
  // A file that isn't correct JSON is logged, yet its record is kept and handed out, so that
  // ReadAgain can fill it later.
  ReadInto(loaded, file);
  records[file] = loaded;
  return type->asResource(loaded.record);
}

bool JsonRecords::ReadAgain(const std::string& file) {
  const auto found = records.find(file);
  if (found == records.end()) return false;
  const TypeInfo& type = *found->second.type;
  // What was taken out of the file has its usual value again, as in a new record.
  const LoadedRecord read{&type, type.createShared()};
  if (ReadInto(read, file)) CopyFields(type, found->second.record.get(), read.record.get());
  return true;
}
