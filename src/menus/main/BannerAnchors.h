// BannerAnchors.h: makes room for the banner, a strip with an ad at the lower edge of the screen. A layout names the
// component that it needs:
//
//   <Object at="fill" with="AutoAnchorBannerUI"> … </Object>
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/IOverlay.h"

class BaseButton;

// BannerFollower: base of the others. Calls Apply when it is switched on, and whenever the banner comes or goes.
class BannerFollower : public BaseUIComp {
  FIELDS(BannerFollower)
  static constexpr float BANNER_HEIGHT = 168;  // in units
  void OnEnable() override;

 protected:
  virtual void Apply(bool shown) = 0;
  static bool CanShow();

 private:
  void OnInternetChanged() { Apply(CanShow()); }
};

// AnchorWithAdsBanner: moves the object's lower edge up, above the banner.
class AnchorWithAdsBanner : public BannerFollower {
  FIELDS(AnchorWithAdsBanner)
  void Awake() override;
  void Apply(bool shown) override;

 private:
  float defaultBottom = 0;
};

// AutoAnchorBannerUI: does the same, but only on the shapes of screens that are switched on, and if wanted also at the upper
// edge.
class AutoAnchorBannerUI : public BannerFollower {
  FIELDS(AutoAnchorBannerUI)
  float bannerHeight = BANNER_HEIGHT;
  bool anchorTop = false, anchorBottom = true;
  bool normalPhone = true, tallPhone = true, ipad = true;
  bool isOffsetZeroWithoutBannerAds = true;  // Without a banner the object fills its parent, else it is as the layout says.

  void Awake() override;
  void Apply(bool shown) override;

 private:
  Vec2 defaultOffsetMin, defaultOffsetMax;
};

// MoveWithAdsBanner: moves the object by `aside` while there is a banner, to make room for something that the banner has
// pushed up.
class MoveWithAdsBanner : public BannerFollower {
  FIELDS(MoveWithAdsBanner)
  Vec2 aside;

  void Apply(bool shown) override;

 private:
  bool isAside = false;
};

// PanelAboveBanner: keeps the growing panel (PanelGrowth) in which it stands above the banner.
class PanelAboveBanner : public BannerFollower {
  FIELDS(PanelAboveBanner)
  void Apply(bool shown) override;
};

// CheckOnOffBannerUI: switches objects on while there is a banner.
class CheckOnOffBannerUI : public BannerFollower {
  FIELDS(CheckOnOffBannerUI)
  std::vector<Ref<Object>> AdsBanner;
  bool HasOnbannerUi() const { return hasOnBannerUI; }
  void Apply(bool shown) override;

 private:
  bool hasOnBannerUI = false;
};

// BannerButtonMenu: lies where the banner is. Until the ad has come, it shows a dark strip, and on some screens a button
// that leads to the subscription, with which the player gets rid of banners.
class BannerButtonMenu : public BaseUIMenu, public IOverlay {
  FIELDS(BannerButtonMenu)
  static constexpr const char* identifier = "BannerButtonMenu";
  Ref<Object> ImgBlack;
  Ref<BaseButton> ButtonShowSub;

  void Awake() override;
  void OnEnable() override;

 private:
  void OnBanner(bool shown);
  void OnMenuPushed(BaseUIMenu* menu);
  void OnMenuPopped();
  void OnInternetChanged(bool online);
  void ShowButton(const BaseUIMenu* top);
  void OpenSubscription();
  bool statusShowAdsBanner = false;  // The ad has come.
};
