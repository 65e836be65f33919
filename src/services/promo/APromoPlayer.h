// APromoPlayer.h: shows another game of the maker on an image of the interface; a tap leads to it. The image is hidden while
// there is none.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/promo/PromoData.h"

class Image;

class APromoPlayer : public BaseUIComp {
  FIELDS(APromoPlayer)
  std::string location;
  bool loop = false;       // else the first picture gives way to the second
  bool autoPlay = true;    // as long as it is seen
  Ref<Object> frame;       // shown with it

  void OnEnable() override;
  void OnDisable() override;
  void Play();
  void Stop();
  void OnClicked();

 private:
  void OnDataChanged();
  Routine CRPlay();
  void Show(const std::string& url);
  std::shared_ptr<const PromoData> current;
  RoutineHandle playing;
};
