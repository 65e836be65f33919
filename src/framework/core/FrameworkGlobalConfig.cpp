/*
 * Keeps the player's choice of icon in the preferences, looks up app ids by package, and finds out
 * once whether a developer plays on a tester's device. SetIcon stores the name before it calls
 * Apply, because Apply reads it back from the preferences. The tester flag is static, so all
 * instances of the configuration share it.
 */
#include "framework/core/FrameworkGlobalConfig.h"

#include "engine/core/DeviceInfo.h"
#include "engine/files/Preferences.h"
#include "engine/routines/Routine.h"
#include "engine/screen/Device.h"
#include "framework/core/Developer.h"

FIELDS_OF(AlternateIcon, iconName, source)
FIELDS_OF(iOSAlternateIcon, defaultIcon, alternativeIcons)
FIELDS_OF(iOSAppIdData, packageId, appId)
FIELDS_OF(FrameworkGlobalConfig, isChina, iOSIcon, iOSAppIds, iosATT, iOSPListCustomkey, androidAFStore, _TesterLocalAddress)

// ---- Icons

std::vector<AlternateIcon> iOSAlternateIcon::AllIcons() const {
  std::vector<AlternateIcon> all = {{"", defaultIcon}};
  all.insert(all.end(), alternativeIcons.begin(), alternativeIcons.end());
  return all;
}

std::string iOSAlternateIcon::GetCurrentIcon() { return Preferences::GetText("AppIcon"); }

void iOSAlternateIcon::SetIcon(const std::string& iconName) const {
  Preferences::SetText("AppIcon", iconName);
  Apply();
}

void iOSAlternateIcon::Apply() const {
  // A stored name that isn't in the list, or an icon without a picture, changes nothing on the
  // device.
  for (const AlternateIcon& icon : AllIcons())
    if (icon.iconName == GetCurrentIcon() && icon.source) Device::SetIcon(*icon.source);
}

// ---- Editions

std::string FrameworkGlobalConfig::GetiOSAppId(const std::string& packageId) const {
  for (const iOSAppIdData& each : iOSAppIds)
    if (each.packageId == packageId) return each.appId;
  return "";
}

void FrameworkGlobalConfig::CheckTester() const {
  if (isTesterChecked) return;
  // Set before the next test: if Developer::On becomes true after the first call, isTester stays
  // false.
  isTesterChecked = true;
  if (!Developer::On) return;
  for (const std::string& address : DeviceInfo::LocalAddresses())
    if (std::ranges::count(_TesterLocalAddress, address) > 0) isTester = true;
}
