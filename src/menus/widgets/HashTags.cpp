/*
 * Fills the slots above a popup with tags of running events, and opens an event's popup when its
 * tag is tapped. UpdateItemList does the choosing: it goes through the registered types in order,
 * takes each tag from GetHashTagItem and asks it CanShow, then UpdateUI sets up its look. It runs
 * one frame after enabling, on OnUpdateList, and when an event ends whose tag doesn't stay to say
 * so.
 */
#include "menus/widgets/HashTags.h"

#include "config/ButtonEventConfig.h"
#include "config/GameConfig.h"
#include "downloads/DLCManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/HandleAnim.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/BannerAnchors.h"
#include "menus/widgets/EventBoards.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/TimeBoardItem.h"
#include "player/GameData.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(HashTagsBase, button, timeBoard, disc, levelsBefore)
FIELDS_OF(HashTagsController, posList, registerTypeList, anim)

// ---- A tag

void HashTagsBase::Awake() {
  button->AddListener(Do(this, [this] { PopupDetour::Go(GetInParents<BaseUIMenu>(), Do(this, [this] { Open(); })); }), true);
}

// The atlas of the event must be downloaded too, otherwise a running event still gets no tag.
bool HashTagsBase::CanShow() const {
  BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  return event && event->IsAvailable() && DLCManager::I->IsDLCAtlasReady(eventType());
}

void HashTagsBase::ShowClock() {
  if (BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType())) event->ShowTimeOn(*timeBoard);
}

// ShowClock comes first because it may switch the time board on or off, and the rest of the look
// depends on that. With a time, the button shows its plate at x 0; without one, the plate turns
// transparent, the disc appears and the button moves to 84.
void HashTagsBase::UpdateUI() {
  ShowClock();
  bool hasTime = timeBoard->object->ActiveSelf();
  button->Get<Image>()->SetAlpha(hasTime ? 1 : 0);
  disc->SetActive(!hasTime);
  constexpr float MIDDLE = 84;  // of its place, for a picture alone
  button->object->SetAnchoredPosition({hasTime ? 0 : MIDDLE, 0});
}

// ---- The row

void HashTagsController::OnEnable() {
  Listen(OnUpdateList, &HashTagsController::UpdateItemList);
  Listen(BaseDynamicEvent::OnAvailableChanged, &HashTagsController::OnEventChanged);
  StartRoutine(CRUpdate());
}

// An event is over: its tag makes room for the next one.
void HashTagsController::OnEventChanged() {
  for (const Ref<HashTagsBase>& item : availableItemList) {
    if (item->CanShow()) continue;
    // UpdateItemList rewrites the list that this loop walks through, so the loop must end here.
    if (!item->SaysFinished()) return UpdateItemList();
    item->timeBoard->SetFinished();
  }
}

// The board below the popup goes first.
Routine HashTagsController::CRUpdate() {
  co_await NextFrame();
  UpdateItemList();
}

// Tags are made at their first use and kept in itemDict, so later updates reuse them. Null if the
// type has no layout, or its layout has no HashTagsBase.
HashTagsBase* HashTagsController::GetHashTagItem(eButtonMainType type) {
  if (HashTagsBase* made = itemDict.Get(type)) return made;
  Object* layout = GameConfig::I->buttonEventConfig->GetHashTagTemplate(type);
  if (!layout || !layout->Get<HashTagsBase>()) return nullptr;
  auto* made = Instantiate(layout, object)->Get<HashTagsBase>();
  made->SetActive(false);
  itemDict.Set(type, made);
  return made;
}

// The goal, the score and the counters at the upper edge of the screen can always be read.
bool HashTagsController::HasRoom() const {
  constexpr float TOP_BAR = 136;
  const Object* popup = GetInParents<BaseUIMenu>()->object;
  float above = popup->AnchoredPosition().y + popup->Size().y / 2 + object->AnchoredPosition().y;
  float lifted = GameAds::CanShowAdsBanner() ? BannerFollower::BANNER_HEIGHT : 0;  // above the banner
  // Example: in a parent 1920 high, a centred popup of 1200 with the row 100 above its edge
  // reaches 700 above the middle. That leaves 260, enough for the bar. If the banner lifted it by
  // 150, 110 would be left and no tag would show.
  return popup->Parent()->Size().y / 2 - above - lifted >= TOP_BAR;
}

void HashTagsController::UpdateItemList() {
  for (const Ref<HashTagsBase>& item : availableItemList) item->SetActive(false);
  availableItemList.clear();
  bool raceIsShown = BoardEventController::IsShown(eBottomEventType::DuckRace);
  size_t most = HasRoom() ? std::min(posList.size(), size_t(MAX_ITEM)) : 0;
  for (eButtonMainType type : registerTypeList) {
    if (availableItemList.size() >= most) break;
    if (type == eButtonMainType::DuckRace && raceIsShown) continue;
    HashTagsBase* item = GetHashTagItem(type);
    if (!item || GameData::I->MaxLevelPlayed() < item->levelsBefore || !item->CanShow()) continue;
    // The number of tags shown so far is the index of the next slot, so a skipped type leaves no
    // gap.
    Object* slot = posList[availableItemList.size()];
    slot->SetActive(true);
    item->object->SetParent(slot, false);
    item->SetActive(true);
    item->UpdateUI();
    availableItemList.push_back(item);
  }
  for (size_t i = availableItemList.size(); i < posList.size(); i++) posList[i]->SetActive(false);
  HandleAnim::PlayAnim(availableItemList.empty() ? ANIM_HIDE : ANIM_SHOW, anim, true);
}
