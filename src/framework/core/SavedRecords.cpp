#include "framework/core/SavedRecords.h"

#include <set>

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"
#include "engine/data/Json.h"

namespace {
std::set<std::string> ofDevice;
bool isClosed = false;

constexpr std::string_view SUM = "\nsum ";
constexpr size_t DIGITS = 16;
std::string EndingOf(std::string_view data) {
  uint64_t sum = Encoding::Sum(data);
  return std::string(SUM) + Encoding::ToHex({reinterpret_cast<const char*>(&sum), sizeof sum});
}

SavedRecords::Texts InFile() {
  SavedRecords::Texts records;
  std::string text = SaveGameManager::I->LoadFromFile(SaveGameManager::MANDATORY_SAVE_NAME).value_or("");
  Guarded("the save file", [&] { Json::Read(text, records); });
  return records;
}
}  // namespace

void SavedRecords::LeaveWithDevice(const std::string& name) { ofDevice.insert(name); }

SavedRecords::Texts SavedRecords::OfPlayer() {
  SaveGameManager::I->Save(true, false, false);
  Texts records = InFile();
  for (const std::string& name : ofDevice) records.Remove(name);
  return records;
}

bool SavedRecords::PutInPlace(const Texts& records) {
  Texts file = records, before = InFile();
  for (const std::string& name : ofDevice)
    if (const std::string* text = before.Find(name)) file.Set(name, *text);
  return SaveGameManager::I->SaveToFile(SaveGameManager::MANDATORY_SAVE_NAME, Json::Write(file), true);
}

void SavedRecords::Close(bool closed) { isClosed = closed; }
bool SavedRecords::IsClosed() { return isClosed; }

// ---- The bytes

std::string SavedRecords::Seal(std::string data) {
  data += EndingOf(data);
  SaveGameManager::SimpleEncrypt(data);
  return data;
}

// One wrong bit in the ending itself does no harm: either half of it tells that there is one.
std::optional<std::string> SavedRecords::Unseal(std::string bytes) {
  SaveGameManager::SimpleEncrypt(bytes);
  if (bytes.size() < SUM.size() + DIGITS) return bytes;
  size_t end = bytes.size() - SUM.size() - DIGITS;
  std::string_view ending = std::string_view(bytes).substr(end);
  bool fits = EndingOf(std::string_view(bytes).substr(0, end)).ends_with(ending.substr(SUM.size()));
  if (!fits && ending.starts_with(SUM)) return std::nullopt;
  if (fits) bytes.resize(end);
  return bytes;
}
