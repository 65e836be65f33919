// SavedRecords.cpp: which records belong to the device, and the checksum of the files.
#include "framework/core/SavedRecords.h"

#include <set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Json.h"
#include "engine/files/Preferences.h"

namespace {
// The keys of the records that belong to the device. A function, because files register theirs while the program begins.
std::set<std::string>& OfDevice() {
  static std::set<std::string> names;
  return names;
}
constexpr const char* LOSS = "SaveWasLost";  // preference

// The checksum stands in a line of its own: "sum 0123456789abcdef".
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

std::string SavedRecords::ListOfDevice(const std::string& presentList) {
  std::set<std::string> names = OfDevice();
  for (const std::string& name : Text::Split(presentList, ' ')) names.insert(name);
  names.erase("");
  return Text::Join(std::vector(names.begin(), names.end()), " ");
}

// The names of the device's records among these. Of records that only a newer game knows, their own list tells it.
static std::set<std::string> NamesOfDevice(const SavedRecords::Texts& records) {
  std::set<std::string> names = OfDevice();
  for (const std::string& name : Text::Split(records.Get(SavedRecords::DEVICE_LIST), ' '))
    if (!SaveGameManager::I->IsRegistered(name)) names.insert(name);
  return names;
}

SavedRecords::Texts SavedRecords::OfPlayer() {
  Texts records = SaveGameManager::I->Now();
  for (const std::string& name : NamesOfDevice(records)) records.Remove(name);
  return records;
}

bool SavedRecords::PutInPlace(const Texts& records) {
  Texts file = records, before = InFile();
  for (const std::string& name : NamesOfDevice(before))
    if (const std::string* text = before.Find(name)) file.Set(name, *text);
  return SaveGameManager::I->SaveToFile(SaveGameManager::MANDATORY_SAVE_NAME, Json::Write(file), true);
}

// Looks at the backup, too, since the file may be damaged.
bool SavedRecords::AreOfNewerGame() {
  for (SealedFile::eVersion version : {SealedFile::eVersion::Latest, SealedFile::eVersion::Backup}) {
    const std::optional<std::string> text = SealedFile::Read(SaveGameManager::MANDATORY_SAVE_NAME, version);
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
  Preferences::Flush();  // Written at once: the damaged files have been renamed, so the next start couldn't notice the loss.
}
void SavedRecords::SettleLoss() { Preferences::Delete(LOSS); }

// ---- The bytes

// The checksum stands at the beginning, so that a file that was cut off still has it.
std::string SavedRecords::Seal(std::string data) {
  data.insert(0, std::string(SUM) + SumOf(data) + "\n");
  ScrambledText::Scramble(data);
  return data;
}

// If the line of the checksum is itself damaged, either the word "sum" or the number is still right, and tells that there is
// one.
std::optional<std::string> SavedRecords::Unseal(std::string bytes) {
  if (bytes.empty()) return std::nullopt;
  ScrambledText::Scramble(bytes);
  constexpr size_t LINE = SUM.size() + DIGITS + 1;  // with its line break
  if (bytes.size() < LINE) return bytes;
  const std::string_view text = bytes;
  const std::string_view behindFirstLine = text.substr(LINE);
  const bool isWhole = SumOf(behindFirstLine) == text.substr(SUM.size(), DIGITS);
  if (isWhole) return std::string(behindFirstLine);
  if (text.starts_with(SUM)) return std::nullopt;

  // Some games of 25 December 2026 wrote the checksum in the last line, behind a line break.
  const std::string_view beforeLastLine = text.substr(0, text.size() - LINE), lastLine = text.substr(text.size() - LINE);
  const bool isWholeOldFile = SumOf(beforeLastLine) == lastLine.substr(LINE - DIGITS);
  if (isWholeOldFile) return std::string(beforeLastLine);
  if (lastLine.substr(1).starts_with(SUM)) return std::nullopt;
  return bytes;
}
