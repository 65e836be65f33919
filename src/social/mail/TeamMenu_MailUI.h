// TeamMenu_MailUI.h: the mailbox of the team area. It lists the gifts that wait for the player, who claims all of them with
// one tap.
#pragma once
#include "engine/lists/ListView.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/rewards/GlobalRewards.h"
#include "services/messages/GiftRecords.h"

class AvatarItem;
class Button;
class FlagTeamItem;
class Label;

class InboxGiftItem : public ListRow {
  FIELDS(InboxGiftItem)
  Ref<AvatarItem> avatarItem;
  Ref<FlagTeamItem> flagTeamItem;  // instead of the sender's picture, for gifts to the whole team
  Ref<Label> nameText, contentText;
  Ref<Object> rewards, cards;      // what is in the gift: goods, or the player's own cards
  Ref<Label> cardsText;

  void SetData(const OnlineGiftInfo& data);

 private:
  GlobalRewards::Items rewardItems;
};

class TeamMenu_MailUI : public BaseUIComp, public IListSource {
  FIELDS(TeamMenu_MailUI)
  Ref<Object> ContentNotJoinTeam, ContentNoGift, ContentGift, buttonRequestObject;
  Ref<Button> ButtonClaimAll;
  Ref<ListView> giftScroller;
  Ref<InboxGiftItem> inboxGiftItemPf;

  void Show();
  void Join();     // leads to the list of teams
  void Request();  // asks the team for help
  void ClaimAll();

  int RowCount(ListView*) override { return int(giftScrollerData.size()); }
  float RowSize(ListView*, int) override { return inboxGiftItemPf->object->Size().y; }
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override { giftScroller->SetSource(this); }
  void OnEnable() override;
  void Update() override;

 private:
  void OnGiftInboxChanged();
  std::vector<OnlineGiftInfo> giftScrollerData;
  bool isClaiming = false;  // The player sees what was in the gifts.
};
