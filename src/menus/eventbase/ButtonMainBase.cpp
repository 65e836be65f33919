// ButtonMainBase.cpp: when a button of the home is shown, what a tap on it does, and how it waits for its event's pictures.
#include "menus/eventbase/ButtonMainBase.h"

#include "downloads/DLCManager.h"
#include "downloads/GlobalDownloads.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "engine/data/Terms.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventIconNotify.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_IconAnimation.h"

ENUM_NAMES(eHomePlace)
FIELDS_OF(ButtonMainBase, type, place, isLeft, button, anim, Optional(timeBoard), buttonPriority, orderByLevelUnlock,
          Optional(iconNotify))

// ---- Waking

void ButtonMainBase::Awake() {
  button->AddSilentListener(Do(this, [this] { OnTap(); }));
  // Must come before the first PlayAnim, which finds its clips only through this.
  clips.Find(anim);
  iconAnim = anim->Get<AreaMenuMain_IconAnimation>();
  anim->SetEnabled(false);
}

void ButtonMainBase::OnEnable() { DLCManager::OnDownloadCompleted.AddOnce(this, &ButtonMainBase::OnDownloadCompleted); }

// ---- What a feature says

bool ButtonMainBase::CanShow() const {
  if (eventType() == eDynamicEventType::None) return true;
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  if (!event) return false;
  if (event->IsShowInMain()) return true;
  // After its end an event stays in sight until the player has claimed the rewards.
  const eEventStatus status = event->EventStatus();
  // In any other status the button stays hidden, even if there are rewards to claim.
  const bool isKnown = status == eEventStatus::Running || status == eEventStatus::Stopped || status == eEventStatus::Closed;
  return isKnown && event->GetClaimableRewardCount() > 0;
}

// Urgent means that less than a day is left or a reward waits. With 86,399 seconds left an
// available event is urgent, with 86,400 only if there is something to claim.
bool ButtonMainBase::IsUrgent() const {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  if (!event) return false;
  const bool endsSoon = event->IsAvailable() && event->GetRemainTime() < DateTime::SECONDS_PER_DAY;
  return endsSoon || event->GetClaimableRewardCount() > 0;
}

// The click itself is handed to the greeting, so OnButtonClicked runs when the greeting calls it.
void ButtonMainBase::OnTap() {
  AreaMenuMain::I->greeting->MakeWayFor([this] { OnButtonClicked(); });
}

void ButtonMainBase::OnButtonClicked() {
  if (BaseUIMenu* quickPlay = CanvasManager::IsSpecificUIShown("ButtonQuickPlayUI")) quickPlay->Pop();
  if (iconNotify) iconNotify->UpdateManagerNotifyStatus();
}

void ButtonMainBase::UpdateUI() {
  CheckHasDataDLC(eButtonAnimType::Default);
  UpdateIconNotify();
}

void ButtonMainBase::UpdateIconNotify() {
  if (!iconNotify) return;
  iconNotify->SetActive(true);
  iconNotify->UpdateIcon();
}

// The priority is either the level that unlocks the event or the fixed number set for this button.
int ButtonMainBase::GetButtonPriority() const {
  return orderByLevelUnlock ? EventRemoteConfigManager::I->GetEventUnlockLevel(eventType()) : buttonPriority;
}

// ---- Announcing an event that opens later

void ButtonMainBase::UpdateUIForShowLock() {
  const int unlockLevel = EventRemoteConfigManager::I->GateOf(eventType()).unlock;
  // Without an unlock level above 0 the board keeps its text, but the notify icon is updated all
  // the same.
  if (unlockLevel > 0 && timeBoard)
    timeBoard->SetTextReach(Terms::Get("ReachLevel_Name", {{"Level", std::to_string(unlockLevel)}}));
  UpdateIconNotify();
}

bool ButtonMainBase::HasShowReach() const { return timeBoard && timeBoard->HasShowReach(); }

// ---- The event's pictures

bool ButtonMainBase::CheckShowLockByDLC() {
  const bool areHere = DLCManager::I->IsDLCAtlasReady(eventType());
  if (areHere) CheckHasDataDLC(eButtonAnimType::Default);
  else DownloadingDataDLC();
  return areHere;
}

// Plays `animType` if the button needs no pictures or has them. Otherwise a manual button offers
// the download instead, while an automatic one starts no clip and keeps its present look until
// OnDownloadCompleted or OnSuccess comes back here.
void ButtonMainBase::CheckHasDataDLC(eButtonAnimType animType) {
  // A manual button without a Download clip has no way to offer the download, so it counts as
  // needing no pictures and plays `animType` at once.
  const bool isManual = downloadType() == eDownloadDLC_Type::Manual && clips.Has(eButtonAnimType::Download);
  const bool isDownloaded = isManual || downloadType() == eDownloadDLC_Type::Auto;
  const bool needsPictures = isDownloaded && eventType() != eDynamicEventType::None;
  if (!needsPictures || DLCManager::I->IsDLCAtlasReady(eventType())) return PlayAnim(animType);
  if (isManual) PlayAnim(eButtonAnimType::Download);
  Log::Warning("Cannot find Atlas DLC for : " + NameOf(eventType()));
}

void ButtonMainBase::DownloadingDataDLC() {
  DLCManager::I->DownloadAtlas(eventType(), Do(this, [this] { OnSuccess(); }), Do(this, [this] { OnFailed(); }),
                               Do(this, [this](float progress) { OnProgress(progress); }));
}

// Hands DownloadingDataDLC over as a callback, so this method starts no download by itself.
bool ButtonMainBase::CheckPictures() {
  return GlobalDownloads::CheckDownLoadDataDLC(DLCManager::I->IsDLCAtlasReady(eventType()), eventType(),
                                               Do(this, [this] { DownloadingDataDLC(); }));
}

void ButtonMainBase::OnSuccess() {
  if (HasShowLock) AreaMenuMain::OnUpdateIcon(type);  // The home has hidden the button until now.
  // The usual look waits for the end of this clip; started right away, it would cut the clip
  // short. The check then looks again whether the pictures are there.
  PlayAnim(eButtonAnimType::DownloadComplete, Do(this, [this] { CheckHasDataDLC(eButtonAnimType::Default); }));
}

void ButtonMainBase::OnDownloadCompleted() {
  // The call doesn't say whose pictures have arrived, so the button asks for its own event. Hidden
  // buttons skip this.
  if (ActiveInTree() && DLCManager::I->IsDLCAtlasReady(eventType())) CheckHasDataDLC(eButtonAnimType::Default);
}

// Also tells the icon's animation whether the pictures are there: every clip but Download counts
// as yes. If the clip is missing, that flag stays as it was.
void ButtonMainBase::PlayAnim(eButtonAnimType animType, Action<> onComplete) {
  const bool isPlaying = clips.Play(animType, std::move(onComplete));
  if (!isPlaying) return Log::Error("Not found anim " + NameOf(animType) + " of button main " + object->name + "!");
  if (iconAnim) iconAnim->isHasDataDLC = animType != eButtonAnimType::Download;
}
