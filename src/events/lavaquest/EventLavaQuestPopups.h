// EventLavaQuestPopups.h: the popups around a run of the lava quest: the invitation, which also tells how long the player
// has to wait; the gathering of the hundred players; and the player's share of the pot.
#pragma once
#include "menus/eventbase/EventPopup.h"

class AvatarItem;
class Button;
class Image;
class Label;
class TimeBoardItem;

class EventLavaQuestInfoPopup : public EventPopup {
  FIELDS(EventLavaQuestInfoPopup)
  static constexpr const char* identifier = "Popup/EventSpaceQuestInfoPopup";
  Ref<Label> text, textAmount;
  Ref<TimeBoardItem> timeBoard;
  Ref<Button> btnStartQuest;

  eDynamicEventType eventType() const override;
  // The first parameter is an Action<> that is called when the popup has closed without a new run.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnStartQuest();
  void OnEnable() override;

  static Routine CRShowAtHome();
  static int PriorityAtHome();

 private:
  void OnEventChanged(bool) override { UpdateUI(); }
  void UpdateUI();
  Action<> callback;
  bool hasRunOut = false;  // The popup tells that the last run took too long.
};

class EventLavaQuestStartPopup : public BaseUIMenu {
  FIELDS(EventLavaQuestStartPopup)
  static constexpr const char* identifier = "Popup/EventSpaceQuestStartPopup";
  Ref<Label> textAmount, textCountPlayer;
  Ref<Button> btnContinue;
  Ref<Object> crowd;
  Ref<Image> face;  // The template for the faces of the computed players.
  Ref<AvatarItem> playerAvatar;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  Routine CRGather();
  std::vector<Ref<Image>> listAvatarItem;
};

class EventLavaQuestRewardPopup : public BaseUIMenu {
  FIELDS(EventLavaQuestRewardPopup)
  static constexpr const char* identifier = "Popup/EventSpaceQuestRewardPopup";
  Ref<Object> posCoin;
  Ref<Label> textAmountShare, textSharing;
  Ref<AvatarItem> playerAvatar;
  std::vector<Ref<AvatarItem>> listBotAvatar;

  // Gives the player's share as it opens.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  Routine CRFlyCoins(std::shared_ptr<class CoinsOnTheWay> coins);
};
