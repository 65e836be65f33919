// GlobalLooks.h: pictures, materials and colors that many screens share. Most depend on a level's difficulty, on the color
// of a banner, or on a place in a ranking. The layout Prefabs/GlobalInfo sets them.
//
//   skull->SetSprite(GlobalLooks::I->GetSpriteSkullMain(level.difficulty));
#pragma once
#include "config/eThemeMissionPassType.h"
#include "framework/core/Singleton.h"

class Image;
class Label;
class Material;
class Sprite;
enum class ECollectionColor : int;
enum class eMultiBonusScore : int;

// The color of the banner behind a title. The banners of levels go by difficulty: 1 is
// Blue, 2 is Yellow, up to 7, which is Gray.
ENUM(eTitleBannerType, None = -1, Blue, Yellow, Red, Purple, Orange, Green, Gray, Mint, Pink, Seafoam, Wood)

// What the player collects in levels of the daily challenge.
enum class CollectMode : int { Color, Gem, Coin };

class GlobalLooks {
 public:
  static constexpr InstanceOf<GlobalLooks> I{};  // This is a part of GlobalInfo.
  static GlobalLooks* FindInstance();

  Res<Material> Gray;  // for pictures of buttons that can't be used
  Res<Material> MatTextNormal, MatGrayText, MatTextTitleNormal, MatTextTitleBoss;
  Res<Sprite> LevelItemBallLock;
  std::vector<Res<Sprite>> LevelItemBallUnlocked;  // one for each 20 levels
  Res<Sprite> PopupStarOn, PopupStarOff;
  Res<Sprite> AvatarOutFrameCommon, AvatarOutFrameEpic, AvatarOutFrameSelect;
  std::vector<Res<Sprite>> RankingBoardBG, rankingSortBG;
  std::vector<Color> rankingSortTeamNameColors, rankingSortLevelTextColors;
  std::vector<Res<Material>> rankingStarNumberMaterials;
  std::vector<Res<Sprite>> rankingRaceNumberBG, RankingNumBG, RankingNumBG2;  // for the first, second, … place
  std::vector<Res<Material>> winStreakNodeTextmaterial;                       // off, on
  float plusPosScrollBalloonAndWinRise = 100;
  Res<Sprite> CollectModeBubbleCoinContent;
  float tabMainMenuMaxWidth = 240, tabMainMenuMinWidth = 192.5f;
  Res<Sprite> livingTargetNodeActiveSprite, livingTargetNodeDeactiveSprite;
  Res<Sprite> PurchaseBonusBoardActive, PurchaseBonusBoardInActive, PurchaseBonusNodeActive, PurchaseBonusNodeInActive;

  // The look of something that can be used (`status`), or is gray because it can't.
  static Res<Material> GetMaterialButtonGray(bool status) { return status ? nullptr : I->Gray; }
  static Res<Material> GetTextGray(bool status) { return GetTextGray(status, I->MatTextNormal); }
  static Res<Material> GetTextGray(bool status, const Res<Material>& origin) { return status ? origin : I->MatGrayText; }
  static Color GetColorTextGray(bool status);
  static Color GetColorTextGray(bool status, Color originColor);

  // The functions below take the type of a banner or a level's difficulty: GetMatBgBoss(eTitleBannerType::Red) or
  // GetMatBgBoss(level.difficulty). A number always means a difficulty. They return nothing if there is no look for it.
  struct Banner {
    eTitleBannerType type;
    Banner(eTitleBannerType type) : type(type) {}
    Banner(int difficulty) : type(GetTitleBannerTypeByDifficult(difficulty)) {}
  };
  static eTitleBannerType GetTitleBannerTypeByDifficult(int difficulty);
  static eTitleBannerType GetTitleBannerTypeByCollectionColor(ECollectionColor collectionColor);
  eTitleBannerType GetTitleBannerTypeByRibbon(const Res<Sprite>& ribbon) const;
  static bool GetLevelHard(int difficulty) { return difficulty > 0; }
  Res<Material> GetMatColorButtonClose(Banner banner) const { return Of(listMatColorButtonClose, banner); }
  Res<Material> GetMatTitleBanner(Banner banner) const { return Of(listMatColorTitle, banner); }
  Res<Material> GetMatBgBoss(Banner banner) const { return Of(listMatColorBgBoss, banner); }
  Res<Sprite> GetSpriteSkullTitleBanner(Banner banner) const { return Of(listSpriteSkullTitle, banner); }
  Res<Sprite> GetSpriteSkullMain(Banner banner) const { return Of(listSpriteSkullMain, banner); }
  Res<Sprite> GetSpriteTagBoss(Banner banner) const { return Of(listSpriteTagBoss, banner); }
  std::string GetHexColorBgSkullTitleBanner(Banner banner) const { return Of(listHexColorBgSkull, banner); }
  static int GetCurIndexBoss(Banner banner);  // Which of the three bosses a hard level shows: 0, 1 or 2. -1: none.
  // By how much a win in this level is multiplied. `baseValue` is for levels that aren't yellow, red or purple.
  static int GetMultiValue(Banner banner) { return GetMultiValue(banner, 3, 4, 5, 6); }
  static int GetMultiValue(Banner banner, int baseValue, int valueYellow, int valueRed, int valuePurple);
  static int GetEventMultiValue(eMultiBonusScore multiBonusScore, bool hasFirstTry) { return 1; }

  // The looks of a level's popups, by difficulty. Levels that are harder than the last look have the last one.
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

  // A screen may have several parts, each for one theme. This shows the part for `themeType`, and hides the others.
  template <class Theme, class Kind>
  static void UpdateTheme(const std::vector<Ref<Theme>>& themes, Kind themeType, const Action<>& callback = {});
  // The same for the season pass. A season without a part of its own has that of the usual pass.
  template <class Theme>
  static void UpdateTheme(const std::vector<Ref<Theme>>& themes, eThemeMissionPassType themeType, const Action<>& callback = {});
  static eTitleBannerType GetColorBannerMissionPass(eThemeMissionPassType themeType);

 protected:
  template <class Theme, class Kind>
  static bool ShowTheme(const std::vector<Ref<Theme>>& themes, Kind themeType);  // False if there is no such part.
  // The entry with this index, or an empty one if the index lies outside.
  template <class T>
  static T At(const std::vector<T>& list, int index) {
    return index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : T();
  }
  template <class T>
  static T Of(const std::vector<T>& list, Banner banner) {
    return At(list, int(banner.type));
  }

  std::vector<Res<Sprite>> ribbons;                                                           // by banner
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
bool GlobalLooks::ShowTheme(const std::vector<Ref<Theme>>& themes, Kind themeType) {
  bool isFound = false;
  for (const Ref<Theme>& theme : themes) {
    if (!theme) continue;
    const bool isThisTheme = theme->themeType == themeType;
    theme->SetActive(isThisTheme);
    if (isThisTheme) isFound = true;
  }
  return isFound;
}

template <class Theme, class Kind>
void GlobalLooks::UpdateTheme(const std::vector<Ref<Theme>>& themes, Kind themeType, const Action<>& callback) {
  ShowTheme(themes, themeType);
  callback();
}

template <class Theme>
void GlobalLooks::UpdateTheme(const std::vector<Ref<Theme>>& themes, eThemeMissionPassType themeType, const Action<>& callback) {
  const bool hasThemeOfItsOwn = ShowTheme(themes, themeType);
  if (!hasThemeOfItsOwn) ShowTheme(themes, eThemeMissionPassType::MissionPass);
  callback();
}
