// RewardItemBase.cpp: what the widget shows, and how it moves.
#include "menus/rewards/RewardItemBase.h"

#include "config/GlobalTexts.h"
#include "config/rewards/RewardItemConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/HandleAnim.h"

FIELDS_OF(RewardItemBase, indexCustomCoinType, Optional(anim), Optional(canvas), Optional(imgCoin), hasChangeCoinImage,
          usePresetImgCoin, Optional(imgReward), Optional(textAmount), useTextPrefix, addSpaceBeforeItemAmount, Optional(glowFx),
          Type, SecondType, AddType, Amount)

void RewardItemBase::Awake() {
  if (anim) anim->SetEnabled(false);
}

// ---- What it shows

void RewardItemBase::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                           std::optional<ePrimitiveRewardType> secondType, bool updateImg) {
  // The fields are set before ShowReward, because it and its overrides read the reward from them.
  Type = type;
  SecondType = secondType;
  AddType = addType;
  Amount = amount;
  // An earlier PlayAnimFade may have left the widget transparent; this makes it visible when it is
  // used again.
  if (canvas) canvas->alpha = 1;
  ShowReward(updateImg);
}

void RewardItemBase::ShowReward(bool updateImg) {
  // Brings a widget that is reused in the middle of an animation back to its default pose.
  if (anim && anim->Running()) HandleAnim::PlayAnim("ItemReward_Default", anim);
  if (updateImg) ShowPicture();
  // The number of a card or an avatar says which one it is, not how many.
  SetTextAmount(HasNumber(Type) ? "" : AmountText(Amount));
}

// With the prefix on, an item amount of 999 gets an "x" and 1000 gets none. The leading spaces are
// for anything but coins.
std::string RewardItemBase::AmountText(int amount) const {
  constexpr int HIGHEST_WITH_PREFIX = 999;
  const bool hasSpace = addSpaceBeforeItemAmount && !IsCoinType(Type);
  const bool hasPrefix = useTextPrefix && IsAddItem(AddType) && amount <= HIGHEST_WITH_PREFIX;
  return (hasSpace ? "     " : "") + std::string(hasPrefix ? "x" : "") + GlobalTexts::GetAmountText(AddType, amount);
}

// Looks the name up among the members of the enum. An unknown name is logged and shown as coins of
// the same amount, so the widget is never left without a reward.
void RewardItemBase::SetUI(const std::string& rewardName, int amount) {
  for (const EnumInfo::Member& member : NamesOf(ePrimitiveRewardType()).members)
    if (Text::Lower(member.name) == Text::Lower(rewardName))
      return SetUI(ePrimitiveRewardType(member.value), ePrimitiveRewardAddType::Item, amount);
  Log::Error("Can't parse " + rewardName + " into ePrimitiveRewardType!");
  SetUI(ePrimitiveRewardType::Coin, ePrimitiveRewardAddType::Item, amount);
}

PrimitiveRewardInfo RewardItemBase::Info() const {
  PrimitiveRewardInfo info(Type, Amount, AddType);
  info.SecondRewardType = SecondType;
  return info;
}

void RewardItemBase::ShowPicture() {
  // Exactly one of the two images is active afterwards. A coin reward counts as a heap unless the
  // config says that its picture is a single coin.
  const bool isHeapOfCoins = IsCoinType(Type) && !RewardItemConfig::I->IsSpriteOneCoin(Amount, indexCustomCoinType);
  imgCoin->SetActive(isHeapOfCoins);
  imgReward->SetActive(!isHeapOfCoins);
  const Res<Sprite> sprite = RewardItemConfig::I->GetRewardItemSprite(Type, Amount, indexCustomCoinType);
  // Goes through SetImgCoin, which drops the sprite if the layout's own picture is to stay.
  if (isHeapOfCoins) SetImgCoin(sprite);
  else imgReward->SetSprite(sprite);
}

// Unlike AmountText, this sets the "x" before amounts above 999 too, and adds no spaces.
void RewardItemBase::ShowAmountOfBanner() {
  const bool hasPrefix = useTextPrefix && IsAddItem(AddType);
  SetTextAmount((hasPrefix ? "x" : "") + GlobalTexts::GetAmountText(AddType, Amount));
}

void RewardItemBase::SetImgCoin(const Res<Sprite>& sprite) {
  if (hasChangeCoinImage && !usePresetImgCoin) imgCoin->SetSprite(sprite);
}
void RewardItemBase::SetTextAmount(const std::string& text) {
  if (textAmount) textAmount->SetText(text);
}
void RewardItemBase::ShowAmount(bool isShown) {
  if (textAmount) textAmount->SetActive(isShown);
}
void RewardItemBase::SetScaleContent(Vec3 scale) { canvas->object->SetLocalScale(scale); }

Object* RewardItemBase::FindAncestorByName(const Object* child, std::string_view name, int findLimit) {
  int levelsUp = 0;
  for (Object* parent = child->Parent(); parent; parent = parent->Parent()) {
    if (parent->name == name) return parent;
    // The direct parent is level 0, so a limit of 3 looks at four ancestors. A negative limit
    // never equals `levelsUp`, and the search goes on to the root.
    if (levelsUp == findLimit) return nullptr;
    levelsUp++;
  }
  return nullptr;
}

Vec3 RewardItemBase::GetScaleHasFollowScaleUI() const {
  constexpr int LEVELS_TO_SEARCH = 3;
  const Object* content = FindAncestorByName(object, "Content", LEVELS_TO_SEARCH);
  // Only x of the content's scale is used, for all three axes: an item at 0.5 in a content at 0.8
  // gives 0.4. Without a "Content" near enough, it is the item's own scale.
  return object->LocalScale() * (content ? content->LocalScale().x : 1);
}

// ---- Movement

void RewardItemBase::PlayAnimShow(Vec3 startPos, Vec3 endPos, float duration) {
  constexpr float SECONDS_UNTIL_START = 0.1f;
  // Read before the scale is set to 0, since the item grows back to this value.
  const Vec3 scale = object->LocalScale();
  // Hides the item during the wait, until it has been put at `startPos`.
  object->SetLocalScale(0);
  Tweens::DelayedCall(SECONDS_UNTIL_START, Do(this, [=, this] {
    object->SetPosition(startPos);
    Tweens::MoveLocal(object, endPos, duration).SetEase(eEase::OutQuad).SetRealTime();
    Tweens::Scale(object, scale, duration).SetEase(eEase::OutQuad).SetRealTime();
  }));
}

float RewardItemBase::PlayAnimX2(int newAmount) {
  constexpr float COUNTING_SECONDS = 0.36f, SECONDS_TO_WAIT = 0.6f;
  const int amountBefore = Amount;
  // Only the text counts up. Amount, and with it Info(), has the new value at once, which is why
  // the old one is kept above.
  Amount = newAmount;
  ShowAmount(true);  // A single pack of cards was shown without a number.
  Tweens::Value(this, amountBefore, newAmount, COUNTING_SECONDS, [this](int shown) {
    // Each step is formatted anew, so the prefix disappears once the count passes 999.
    SetTextAmount(AmountText(shown));
  }).SetRealTime();
  // Counting takes 0.36 seconds, which leaves 0.24 to read the result. Nothing here waits: that is
  // up to the caller.
  return SECONDS_TO_WAIT;
}

void RewardItemBase::End(bool isDestroy, const Action<>& onComplete) {
  // Runs before the item is destroyed, so the callback can still use it.
  onComplete();
  if (isDestroy) Destroy(object);
}

void RewardItemBase::PlayAnimFade(float duration, bool isDestroy, Action<> onComplete) {
  // Without a canvas nothing happens: the item is not destroyed and `onComplete` is not called.
  if (!canvas) return;
  Tweens::Fade(canvas, 0, duration).OnComplete(Do(this, [=, this] { End(isDestroy, onComplete); }));
}

void RewardItemBase::PlayAnimCollect(bool isDestroy, Action<> onComplete) {
  if (anim) Collect(isDestroy, std::move(onComplete));
}

// The callback is taken by value, because the coroutine goes on after its caller has returned and
// needs a copy of its own.
Task<> RewardItemBase::Collect(bool isDestroy, Action<> onComplete) {
  co_await NextFrame();  // The item may have been made in this frame, and its clip player wakes in the next one.
  HandleAnim::PlayAnim("ItemReward_Collect", anim, true, Do(this, [=, this] { End(isDestroy, onComplete); }));
}

void RewardItemBase::PlayAnimFadeEffect(bool isDestroy, Action<> onComplete) {
  if (anim) HandleAnim::PlayAnim("ItemReward_FadeEffect", anim, true, Do(this, [=, this] { End(isDestroy, onComplete); }));
}

void RewardItemBase::ShowGlowEffect() {
  if (glowFx) glowFx->SetActive(true);
}
void RewardItemBase::HideGlowEffect() {
  if (glowFx) glowFx->SetActive(false);
}
