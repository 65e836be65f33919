// EventArtConfigs.h: the pictures of the festival, the quest and the leagues.
#pragma once
#include "engine/types/Fields.h"

class Material;
class Sprite;

ENUM(eEventFestivalType, Red, Green, Blue, Orange, Pink, Sky, Laser = 12)
ENUM(eQuestType, Red, Green, Blue, Orange, Pink, Sky, Bomb = 7, Laser = 12)
ENUM(eLeagueType, Stone, Bronze, Silver, Gold, Diamond)
ENUM(eUserLeagueType, None = -1, BombRace, LevelRace, StarRace)
ENUM(eUserLeagueState, None, Started, Ended)
ENUM(eTeamLeagueType, Bronze, Silver, Gold, Diamond, Legendary)
ENUM(eThemeEventFestivalType, Laser, ColorPop)
ENUM(eBgEventFestivalType, Laser, ColorPop, Halloween, XmasColorPop, XmasLaser, NewYearColorPop, NewYearLaser)

struct FestivalConfigItem {
  FIELDS(FestivalConfigItem)
  eEventFestivalType festivalType = eEventFestivalType::Red;
  Res<Sprite> festivalSprite, festivalSpriteColorblind;
  Res<Sprite> scene;  // The background of the festival's popups.
};

class FestivalConfig : public Resource {
  FIELDS(FestivalConfig)
  std::vector<FestivalConfigItem> Items;

  // The picture for colorblind players if the player has chosen that. None if this kind has no picture.
  Res<Sprite> GetSpriteFestival(eEventFestivalType type) const;
  Res<Sprite> GetScene(eEventFestivalType type) const;
  // The icon of this color in the set of balls that the player has chosen, or else the usual picture.
  Res<Sprite> GetSpritefestivalFollowBallGroup(eEventFestivalType type) const;

 private:
  const FestivalConfigItem* Find(eEventFestivalType type) const;
};

struct QuestConfigItem {
  FIELDS(QuestConfigItem)
  eQuestType questName = eQuestType::Red;
  std::string title;  // The key of a text.
  Res<Sprite> questSprite, questSpriteColorblind;
  Res<Sprite> emblem;  // On the quest's button at home.
};

class QuestConfig : public Resource {
  FIELDS(QuestConfig)
  std::vector<QuestConfigItem> Items;

  std::string GetTitleName(eQuestType name) const;
  Res<Sprite> GetSpriteQuest(eQuestType name) const;
  Res<Sprite> GetEmblem(eQuestType name) const;

 private:
  const QuestConfigItem* Find(eQuestType name) const;
};

class UserLeagueAssetConfig : public Resource {
  FIELDS(UserLeagueAssetConfig)
  static constexpr int MAX_LEAGUE = 5;

  // A league below the lowest counts as the lowest, and one above the highest as the highest.
  Res<Sprite> GetSpriteMedal(eLeagueType type) const { return Of(ImgMedal, type); }
  Res<Sprite> GetSpriteTray(eLeagueType type) const { return Of(ImgTray, type); }
  Res<Sprite> GetSpriteTrophy(eLeagueType type) const { return Of(ImgTrophy, type); }
  Res<Material> GetMaterialTextLeague(eLeagueType type) const { return Of(MatTextLeague, type); }
  // None if there is no picture. Ranks count from 1.
  Res<Sprite> GetSpriteTarget(eUserLeagueType type) const;
  Res<Sprite> GetSpriteRank(int rank) const;

 private:
  template <class T>
  static Res<T> Of(const std::vector<Res<T>>& list, eLeagueType type) {
    return list.at(size_t(Clamp(int(type), 0, MAX_LEAGUE - 1)));
  }
  std::vector<Res<Sprite>> ImgMedal, ImgTray, ImgTrophy;
  std::vector<Res<Material>> MatTextLeague;
  std::vector<Res<Sprite>> ImgTarget, ImgRank;
};
