// EventArtConfigs.cpp: finds the pictures of the festival, the quest and the leagues.
#include "liveops/EventArtConfigs.h"

#include "framework/sound/SoundController.h"
#include "level/balls/BallStyle.h"
#include "level/config/RollixGlobalConfig.h"

// Looks up pictures and titles in tables that are loaded as resources. Festivals and quests are
// searched by their kind and the first match counts, while targets and ranks are indexes into
// lists. A kind without a row or a number out of range gives no picture instead of an error, so
// callers must expect none. The player's colorblind setting is read at each call, so a change
// shows with the next lookup.
ENUM_NAMES(eEventFestivalType)
ENUM_NAMES(eQuestType)
ENUM_NAMES(eLeagueType)
ENUM_NAMES(eUserLeagueState)
ENUM_NAMES(eTeamLeagueType)
ENUM_NAMES(eThemeEventFestivalType)
ENUM_NAMES(eBgEventFestivalType)
ENUM_NAMES(eUserLeagueType)
FIELDS_OF(FestivalConfigItem, festivalType, festivalSprite, festivalSpriteColorblind, scene)
FIELDS_OF(FestivalConfig, Items)
FIELDS_OF(QuestConfigItem, questName, title, questSprite, questSpriteColorblind, emblem)
FIELDS_OF(QuestConfig, Items)
FIELDS_OF(UserLeagueAssetConfig, ImgMedal, ImgTray, ImgTrophy, MatTextLeague, ImgTarget, ImgRank)

// ---- Festival

static BallStyle BallOf(eEventFestivalType type) {
  // Pink takes the Purple ball. Kinds without a ball of their own, such as Sky and Laser, end in
  // None and so get the picture of the table.
  switch (type) {
    case eEventFestivalType::Red: return BallStyle::Red;
    case eEventFestivalType::Green: return BallStyle::Green;
    case eEventFestivalType::Blue: return BallStyle::Blue;
    case eEventFestivalType::Orange: return BallStyle::Orange;
    case eEventFestivalType::Pink: return BallStyle::Purple;
    default: return BallStyle::None;
  }
}

const FestivalConfigItem* FestivalConfig::Find(eEventFestivalType type) const {
  for (const FestivalConfigItem& item : Items)
    if (item.festivalType == type) return &item;
  return nullptr;
}

Res<Sprite> FestivalConfig::GetSpriteFestival(eEventFestivalType type) const {
  const FestivalConfigItem* item = Find(type);
  // Without a row there is no picture here, even if the set of balls has an icon for this color.
  // GetSpritefestivalFollowBallGroup called directly would still return that icon.
  if (!item) return nullptr;
  return SoundController::IsColorblind() ? item->festivalSpriteColorblind : GetSpritefestivalFollowBallGroup(type);
}

Res<Sprite> FestivalConfig::GetScene(eEventFestivalType type) const {
  const FestivalConfigItem* item = Find(type);
  return item ? item->scene : nullptr;
}

Res<Sprite> FestivalConfig::GetSpritefestivalFollowBallGroup(eEventFestivalType type) const {
  BallStyle ball = BallOf(type);
  // The icon comes before the table, and a set that lacks one falls through to the usual picture.
  if (ball != BallStyle::None)
    if (Res<Sprite> icon = RollixGlobalConfig::I->GetBallCollectionIcon(ball)) return icon;
  const FestivalConfigItem* item = Find(type);
  return item ? item->festivalSprite : nullptr;
}

// ---- Quest

const QuestConfigItem* QuestConfig::Find(eQuestType name) const {
  for (const QuestConfigItem& item : Items)
    if (item.questName == name) return &item;
  return nullptr;
}

std::string QuestConfig::GetTitleName(eQuestType name) const {
  const QuestConfigItem* item = Find(name);
  return item ? item->title : "";
}

Res<Sprite> QuestConfig::GetEmblem(eQuestType name) const {
  const QuestConfigItem* item = Find(name);
  return item ? item->emblem : nullptr;
}

Res<Sprite> QuestConfig::GetSpriteQuest(eQuestType name) const {
  const QuestConfigItem* item = Find(name);
  if (!item) return nullptr;
  return SoundController::IsColorblind() ? item->questSpriteColorblind : item->questSprite;
}

// ---- Leagues

Res<Sprite> UserLeagueAssetConfig::GetSpriteTarget(eUserLeagueType type) const {
  // None is -1 and fails the first test; BombRace is 0 and takes the first picture.
  return int(type) >= 0 && size_t(type) < ImgTarget.size() ? ImgTarget[size_t(type)] : nullptr;
}
Res<Sprite> UserLeagueAssetConfig::GetSpriteRank(int rank) const {
  // With three pictures, rank 1 takes index 0 and rank 3 index 2; ranks 0 and 4 have none.
  return rank >= 1 && size_t(rank) <= ImgRank.size() ? ImgRank[size_t(rank - 1)] : nullptr;
}
