/*
 * Answers questions about the device and the program, and holds a few small helpers for downloads,
 * delays and layout. The id and the online state are kept in static variables, so repeated calls
 * needn't ask the device again. The other device queries ask anew at each call.
 */
#include "framework/util/Utility.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "engine/net/Http.h"
#include "engine/scene/Object.h"

FIELDS_OF(PlatformString, win32, android, ios)
FIELDS_OF(HardwareInfo, soc, gpu, ram)

// ---- The device

const std::string& Utility::GetUDID() {
  static std::string id;
  if (!id.empty()) return id;
  // The saved id goes before the device's own, so an id once stored stays in use even if
  // DeviceInfo::Id later gives another.
  id = Preferences::GetText("didu");
  if (id.empty()) {
    id = GetAndroidAdvertiserId();
    Preferences::SetText("didu", id);
  }
  return id;
}

std::string Utility::GetAndroidAdvertiserId() { return DeviceInfo::Id(); }

HardwareInfo Utility::GetHardwareInfo() {
  HardwareInfo info;
  info.soc = DeviceInfo::Processor();
  if (info.soc == "Unknown") info.soc = DeviceInfo::Model();
  info.gpu = DeviceInfo::Graphics();
  info.ram = DeviceInfo::MemoryMegabytes();
  return info;
}

int Utility::GetVersionNumber() {
  int number = 0;
  // Each part moves the earlier ones up by one decimal place: 1.2.3 goes 1, 12, 123. Every part
  // must be a number, since value() throws on an empty optional.
  for (const std::string& part : Text::Split(DeviceInfo::AppVersion(), '.')) number = number * 10 + int(Text::ToInt(part).value());
  return number;
}

bool Utility::DelayHasInternet() {
  constexpr double SECONDS_BETWEEN_CHECKS = 3;
  // Far below a clock that starts at zero, so that the first call already asks the device.
  static double lastCheck = -999;
  static bool online = true;
  if (std::abs(Clock::RealTime() - lastCheck) >= SECONDS_BETWEEN_CHECKS) {
    lastCheck = Clock::RealTime();
    online = DeviceInfo::Online();
  }
  return online;
}

std::optional<std::string> Utility::GetUrlFilename(const std::string& url) {
  // The query goes first, so that a slash in it doesn't count: "a/b.png?x=/c" gives "b.png". An
  // address that ends in a slash gives an empty name, not nullopt.
  std::string address = url.substr(0, url.find('?'));
  size_t slash = address.rfind('/');
  if (slash == std::string::npos) return std::nullopt;
  return address.substr(slash + 1);
}

std::string Utility::sheetHost;

std::string Utility::GetGoogleSheetCSVData(const std::string& fileId, const std::string& sheetId) {
  std::string address = "https://" + sheetHost + "/spreadsheets/d/" + fileId + "/export?format=csv&gid=" + sheetId;
  HttpReply reply = Http::Get(address, {{"accept", "text/csv"}});
  if (reply.status == 200) return reply.body;
  Log::Info("the sheet " + sheetId + " can't be downloaded: " + reply.Outcome());
  return "";
}

// ---- The rest

Routine Utility::CRDelayFunction(float time, Action<> callback) {
  co_await Seconds(time);
  callback();
}

void Utility::CopyRectLayout(const Object* from, Object* to) {
  to->SetAnchors(from->Layout().anchorMin, from->Layout().anchorMax);
  to->SetAnchoredPosition(from->AnchoredPosition());
  to->SetSizeDelta(from->SizeDelta());
}
