// DailyBonusRewardItem.cpp: shows which days and gifts are claimed, and which wait.
#include "events/dailybonus/DailyBonusRewardItem.h"

#include "config/GameConfig.h"
#include "config/GlobalLooks.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Label.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "events/dailybonus/DailyBonusPopup.h"
#include "menus/rewards/RewardItemBase.h"
#include "player/GameData.h"

// Brings the look of calendar days and bar gifts in line with the saved progress. SetData binds an
// item to its config and its number, so it has to run before UpdateUI, which asks the item's own
// IsDone and IsWaiting. The result is drawn at once by ShowState, or after a short animation if
// the item was claimed since it was last drawn. A tap goes up to the popup that holds the item.
FIELDS_OF(DailyBonusRewardItem, dayText, ItemBG, OutLineSelect, CheckDone)
FIELDS_OF(DailyBonusDayItem, AmountBG, AreaInfo, CheckMissed)
FIELDS_OF(DailyBonusGiftItem)
METHODS_OF(DailyBonusRewardItem, OnTap)

void DailyBonusRewardItem::UpdateUI() {
  // The tick object doubles as the memory of what was drawn last: a done item whose tick is still
  // hidden counts as new. An item that isn't active in the tree skips the animation.
  const bool wasClaimedJustNow = IsDone() && !CheckDone->ActiveSelf() && ActiveInTree();
  if (wasClaimedJustNow) StampTick();
  else ShowState();
}

// The item turns grey, like others that are claimed, as soon as the tick has landed on it.
void DailyBonusRewardItem::StampTick() {
  constexpr float SECONDS = 0.2f;
  CheckDone->SetActive(true);
  CheckDone->SetLocalScale(2.8f);
  // ShowState waits for the tick to land because it also turns the item grey. Another UpdateUI in
  // the meantime finds the tick active and draws the final state directly.
  Tweens::Scale(CheckDone, 1, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(this, [this] {
    ShowState();
    object->SetLocalScale(0.94f);
    Tweens::Scale(object, 1, SECONDS).SetEase(eEase::OutBack);
  }));
}

void DailyBonusRewardItem::ShowState() {
  const bool isDone = IsDone();
  const bool glows = !isDone && IsWaiting();
  // The glow loops without end, so the one from an earlier call must stop before alpha is set, or
  // it would go on changing it.
  Tweens::Kill(OutLineSelect.Get());
  OutLineSelect->alpha = glows ? 1 : 0;
  if (glows) Tweens::Fade(OutLineSelect, 0.5f, 0.5f).SetEase(eEase::Linear).SetLoops(-1, eLoopType::Yoyo);
  CheckDone->SetActive(isDone);
  for (Image* image : ItemBG->object->GetAllInChildren<Image>(true)) image->material = GlobalLooks::GetMaterialButtonGray(!isDone);
}

void DailyBonusRewardItem::OnTap() { GetInParents<DailyBonusPopup>()->OnTapDay(*this); }

// ---- A day

void DailyBonusDayItem::SetData(const DailyBonusConfigItem& day, int newNumber) {
  configItem = day;
  number = newNumber;
  dayText->SetTerm("DailyBonusDay_Name", {{"Day", std::to_string(number)}});
  const std::vector<PrimitiveRewardInfo> rewards = DailyBonusHelper::AmountsOf(day.rewardItems);
  GlobalRewards::UpdateRewardItemChest(rewards, items, AreaInfo, {});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(rewards[i]);
  // Several things stand side by side if there is room, or else one above the other.
  constexpr float WIDE = 300, SCALE_IF_WIDE = 1.25f, SCALE_OF_SEVERAL = 0.68f;
  // Three rewards in a cell wider than 300 get three columns at scale 1.25. In a narrower cell
  // they form one column at 0.68, while a single reward keeps scale 1.
  const bool isWide = object->Size().x > WIDE;
  AreaInfo->Get<GridLayout>()->constraintCount = isWide ? int(items.size()) : 1;
  if (isWide) AreaInfo->SetLocalScale(SCALE_IF_WIDE);
  else AreaInfo->SetLocalScale(items.size() > 1 ? SCALE_OF_SEVERAL : 1);
}

// `number` counts from 1 but the saved days from 0: day 5 asks for index 4.
bool DailyBonusDayItem::IsDone() const { return GameData::I->GetStatusReward(number - 1); }
bool DailyBonusDayItem::IsMissed() const { return DailyBonusHelper::MissedDay() + 1 == number; }
bool DailyBonusDayItem::IsWaiting() const { return GameData::I->Data.DailyBonusIndex + 1 == number || IsMissed(); }

static void SetTextLook(Label& text, bool isDone) {
  text.material = GlobalLooks::I->GetDailyBonusTextMaterial(isDone);
  text.SetColor(GlobalLooks::I->GetDailyBonusTextColor(isDone));
}

void DailyBonusDayItem::ShowState() {
  DailyBonusRewardItem::ShowState();
  CheckMissed->SetActive(IsMissed());
  SetTextLook(*dayText, IsDone());
  for (const auto& item : items) SetTextLook(*item->textAmount, IsDone());
  const DailyBonusConfig& looks = *GameConfig::I->dailyBonusConfig;
  const bool hasSeveralRewards = configItem.rewardItems.size() > 1;
  // Waiting goes before the look for several rewards, so a special day that can be claimed now is
  // drawn as selected.
  if (!IsDone() && IsWaiting()) {
    ItemBG->SetSprite(looks.itemBG_Selected);
    AmountBG->SetColor(looks.Special_Color);
  } else {
    ItemBG->SetSprite(hasSeveralRewards ? looks.itemBG_Special : looks.itemBG_Normal);
    AmountBG->SetColor(hasSeveralRewards ? looks.BigSize_Color : looks.Normal_Color);
  }
}

// ---- A gift on the bar

void DailyBonusGiftItem::SetData(const DailyBonusConfigItem& day, int newNumber) {
  configItem = day;
  number = newNumber;
  dayText->SetText(std::to_string(number));
}

bool DailyBonusGiftItem::IsDone() const { return GameData::I->GetReceivedDailyBonusNumber() >= number; }
// Today's claim counts in advance: with 6 days claimed and today's bonus ready, the gift for 7
// glows. Smaller numbers pass too, but ShowState asks IsDone first.
bool DailyBonusGiftItem::IsWaiting() const {
  return GameData::I->Data.IsDailyBonusReady && GameData::I->GetReceivedDailyBonusNumber() + 1 >= number;
}
