// RewardItemBase.h: the one widget that shows a reward: its picture and how much of it. It grants nothing.
//
// Others show the same rewards in their own way: BannerRewardItem (one picture for double festival time), BannerDoubleRewardItem
// (two things at once), ChestRewardItem, PackCollectionRewardItem; AwardColumnItem puts several into a column.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/ui/BaseUIComp.h"

class CanvasGroup;
class ClipPlayer;
class Image;
class Label;

class RewardItemBase : public BaseUIComp {
  FIELDS(RewardItemBase)
  int indexCustomCoinType = -1;  // a certain picture of coins, whatever the amount
  Ref<ClipPlayer> anim;          // off until it is collected
  Ref<CanvasGroup> canvas;
  Ref<Image> imgCoin;            // a heap of coins, which is larger than other rewards
  bool hasChangeCoinImage = true;
  bool usePresetImgCoin = false;  // keeps the picture that it has
  Ref<Image> imgReward;
  Ref<Label> textAmount;
  bool useTextPrefix = true;     // "x3"
  bool addSpaceBeforeItemAmount = false;
  Ref<Object> glowFx;

  // What it shows. A template says which kind it is for.
  ePrimitiveRewardType Type{};
  std::optional<ePrimitiveRewardType> SecondType;
  ePrimitiveRewardAddType AddType = ePrimitiveRewardAddType::Item;
  int Amount = 0;

  virtual void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                     std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true);
  void SetUI(const PrimitiveRewardInfo& info) { SetUI(info.Type, info.AddType, info.Amount, info.SecondRewardType); }
  // A line of a pack that is sold.
  void SetUI(const std::string& rewardName, int amount);
  // A row of an event's or offer's table.
  template <class Row>
    requires requires(Row row) {
      row.rewardType;
      row.addType;
      row.amount;
    }
  void SetUI(const Row& row, bool updateImg = true) {
    SetUI(row.rewardType, row.addType, row.amount, {}, updateImg);
  }
  template <class Row>
    requires requires(Row row) {
      row.type;
      row.addType;
      row.amount;
    }
  void SetUI(const Row& row) {
    SetUI(row.type, row.addType, row.amount);
  }
  // Cards, and packs of them, fly to no counter: a pack has its own show.
  bool Stays() const { return IsCollectionPackType(Type) || IsCardType(Type); }
  // What it shows, as a record.
  PrimitiveRewardInfo Info() const;

  void SetImgCoin(const Res<class Sprite>& sprite);
  void SetTextAmount(const std::string& text);
  void ShowAmount(bool isShown);
  void SetScaleContent(Vec3 scale);
  Vec3 CoinPos() const { return object->Position(); }
  // Its scale as it is seen in a popup whose content is scaled.
  Vec3 GetScaleHasFollowScaleUI() const;
  // The nearest one of this name, so many levels above the first parent at most (below 0: at any level).
  static Object* FindAncestorByName(const Object* child, std::string_view name, int findLimit);

  // Comes out of a place in the world and settles at one of its parent.
  void PlayAnimShow(Vec3 startPos, Vec3 endPos, float duration);
  // Counts up to what it is now; gives the seconds to wait.
  float PlayAnimX2(int newAmount);
  void PlayAnimFade(float duration, bool isDestroy, Action<> onComplete = {});
  // It is the player's now: a jump, then it is gone.
  void PlayAnimCollect(bool isDestroy, Action<> onComplete = {});
  void PlayAnimFadeEffect(bool isDestroy, Action<> onComplete = {});
  void ShowGlowEffect();
  void HideGlowEffect();

  void Awake() override;

 protected:
  void Take(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount, std::optional<ePrimitiveRewardType> secondType);
  // A heap of coins, or anything else, in its own place.
  void ShowPicture();
  void ShowAmountOfBanner();

 private:
  void End(bool isDestroy, const Action<>& onComplete);
  Task<> Collect(bool isDestroy, Action<> onComplete);
};

class BannerRewardItem : public RewardItemBase {
  FIELDS(BannerRewardItem)
  Ref<Object> imgDouble;  // double festival time
  using RewardItemBase::SetUI;
  void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
             std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true) override;
};

class BannerDoubleRewardItem : public RewardItemBase {
  FIELDS(BannerDoubleRewardItem)
  using RewardItemBase::SetUI;
  void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
             std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true) override;
};

class ChestRewardItem : public RewardItemBase {
  FIELDS(ChestRewardItem)
  Ref<class ChestItem> chestItem;
  using RewardItemBase::SetUI;
  void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
             std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true) override;
};

// A pack of cards, with a star for each step of its rank. Until its cards can be seen it says from which level on.
class PackCollectionRewardItem : public RewardItemBase {
  FIELDS(PackCollectionRewardItem)
  Ref<Image> imgBody, imgLid, imgStar;
  Ref<Object> starGroup, normalGroup, mysteryGroup, opensLater;
  Ref<Label> opensLaterText;
  std::vector<Ref<Object>> starObjects;
  using RewardItemBase::SetUI;
  void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
             std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true) override;
};

class AwardColumnItem : public BaseUIComp {
  FIELDS(AwardColumnItem)
  std::vector<Ref<RewardItemBase>> ItemReward;
  std::vector<Ref<Object>> ImgPlus;  // between two
  void SetUI(const std::vector<PrimitiveRewardInfo>& infos);
};
