// DuckRaceTrack.cpp: lets the ducks and the water move.
#include "events/duckrace/DuckRaceTrack.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/duckrace/DuckRacePopup.h"
#include "menus/rankings/RankList.h"
#include "online/accounts/AvatarItem.h"

// Places a duck on its lane by score and lets it swim from the old score to the new one, while a
// separate scroller shifts the water. The popup calls SetData for each used lane at every refresh,
// which replaces a swim that still runs. The lane remembers its place, so that a tap on the medal
// can ask the popup for the prize of that place.
FIELDS_OF(DuckRaceTrack, moveDuration, board, medal, road, duckRun, duckAnim, idleAnimationName, runAnimationName, textUserName,
          textNode, textPlaces, avatarItem, othersBoard, ownBoard)
FIELDS_OF(DuckRaceUVScroller, img, speed)
METHODS_OF(DuckRaceTrack, OnMedalClick)

// ---- The river

void DuckRaceUVScroller::Update() {
  // The remainder keeps the offset below one picture, so it doesn't grow without end and lose
  // precision: 0.98 + 0.05 becomes 0.03.
  img->part.x = std::fmod(img->part.x + speed.x * Clock::DeltaTime(), 1.0f);
  img->part.y = std::fmod(img->part.y + speed.y * Clock::DeltaTime(), 1.0f);
}

// ---- A lane

Vec2 DuckRaceTrack::GetProgress(int score) const {
  // The way is one duck shorter than the road, so that the duck's middle stays half a duck from
  // both ends. With a road of 600 and a duck of 100, it goes from 50 to 550.
  const float duckWidth = duckRun->Size().x, length = road->Size().x - duckWidth;
  // A score beyond the finish still leaves the duck at the finish.
  const int steps = std::min(score, DuckRaceManager::FINISH);
  return {duckWidth / 2 + length * float(steps) / DuckRaceManager::FINISH, duckRun->AnchoredPosition().y};
}

void DuckRaceTrack::SetData(const BotPlayerData& player, int newPlace) {
  place = newPlace;
  board->SetSprite(player.IsPlayer() ? ownBoard : othersBoard);
  const RankPlace shown = RankPlace::Of(player, place + 1);
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(shown.avatarId));
  textUserName->SetText(shown.name);
  textNode->SetText(std::to_string(player.Score));
  const auto& medals = GlobalLooks::I->rankingRaceNumberBG;
  // Places beyond the list share its last sprite: with four sprites, place 4 gets index 3.
  medal->SetSprite(medals.at(std::min(size_t(place), medals.size() - 1)));
  textPlaces->SetText(std::to_string(place + 1));
  medal->object->Parent()->SetActive(DuckRaceManager::I->BearsMedal(player.Id));
  // A swim from an earlier refresh would otherwise go on moving the duck away from the position
  // set next.
  Tweens::Kill(duckRun.Get());
  duckRun->SetAnchoredPosition(GetProgress(player.OldScore));
  duckAnim->Play(idleAnimationName);
  if (player.Score == player.OldScore) return;
  const Action<> swim = Do(this, [this] { duckAnim->CrossFade(runAnimationName); });
  const Action<> rest = Do(this, [this] { duckAnim->CrossFade(idleAnimationName, 0.3f); });
  Tweens::MoveAnchored(duckRun, GetProgress(player.Score), moveDuration)
      .SetDelay(SECONDS_BEFORE_SWIM)
      .SetEase(eEase::InOutQuad)
      .OnStart(swim)
      .OnComplete(rest);
}

// If the popup is closed while the duck swims, the next opening shows it at its place.
void DuckRaceTrack::OnDisable() { Tweens::Kill(duckRun.Get()); }

void DuckRaceTrack::OnMedalClick() { GetInParents<DuckRacePopup>()->ShowPrize(place, medal->object); }
