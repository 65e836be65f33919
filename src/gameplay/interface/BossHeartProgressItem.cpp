/*
 * Sizes a row of hearts to fit its room and updates it as hearts are lost. InitBossHeartInReadyGo
 * only sizes and shows them; RunInitBossHeart also remembers the shown ones and fixes their places
 * a frame later. SetBossHeart works on that remembered list, so it changes nothing before
 * RunInitBossHeart has run.
 */
#include "gameplay/interface/BossHeartProgressItem.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Layout.h"

FIELDS_OF(BossHeartProgressItem, heartObjects, horizontalLayout)

void BossHeartProgressItem::InitBossHeartInReadyGo(int bossHeart) {
  constexpr float ROOM = 185, LEAST = 36, OVERLAP = 5;  // many lie like scales
  float count = float(std::min(bossHeart, int(heartObjects.size())));
  // Five hearts get 5 + 180 / 5 = 41 and a spacing of -5, which fills 185 exactly. Six are held at
  // 36, so their spacing drops to 149 / 5 - 36 = -6.2.
  float size = count > 3 ? Clamp(OVERLAP + (ROOM - OVERLAP) / count, LEAST, 41.0f) : 56;
  horizontalLayout->spacing = count > 1 ? std::min(-OVERLAP, (ROOM - size) / (count - 1) - size) : -OVERLAP;
  horizontalLayout->SetEnabled(true);
  for (size_t i = 0; i < heartObjects.size(); i++) {
    // The first, then the last, then those between them.
    size_t number = i == 0 ? 1 : i + 1 == heartObjects.size() ? 2 : i + 2;
    // With five objects and three hearts, those at 0, 1 and 4 are shown. A count of 0 still leaves
    // one.
    heartObjects[i]->SetActive(int(number) <= std::max(bossHeart, 1));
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
  LayoutNow(object);  // the frame may not have come that far
  // A working layout would close the gaps that lost hearts leave, and undo the two rows.
  horizontalLayout->SetEnabled(false);
  StandInTwoRows();
}

// So many can't be counted in one.
void BossHeartProgressItem::StandInTwoRows() {
  constexpr size_t ONE_ROW = 6;
  constexpr float SIZE = 34, APART = 34;
  // Seven hearts make a first row of four and a second of three.
  size_t count = currentHeartObjects.size(), row = (count + 1) / 2;
  if (count <= ONE_ROW || object->Size().y < 2 * APART) return;
  Vec3 first = currentHeartObjects.front()->LocalPosition(), last = currentHeartObjects.back()->LocalPosition();
  float step = std::min(SIZE, (last.x - first.x) / float(row - 1)), left = (first.x + last.x - step * float(row - 1)) / 2;
  for (size_t i = 0; i < count; i++) {
    currentHeartObjects[i]->SetSize({SIZE, SIZE});
    currentHeartObjects[i]->SetLocalPosition({left + step * float(i % row), first.y + (i < row ? APART : -APART) / 2, 0});
  }
}

void BossHeartProgressItem::SetBossHeart(int currentHeart) {
  for (size_t i = 0; i < currentHeartObjects.size(); i++) {
    Object* heart = currentHeartObjects[i];
    bool shown = int(i) < currentHeart;
    Tweens::Kill(heart);
    if (shown) heart->SetActive(true);
    // A heart that already looks as it should is left alone, so repeated calls with the same count
    // start no new animation.
    if (shown == (heart->LocalScale().x > 0.5f)) continue;
    Tweens::Scale(heart, shown ? 1 : 0, 0.35f).SetEase(eEase::InBack, 4).OnComplete(Do(heart, [=] { heart->SetActive(shown); }));
  }
}
