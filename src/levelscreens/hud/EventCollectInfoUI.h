// EventCollectInfoUI.h: a row of pictures that shows what the player has gathered for events in a level, and what would be
// lost with it. The popups of a level have such a row:
//
//   collectInfo->UpdateUI(eCollectView::AtStake);  // Hides the row if there is nothing to show.
//
// Each event says what to show for it: see BaseDynamicEvent::GetLevelStake.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;
class Label;
struct LevelStake;

enum class eCollectView : int {
  Won,  // The player has won the level, and gets these things.
  AtStake,  // The player would lose these things by leaving the level now.
  Lost,  // The player has lost them.
};

class EventCollectInfoItemUI : public BaseUIComp {
  FIELDS(EventCollectInfoItemUI)
  Ref<Image> image;
  Ref<Label> amountText;
  Ref<Object> groupFailed;  // seen if it is lost

  void UpdateUI(const LevelStake& stake, bool isLost);
};

class EventCollectInfoUI : public BaseUIComp {
  FIELDS(EventCollectInfoUI)
  std::vector<Ref<EventCollectInfoItemUI>> items;
  Ref<Label> textInfo;  // A sentence on what would be lost. Not all popups have one.
  // Alerts: two losses have a large picture of their own, in place of the sentence. They are left out of the row then.
  Ref<Object> fullTrack;  // all that a festival's track can hold
  Ref<Object> timedBattle;  // a running duel
  float room = 0, roomOfAlert = 0;  // how much taller the popup is for the row, and for an alert besides

  // Can be called again while the row is seen: only new pictures pop in then.
  void UpdateUI(eCollectView view);
  float Room() const;  // how much taller the popup has to be now
  void OnDisable() override { isSeen = false; }

 private:
  void ShowAlert(std::vector<LevelStake>& stakes);
  void SetTextLoseItems(const std::vector<LevelStake>& stakes);
  bool hasAlert = false, isSeen = false;
};
