// PinatasProgress.cpp: the bar of candies, and the bubbles of its gifts.
#include "events/pinatas/PinatasProgress.h"

#include "engine/core/Clock.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/pinatas/EventPinatasManager.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseButton.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"

// Draws a mark for each gift on the bar and moves the bar as candies are counted. SetGifts makes
// or reuses the marks and fills them from the table, while UpdateUI sets the bar and the number
// and remembers the count in `shownCandy`, from which CRFill starts. Taps reach OnMilestone, which
// lets one bubble shrink before the next one grows.
FIELDS_OF(PinatasRewardInfo, thisButton, textNeed, closed, claimed, areaRewardInfo)
FIELDS_OF(PinatasProgress, gift, imgProgress, textCandy)

static constexpr float BUBBLE_SECONDS = 0.25f;

// ---- A gift

void PinatasRewardInfo::SetData(float hookPoint, int need, bool isClaimed, const std::vector<PrimitiveRewardInfo>& rewards) {
  const LayoutRect& place = object->Layout();
  // Both anchors get the same x, so the gift stands at that fraction of its parent's width; at 0.5
  // it is in the middle. The height set in the template stays.
  object->SetAnchors({hookPoint, place.anchorMin.y}, {hookPoint, place.anchorMax.y});
  object->SetAnchoredPosition({0, place.position.y});
  textNeed->SetText(std::to_string(need));
  closed->SetActive(!isClaimed);
  claimed->SetActive(isClaimed);
  GlobalRewards::UpdateRewardItemChest(rewards, arrayRewardItem, areaRewardInfo, {.offsetXSize = 70, .minXSize = 230});
  // Relies on UpdateRewardItemChest having left no more items than there are rewards.
  for (size_t i = 0; i < arrayRewardItem.size(); i++) arrayRewardItem[i]->SetUI(rewards[i]);
  HideInfo();
}

void PinatasRewardInfo::HideInfo() {
  shown = false;
  // A bubble that is still growing or shrinking would otherwise go on changing its scale after
  // this.
  Tweens::Kill(areaRewardInfo.Get());
  areaRewardInfo->SetLocalScale(0);
  areaRewardInfo->SetActive(false);
}

void PinatasRewardInfo::ShowOrHideInfo(bool isShow, Action<> callback) {
  // Set before the movement begins, so a tap on a bubble that is still shrinking finds it closed
  // and opens it again.
  shown = isShow;
  areaRewardInfo->SetActive(true);
  Tweens::Kill(areaRewardInfo.Get());
  Tweens::Scale(areaRewardInfo, isShow ? 1 : 0, BUBBLE_SECONDS)
      .SetEase(isShow ? eEase::OutBack : eEase::InBack)
      .OnComplete(Do(this, [=, this] {
    areaRewardInfo->SetActive(shown);
    callback();
  }));
}

// ---- The bar

void PinatasProgress::SetGifts(const EventPinatasManager& pinatas) {
  std::vector<PinatasConfigRecord> gifts = PinatasConfig::GetListDataByDifferentType(pinatas.listConfig);
  while (arrayMilestone.size() < gifts.size()) {
    auto* made = Instantiate(gift, gift->object->Parent());
    // The size before push_back is the place that the new mark is about to get. Marks are hidden
    // but not removed, so this index stays right for as long as the button lives.
    made->thisButton->Get<BaseButton>()->AddListener(Do(this, [this, index = int(arrayMilestone.size())] { OnMilestone(index); }));
    arrayMilestone.push_back(made);
  }
  // After a change from five gifts to three, the last two marks are only hidden, and serve again
  // if the table grows.
  for (size_t i = 0; i < arrayMilestone.size(); i++) {
    const bool isUsed = i < gifts.size();
    arrayMilestone[i]->SetActive(isUsed);
    if (!isUsed) continue;
    // GetClaimed takes the number of the gift, not of its row: a gift with two rewards still
    // counts once.
    arrayMilestone[i]->SetData(gifts[i].hookPoint, gifts[i].requireToken, pinatas.GetClaimed(int(i)),
                               PinatasConfig::GetRewards(pinatas.listConfig, gifts[i].hookPoint));
  }
}

void PinatasProgress::UpdateUI(float candy) {
  shownCandy = candy;
  imgProgress->fillAmount = PinatasConfig::GetFill(EventPinatasManager::I->listConfig, candy);
  textCandy->SetText(std::to_string(int(candy)));
}

Routine PinatasProgress::CRFill(int candy) {
  constexpr float FILL_SECONDS = 0.8f;
  const float from = shownCandy, to = float(candy);
  if (from < to) {
    SoundController::I->PlaySound(eSoundInfoType::common_fill);
    for (float part = 0; part < 1; part += Clock::DeltaTime() / FILL_SECONDS) {
      UpdateUI(Lerp(from, to, part));
      co_await NextFrame();
    }
  }
  // The loop ends as soon as `part` reaches 1, without drawing that step, so the exact count is
  // set here. From 10 to 30 candies, the last frame may have shown 29. If there is nothing to
  // fill, this alone sets the bar.
  UpdateUI(to);
}

void PinatasProgress::OnMilestone(int index) {
  PinatasRewardInfo& tapped = *arrayMilestone.at(size_t(index));
  if (tapped.IsEmpty()) return;
  // Without an open bubble the tapped one opens, and a tap on the open one closes it. Otherwise
  // the tapped one waits for the callback at the end of the other's shrinking.
  PinatasRewardInfo* open = nullptr;
  for (const Ref<PinatasRewardInfo>& shownGift : arrayMilestone)
    if (shownGift->IsShown()) open = shownGift;

  if (!open) tapped.ShowOrHideInfo(true);
  else if (open == &tapped) tapped.ShowOrHideInfo(false);
  else open->ShowOrHideInfo(false, Do(&tapped, [&tapped] { tapped.ShowOrHideInfo(true); }));
}
