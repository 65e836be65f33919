// APromoPlayer.h: advertises another game on the image of its object, with a film or a picture. A tap
// opens that game's page in the store. The image is hidden while there is nothing to show, and
// without a network, since a tap would then lead nowhere.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/promo/PromoData.h"

class Image;

class APromoPlayer : public BaseUIComp {
  FIELDS(APromoPlayer)
  std::string location;  // the name of this place, by which the server's list chooses
  bool sound = false;    // Is the film's sound played?
  bool loop = false;     // The film is played again and again. Otherwise the picture follows it.
  bool autoPlay = true;  // It plays as long as the object is shown. Otherwise others call Play and Stop.
  Ref<Object> frame;     // shown together with the image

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
