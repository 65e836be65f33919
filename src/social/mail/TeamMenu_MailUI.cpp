// TeamMenu_MailUI.cpp: shows the gifts that wait for the player, and gives them all.
#include "social/mail/TeamMenu_MailUI.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/GlobalRewards.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/GiftBox.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "services/analytics/TrackingEnums.h"
#include "social/chat/AskButton.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/teams/AreaMenuTeam.h"
#include "social/teams/FlagTeamItem.h"
#include "startup/GameManager.h"

// Lists the waiting gifts and claims them all together. Show gathers them from the inbox and the
// rankings, drops those that can't be given, and reloads the scroller, which gets its rows from
// MakeRow. ClaimAll hands the ids to GiftBox and sets isClaiming, which holds back refreshes until
// the closing callback runs Show again.
FIELDS_OF(InboxGiftItem, avatarItem, flagTeamItem, nameText, contentText, rewards, cards, cardsText)
FIELDS_OF(TeamMenu_MailUI, ContentNotJoinTeam, ContentNoGift, ContentGift, buttonRequestObject, ButtonClaimAll, giftScroller,
          inboxGiftItemPf)
METHODS_OF(TeamMenu_MailUI, Join, Request, ClaimAll)

// ---- A gift

static int NumberIn(const OnlineGiftInfo& gift, const char* name) { return int(Text::ToInt(gift.GetInfo(name)).value_or(0)); }

static const char* TermOf(const OnlineGiftInfo& gift) {
  // Cards are tested first, so a gift that returns cards is described that way whatever its type.
  if (!gift.GetCards().empty()) return "YourCardsComeBack_Name";
  if (gift.GetGiftType() == eOnlineGiftType::UpdateVersion) return "UI_updating_version_tag_desc";
  return "SentYouAGift_Name";
}

void InboxGiftItem::SetData(const OnlineGiftInfo& data) {
  const std::vector<PrimitiveRewardInfo> goods = data.GetPrimitiveRewardList();
  const size_t ownCards = data.GetCards().size();
  const bool isOfTeam = !data.GetInfo("teamIcon").empty();
  // A team's gift shows the flag, a gift with the player's own cards but no team icon shows no
  // picture, and any other shows the sender's avatar.
  avatarItem->SetActive(!isOfTeam && ownCards == 0);
  flagTeamItem->SetActive(isOfTeam);
  if (isOfTeam) flagTeamItem->SetData(NumberIn(data, "teamIcon"));
  else avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(NumberIn(data, "avatar")));
  const std::string sender = data.GetInfo("sender");
  // A gift without a sender comes from the game itself and bears the app's name. ClaimAll tells
  // such gifts apart by the same rule.
  nameText->SetText(sender.empty() ? DeviceInfo::AppName() : sender);
  contentText->SetTerm(TermOf(data));
  cards->SetActive(ownCards > 0);
  cardsText->SetText("x" + std::to_string(ownCards));
  GlobalRewards::UpdateRewardItemChest(goods, rewardItems, rewards, {});
  // Item i shows good i, so the call above must not leave more items than there are goods.
  for (size_t i = 0; i < rewardItems.size(); i++) rewardItems[i]->SetUI(goods[i]);
}

// ---- The mailbox

void TeamMenu_MailUI::OnEnable() { Listen(OnlineManager::OnGiftInboxChanged, &TeamMenu_MailUI::OnGiftInboxChanged); }
void TeamMenu_MailUI::Update() { OnlineManager::I->TryUpdateGiftDataWithTimeConstraint(); }

// While the player sees what was in the gifts, the list stays as it is. ClaimAll shows it anew at the end.
void TeamMenu_MailUI::OnGiftInboxChanged() {
  if (!isClaiming) Show();
}

void TeamMenu_MailUI::Show() {
  // Show is also what ends a claim, so it clears the flag and makes the button usable again.
  isClaiming = false;
  buttonRequestObject->SetActive(!GameManager::I->lockAskInTeam);
  ButtonClaimAll->SetInteractable(true);
  OnlineManager::I->SetHasNewGiftInbox(false);
  // The list is the mailbox's own copy, so adding and erasing below leaves the manager's inbox as
  // it is.
  giftScrollerData = OnlineManager::I->GiftInbox();
  for (const OnlineGiftInfo& gift : OnlineManager::I->GiftRankings())  // The gift of an update is among those.
    if (gift.GetGiftType() == eOnlineGiftType::UpdateVersion) giftScrollerData.push_back(gift);
  // This must come before hasGifts is read: if the only gift is empty, the player should see the
  // page without gifts, not an empty list. A gift that holds only cards isn't empty.
  std::erase_if(giftScrollerData, [](const OnlineGiftInfo& gift) {
    const bool isEmpty = gift.GetPrimitiveRewardList().empty() && gift.GetCards().empty();
    return isEmpty || !gift.CanBeGiven();
  });
  const bool hasGifts = !giftScrollerData.empty(), isInTeam = TeamManager::IsInTeam();
  // Exactly one of the three pages is active. Gifts come first, so a player without a team can
  // still claim them; membership matters only when there are none.
  ContentGift->SetActive(hasGifts);
  ContentNotJoinTeam->SetActive(!hasGifts && !isInTeam);
  ContentNoGift->SetActive(!hasGifts && isInTeam);
  giftScroller->Reload();
}

ListRow* TeamMenu_MailUI::MakeRow(ListView* list, int index) {
  auto* row = list->Take<InboxGiftItem>(inboxGiftItemPf);
  row->SetData(giftScrollerData[size_t(index)]);
  return row;
}

void TeamMenu_MailUI::Join() { AreaMenuTeam::EventOnRefreshUI(AreaMenuTeam::eTabTeamMenu::Team); }
void TeamMenu_MailUI::Request() {
  AskHelpButton::AskOnceActive();
  // The chat may not exist yet, hence the test.
  if (TeamMenu_ChatUI::I) TeamMenu_ChatUI::I->OnTeamChannelButtonClicked();  // The chat may still show the support's room.
  AreaMenuTeam::EventOnRefreshUI(AreaMenuTeam::eTabTeamMenu::Chat);
}

void TeamMenu_MailUI::ClaimAll() {
  std::vector<std::string> giftIds;
  bool hasCards = false, isFromTeam = true;
  for (const OnlineGiftInfo& gift : giftScrollerData) {
    giftIds.push_back(gift.giftId);
    hasCards |= !gift.GetCards().empty();
    const std::string sender = gift.GetInfo("sender");
    const bool isFromGame = sender.empty() || sender == DeviceInfo::AppName();
    // One gift from the game is enough: with two from teammates and one without a sender, the
    // chest keeps its default title instead of naming the team.
    if (isFromGame) isFromTeam = false;
  }
  // Set before the claim starts, so that a change of the inbox during it doesn't rebuild the list.
  isClaiming = true;
  ButtonClaimAll->SetInteractable(false);
  GiftBox::I->Claim(giftIds, {.textTitle = isFromTeam ? "FromYourTeam_Name" : ChestReward().textTitle,
                              .chestType = eChestType::Chest06,
                              .locationType = eTLocationType::progression,
                              .claimReason = eTEarnLocation::mailbox,
                              .onEnd = Do(this, [this] { Show(); })});
  if (hasCards) TextFlyPopup::Show({.term = "CardsAreBack_Name"});
}
