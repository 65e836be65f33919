#include "framework/core/SavedRecords.h"

#include <set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"

namespace {
std::set<std::string>& OfDevice() {  // also while the program begins
  static std::set<std::string> names;
  return names;
}
constexpr const char* LOSS = "SaveWasLost";

constexpr std::string_view SUM = "sum ";
constexpr size_t DIGITS = 16;
std::string SumOf(std::string_view data) {
  uint64_t sum = Encoding::Sum(data);
  return Encoding::ToHex({reinterpret_cast<const char*>(&sum), sizeof sum});
}

SavedRecords::Texts InFile() {
  SavedRecords::Texts records;
  std::string text = SaveGameManager::I->LoadFromFile(SaveGameManager::MANDATORY_SAVE_NAME).value_or("");
  Guarded("the save file", [&] { Json::Read(text, records); });
  return records;
}
}  // namespace

void SavedRecords::LeaveWithDevice(const std::string& name) { OfDevice().insert(name); }

SavedRecords::Texts SavedRecords::OfPlayer() {
  Texts records = SaveGameManager::I->Now();
  for (const std::string& name : OfDevice()) records.Remove(name);
  return records;
}

bool SavedRecords::PutInPlace(const Texts& records) {
  Texts file = records, before = InFile();
  for (const std::string& name : OfDevice())
    if (const std::string* text = before.Find(name)) file.Set(name, *text);
  return SaveGameManager::I->SaveToFile(SaveGameManager::MANDATORY_SAVE_NAME, Json::Write(file), true);
}

// Either version of the file may be the only whole one.
bool SavedRecords::AreOfNewerGame() {
  const std::string name = SaveGameManager::MANDATORY_SAVE_NAME;
  for (const std::string& path : {Files::DataFolder() + name, Files::DataFolder() + "_" + name}) {
    std::optional<std::string> text = Unseal(Files::ReadOrEnd(path).value_or(""));
    Texts records;
    try {
      if (text) Json::Read(*text, records);
    } catch (const JsonError&) {
    }
    if (Text::ToInt(records.Get("Format")).value_or(0) > FORMAT) return true;
  }
  return false;
}

bool SavedRecords::WereLost() { return Preferences::Has(LOSS); }
void SavedRecords::NoteLoss() {
  Preferences::SetInt(LOSS, 1);
  Preferences::Flush();  // the damaged files are set aside: no later start could tell
}
void SavedRecords::SettleLoss() { Preferences::Delete(LOSS); }

// ---- The bytes

// The sum goes first: a file that was cut still has it.
std::string SavedRecords::Seal(std::string data) {
  data.insert(0, std::string(SUM) + SumOf(data) + "\n");
  SaveGameManager::SimpleEncrypt(data);
  return data;
}

// One wrong bit in the sum's own line does no harm: either half of it tells that there is one.
std::optional<std::string> SavedRecords::Unseal(std::string bytes) {
  if (bytes.empty()) return std::nullopt;
  SaveGameManager::SimpleEncrypt(bytes);
  constexpr size_t LINE = SUM.size() + DIGITS + 1;
  if (bytes.size() < LINE) return bytes;
  std::string_view text = bytes, last = text.substr(text.size() - LINE);
  if (SumOf(text.substr(LINE)) == text.substr(SUM.size(), DIGITS)) return bytes.substr(LINE);
  if (text.starts_with(SUM)) return std::nullopt;
  // Older versions wrote it behind the data.
  if (SumOf(text.substr(0, text.size() - LINE)) == last.substr(LINE - DIGITS)) return bytes.substr(0, bytes.size() - LINE);
  if (last.substr(1).starts_with(SUM)) return std::nullopt;
  return bytes;
}
