// Utility.h: what the game asks of the device. More is in DeviceInfo.h. The same namespace has texts for spans of time
// (TimeTexts.h) and functions for directions (Directions.h).
#pragma once
#include <optional>
#include <string>

#include "engine/routines/Routine.h"
#include "engine/types/Fields.h"

class Object;

// PlatformString: a text that differs from system to system.
struct PlatformString {
  FIELDS(PlatformString)
  std::string win32, android, ios;
  const std::string& getString() const { return android; }
};

struct HardwareInfo {
  FIELDS(HardwareInfo)
  std::string soc, gpu;
  int ram = 0;  // megabytes
};

namespace Utility {
// The id of this installation, which never changes. The save file is scrambled with it.
const std::string& GetUDID();
// The id of the device for advertising. It is never empty.
std::string GetAndroidAdvertiserId();
HardwareInfo GetHardwareInfo();
// The version as a number: 1.2.3 gives 123. Parts with two digits run into the part before: 1.10.0 gives 200.
int GetVersionNumber();
// Like DeviceInfo::Online, but looks anew every three seconds at most.
bool DelayHasInternet();
// The last part of a web address, without its query. Empty if the address has no "/". Before you use it as the name of a
// file, ask Files::IsSafeName.
std::optional<std::string> GetUrlFilename(const std::string& url);

// Downloads a sheet of a shared spreadsheet as CSV. Returns "" if that fails. Only for tools, since the program stands still
// meanwhile.
std::string GetGoogleSheetCSVData(const std::string& fileId, const std::string& sheetId);
extern std::string sheetHost;  // the service that exports it; set by the tool

// Calls the function after so many seconds of game time.
Routine CRDelayFunction(float time, Action<> callback);

// Copies anchors, position and size from one object of the interface to another.
void CopyRectLayout(const Object* from, Object* to);
}  // namespace Utility
