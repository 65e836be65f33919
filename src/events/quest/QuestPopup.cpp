// QuestPopup.cpp: shows the quests, and opens their chests.
#include "events/quest/QuestPopup.h"

#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/quest/QuestManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/ChestItem.h"
#include "menus/widgets/TitleBannerItem.h"

// Shows either the present quest or all of them, and runs the chain of chests for quests that are
// done. ShowReward claims a quest and shows its chest; when that closes, ShowNextQuest opens the
// next chest or comes back to this popup. The home joins in through PriorityAtHome and
// CRShowAtHome. All counts come from QuestManager, so the popup keeps only its view and its
// callback.
FIELDS_OF(QuestItem, ImgBoard, ImgTargetIcon, ImgProgress, SpriteCurrentBoard, SpriteNormalBoard, Chest, ClaimedPanel, LockedPanel,
          ProgressPanel, TextTargetCount, Reward1, Reward2)
FIELDS_OF(QuestPopup, ribbon, ImgTarget, TextQuantity, text, GroupCurrentQuest, GroupAllQuest, Reward1, Reward2, QuestItems)
METHODS_OF(QuestPopup, OnPlay)
eDynamicEventType QuestPopup::eventType() const { return QuestManager::TYPE; }

// A quest may have one reward or none; then items stay hidden.
static void ShowRewards(int quest, RewardItemBase* first, RewardItemBase* second) {
  // After the last quest GetRewardInfo finds nothing, and both items are hidden.
  const auto rewards = PrimitiveRewardInfo::CheckListConvertToCoin(QuestManager::I->GetRewardInfo(quest));
  first->SetActive(!rewards.empty());
  if (!rewards.empty()) first->SetUI(rewards[0]);
  second->SetActive(rewards.size() > 1);
  if (rewards.size() > 1) second->SetUI(rewards[1]);
}

void QuestItem::UpdateUI(int index) {
  const QuestManager& quest = *QuestManager::I;
  const int current = quest.CurrentIndex();
  ImgBoard->SetSprite(index == current ? SpriteCurrentBoard : SpriteNormalBoard);
  Chest->SetUI(quest.GetChest(index));
  // With the second quest under way, `current` is 1: item 0 is claimed, item 1 shows its progress
  // and item 2 is locked.
  ClaimedPanel->SetActive(index < current);
  ProgressPanel->SetActive(index == current);
  LockedPanel->SetActive(index > current);
  ImgTargetIcon->SetSprite(quest.GetQuestSprite());
  const int neededBalls = quest.GetQuestQuantity(index);
  TextTargetCount->SetText(Text::Format("{0}/{1}", quest.CollectAmount(), neededBalls));
  // At least 1 as divisor, since the quantity is -1 for a quest that the table lacks. Balls left
  // over from an earlier quest may exceed the need: 35 of 30 still draws a full bar, while the
  // text says 35/30.
  ImgProgress->SetFill(Clamp01(float(quest.CollectAmount()) / float(std::max(1, neededBalls))));
  ShowRewards(index, Reward1, Reward2);
}

void QuestPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  // Without parameters the popup shows only the present quest.
  isForAllQuests = initParams.Get(0, false);
  callback = initParams.Get<Action<>>(1);
  UpdateUI();
}

void QuestPopup::UpdateUI() {
  const QuestManager& quest = *QuestManager::I;
  ribbon->SetTitle(quest.GetTitleName());
  ImgTarget->SetSprite(quest.GetQuestSprite());
  TextQuantity->SetText(Text::Format("x{0}", quest.GetQuestQuantity()));
  text->SetTerm("QuestContent" + NameOf(quest.CurrentQuest()) + "_Name");
  GroupCurrentQuest->SetActive(!isForAllQuests);
  GroupAllQuest->SetActive(isForAllQuests);
  ShowRewards(quest.CurrentIndex(), Reward1, Reward2);
  for (size_t i = 0; i < QuestItems.size(); i++) QuestItems[i]->UpdateUI(int(i));
}

void QuestPopup::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// ---- A quest that is done

static constexpr bool ONLY_PRESENT_QUEST = false;  // The popup's first parameter.

static BaseUIMenu* ShowNextQuest() {
  const bool isAtHome = AreaMenuMain::I && AreaMenuMain::I->ActiveInTree();
  // Balls left over may have finished the next quest already. ShowReward then runs again and comes
  // back here at its end, until no quest is done.
  if (isAtHome && QuestManager::I->HasReward()) return QuestPopup::ShowReward();
  // The player may have left the home while the chest was open; then nothing should pop up.
  if (!QuestManager::I->IsShowInMain() || !isAtHome) return nullptr;
  return BaseMenu::Show(QuestPopup::identifier, {ONLY_PRESENT_QUEST});
}

BaseUIMenu* QuestPopup::ShowReward() {
  QuestManager& quest = *QuestManager::I;
  const eChestNameType chest = quest.GetChest(quest.CurrentIndex());  // Before the claim, which begins the next quest.
  // The quest is claimed before its chest is shown, so the chest only displays what was given, and
  // a second call can't pay for the same quest again.
  const GivenRewards given = quest.ClaimReward();
  BaseChestRewardPopup::ShowGiven(
      given, {.textTitle = quest.GetTitleName(), .chestType = eChestType(chest), .onEnd = [] { ShowNextQuest(); }});
  return BaseMenu::GetMenu(BaseChestRewardPopup::identifier);
}

static bool CanInvite() { return QuestManager::I->CanShowInfoPopup() && QuestManager::I->CheckUnlockCondition(); }
int QuestPopup::PriorityAtHome() {
  // A finished quest ranks by URGENT, while an invitation gets just 1, and 0 means that there is
  // nothing to show.
  if (QuestManager::I->HasReward()) return HomeStep::URGENT + 1;
  return CanInvite() ? 1 : 0;
}

Routine QuestPopup::CRShowAtHome() {
  const QuestManager& quest = *QuestManager::I;
  if (quest.HasReward()) {
    // The wait can be long enough for the player to tap the quest button, which claims the same
    // reward; hence the second check after it.
    co_await Home::CRWaitUntilFree();
    if (!quest.HasReward()) co_return;  // The player has opened the chest meanwhile.
    Home::SetShown(ShowReward());
  } else if (CanInvite()) {
    MenuParams params = {ONLY_PRESENT_QUEST};
    // The invitation shows the present quest alone, unlike the button, which shows all of them.
    co_await Home::CRWaitToShowCounted(identifier, params);
  }
}
