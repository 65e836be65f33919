/*
 * Plays the move from a won level to the next as one tween sequence, which CRShow builds and Skip
 * ends. The level held by the avatar tells what the map has shown so far: IsDue compares it with
 * GameData, and CRShow raises it before anything moves. The end of the show, a tap and a level
 * without an item on the map all lead to Skip.
 */
#include "menus/map/WayToNextLevel.h"

#include "engine/input/Input.h"
#include "level/effects/CoreGameSound.h"
#include "menus/map/AreaMenuMain_LevelView.h"
#include "menus/map/AreaMenuMain_LineView.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/AvatarLevelItem.h"
#include "menus/map/LevelItem.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"

FIELDS_OF(WayToNextLevel)

void WayToNextLevel::Awake() { map = Get<AreaMenuMain_ScrollLevelController>(); }

bool WayToNextLevel::IsDue() const { return GameData::I->MaxLevelPlayed() == map->avatarLevelItem->Level() + 1; }

bool WayToNextLevel::LeavesRoom() const {
  constexpr float PART_OF_SHOW = 0.6f;
  return !show.Running() || show.Progress() > PART_OF_SHOW;
}

Routine WayToNextLevel::CRShow() {
  constexpr float SECONDS_BEFORE = 0.05f, SECONDS_FOR_STAR = 0.13f, SECONDS_AFTER = 0.15f;
  const int next = GameData::I->MaxLevelPlayed();
  Ref<LevelItem> won = map->GetLevelItem(next - 1), opened = map->GetLevelItem(next);
  if (!won || !opened) {
    Skip();
    co_return;
  }
  const auto* cell = dynamic_cast<AreaMenuMain_LevelView*>(map->ScrollLevel->RowAt(map->GetDataIndex(next - 1)));
  const std::vector<Object*> balls = cell->BallsBehind(next - 1);
  AvatarLevelItem* player = map->avatarLevelItem;
  player->SetLevel(next);  // Cells that come into view from now on are drawn as after the show.
  player->object->SetParent(opened->object);
  won->ShowAvatarRegion(false);
  won->SetUnlockedState(0, true);

  show = Tweens::Sequence().SetTarget(this).AppendInterval(SECONDS_BEFORE);
  // The stars come 0.13 seconds apart after the first 0.05: with three of them, at 0.05, 0.18 and
  // 0.31, and the clouds part at 0.44.
  for (int i = 0; i < LevelUnlockData::I->GetStar(next - 1); i++)
    show.AppendCall(Do(won, [won, i] { won->GainStar(i); })).AppendInterval(SECONDS_FOR_STAR);
  show.AppendCall(Do(this, [this] { PartClouds(); }));
  AddHops(balls);
  show.Append(player->HopOnLevel()).AppendCall(Do(opened, [opened, player] {
    opened->Open();
    player->Stand(opened);
  }));
  show.AppendInterval(SECONDS_AFTER);
  co_await Until([this] { return !show.Running() || Input::PointerDown(); });
  Skip();
}

// Each ball appears as soon as the player's figure lands on it.
void WayToNextLevel::AddHops(const std::vector<Object*>& balls) {
  constexpr float SECONDS_TO_APPEAR = 0.25f;
  for (Object* ball : balls)
    show.Append(map->avatarLevelItem->HopOnBall(Vec2(ball->Position()))).AppendCall(Do(ball, [ball] {
      ball->SetActive(true);
      // An older tween on this ball would work against the new scale. The new one isn't part of
      // `show`, so killing that doesn't stop it.
      Tweens::Kill(ball);
      ball->SetLocalScale(0);
      Tweens::Scale(ball, 1, SECONDS_TO_APPEAR).SetEase(eEase::OutBack);
      CoreGameSoundExt::PlayRising("hit1");
    }));
}

void WayToNextLevel::PartClouds() {
  for (int i = map->ScrollLine->FirstVisible(); i <= map->ScrollLine->LastVisible(); i++) {
    auto* line = dynamic_cast<AreaMenuMain_LineView*>(map->ScrollLine->RowAt(i));
    // CRShow has already raised the avatar's level, so this is the level just opened.
    const bool hasParted = line && line->PartVeil(map->avatarLevelItem->Level());
    if (hasParted) CoreGameSoundExt::PlaySound("Target_woosh");
  }
}

void WayToNextLevel::Skip() {
  // After a full show neither holds, as the avatar has its new level, and the cells aren't
  // redrawn. A tap finds the sequence still running.
  if (!show.Running() && !IsDue()) return;
  show.Kill();
  map->avatarLevelItem->SetLevel(GameData::I->MaxLevelPlayed());
  map->RefreshCells();
}
