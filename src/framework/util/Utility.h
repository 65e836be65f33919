// Utility.h: what the game asks of the device, and texts for spans of time. The rest is in DeviceInfo.h and DateTime.h.
#pragma once
#include <optional>
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

class Object;

// A text for each system that the game runs on.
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
// The id that this installation keeps for good. The save file is scrambled with it.
const std::string& GetUDID();
// That of the advertising service; never empty here, so that whoever waits for one gets it.
std::string GetAndroidAdvertiserId();
HardwareInfo GetHardwareInfo();
// 1.2.3 gives 123. Places overlap when a part has two digits: 1.10.0 gives 200.
int GetVersionNumber();
// DeviceInfo::Online, asked again after 3 seconds at the earliest.
bool DelayHasInternet();
// The last part of an address, without its query; none when the address has no "/". It may only become the name of a file
// when Files::IsSafeName says so.
std::optional<std::string> GetUrlFilename(const std::string& url);

// One tab of a shared spreadsheet as CSV; "" when it can't be had. For tools: the frame stands still meanwhile.
std::string GetGoogleSheetCSVData(const std::string& fileId, const std::string& sheetId);
extern std::string sheetHost;  // the service that exports it; set by the tool

// "01:02:03"; part of a second counts as a whole one.
std::string TimeFormat(float time);
// The two largest units, "1d 5h"; three of them when not short: "1d 5h 20m".
std::string SecondsToTimeAgo(double seconds, bool isShort);
// In game time.
Routine CRDelayFunction(float time, Action<> callback);

// To so many decimals; halves go to the even neighbour.
float NormalizeFloat(float value, int fractNum);
// Degrees from a to b, seen against n: negative when the turn is clockwise.
float SignedAngleBetween(Vec3 a, Vec3 b, Vec3 n);
// How fast to throw something at this angle (degrees above the ground) so that it comes down at the end point.
Vec2 TrajectoryForce(Vec2 startPoint, Vec2 endPoint, float angle, float gravityMagnitude);
Vec3 TrajectoryForce(Vec3 startPoint, Vec3 endPoint, float angle, float gravityMagnitude);

// Anchors, position and size of one interface object to another.
void CopyRectLayout(const Object* from, Object* to);
}  // namespace Utility
