// EventCollectInfoUI.h: what the level holds for the player, in one row of pictures. The popups of a level show it:
//
//   collectInfo->UpdateUI(eCollectView::AtStake);   // it hides itself where there is nothing worth naming
//
// Which pictures, the events say: BaseDynamicEvent::GetLevelStake.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;
class Label;
struct LevelStake;

// Gathered by a win; his as long as he plays on; gone.
enum class eCollectView : int { Won, AtStake, Lost };

class EventCollectInfoItemUI : public BaseUIComp {
  FIELDS(EventCollectInfoItemUI)
  Ref<Image> image;
  Ref<Label> amountText;
  Ref<Object> groupFailed;  // how it looks when it is lost

  void UpdateUI(const LevelStake& stake, bool isLost);
};

class EventCollectInfoUI : public BaseUIComp {
  FIELDS(EventCollectInfoUI)
  std::vector<Ref<EventCollectInfoItemUI>> items;
  Ref<Label> textInfo;  // none where the popup tells by itself
  // Some losses have a picture of their own, in place of the sentence and of their place in the row.
  Ref<Object> fullTrack, timedBattle;

  void UpdateUI(eCollectView view);  // also while it is seen: only what is new pops in
  void OnDisable() override { isSeen = false; }
  // So much taller its popup is for it.
  float room = 0, roomOfAlert = 0;
  float Room() const;

 private:
  bool hasAlert = false, isSeen = false;
  void ShowAlert(std::vector<LevelStake>& stakes);
  void SetTextLoseItems(const std::vector<LevelStake>& stakes);
};
