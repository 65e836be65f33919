// VideoSheet.h: a full-screen ad. Watched to its end it is a reward's worth; it can be left at any time.
#pragma once
#include "engine/render/ScreenLight.h"
#include "services/ads/AdsType.h"
#include "services/phone/PhoneSheet.h"

class Image;
class Label;

class VideoSheet : public PhoneSheet {
  FIELDS(VideoSheet)
  static constexpr const char* identifier = "Phone/VideoSheet";
  Ref<Object> clock;  // until the end
  Ref<Label> time;
  Ref<Image> progress;
  Ref<Object> skip, close;  // one of them, before and after the end

  // Its kind, its place, its length.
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
  ScreenLight light;  // until the end
};
