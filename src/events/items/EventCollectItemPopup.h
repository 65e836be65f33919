// EventCollectItemPopup.h: the big catch at home: the invitation, the board with a hundred players, and the two ways there.
#pragma once
#include "menus/eventbase/EventMain.h"
#include "menus/eventbase/EventPopup.h"
#include "menus/eventbase/HashTags.h"

class Button;
class Label;
class RankList;
class RewardUserLeagueItem;
class TimeBoardItem;

class EventCollectItemInfoPopup : public EventPopup {
  FIELDS(EventCollectItemInfoPopup)
  static constexpr const char* identifier = "Popup/EventCollectItemInfoPopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> text;
  Ref<Button> play;
  std::vector<Ref<RewardUserLeagueItem>> listRewardUser;  // How often a fish counts at the first try, for each difficulty.
  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnJoin();
  static int PriorityAtHome();
  static Routine CRShowAtHome();

 private:
  void OnEventChanged(bool) override { UpdateUI(); }
  void UpdateUI();
};

class EventCollectItemPopup : public EventPopup {
  FIELDS(EventCollectItemPopup)
  static constexpr const char* identifier = "Popup/EventCollectItemPopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> textInfo;
  Ref<RankList> ranks;
  std::vector<Ref<RewardUserLeagueItem>> listRewardUser;  // The same as in the invitation.
  Ref<Button> play;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  // Plays the next level, or claims the prize when the event is over.
  void OnPlay();
  void Awake() override;
  void OnEnable() override;

 private:
  void OnEventChanged(bool isAvailable) override;
  void OnNextWindow() override;
  void UpdateUI();
  void ShowRows();
};

class EventCollectItemMain : public ScoreMain {
  FIELDS(EventCollectItemMain)
  eDynamicEventType eventType() const override;
  int Score() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};

class HashTagsEventCollectItems : public HashTagsBase {
  FIELDS(HashTagsEventCollectItems)
  eDynamicEventType eventType() const override;
  void Open() override;
};
