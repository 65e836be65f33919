/*
 * Fills a reward widget with a picture and an amount, and plays its entrance, count-up and exits.
 * The SetUI overrides first call Take, which stores the reward in fields that ShowPicture,
 * ShowAmountOfBanner and Info read later, so those give the previous reward if they run before it.
 * The forms of SetUI that take a record, a row or a name end in the virtual one, so a widget of
 * another kind still draws itself its own way. The exits meet in End, which calls back and then
 * may destroy the object.
 */
#include "menus/widgets/RewardItemBase.h"

#include "collection/managers/CollectionManager.h"
#include "config/GlobalTexts.h"
#include "config/RewardItemConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/RemoteGates.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/HandleAnim.h"
#include "menus/widgets/ChestItem.h"

FIELDS_OF(RewardItemBase, indexCustomCoinType, Optional(anim), Optional(canvas), Optional(imgCoin), hasChangeCoinImage,
          usePresetImgCoin, Optional(imgReward), Optional(textAmount), useTextPrefix, addSpaceBeforeItemAmount, Optional(glowFx),
          Type, SecondType, AddType, Amount)
FIELDS_OF(BannerRewardItem, imgDouble)
FIELDS_OF(BannerDoubleRewardItem)
FIELDS_OF(ChestRewardItem, chestItem)
FIELDS_OF(PackCollectionRewardItem, Optional(imgBody), Optional(imgLid), Optional(imgStar), starGroup, normalGroup, mysteryGroup,
          opensLater, opensLaterText)
FIELDS_OF(AwardColumnItem, ItemReward, ImgPlus)

static constexpr int MOST_WITH_PREFIX = 999;

void RewardItemBase::Awake() {
  if (anim) anim->SetEnabled(false);
}

// ---- What it shows

void RewardItemBase::Take(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                          std::optional<ePrimitiveRewardType> secondType) {
  Type = type;
  SecondType = secondType;
  AddType = addType;
  Amount = amount;
  // PlayAnimFade leaves the alpha at 0, so a widget that is used again has to become visible here.
  if (canvas) canvas->alpha = 1;
}

void RewardItemBase::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                           std::optional<ePrimitiveRewardType> secondType, bool updateImg) {
  Take(type, addType, amount, secondType);
  // A widget that is reused in the middle of a clip goes to its default clip; one that stands
  // still is left alone.
  if (anim && anim->Running()) HandleAnim::PlayAnim("ItemReward_Default", anim);
  // With updateImg false the fields and the text change but the old picture stays. The overrides
  // below ignore this flag.
  if (updateImg) ShowPicture();
  std::string lead = addSpaceBeforeItemAmount && !IsCoinType(type) ? "     " : "";
  // The "x" ends at 999: an item amount of 999 has it, 1000 doesn't. ShowAmountOfBanner has no
  // such limit.
  bool prefix = useTextPrefix && IsAddItem(addType) && amount <= MOST_WITH_PREFIX;
  SetTextAmount(HasNumber(type) ? "" : lead + (prefix ? "x" : "") + GlobalTexts::GetAmountText(addType, amount));
}

void RewardItemBase::SetUI(const std::string& rewardName, int amount) {
  // Tells NamesOf which enum to list, and is also the fallback: a name that matches no member is
  // logged and shown as Coin with the same amount. Case doesn't matter in the comparison.
  auto type = ePrimitiveRewardType::Coin;
  for (const EnumInfo::Member& member : NamesOf(type).members)
    if (Text::Lower(member.name) == Text::Lower(rewardName))
      return SetUI(ePrimitiveRewardType(member.value), ePrimitiveRewardAddType::Item, amount);
  Log::Error("Can't parse " + rewardName + " into ePrimitiveRewardType!");
  SetUI(type, ePrimitiveRewardAddType::Item, amount);
}

PrimitiveRewardInfo RewardItemBase::Info() const {
  PrimitiveRewardInfo info(Type, Amount, AddType);
  info.SecondRewardType = SecondType;
  return info;
}

void RewardItemBase::ShowPicture() {
  // Coins go to imgCoin unless IsSpriteOneCoin holds for this amount and custom index; then they
  // use imgReward like everything else. One of the two images is on afterwards, never both.
  bool heap = IsCoinType(Type) && !RewardItemConfig::I->IsSpriteOneCoin(Amount, indexCustomCoinType);
  imgCoin->SetActive(heap);
  imgReward->SetActive(!heap);
  Res<Sprite> sprite = RewardItemConfig::I->GetRewardItemSprite(Type, Amount, indexCustomCoinType);
  if (heap) SetImgCoin(sprite);
  else imgReward->SetSprite(sprite);
}

void RewardItemBase::ShowAmountOfBanner() {
  SetTextAmount((useTextPrefix && IsAddItem(AddType) ? "x" : "") + GlobalTexts::GetAmountText(AddType, Amount));
}

void RewardItemBase::SetImgCoin(const Res<Sprite>& sprite) {
  // If the flags forbid a change the sprite is dropped without notice, and imgCoin shows the
  // picture it already has.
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
  Object* above = child->Parent();
  // The child itself isn't tested. A findLimit of 0 tests the parent alone; 3 tests i = 0 to 3, so
  // the parent and three levels above it.
  for (int i = 0; above && (findLimit < 0 || i <= findLimit); i++, above = above->Parent())
    if (above->name == name) return above;
  return nullptr;
}

Vec3 RewardItemBase::GetScaleHasFollowScaleUI() const {
  const Object* content = FindAncestorByName(object, "Content", 3);
  // Takes the x scale of "Content" for all axes, so that one should be scaled evenly: 0.5 here
  // under a content of 0.8 gives 0.4.
  return object->LocalScale() * (content ? content->LocalScale().x : 1);
}

// ---- Movement

void RewardItemBase::PlayAnimShow(Vec3 startPos, Vec3 endPos, float duration) {
  // Must be read before the scale becomes 0, as the second tween grows back to it. So the widget
  // has to be at its full scale when this is called.
  Vec3 scale = object->LocalScale();
  object->SetLocalScale(0);
  Tweens::DelayedCall(0.1f, Do(this, [=, this] {
    object->SetPosition(startPos);
    Tweens::MoveLocal(object, endPos, duration).SetEase(eEase::OutQuad).SetRealTime();
    Tweens::Scale(object, scale, duration).SetEase(eEase::OutQuad).SetRealTime();
  }));
}

float RewardItemBase::PlayAnimX2(int newAmount) {
  // Amount is new at once, so Info gives the new amount while the label still counts from the old
  // one.
  int before = std::exchange(Amount, newAmount);
  auto show = [this](int shown) { SetTextAmount((IsAddItem(AddType) ? "x" : "") + std::to_string(shown)); };
  Tweens::Value(this, before, newAmount, 0.36f, show).SetRealTime();
  // Longer than the count of 0.36 seconds, so the final number stands for about 0.24 seconds
  // before a caller that waits goes on.
  return 0.6f;
}

void RewardItemBase::End(bool isDestroy, const Action<>& onComplete) {
  // Comes before Destroy, so the callback can still use the widget.
  onComplete();
  if (isDestroy) Destroy(object);
}

void RewardItemBase::PlayAnimFade(float duration, bool isDestroy, Action<> onComplete) {
  // Without a canvas nothing happens: onComplete isn't called and the object isn't destroyed. The
  // two exits with clips do the same without anim, so don't let a flow depend on the callback
  // there.
  if (!canvas) return;
  Tweens::Fade(canvas, 0, duration).OnComplete(Do(this, [=, this] { End(isDestroy, onComplete); }));
}

void RewardItemBase::PlayAnimCollect(bool isDestroy, Action<> onComplete) {
  if (anim) Collect(isDestroy, std::move(onComplete));
}

Task<> RewardItemBase::Collect(bool isDestroy, Action<> onComplete) {
  // The coroutine goes on after PlayAnimCollect has returned, which is why it takes onComplete by
  // value and not by reference.
  co_await NextFrame();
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

// ---- Other widgets

void BannerRewardItem::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                             std::optional<ePrimitiveRewardType> secondType, bool) {
  Take(type, addType, amount, secondType);
  bool isDouble = IsDoubleFestivalType(type);
  imgDouble->SetActive(isDouble);
  // The double picture replaces both others. They must be switched off here because ShowPicture,
  // which otherwise chooses between them, is skipped.
  if (isDouble) {
    imgCoin->SetActive(false);
    imgReward->SetActive(false);
  } else {
    ShowPicture();
  }
  ShowAmountOfBanner();
}

void BannerDoubleRewardItem::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                                   std::optional<ePrimitiveRewardType> secondType, bool) {
  Take(type, addType, amount, secondType);
  // The first reward takes the coin image whatever its type, which leaves imgReward free for the
  // second. SetImgCoin still obeys its flags.
  imgCoin->SetActive(true);
  SetImgCoin(RewardItemConfig::I->GetRewardItemSprite(type, amount, indexCustomCoinType));
  imgReward->SetActive(secondType.has_value());
  // Both pictures are chosen by the same amount, as a reward holds just one.
  if (secondType) imgReward->SetSprite(RewardItemConfig::I->GetRewardItemSprite(*secondType, amount, indexCustomCoinType));
  ShowAmountOfBanner();
}

void ChestRewardItem::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                            std::optional<ePrimitiveRewardType> secondType, bool) {
  Take(type, addType, amount, secondType);
  // The amount is only stored; no label is written here.
  chestItem->SetUI(ConvertToChestType(type));
}

void PackCollectionRewardItem::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                                     std::optional<ePrimitiveRewardType> secondType, bool) {
  Take(type, addType, amount, secondType);
  // A single pack shows no number. The text is still set below, but stays hidden.
  textAmount->SetActive(amount > 1);
  ShowAmountOfBanner();
  opensLater->SetActive(!CollectionManager::I->IsUnlocked());
  opensLaterText->SetTerm("ReachLevel_Name", {{"Level", std::to_string(RemoteGates::Now().Unlock_Level_Collection)}});
  // For any other type the body, lid, stars and groups stay as they were.
  if (!IsCollectionPackType(type)) return;
  if (imgBody) imgBody->SetSprite(Resources::Load<Sprite>("Packs/" + NameOf(type) + "_Body"));
  if (imgLid) imgLid->SetSprite(Resources::Load<Sprite>("Packs/" + NameOf(type) + "_Lid"));
  if (starObjects.empty())  // it may be filled before it wakes
    for (Object* star : starGroup->Children()) starObjects.push_back(star);
  int rank = int(ConvertToCollectionPackType(type));
  // Ranks count from 0, so rank 2 lights the stars 0, 1 and 2, which makes three.
  for (size_t i = 0; i < starObjects.size(); i++) starObjects[i]->SetActive(int(i) <= rank);
  bool mystery = type == ePrimitiveRewardType::Mystery;
  mysteryGroup->SetActive(mystery);
  normalGroup->SetActive(!mystery);
}

void AwardColumnItem::SetUI(const std::vector<PrimitiveRewardInfo>& infos) {
  // Slots without a reward are hidden; rewards beyond the last slot aren't shown.
  for (size_t i = 0; i < ItemReward.size(); i++) {
    ItemReward[i]->SetActive(i < infos.size());
    if (i < infos.size()) ItemReward[i]->SetUI(infos[i]);
  }
  // Sign i stands between items i and i + 1, so three rewards show the signs 0 and 1. Adding to i,
  // instead of taking 1 from the unsigned size, keeps an empty list from wrapping round.
  for (size_t i = 0; i < ImgPlus.size(); i++) ImgPlus[i]->SetActive(i + 1 < infos.size());
}
