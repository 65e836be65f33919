// BannerAnchors.h: makes room for the strip of an ad at the lower edge of the screen, 168 units high.
//
//   <Object at="fill" with="AutoAnchorBannerUI"> … </Object>
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/IOverlay.h"

class BaseButton;

// Hears whether there is a banner: at its start, and whenever that changes.
class BannerFollower : public BaseUIComp {
  FIELDS(BannerFollower)
  static constexpr float BANNER_HEIGHT = 168;
  void OnEnable() override;

 protected:
  virtual void Apply(bool shown) = 0;
  static bool CanShow();

 private:
  void OnInternetChanged() { Apply(CanShow()); }
};

// Its lower edge goes up.
class AnchorWithAdsBanner : public BannerFollower {
  FIELDS(AnchorWithAdsBanner)
  void Awake() override;
  void Apply(bool shown) override;

 private:
  float defaultBottom = 0;
};

// The same on chosen shapes of screens, also at the upper edge.
class AutoAnchorBannerUI : public BannerFollower {
  FIELDS(AutoAnchorBannerUI)
  float bannerHeight = BANNER_HEIGHT;
  bool anchorTop = false, anchorBottom = true;
  bool normalPhone = true, tallPhone = true, ipad = true;
  bool isOffsetZeroWithoutBannerAds = true;  // else back to what the layout says

  void Awake() override;
  void Apply(bool shown) override;

 private:
  Vec2 defaultOffsetMin, defaultOffsetMax;
};

// Steps aside for what the banner has pushed up.
class MoveWithAdsBanner : public BannerFollower {
  FIELDS(MoveWithAdsBanner)
  Vec2 aside;

  void Apply(bool shown) override;

 private:
  bool isAside = false;
};

// Keeps the panel that it belongs to above the banner, with all that stands out of it.
class PanelAboveBanner : public BannerFollower {
  FIELDS(PanelAboveBanner)
  void Apply(bool shown) override;
};

// Objects that are only there with a banner.
class CheckOnOffBannerUI : public BannerFollower {
  FIELDS(CheckOnOffBannerUI)
  std::vector<Ref<Object>> AdsBanner;
  bool HasOnbannerUi() const { return hasOnBannerUI; }
  void Apply(bool shown) override;

 private:
  bool hasOnBannerUI = false;
};

// What lies where the banner is: a dark strip until it has come, and on some screens a way to get rid of it.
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
  bool statusShowAdsBanner = false;
};
