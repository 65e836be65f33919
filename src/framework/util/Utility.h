// Utility.h: what the game asks of the device, and texts for spans of time. More of both is in DeviceInfo.h and DateTime.h.
#pragma once
#include <optional>
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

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

// Hours, minutes and seconds: "01:02:03". A part of a second counts as a whole one.
std::string TimeFormat(float time);
// The two largest units, "1d 5h", or if it needn't be short the three largest ones: "1d 5h 20m".
std::string SecondsToTimeAgo(double seconds, bool isShort);
// Calls the function after so many seconds of game time.
Routine CRDelayFunction(float time, Action<> callback);

// Rounds to so many decimals. Halves are rounded to the even neighbour.
float NormalizeFloat(float value, int fractNum);
// The angle from a to b in degrees. It is below 0 if the turn is clockwise, for somebody who looks against the direction n.
float SignedAngleBetween(Vec3 a, Vec3 b, Vec3 n);
// The velocity with which something must be thrown, at this angle above the ground in degrees, to come down at the end point.
Vec2 TrajectoryForce(Vec2 startPoint, Vec2 endPoint, float angle, float gravityMagnitude);
Vec3 TrajectoryForce(Vec3 startPoint, Vec3 endPoint, float angle, float gravityMagnitude);

// Copies anchors, position and size from one object of the interface to another.
void CopyRectLayout(const Object* from, Object* to);
}  // namespace Utility
