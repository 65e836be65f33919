// AdService.cpp: plays an ad platform: loads and shows ads, a banner, and the question for consent.
#include "services/phone/AdService.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "services/phone/AdPage.h"
#include "services/phone/VideoSheet.h"

FIELDS_OF(AdService, hasAds, loadTime, failures, lateReward, isShown, length, needsConsent)

static constexpr const char* CONSENT_KEY = "ads_consent";  // a preference: "yes" or "no"

void AdService::StartUp(const std::string& key) { OnEvent({eAdEvent::Started}); }

// ---- Loading

void AdService::Load(AdsType type, const std::string& id) { StartRoutine(CRLoad(type, id)); }

// Takes the id by value, since the routine goes on after Load has returned.
Routine AdService::CRLoad(AdsType type, std::string id) {
  co_await Seconds(loadTime);
  // Read after the wait, so a change made while the ad loads still counts. With failures = 2, two
  // loads fail and the third succeeds, if the device is online.
  const bool fails = !hasAds || failures > 0 || !DeviceInfo::Online();
  if (hasAds && failures > 0) failures--;
  // Stored before the event goes out, so a listener that asks IsReady on Loaded gets true.
  if (!fails) ready.Set(std::string(NameOf(type)) + id, true);
  AdEvent event{fails ? eAdEvent::LoadFailed : eAdEvent::Loaded, type, id};
  if (fails) {
    event.errorCode = "NoFill";
    event.errorMessage = "no ad to show";
  }
  OnEvent(event);
}

// ---- Full-screen ads

void AdService::Show(AdsType type, const std::string& id) {
  // The ad is used up even if isShown is false: it must be loaded again before IsReady returns
  // true.
  ready.Remove(std::string(NameOf(type)) + id);
  if (!isShown) return;
  OnEvent({eAdEvent::Displayed, type, id});
  CanvasManager::Push(VideoSheet::identifier, {type, id, length});
  AdEvent paid{eAdEvent::RevenuePaid, type, id};
  paid.revenue = 0.01;
  OnEvent(paid);
}

void AdService::End(AdsType type, const std::string& id, bool watched) { StartRoutine(CREnd(type, id, watched)); }

// With lateReward = 0, Rewarded comes before Hidden. With lateReward = 2, Hidden comes first and
// Rewarded some two seconds later, so a listener can't take Hidden as the last event of an ad.
Routine AdService::CREnd(AdsType type, std::string id, bool watched) {
  const bool hasReward = watched && type == AdsType::RewardedVideo;
  const bool isRewardLate = lateReward > 0;
  if (hasReward && !isRewardLate) OnEvent({eAdEvent::Rewarded, type, id});
  OnEvent({eAdEvent::Hidden, type, id});
  if (!hasReward || !isRewardLate) co_return;
  co_await RealSeconds(lateReward);
  OnEvent({eAdEvent::Rewarded, type, id});
}

void AdService::Click(AdsType type, const std::string& id) {
  // Further taps while the page is open are dropped, so they raise no second Clicked.
  if (BaseMenu::IsShow(AdPage::identifier)) return;
  OnEvent({eAdEvent::Clicked, type, id});
  CanvasManager::Push(AdPage::identifier);
}

// ---- The banner

void AdService::CreateBanner(const std::string& id, BannerPosition position) {
  bannerId = id;
  Load(AdsType::Banner, id);
}

void AdService::SetBannerVisible(bool visible) {
  if (!banner) {
    // A banner that was never built needs no hiding. It is built at the first showing, and later
    // only switched on and off.
    if (!visible) return;
    banner = Instantiate(Layouts::Load("UI/Phone/Banner"), CanvasManager::UIRectTrans()->Child(int(eUILayer::AlwaysOnTop)));
    banner->SetSiblingIndex(0);  // The game's own button lies above the banner.
    banner->Get<Button>()->onClick.Add(this, &AdService::OnBannerTapped);
  }
  banner->SetActive(visible);
}

void AdService::OnBannerTapped() { Click(AdsType::Banner, bannerId); }

// ---- Consent

bool AdService::IsConsentMissing() const { return needsConsent && !Preferences::Has(CONSENT_KEY); }

AdService::eConsent AdService::UpdateConsentInfo() const { return DeviceInfo::Online() ? eConsent::Fine : eConsent::Offline; }

// Either answer is stored, and IsConsentMissing only looks whether the key exists. So after a "no"
// the question isn't repeated, and CanRequestAds returns true as well.
Task<AdService::eConsent> AdService::LoadAndShowFormIfRequired() {
  if (!IsConsentMissing()) co_return eConsent::Fine;
  auto answered = std::make_shared<bool>(false);  // shared, since the popup may live longer than this routine
  auto answer = [answered](bool yes) {
    *answered = true;
    Preferences::SetText(CONSENT_KEY, yes ? "yes" : "no");
  };
  CanvasManager::OpenSystemPopupConfirm(Terms::Get("AdsConsent_Name"), Terms::Get("AdsConsentContent_Name"), Terms::Get("Yes_Name"),
                                        Terms::Get("No_Name"), Action<bool>(Do(this, answer)));
  Engine::Pause pause = Engine::Pause::Begin();  // A level that is being played stands still.
  // The raw pointer stays valid because this routine holds `answered` until the wait is over. It
  // holds `pause` just as long.
  co_await Until([there = answered.get()] { return *there; });
  co_return eConsent::Fine;
}

bool AdService::CanRequestAds() const { return !IsConsentMissing(); }
