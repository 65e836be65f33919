#include "framework/util/Utility.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "engine/scene/Object.h"

FIELDS_OF(PlatformString, win32, android, ios)
FIELDS_OF(HardwareInfo, soc, gpu, ram)

// ---- The device

const std::string& Utility::GetUDID() {
  static std::string id;
  if (!id.empty()) return id;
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
  for (const std::string& part : Text::Split(DeviceInfo::AppVersion(), '.')) number = number * 10 + int(Text::ToInt(part).value());
  return number;
}

bool Utility::DelayHasInternet() {
  constexpr double SECONDS_BETWEEN_CHECKS = 3;
  static double lastCheck = -999;
  static bool online = true;
  if (std::abs(Clock::RealTime() - lastCheck) >= SECONDS_BETWEEN_CHECKS) {
    lastCheck = Clock::RealTime();
    online = DeviceInfo::Online();
  }
  return online;
}

std::optional<std::string> Utility::GetUrlFilename(const std::string& url) {
  std::string address = url.substr(0, url.find('?'));
  size_t slash = address.rfind('/');
  if (slash == std::string::npos) return std::nullopt;
  return address.substr(slash + 1);
}

std::string Utility::sheetHost;

std::string Utility::GetGoogleSheetCSVData(const std::string& fileId, const std::string& sheetId) {
  std::string address = "https://" + sheetHost + "/spreadsheets/d/" + fileId + "/export?format=csv&gid=" + sheetId;
  HttpReply reply = Http::Get(address, {{"accept", "text/csv"}});
  return reply.status == 200 ? reply.body : "";
}

// ---- Time

std::string Utility::TimeFormat(float time) {
  int64_t seconds = int64_t(std::ceil(time));
  return Text::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::string Utility::SecondsToTimeAgo(double seconds, bool isShort) {
  constexpr int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR, MONTH = 30 * DAY, YEAR = 365 * DAY;
  int64_t s = int64_t(std::ceil(seconds));
  if (s < MINUTE) return Text::Format("{0}s", s);
  // Months and days are counted over the whole span, so they need not add up with the years.
  if (s >= YEAR) return Text::Format(isShort ? "{0}y {1}m" : "{0}y {1}m {2}d", s / YEAR, s / MONTH % 12, s / DAY % 30);
  if (s >= MONTH) return Text::Format(isShort ? "{0}m {1}d" : "{0}m {1}d {2}h", s / MONTH, s / DAY % 30, s / HOUR % 24);
  if (s >= DAY) return Text::Format(isShort ? "{0}d {1}h" : "{0}d {1}h {2}m", s / DAY, s / HOUR % 24, s / MINUTE % 60);
  if (s >= HOUR) return Text::Format(isShort ? "{0}h {1}m" : "{0}h {1}m {2}s", s / HOUR, s / MINUTE % 60, s % 60);
  return Text::Format(s % 60 ? "{0}m {1}s" : "{0}m ", s / MINUTE, s % 60);
}

Routine Utility::CRDelayFunction(float time, Action<> callback) {
  co_await Seconds(time);
  callback();
}

// ---- Numbers and directions

float Utility::NormalizeFloat(float value, int fractNum) {
  float factor = std::pow(10.0f, float(fractNum));
  return float(std::nearbyint(double(value * factor))) / factor;
}

static float Dot3(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

float Utility::SignedAngleBetween(Vec3 a, Vec3 b, Vec3 n) {
  float lengths = std::sqrt(a.LengthSquared() * b.LengthSquared());
  if (lengths < 1e-15f) return 0;
  float angle = std::acos(Clamp(Dot3(a, b) / lengths, -1.0f, 1.0f)) * RAD_TO_DEG;
  Vec3 cross = {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  return Dot3(n, cross) < 0 ? -angle : angle;
}

Vec3 Utility::TrajectoryForce(Vec3 startPoint, Vec3 endPoint, float angle, float gravityMagnitude) {
  Vec3 way = endPoint - startPoint;
  float distance = std::hypot(way.x, way.z), slope = std::tan(angle * DEG_TO_RAD);
  float speed = std::sqrt((distance + way.y / slope) * gravityMagnitude / std::sin(2 * angle * DEG_TO_RAD));
  Vec3 direction = {way.x, distance * slope, way.z};
  float length = direction.Length();
  return length < 1e-5f ? Vec3() : direction * (speed / length);
}

Vec2 Utility::TrajectoryForce(Vec2 startPoint, Vec2 endPoint, float angle, float gravityMagnitude) {
  return TrajectoryForce(Vec3(startPoint), Vec3(endPoint), angle, gravityMagnitude);
}

void Utility::CopyRectLayout(const Object* from, Object* to) {
  to->SetAnchors(from->Layout().anchorMin, from->Layout().anchorMax);
  to->SetAnchoredPosition(from->AnchoredPosition());
  to->SetSizeDelta(from->SizeDelta());
}
