// BoosterPrePlayRow.h: the buttons of all powers, in the order in which levels unlock them. The card before a level has such a
// row, and so has the popup after a loss. The player may get one more power for watching a video.
#pragma once
#include "config/BoosterType.h"
#include "framework/ui/BaseUIComp.h"

class BoosterPrePlayItem;
class Image;
struct BoosterConfigItem;

class BoosterPrePlayRow : public BaseUIComp {
  FIELDS(BoosterPrePlayRow)
  std::vector<Ref<BoosterPrePlayItem>> boosters;
  Ref<Object> groupButtonAds, groupButtonPlayBig;  // the popup's buttons if there is such an offer, and if there is none
  Ref<Image> imgAdsPower;  // the power for the video

  // The popup has just opened for the level with this number. Hides the row if no power is unlocked yet.
  void Open(int levelNumber, bool offerVideo);
  void Refresh(bool offerVideo);  // The player comes back to the popup.
  void Use();  // reserves the chosen powers for the level that begins now
  void UseAdsPower();  // The player has watched the video: gives its power, and reserves it.

 private:
  void SortByUnlock();
  void ChooseAdsPower(const std::vector<const BoosterConfigItem*>& unlocked);
  void ShowButtons();
  BoosterType freeAdsPower = BoosterType::None;  // the power for the video; None if there is no such offer
};
