// RewardItemBase.h: the widget that shows a reward: its picture and how much of it there is. It only shows; it gives the
// player nothing.
//
// Some rewards have a widget of their own, which derives from it: ChestRewardItem, PackCollectionRewardItem and those in
// BannerRewardItems.h. AwardColumnItem puts several rewards into a column.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/ui/BaseUIComp.h"

class CanvasGroup;
class ClipPlayer;
class Image;
class Label;

class RewardItemBase : public BaseUIComp {
  FIELDS(RewardItemBase)
  int indexCustomCoinType = -1;  // Shows this picture of coins, whatever the amount. -1: the amount decides.
  Ref<ClipPlayer> anim;          // Plays when the reward is collected.
  Ref<CanvasGroup> canvas;
  // The pictures for a heap of coins, which is larger, and for anything else. Only widgets that draw all by themselves lack them.
  Ref<Image> imgCoin, imgReward;
  // `imgCoin` keeps the picture of the layout if the first of these is false, or the second is true.
  bool hasChangeCoinImage = true, usePresetImgCoin = false;
  Ref<Label> textAmount;
  bool useTextPrefix = true;  // "x3" instead of "3"
  bool addSpaceBeforeItemAmount = false;
  Ref<Object> glowFx;

  // The reward that is shown. In a template they say for which kind of reward it is.
  ePrimitiveRewardType Type{};
  std::optional<ePrimitiveRewardType> SecondType;
  ePrimitiveRewardAddType AddType = ePrimitiveRewardAddType::Item;
  int Amount = 0;

  // Shows this reward. `updateImg`: false changes only the amount; some of the derived widgets then show the picture anew all
  // the same.
  void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
             std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true);
  void SetUI(const PrimitiveRewardInfo& info) { SetUI(info.Type, info.AddType, info.Amount, info.SecondRewardType); }
  // By the name of an ePrimitiveRewardType, in capital or small letters.
  void SetUI(const std::string& rewardName, int amount);
  // From a row of an event's or offer's table. Its kind of reward is called `rewardType` in most tables, and `type` in others.
  template <class Row>
    requires requires(Row row) {
      row.addType;
      row.amount;
    }
  void SetUI(const Row& row) {
    if constexpr (requires { row.rewardType; }) SetUI(row.rewardType, row.addType, row.amount);
    else SetUI(row.type, row.addType, row.amount);
  }
  // Cards and packs of cards have no counter to fly to: they stay where they are shown.
  bool Stays() const { return IsCollectionPackType(Type) || IsCardType(Type); }
  // The reward that is shown.
  PrimitiveRewardInfo Info() const;

  void SetImgCoin(const Res<class Sprite>& sprite);
  void SetTextAmount(const std::string& text);
  void ShowAmount(bool isShown);
  void SetScaleContent(Vec3 scale);
  Vec3 CoinPos() const { return object->Position(); }
  // The scale at which the item is seen, if the content of its popup is scaled, too.
  Vec3 GetScaleHasFollowScaleUI() const;
  // The nearest parent with this name, at most `findLimit` levels above the direct parent. Below 0: at any level.
  static Object* FindAncestorByName(const Object* child, std::string_view name, int findLimit);

  // ---- Movement. `isDestroy`: the item is destroyed at the end
  // Flies from `startPos` (in the world) to `endPos` (within its parent).
  void PlayAnimShow(Vec3 startPos, Vec3 endPos, float duration);
  // The amount counts up to the new one. Returns how many seconds to wait until the player has seen it.
  float PlayAnimX2(int newAmount);
  void PlayAnimFade(float duration, bool isDestroy, Action<> onComplete = {});
  // The player takes the reward: it jumps, and is gone. Does nothing without `anim`: not even `onComplete` is called.
  void PlayAnimCollect(bool isDestroy, Action<> onComplete = {});
  void PlayAnimFadeEffect(bool isDestroy, Action<> onComplete = {});
  void ShowGlowEffect();
  void HideGlowEffect();

  void Awake() override;

 protected:
  // Draws the reward that SetUI has set. Widgets with a look of their own override this.
  virtual void ShowReward(bool updateImg);
  // ---- For them
  void ShowPicture();
  void ShowAmountOfBanner();

 private:
  std::string AmountText(int amount) const;
  void End(bool isDestroy, const Action<>& onComplete);
  Task<> Collect(bool isDestroy, Action<> onComplete);
};
