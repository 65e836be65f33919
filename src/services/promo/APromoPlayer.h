// APromoPlayer.h: shows another game of the maker on an image of the interface, as a film or a picture; a tap leads to it. The
// image is hidden while there is none, and without a network, where the tap would lead nowhere.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/promo/PromoData.h"

class Image;

class APromoPlayer : public BaseUIComp {
  FIELDS(APromoPlayer)
  std::string location;
  bool sound = false;      // of the film
  bool loop = false;       // else the picture follows the film
  bool autoPlay = true;    // as long as it is seen
  Ref<Object> frame;       // shown with it

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;
  void Play();
  void Stop();
  void OnClicked();

 private:
  void OnDataChanged();
  Routine CRPlay();
  void SetShown(bool shown);
  std::shared_ptr<const PromoData> current;
  RoutineHandle playing;
  bool wasOnline = false;
};
