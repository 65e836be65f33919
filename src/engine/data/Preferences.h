// Preferences.h: settings and small counters by key. Cheap to set: the file is written within a second, at the end of the
// program, or by Flush.
#pragma once
#include <string>

namespace Preferences {
int GetInt(const std::string& key, int missing = 0);
float GetFloat(const std::string& key, float missing = 0);
std::string GetText(const std::string& key, const std::string& missing = "");
void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetText(const std::string& key, const std::string& value);
bool Has(const std::string& key);
void Delete(const std::string& key);
void DeleteAll();
// False when the file could not be written; it is tried again later.
bool Flush();
// The same on another thread, before whatever is saved after it.
void FlushSoon();
// Forgets what is in memory, as after a restart.
void Reload();
}  // namespace Preferences
