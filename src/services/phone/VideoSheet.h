// VideoSheet.h: shows an ad over the whole screen, until the player closes it. A rewarded video brings its gift only if the
// player watches it to the end.
#pragma once
#include "engine/screen/ScreenLight.h"
#include "services/ads/AdsType.h"
#include "services/phone/PhoneSheet.h"

class Image;
class Label;

class VideoSheet : public PhoneSheet {
  FIELDS(VideoSheet)
  static constexpr const char* identifier = "Phone/VideoSheet";
  Ref<Object> clock;  // shown until the end of the video
  Ref<Label> time;
  Ref<Image> progress;
  Ref<Object> skip, close;  // the buttons to leave, before and after the end

  // Parameters: the kind of ad, its id, and its length in seconds.
  void Init(const MenuParams& initParams) override;
  void Update() override;
  void OnDisable() override;
  void HandleSafeChoice() override { OnClose(); }
  void OnClose();
  void OnTap();  // on the ad itself

 private:
  void OnClosedByOthers() override;
  AdsType type = AdsType::Interstitial;
  std::string id;
  float length = 5, passed = 0;
  ScreenLight light;  // keeps the screen lit until the end of the video
};
