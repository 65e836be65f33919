#include "menus/eventbase/HashTags.h"

#include "config/ButtonEventConfig.h"
#include "config/GameConfig.h"
#include "downloads/DLCManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/eventbase/EventBoards.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/main/BannerAnchors.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"
#include "sales/GameAds.h"

FIELDS_OF(HashTagsBase, button, timeBoard, disc, levelsBefore)
FIELDS_OF(HashTagsController, posList, registerTypeList, anim)

// ---- A tag

void HashTagsBase::Awake() {
  Action<> open = Do(this, [this] { Open(); });
  button->AddSilentListener(Do(this, [this, open] { PopupDetour::Go(GetInParents<BaseUIMenu>(), open); }));
}

bool HashTagsBase::CanShow() const {
  BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  return event && event->IsAvailable() && DLCManager::I->IsDLCAtlasReady(eventType());
}

void HashTagsBase::ShowClock() {
  if (BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType())) event->ShowTimeOn(*timeBoard);
}

void HashTagsBase::UpdateUI() {
  ShowClock();
  // Without a plate for the time the picture stands in the middle of the tag's place.
  constexpr float FROM_LEFT_TO_MIDDLE = 84;
  const bool hasTime = timeBoard->object->ActiveSelf();
  button->Get<Image>()->SetAlpha(hasTime ? 1 : 0);
  disc->SetActive(!hasTime);
  button->object->SetAnchoredPosition({hasTime ? 0 : FROM_LEFT_TO_MIDDLE, 0});
}

// ---- The row

void HashTagsController::OnEnable() {
  Listen(OnUpdateList, &HashTagsController::UpdateItemList);
  Listen(BaseDynamicEvent::OnAvailableChanged, &HashTagsController::OnEventChanged);
  StartRoutine(CRUpdate());
}

// If the event of a tag is over, the tag makes room for the next one, or says that the event has finished.
void HashTagsController::OnEventChanged() {
  for (const Ref<HashTagsBase>& item : availableItemList) {
    if (item->CanShow()) continue;
    if (!item->SaysFinished()) return UpdateItemList();
    item->timeBoard->SetFinished();
  }
}

Routine HashTagsController::CRUpdate() {
  co_await NextFrame();  // The board below the popup is chosen first: what it shows needs no tag.
  UpdateItemList();
}

HashTagsBase* HashTagsController::GetHashTagItem(eButtonMainType type) {
  if (HashTagsBase* made = itemDict.Get(type)) return made;
  Object* layout = GameConfig::I->buttonEventConfig->GetHashTagTemplate(type);
  if (!layout || !layout->Get<HashTagsBase>()) return nullptr;
  auto* made = Instantiate(layout, object)->Get<HashTagsBase>();
  made->SetActive(false);
  itemDict.Set(type, made);
  return made;
}

// The tags must not cover the bar with the goal, the score and the counters at the upper edge of the screen.
bool HashTagsController::HasRoom() const {
  constexpr float HEIGHT_OF_TOP_BAR = 136;
  const Object* popup = GetInParents<BaseUIMenu>()->object;
  // The upper edge of the tags, measured from the middle of the screen.
  const float upperEdge = popup->AnchoredPosition().y + popup->Size().y / 2 + object->AnchoredPosition().y;
  const float liftedByBanner = GameAds::CanShowAdsBanner() ? BannerFollower::BANNER_HEIGHT : 0;
  return popup->Parent()->Size().y / 2 - upperEdge - liftedByBanner >= HEIGHT_OF_TOP_BAR;
}

void HashTagsController::UpdateItemList() {
  for (const Ref<HashTagsBase>& item : availableItemList) item->SetActive(false);
  availableItemList.clear();
  const bool isRaceOnBoard = BoardEventController::IsShown(eBottomEventType::DuckRace);
  const size_t most = HasRoom() ? std::min(posList.size(), size_t(MAX_ITEM)) : 0;
  for (eButtonMainType type : registerTypeList) {
    if (availableItemList.size() >= most) break;
    if (type == eButtonMainType::DuckRace && isRaceOnBoard) continue;
    HashTagsBase* item = GetHashTagItem(type);
    if (!item || GameData::I->MaxLevelPlayed() < item->levelsBefore || !item->CanShow()) continue;
    Object* slot = posList[availableItemList.size()];
    slot->SetActive(true);
    item->object->SetParent(slot, eKeep::LocalPlace);
    item->SetActive(true);
    item->UpdateUI();
    availableItemList.push_back(item);
  }
  for (size_t i = availableItemList.size(); i < posList.size(); i++) posList[i]->SetActive(false);
  HandleAnim::PlayAnim(availableItemList.empty() ? ANIM_HIDE : ANIM_SHOW, anim, true);
}
