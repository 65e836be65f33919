// BossHeartProgressItem.cpp: finds room for the hearts of a boss, and takes them away.
#include "levelscreens/hud/BossHeartProgressItem.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Layout.h"

FIELDS_OF(BossHeartProgressItem, heartObjects, horizontalLayout)

void BossHeartProgressItem::InitBossHeartInReadyGo(int bossHeart) {
  // Hearts lie over one another, the more the closer.
  constexpr float ROOM = 185, SMALLEST = 36, LARGEST_OF_MANY = 41, SIZE_OF_FEW = 56, SMALLEST_OVERLAP = 5;
  const float count = float(std::min(bossHeart, int(heartObjects.size())));
  float size = SIZE_OF_FEW;
  if (count > 3) size = Clamp(SMALLEST_OVERLAP + (ROOM - SMALLEST_OVERLAP) / count, SMALLEST, LARGEST_OF_MANY);
  horizontalLayout->spacing = -SMALLEST_OVERLAP;
  if (count > 1) horizontalLayout->spacing = std::min(-SMALLEST_OVERLAP, (ROOM - size) / (count - 1) - size);
  horizontalLayout->SetEnabled(true);

  // A boss with one heart shows the first one of the layout. With two hearts the last one comes, too, and then those between
  // them.
  for (size_t i = 0; i < heartObjects.size(); i++) {
    size_t heartsNeeded = i + 2;
    if (i + 1 == heartObjects.size()) heartsNeeded = 2;
    if (i == 0) heartsNeeded = 1;
    heartObjects[i]->SetActive(std::max(bossHeart, 1) >= int(heartsNeeded));
    heartObjects[i]->SetLocalScale(1.0f);
    heartObjects[i]->SetSize({size, size});
  }
}

Routine BossHeartProgressItem::RunInitBossHeart(int bossHeart) {
  InitBossHeartInReadyGo(bossHeart);
  currentHeartObjects.clear();
  for (const Ref<Object>& heart : heartObjects)
    if (heart->ActiveSelf()) currentHeartObjects.push_back(heart);
  co_await NextFrame();
  LayoutNow(object);  // The layout of this frame may not have been worked out yet.
  horizontalLayout->SetEnabled(false);
  StandInTwoRows();
}

// The player can't count more than six hearts in one row. Small layouts have no room for a second one.
void BossHeartProgressItem::StandInTwoRows() {
  constexpr size_t MOST_IN_ONE_ROW = 6;
  constexpr float SIZE = 34, HEIGHT_OF_ROW = 34;
  const size_t count = currentHeartObjects.size();
  const size_t countInRow = (count + 1) / 2;
  if (count <= MOST_IN_ONE_ROW || object->Size().y < 2 * HEIGHT_OF_ROW) return;
  const Vec3 first = currentHeartObjects.front()->LocalPosition();
  const Vec3 last = currentHeartObjects.back()->LocalPosition();
  const float step = std::min(SIZE, (last.x - first.x) / float(countInRow - 1));
  const float left = (first.x + last.x - step * float(countInRow - 1)) / 2;
  for (size_t i = 0; i < count; i++) {
    const bool isInUpperRow = i < countInRow;
    const float x = left + step * float(i % countInRow);
    const float y = first.y + (isInUpperRow ? HEIGHT_OF_ROW : -HEIGHT_OF_ROW) / 2;
    currentHeartObjects[i]->SetSize({SIZE, SIZE});
    currentHeartObjects[i]->SetLocalPosition({x, y, 0});
  }
}

void BossHeartProgressItem::SetBossHeart(int currentHeart) {
  constexpr float SECONDS = 0.35f, SWING = 4;
  for (size_t i = 0; i < currentHeartObjects.size(); i++) {
    Object* heart = currentHeartObjects[i];
    const bool isLeft = int(i) < currentHeart;
    Tweens::Kill(heart);
    if (isLeft) heart->SetActive(true);
    const bool isSeen = heart->LocalScale().x > 0.5f;
    if (isLeft == isSeen) continue;
    Tweens::Scale(heart, isLeft ? 1 : 0, SECONDS).SetEase(eEase::InBack, SWING).OnComplete(Do(heart, [heart, isLeft] {
      heart->SetActive(isLeft);
    }));
  }
}
