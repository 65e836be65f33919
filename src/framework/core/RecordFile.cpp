// RecordFile.cpp: takes the records' texts, writes them into one file, reads that again, and mends what is damaged.
#include "framework/core/RecordFile.h"

#include <cassert>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/HandIn.h"
#include "framework/core/SavedRecords.h"

using SealedFile::eVersion;

// Three records of this class itself. They belong to the files of this device, and don't follow the player to others.
static constexpr const char *SAVES = "Saves", *FORMAT = "Format";
static const HandIn ownRecords = [] {
  for (const char* name : {SAVES, FORMAT, SavedRecords::DEVICE_LIST}) SavedRecords::LeaveWithDevice(name);
};

static int64_t SavesOf(const RecordFile::LoadGameDictionary& file) { return Text::ToInt(file.Get(SAVES)).value_or(0); }

void RecordFile::SaveCounter::SetData(const std::string& data) { saves = Text::ToInt(data).value_or(0); }
std::string RecordFile::FormatNote::GetData() { return std::to_string(SavedRecords::FORMAT); }
std::string RecordFile::DeviceList::GetData() { return SavedRecords::ListOfDevice(listed); }

// ---- The records

void RecordFile::Add(const std::string& name, ISaveData* data, Handle owner) {
  Record& record = records[name];
  assert(!record.data || record.data == data || !record.IsAlive());
  record.data = data;
  record.owner = owner;
  const std::string* text = unclaimed.Find(name);
  if (!text) return;
  record.text = *text;
  unclaimed.Remove(name);
}

void RecordFile::Forget() {
  for (const auto& [name, record] : records) SealedFile::DeleteDamaged(name);
  records.Clear();
  unclaimed.Clear();
  lastWrite.Forget();
}

bool RecordFile::HasChanged() const {
  if (lastWrite.HasFailed()) return true;
  for (const auto& [name, record] : records)
    if (record.HasData() && record.data->DataChanged()) return true;
  return false;
}

// Fills `text` with what the record is now. False if the record has thrown an error: then `text` is as before.
static bool TakeText(const std::string& name, ISaveData& data, std::string& text) {
  const bool isTaken = Guarded("GetData of a save record", [&] { text = data.GetData(); });
  if (!isTaken) Log::Error("the record \"" + name + "\" can't be saved: the file keeps its last version");
  return isTaken;
}

RecordFile::LoadGameDictionary RecordFile::Now() const {
  LoadGameDictionary texts = unclaimed;
  for (const auto& [name, record] : records) {
    std::string text = record.text;
    if (record.HasData()) TakeText(name, *record.data, text);
    texts.Set(name, std::move(text));
  }
  return texts;
}

// ---- Saving

int RecordFile::LastWrite::Begin() {
  isOnItsWay = true;
  hasFailed = false;
  return ++number;
}
void RecordFile::LastWrite::End(int write, bool isWritten) {
  if (write != number) return;
  isOnItsWay = false;
  hasFailed = !isWritten;
}
void RecordFile::LastWrite::Forget() {
  number++;  // So the end of a write that is still on its way changes nothing.
  isOnItsWay = hasFailed = false;
}

RecordFile::Contents RecordFile::TakeForSaving() {
  LoadGameDictionary texts = unclaimed;
  bool areAllTaken = true;
  counter.saves++;
  for (auto& [name, record] : records) {
    if (record.HasData()) {
      const bool isTaken = TakeText(name, *record.data, record.text);
      if (isTaken) record.data->SetDataChanged(false);
      else areAllTaken = false;
    }
    texts.Set(name, record.text);
  }
  return {Json::Write(texts), areAllTaken};
}

bool RecordFile::Save(bool hasBackup) {
  // If the file is being written already, this only waits for its end, and then saves what has changed since.
  if (lastWrite.IsOnItsWay()) lastWrite.End(lastWrite.Number(), SealedFile::Finish(fileName));
  if (!HasChanged()) return true;
  const Contents contents = TakeForSaving();
  const int write = lastWrite.Begin();
  const bool isWritten = SealedFile::Write(fileName, contents.text, hasBackup);
  lastWrite.End(write, isWritten);
  return contents.isComplete && isWritten;
}

Task<bool> RecordFile::SaveSoon(bool hasBackup) {
  if (!HasChanged()) {
    co_await Until([this] { return !lastWrite.IsOnItsWay(); });
    co_return !lastWrite.HasFailed();
  }
  Contents contents = TakeForSaving();
  const int write = lastWrite.Begin();
  const bool isWritten = co_await SealedFile::WriteSoon(fileName, std::move(contents.text), hasBackup);
  lastWrite.End(write, isWritten);
  const bool isAllSaved = contents.isComplete && isWritten;
  co_return isAllSaved;
}

// ---- Loading

void RecordFile::Load() {
  Add(SAVES, &counter, {});
  Add(FORMAT, &format, {});
  Add(SavedRecords::DEVICE_LIST, &deviceList, {});
  // If unsaved changes can't be written, the records in memory are newer than the file.
  const bool isFileNewest = Save(true);
  if (isFileNewest) {
    LoadGameDictionary file = Read();
    for (auto& [name, record] : records) {
      record.text = file.Get(name);
      file.Remove(name);
    }
    unclaimed = std::move(file);
  }
  // By index, since a record may register others meanwhile.
  for (size_t i = 0; i < records.Count(); i++) {
    const auto& [name, record] = records.Entries()[i];
    // A record that can't give its text still counts as changed. Its last text is older than what it has in memory.
    const bool isNewerThanText = !isFileNewest && record.HasData() && record.data->DataChanged();
    if (record.IsAlive() && !isNewerThanText) GiveText(name, record);
  }
}

void RecordFile::TellAllLoaded() {
  for (size_t i = 0; i < records.Count(); i++) {
    const Record& record = records.Entries()[i].second;
    if (record.IsAlive()) Guarded("OnAllDataLoaded", [&] { record.data->OnAllDataLoaded(); });
  }
}

// The file, or the backup if the file is damaged. Damaged ones are set aside.
RecordFile::LoadGameDictionary RecordFile::Read() const {
  std::optional<LoadGameDictionary> file = ReadWhole(eVersion::Latest);
  const std::optional<LoadGameDictionary> backup = ReadWhole(eVersion::Backup);
  // Somebody may have copied an old file here. The game never goes back behind the backup.
  const bool isFileOlder = file && backup && SavesOf(*file) > 0 && SavesOf(*backup) > SavesOf(*file);
  if (isFileOlder) file.reset();
  if (file) return *file;

  const bool hasFile = SealedFile::Exists(fileName, eVersion::Latest), hasBackup = SealedFile::Exists(fileName, eVersion::Backup);
  if (hasFile) SealedFile::SetAside(fileName, eVersion::Latest);
  if (backup) return *backup;
  if (hasBackup) SealedFile::SetAside(fileName, eVersion::Backup);
  if ((hasFile || hasBackup) && loss == eLoss::Matters) SavedRecords::NoteLoss();
  return {};
}

// Empty if the file is missing or damaged.
std::optional<RecordFile::LoadGameDictionary> RecordFile::ReadWhole(eVersion version) const {
  const std::optional<std::string> text = SealedFile::Read(fileName, version);
  if (!text) return std::nullopt;
  LoadGameDictionary file;
  try {
    if (text->starts_with('{') && Json::Read(*text, file)) return file;
  } catch (const JsonError& error) {
    Log::Warning(std::string("the save file \"") + fileName + "\" can't be read: " + error.what());
  }
  return std::nullopt;
}

// Gives a record its text. If the record can't read that, it gets the one of the backup, or else starts anew.
void RecordFile::GiveText(std::string name, const Record& record) {
  ISaveData* data = record.data;
  const std::string text = record.text;  // A copy, like `name`: the record may register others, which moves the list.
  // Returns true if the record could read the text.
  const auto give = [&](const std::string& candidate) {
    data->hasData = Guarded("SetData of a save record", [&] { data->SetData(candidate); });
    return data->hasData;
  };
  if (give(text) || text.empty()) return;

  const std::optional<std::string> keptAs = SealedFile::KeepDamaged(name, text);
  const std::string older = ReadWhole(eVersion::Backup).value_or(LoadGameDictionary()).Get(name);
  const bool isRestored = !older.empty() && older != text && give(older);
  if (isRestored) data->SetDataChanged(true);
  else give("");
  Log::Error("the record \"" + name + "\" is damaged: " + (isRestored ? "that of the backup" : "a new one") +
             " takes its place, the old one " + (keptAs ? "is kept as \"" + *keptAs + "\"" : "is lost"));
}
