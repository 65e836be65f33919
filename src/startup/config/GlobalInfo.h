// GlobalInfo.h: what many screens share: texts of times and amounts, looks by difficulty, templates of reward items, and
// small questions. Its pictures are set in its layout, Prefabs/GlobalInfo.
//
//   timeText->SetText(GlobalInfo::GetTextFromTimeSpan(secondsLeft));     // "23h 05m"
//   skull->SetSprite(GlobalInfo::I->GetSpriteSkullMain(level.difficulty));
//
// One .cpp for each job: GlobalInfo.cpp (texts and players), .Looks, .Rewards, .Store (also subscriptions and events).
#pragma once
#include "collection/CollectionEnums.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"
#include "liveops/eDynamicEventType.h"
#include "shop/eSubScriptionType.h"
#include "startup/config/GlobalConstants.h"
#include "startup/config/PrimitiveRewardInfo.h"
#include "startup/config/eThemeMissionPassType.h"

class CoinsOnTheWay;
class Image;
class Label;
class RewardItemBase;
class RewardUserLeagueItem;
class SubShowItem;
enum class eMultiBonusScore : int;
enum class eSubShowItemMenuType : int;
struct PackageInfo;
struct ShopConfigExt;
struct SubSighUpRewardConfig;

// The colour of a title's banner. Hard levels have one too: difficulty 1 is Blue, up to 7.
enum class eTitleBannerType : int { None = -1, Blue, Yellow, Red, Purple, Orange, Green, Gray, Mint, Pink, Seafoam };
NAMES(eTitleBannerType)

// What levels of the daily challenge collect.
enum class CollectMode : int { Color, Gem, Coin };

class GlobalInfo : public SingletonMono<GlobalInfo>, public GlobalConstants {
  FIELDS(GlobalInfo)

  // ---- Looks
  Res<Material> Gray;  // of pictures that are switched off
  Res<Material> MatTextNormal, MatGrayText, MatTextTitleNormal, MatTextTitleBoss;
  Res<Sprite> LevelItemBallLock;
  std::vector<Res<Sprite>> LevelItemBallUnlocked;  // one for each 20 levels
  Res<Sprite> PopupStarOn, PopupStarOff;
  Res<Sprite> AvatarOutFrameCommon, AvatarOutFrameEpic, AvatarOutFrameSelect;
  std::vector<Res<Sprite>> RankingBoardBG, rankingSortBG;
  std::vector<Color> rankingSortTeamNameColors, rankingSortLevelTextColors;
  std::vector<Res<Material>> rankingStarNumberMaterials;
  std::vector<Res<Sprite>> rankingRaceNumberBG, RankingNumBG, RankingNumBG2;  // by place
  std::vector<Res<Material>> winStreakNodeTextmaterial;                       // off, on
  float plusPosScrollBalloonAndWinRise = 100;
  Res<Sprite> CollectModeBubbleCoinContent;
  float tabMainMenuMaxWidth = 240, tabMainMenuMinWidth = 192.5f;
  Res<Sprite> livingTargetNodeActiveSprite, livingTargetNodeDeactiveSprite;
  Res<Sprite> PurchaseBonusBoardActive, PurchaseBonusBoardInActive, PurchaseBonusNodeActive, PurchaseBonusNodeInActive;

  static Res<Material> GetMaterialButtonGray(bool status) { return status ? nullptr : I->Gray; }
  static Res<Material> GetTextGray(bool status) { return GetTextGray(status, I->MatTextNormal); }
  static Res<Material> GetTextGray(bool status, const Res<Material>& origin) { return status ? origin : I->MatGrayText; }
  static Color GetColorTextGray(bool status);
  static Color GetColorTextGray(bool status, Color originColor);

  // By the colour of a banner or by a level's difficulty. None when there is none.
  struct Banner {
    eTitleBannerType type;
    Banner(eTitleBannerType type) : type(type) {}
    Banner(int difficulty) : type(GetTitleBannerTypeByDifficult(difficulty)) {}
  };
  static eTitleBannerType GetTitleBannerTypeByDifficult(int difficulty);
  static eTitleBannerType GetTitleBannerTypeByCollectionColor(ECollectionColor collectionColor);
  static bool GetLevelHard(int difficulty) { return difficulty > 0; }
  Res<Material> GetMatColorButtonClose(Banner banner) const { return Of(listMatColorButtonClose, banner); }
  Res<Material> GetMatTitleBanner(Banner banner) const { return Of(listMatColorTitle, banner); }
  Res<Material> GetMatBgBoss(Banner banner) const { return Of(listMatColorBgBoss, banner); }
  Res<Sprite> GetSpriteSkullTitleBanner(Banner banner) const { return Of(listSpriteSkullTitle, banner); }
  Res<Sprite> GetSpriteSkullMain(Banner banner) const { return Of(listSpriteSkullMain, banner); }
  Res<Sprite> GetSpriteTagBoss(Banner banner) const { return Of(listSpriteTagBoss, banner); }
  std::string GetHexColorBgSkullTitleBanner(Banner banner) const { return Of(listHexColorBgSkull, banner); }
  // How much more a hard level gives, and which of the three bosses waits there (-1: none).
  static int GetMultiValue(Banner banner) { return GetMultiValue(banner, 3, 4, 5, 6); }
  static int GetMultiValue(Banner banner, int baseValue, int valueYellow, int valueRed, int valuePurple);
  static int GetCurIndexBoss(Banner banner) { return GetMultiValue(banner, -1, 0, 1, 2); }
  static int GetEventMultiValue(eMultiBonusScore multiBonusScore, bool hasFirstTry) { return 1; }

  // Popups of levels look harder with the difficulty. Those beyond the last look have the last one.
  void SetDifficultBackgroundPopupImage(Image* image, int difficultIndex) const;
  void SetDifficultBackgroundTilePopupImage(Image* image, int difficultIndex) const;
  void SetDifficultButtonImage(Image* image, int difficultIndex) const;
  void SetDifficultBackgroundButtonImage(Image* image, int difficultIndex) const;
  void SetDifficultBackgroundContentPopupImage(Image* image, int difficultIndex) const;
  void SetDifficultTileMaterial(Label* text, int difficultIndex) const;
  Res<Material> GetDifficultTileMaterial(int difficultIndex) const;

  Res<Material> GetDailyBonusTextMaterial(int materialIndex) const { return dailyBonusTextMaterials.at(size_t(materialIndex)); }
  Color GetDailyBonusTextColor(int colorIndex) const { return dailyBonusTextColor.at(size_t(colorIndex)); }
  Res<Sprite> GetSpriteCollectModeTarget(CollectMode mode) const { return At(collectModeTarget, int(mode)); }
  Res<Sprite> GetSpriteCollectModeContent(CollectMode mode) const { return At(collectModeContent, int(mode)); }

  static void UpdateFrameButtonLevelBoss(const std::vector<Ref<Image>>& images, int difficulty);
  static void UpdateFillWithBallColumnNumb(Image* imgBall, Image* imgCircle, Image* imgFill, Object* lineBottom, bool isReady,
                                           bool isLast, float valueFill);
  static void SetProgressDownload(Image* imgFill, Label* text, float value);

  // Parts of a screen that belong to one theme each: shows those of this one.
  template <class Theme, class Kind>
  static void UpdateTheme(const std::vector<Ref<Theme>>& themes, Kind themeType, const Action<>& callback = {});
  static eTitleBannerType GetColorBannerMissionPass(eThemeMissionPassType themeType);

  // ---- Texts
  static constexpr Name CurrentLanguage = English;  // of the words for units of time
  static std::string GetDayLocalizeWord() { return "d"; }
  static std::string GetHourLocalizeWord() { return "h"; }
  static std::string GetMinuteLocalizeWord() { return "m"; }
  static std::string GetSecondLocalizeWord() { return "s"; }
  // The time left: "3d 4h", "23h 05m", "05m 09s", "07s"; and "02:00:00:05", "01:15", "09".
  static std::string GetTextFromTimeSpan(int64_t seconds);
  static std::string GetTimeFromTimeSpan_NoUnit(int64_t seconds);
  // "1,234", or "1d2h" for seconds.
  static std::string GetAmountText(ePrimitiveRewardAddType addType, int amount);
  // "x" before counts of things.
  static std::string GetPrefix(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType, bool isUsePrefix);
  static std::string GetPrefix(const PrimitiveRewardInfo& info, bool isUsePrefix) {
    return GetPrefix(info.Type, info.AddType, isUsePrefix);
  }
  // The text of a term. Most screens show terms by themselves, so it stays as it is unless forced.
  static std::string GetTranslation(const std::string& content, bool isForceTranslate);
  static std::string TEXT_NO_ADS();
  static void SetLocalizedAppName(Label* text, const std::string& postFix = "", const std::string& prefix = "");
  static std::string GetTermBoosterInputPrePlay(BoosterType boosterType);
  static std::string GetTermContentSub(eSubScriptionType vipType);
  static std::string GetContentSubPolicy() { return TermContentSubPolicyAndroid; }
  static void UpdateAmountAds(Label* text, int amount, int maxAdsValue);
  static void UpdateLocalizedPassType(Label* text, const std::string& contentTerm, eThemeMissionPassType themeType);

  // ---- Players and devices
  static std::string GetDefaultUserName();
  static int GetRandomAvatarId(bool includeEpic);
  // A common one in so many of a hundred cases.
  static int GetRandomAvatarIdWithPercent(float defaultPercent);
  static const Map<std::string, std::string> CountryCodeDict;  // by language
  static std::string GetDefaultCountry();
  static bool IsShowUpdatePolicy();
  // For requests to the server; may be empty.
  static const std::string& GetUDID();
  static void GetAdvertisingIdAsync(const Action<std::string>& callback);

  // ---- .Rewards. Boosters that the player can't use yet are paid in coins.
  static bool CheckUnlockBooster(BoosterType boosterType);
  static bool CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin);

  // Templates: for things, for times, for packs of cards; and a fourth one that some lists have for boosters.
  using Items = std::vector<Ref<RewardItemBase>>;
  Items lstItemReward;
  Ref<Object> imgPlus;  // between two rewards
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType,
                                       int getIndex, bool isInfinityUI);
  static RewardItemBase* GetItemReward(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);
  // For lists with a template of their own for coins.
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);

  struct PanelOptions {
    bool isCheckLstChilds = false;  // whatever else stands in the panel goes
    bool isUseImgPlus = false;      // signs between the items of the first row
    bool isSetSpecialCoin = false;
    float setScaleVal = -1;         // of the items' content
    int maxLenghtLine = -1;         // items in a row; all of them
    float setSizeX = -1;            // rows get the width of their items; any other value leaves it
    float offsetXSize = 0, minXSize = 0;  // the background is so much wider, and at least so wide
    Items rewardItemTemplates;      // lstItemReward when empty
  };
  // Makes the items of a panel anew, in its rows "GroupReward1" and "GroupReward2" or else in the panel itself. They are
  // still to be told what they show: each the record at its place.
  static void UpdateRewardItemChest(const std::vector<PrimitiveRewardInfo>& listInfo, Items& lstRewardItem, Object* parent,
                                    const PanelOptions& options);
  static void AddRewardItem(std::vector<PrimitiveRewardInfo>& listInfo, ePrimitiveRewardType rewardType, int amount,
                            ePrimitiveRewardAddType addType);
  // Those that fly to a counter.
  static Items GetListRewardItemAnimCollect(const Items& curRewardList);
  static void UpdateRewardUserItem(const std::vector<Ref<RewardUserLeagueItem>>& items);

  static void PlayAnimCollectItem(const Items& listRewardItem, float delayTime = 0, bool isSpawnNew = true,
                                  Action<> onComplete = {});
  // Shows what the player has been given already: it flies, its coins land, then waiting packs of cards open. `coins` are held
  // back from the counter; after a purchase GameIAP has done that. `onEnd` comes once, whatever becomes of the show.
  static void ShowGiven(const Items& items, std::shared_ptr<CoinsOnTheWay> coins = {}, Action<> onEnd = {});
  // Gives the player everything that these show, then lets it fly and opens packs of cards. Who has given already calls
  // PlayAnimCollectItem.
  static void HandleRewardItem(const Items& listRewardItem, eTEarnLocation reason, eTLocationType locationType,
                               float delayTime = 0, bool isSpawnNew = true, Action<> onComplete = {});
  static void HandleRewardItem(const Items& listRewardItem, ECollectionPack collectPackType, eTEarnLocation reason,
                               eTLocationType locationType, float delayTime = 0, bool isSpawnNew = true,
                               Action<> onComplete = {});

  // ---- .Store
  // `onFail` only without a network; screens hear of a purchase from SubScriptionManager.
  static void BuySub(const PackageInfo& packageInfo, const std::string& purchaseLocation, Action<> onFail = {});
  // What follows a purchase, once its popup has gone.
  static Task<> OnSuccesBuying(Action<> onStart, Action<> callback);
  static const std::vector<SubSighUpRewardConfig>& GetListDataSighUpReward();
  static void CheckShowSubItem(eSubShowItemMenuType menuType, const std::vector<Ref<Object>>& holder01,
                               const std::vector<Ref<Object>>& holder02, const std::vector<Ref<SubShowItem>>& listItemTop,
                               const std::vector<Ref<SubShowItem>>& listItemBottom);
  static bool IsShowAreaSubscription() { return false; }

  // Some names of the shop stand for the pack that an offer has now. `info` is what is known already, or none.
  static const PackageInfo* CheckPackNameDynamic(const PackageInfo* info, const std::string& packageName);
  // Which packs the shop shows before it is unfolded.
  static void UpdateConfigExt(std::vector<ShopConfigExt>& shopConfigExt, const std::vector<std::string>& hideShopList);
  static float GetTotalPay();
  // Payments are reported in steps.
  static float GetNextValueTrackIAP(float totalValue);
  static float GetIAPValueToTrack(float totalValue);
  // Boards that offer ads; true when they are shown.
  static bool CheckShowBoardAds(const std::vector<Ref<Object>>& boards);

  // True when the pictures of an event are there; else offers to download them.
  static bool CheckDownLoadDataDLC(bool isHasDataDLC, eDynamicEventType eventType, Action<> callbackDownLoad);

  // ---- How some touches feel
  static inline eHaptic vibrationButtonType = eHaptic::LightImpact, vibrationDestroyBubble = eHaptic::LightImpact;
  static inline eHaptic vibrationShootBooster = eHaptic::HeavyImpact, vibrationCommonType = eHaptic::LightImpact;
  // Of the booster button in a level: set, called and cleared by it.
  static inline Action<> actionUseFillBooster;

 private:
  template <class T>
  static T At(const std::vector<T>& list, int index) {
    return index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : T();
  }
  template <class T>
  static T Of(const std::vector<T>& list, Banner banner) { return At(list, int(banner.type)); }

  std::vector<Res<Material>> listMatColorTitle, listMatColorBgBoss, listMatColorButtonClose;  // by banner
  std::vector<Res<Sprite>> listSpriteSkullTitle, listSpriteSkullMain, listSpriteTagBoss;
  std::vector<std::string> listHexColorBgSkull;
  std::vector<Res<Sprite>> collectModeTarget, collectModeContent;
  std::vector<Res<Sprite>> backgroundPopupSprites, backgroundTilePopupSprites, buttonSprites, backgroundButtonSprites,
      backgroundContentPopupSprites;  // by difficulty
  std::vector<Res<Material>> tilePopupMaterials;
  std::vector<Res<Material>> dailyBonusTextMaterials;
  std::vector<Color> dailyBonusTextColor;
};

template <class Theme, class Kind>
void GlobalInfo::UpdateTheme(const std::vector<Ref<Theme>>& themes, Kind themeType, const Action<>& callback) {
  bool found = false;
  for (const Ref<Theme>& theme : themes) {
    if (!theme) continue;
    theme->SetActive(theme->themeType == themeType);
    found |= theme->themeType == themeType;
  }
  // A season pass without a theme of its own looks like the usual one.
  if constexpr (std::is_same_v<Kind, eThemeMissionPassType>)
    if (!found && themeType != eThemeMissionPassType::MissionPass) UpdateTheme(themes, eThemeMissionPassType::MissionPass);
  callback();
}
