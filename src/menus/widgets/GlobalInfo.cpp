/*
 * Names the fields of GlobalInfo, and defines what its base classes only declare: two maps of
 * tutorials and the way from GlobalLooks to its instance.
 */
#include "menus/widgets/GlobalInfo.h"

#include "engine/pictures/Sprite.h"
#include "engine/render/Material.h"
#include "menus/rewards/RewardItemBase.h"

FIELDS_OF(GlobalInfo, Gray, MatTextNormal, MatGrayText, MatTextTitleNormal, MatTextTitleBoss, LevelItemBallLock,
          LevelItemBallUnlocked, PopupStarOn, PopupStarOff, AvatarOutFrameCommon, AvatarOutFrameEpic, AvatarOutFrameSelect,
          RankingBoardBG, rankingSortBG, rankingSortTeamNameColors, rankingSortLevelTextColors, rankingStarNumberMaterials,
          rankingRaceNumberBG, RankingNumBG, RankingNumBG2, winStreakNodeTextmaterial, plusPosScrollBalloonAndWinRise,
          CollectModeBubbleCoinContent, tabMainMenuMaxWidth, tabMainMenuMinWidth, livingTargetNodeActiveSprite,
          livingTargetNodeDeactiveSprite, PurchaseBonusBoardActive, PurchaseBonusBoardInActive, PurchaseBonusNodeActive,
          PurchaseBonusNodeInActive, lstItemReward, cardReward, Optional(imgPlus), listMatColorTitle, listMatColorBgBoss, ribbons,
          listMatColorButtonClose, listSpriteSkullTitle, listSpriteSkullMain, listSpriteTagBoss, listHexColorBgSkull,
          collectModeTarget, collectModeContent, backgroundPopupSprites, backgroundTilePopupSprites, buttonSprites,
          backgroundButtonSprites, backgroundContentPopupSprites, tilePopupMaterials, dailyBonusTextMaterials, dailyBonusTextColor)

const Map<int, std::string> GlobalConstants::LEVEL_TUTORIAL_BASIC = {{1, "TUTORIAL_BASIC_1"}, {3, "TUTORIAL_BASIC_2"}};
// The key is a level, the value the tutorial's name: 5 gives TUTORIAL_BOOSTER_BOOM. The pairs
// aren't written in order of level, as 8 comes last. Static initializers in other source files
// must not read these maps, since C++ doesn't fix the order between files.
const Map<int, std::string> GlobalConstants::LEVEL_TUTORIAL_BOOSTER = {{5, "TUTORIAL_BOOSTER_BOOM"},
                                                                       {15, "TUTORIAL_BOOSTER_LIGHTNING"},
                                                                       {20, "TUTORIAL_BOOSTER_FIRE"},
                                                                       {8, "TUTORIAL_BOOSTER_RAINBOW"}};

// The one instance is a GlobalInfo, handed out as its GlobalLooks part. This conversion needs the
// complete class, so it stands here, and code that knows only GlobalLooks.h can still reach the
// looks. A null instance stays null.
GlobalLooks* GlobalLooks::FindInstance() { return GlobalInfo::FindInstance(); }
