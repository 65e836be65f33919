#include "events/quest/QuestPopup.h"

#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/quest/QuestManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/TitleBannerItem.h"

FIELDS_OF(QuestItem, ImgBoard, ImgTargetIcon, ImgProgress, SpriteCurrentBoard, SpriteNormalBoard, Chest, ClaimedPanel, LockedPanel,
          ProgressPanel, TextTargetCount, Reward1, Reward2)
FIELDS_OF(QuestPopup, ribbon, ImgTarget, TextQuantity, text, GroupCurrentQuest, GroupAllQuest, Reward1, Reward2, QuestItems)
METHODS_OF(QuestPopup, OnPlay)
eDynamicEventType QuestPopup::eventType() const { return QuestManager::TYPE; }

// There may be fewer than two.
static void ShowRewards(int quest, RewardItemBase* first, RewardItemBase* second) {
  std::vector<PrimitiveRewardInfo> rewards = PrimitiveRewardInfo::CheckListConvertToCoin(QuestManager::I->GetRewardInfo(quest));
  size_t i = 0;
  for (RewardItemBase* item : {first, second}) {
    item->SetActive(i < rewards.size());
    if (i < rewards.size()) item->SetUI(rewards[i++]);
  }
}

void QuestItem::UpdateUI(int index) {
  const QuestManager& quest = *QuestManager::I;
  int current = quest.CurrentIndex();
  ImgBoard->SetSprite(index == current ? SpriteCurrentBoard : SpriteNormalBoard);
  Chest->SetUI(quest.GetChest(index));
  ClaimedPanel->SetActive(index < current);
  ProgressPanel->SetActive(index == current);
  LockedPanel->SetActive(index > current);
  ImgTargetIcon->SetSprite(quest.GetQuestSprite());
  int wanted = quest.GetQuestQuantity(index);
  TextTargetCount->SetText(Text::Format("{0}/{1}", quest.CollectAmount(), wanted));
  ImgProgress->SetFill(Clamp01(float(quest.CollectAmount()) / float(std::max(1, wanted))));
  ShowRewards(index, Reward1, Reward2);
}

void QuestPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  bool isShowAllQuest = initParams.Get(0, false);
  callback = initParams.Get<Action<>>(1);
  const QuestManager& quest = *QuestManager::I;
  ribbon->SetTitle(quest.GetTitleName());
  ImgTarget->SetSprite(quest.GetQuestSprite());
  TextQuantity->SetText(Text::Format("x{0}", quest.GetQuestQuantity()));
  text->SetTerm("QuestContent" + NameOf(quest.CurrentQuest()) + "_Name");
  GroupCurrentQuest->SetActive(!isShowAllQuest);
  GroupAllQuest->SetActive(isShowAllQuest);
  ShowRewards(quest.CurrentIndex(), Reward1, Reward2);
  for (size_t i = 0; i < QuestItems.size(); i++) QuestItems[i]->UpdateUI(int(i));
}

void QuestPopup::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// ---- A quest that is done

static void ShowNext() {
  if (QuestManager::I->IsShowInMain() && AreaMenuMain::I && AreaMenuMain::I->ActiveInTree())
    BaseMenu::Show(QuestPopup::identifier, {false});
}

void QuestPopup::ShowReward() {
  QuestManager& quest = *QuestManager::I;
  eChestNameType chest = quest.GetChest(quest.CurrentIndex());
  GivenRewards given = quest.ClaimReward();
  BaseChestRewardPopup::ShowGiven(given, {.textTitle = quest.GetTitleName(), .chestType = eChestType(chest), .onEnd = &ShowNext});
}

static bool IsNew() { return QuestManager::I->CanShowInfoPopup() && QuestManager::I->CheckUnlockCondition(); }
int QuestPopup::PriorityAtHome() { return QuestManager::I->HasReward() ? HomeStep::URGENT + 1 : IsNew(); }

Routine QuestPopup::CRShowAtHome() {
  const QuestManager& quest = *QuestManager::I;
  if (quest.HasReward()) {
    co_await Home::CRWaitUntilFree();
    if (!quest.HasReward()) co_return;  // he has opened it himself
    ShowReward();
    Home::SetShown(BaseMenu::GetMenu(BaseChestRewardPopup::identifier));
  } else if (IsNew()) {
    MenuParams current = {false};
    co_await Home::CRWaitToShowCounted(identifier, current);
  }
}
