/*
 * Fits layouts to the ad banner as it comes and goes. Followers get their first state from CanShow
 * when switched on, then from the banner's event, and ask CanShow again when the connection
 * changes. Apply can therefore come several times with the same value, and each follower has to
 * bear that. BannerButtonMenu listens by itself and also follows menus being pushed and popped.
 */
#include "menus/main/BannerAnchors.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Resources.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/screen/UIScreenScale.h"
#include "framework/ui/BaseButton.h"
#include "sales/GameAds.h"
#include "services/server/InternetChecker.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(BannerFollower)
FIELDS_OF(AnchorWithAdsBanner)
FIELDS_OF(AutoAnchorBannerUI, bannerHeight, anchorTop, anchorBottom, normalPhone, tallPhone, ipad, isOffsetZeroWithoutBannerAds)
FIELDS_OF(MoveWithAdsBanner, aside)
FIELDS_OF(PanelAboveBanner)
FIELDS_OF(CheckOnOffBannerUI, AdsBanner)
FIELDS_OF(BannerButtonMenu, ImgBlack, ButtonShowSub)

// ---- Making room

bool BannerFollower::CanShow() { return GameAds::CanShowAdsBanner(); }

void BannerFollower::OnEnable() {
  Listen(AdsManager::EventOnBannerAdsChanged, &BannerFollower::Apply);
  Listen(InternetChecker::OnInternetStatusChanged, &BannerFollower::OnInternetChanged);
  Apply(CanShow());
}

// Apply counts from this saved edge, not from the present one, so repeated calls don't add up: a
// bottom of 20 becomes 188 with a banner and 20 again without.
void AnchorWithAdsBanner::Awake() { defaultBottom = object->OffsetMin().y; }
void AnchorWithAdsBanner::Apply(bool shown) {
  object->SetOffsets({object->OffsetMin().x, defaultBottom + (shown ? BANNER_HEIGHT : 0)}, object->OffsetMax());
}

void AutoAnchorBannerUI::Awake() {
  defaultOffsetMin = object->OffsetMin();
  defaultOffsetMax = object->OffsetMax();
}
void AutoAnchorBannerUI::Apply(bool shown) {
  bool isForThisScreen = normalPhone;
  // The tall phone is asked first; normalPhone counts only if the screen is neither tall nor an
  // iPad.
  if (GameManager::IsTallPhone()) isForThisScreen = tallPhone;
  else if (GameManager::IsIpad()) isForThisScreen = ipad;
  if (!isForThisScreen) return;
  Vec2 min = defaultOffsetMin, max = defaultOffsetMax;
  // Replaces the whole corner, so the side margin goes too: a layout's {30, 20} becomes {0, 168}
  // with the default height. An edge that isn't anchored keeps the layout's offsets while the
  // banner is shown.
  if (shown && anchorBottom) min = {0, bannerHeight};
  if (shown && anchorTop) max = {0, -bannerHeight};
  if (!shown && isOffsetZeroWithoutBannerAds) min = max = {};
  object->SetOffsets(min, max);
}

void MoveWithAdsBanner::Apply(bool shown) {
  // The move is relative, so it may happen only when the state changes; a second Apply(true) would
  // shift the object twice. The first Apply(false) does nothing, as isAside starts false.
  if (isAside == shown) return;
  isAside = shown;
  object->SetAnchoredPosition(object->AnchoredPosition() + (shown ? aside : -aside));
}

void PanelAboveBanner::Apply(bool shown) {
  if (auto* panel = GetInParents<PanelGrowth>()) panel->SetFloor(shown ? BANNER_HEIGHT : 0);
}

void CheckOnOffBannerUI::Apply(bool shown) {
  hasOnBannerUI = shown;
  for (const Ref<Object>& each : AdsBanner)
    if (each) each->SetActive(shown);
}

// ---- BannerButtonMenu

static constexpr const char* SUBSCRIPTION = "Popup/SubScriptionPopup";
// On these screens the button to the subscription is shown.
static constexpr const char* menuShowList[] = {"IngameMenu",      "InGameTutorial",  "ChallengeMenu",
                                               "Popup/ShopPopup", "MissionPassMenu", "Popup/EndlessPopup"};

void BannerButtonMenu::Awake() {
  ButtonShowSub->AddSilentListener(Do(this, [this] { OpenSubscription(); }));
}

void BannerButtonMenu::OnEnable() {
  Listen(CanvasManager::EventOnMenuPushed, &BannerButtonMenu::OnMenuPushed);
  Listen(CanvasManager::EventOnMenuPopped, &BannerButtonMenu::OnMenuPopped);
  Listen(AdsManager::EventOnBannerAdsChanged, &BannerButtonMenu::OnBanner);
  Listen(InternetChecker::OnInternetStatusChanged, &BannerButtonMenu::OnInternetChanged);
  // Starts as if no ad had come: the button stays hidden, and the dark strip shows if banners are
  // allowed at all. The banner's event corrects this later.
  OnBanner(false);
  object->SetAsLast();
}

void BannerButtonMenu::ShowButton(const BaseUIMenu* top) {
  // Without an open menu `top` is null and the button stays hidden.
  const bool isOnList = top && std::ranges::find(menuShowList, top->UIIdentifier) != std::end(menuShowList);
  const bool hasBanner = statusShowAdsBanner && GameAds::CanShowAdsBanner();
  ButtonShowSub->SetActive(isOnList && hasBanner && DeviceInfo::Online() && BaseMenu::Exists(SUBSCRIPTION));
}

void BannerButtonMenu::OnBanner(bool shown) {
  statusShowAdsBanner = shown;
  ImgBlack->SetActive(!shown && GameAds::CanShowAdsBanner());
  // Nothing was popped; this decides anew about the button for the menu that is on top now.
  OnMenuPopped();
}
void BannerButtonMenu::OnMenuPushed(BaseUIMenu* menu) { ShowButton(menu); }
void BannerButtonMenu::OnMenuPopped() { ShowButton(CanvasManager::GetCurrentMenu(eUILayer::Popup)); }
void BannerButtonMenu::OnInternetChanged(bool online) {
  // Coming online doesn't show the button by itself; the next change of menu or banner decides
  // that.
  if (!online) ButtonShowSub->SetActive(false);
}

void BannerButtonMenu::OpenSubscription() {
  if (!GameManager::IsChina && !SubScriptionManager::I->IsHaveSubScription()) BaseMenu::Show(SUBSCRIPTION);
}
