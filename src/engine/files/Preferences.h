// Preferences.h: settings and small counters of this device, by key.
//
//   Preferences::SetInt("music", 0);
//   const bool hasMusic = Preferences::GetInt("music", 1) != 0;
//
// They can be set as often as one likes: an AutoSavedFile writes changes to the disk within a second.
#pragma once
#include <string>

namespace Preferences {
// The second value is given for a key that was never set, or that was set with another type.
int GetInt(const std::string& key, int missing = 0);
float GetFloat(const std::string& key, float missing = 0);
std::string GetText(const std::string& key, const std::string& missing = "");
void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetText(const std::string& key, const std::string& value);
bool Has(const std::string& key);
void Delete(const std::string& key);
void DeleteAll();

// Writes all changes now. False when that fails; it is tried again later.
bool Flush();
// Writes them on another thread, before all that is saved after this call.
void FlushSoon();
// Forgets what is in memory and reads the file again, as after a restart. For tests, and when the file was replaced.
void Reload();
}  // namespace Preferences
