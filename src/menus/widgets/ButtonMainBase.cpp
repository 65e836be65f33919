/*
 * Gives the buttons of the home their shared behaviour: taps, visibility, clips and the download
 * of an event's pictures. Awake maps kinds of animation to clip names, and PlayAnim relies on that
 * map, so Awake has to run first. UpdateUI and finished downloads both pass through
 * CheckHasDataDLC, which decides whether the wanted clip may play. Features override the virtual
 * methods, while taps reach them through OnTap.
 */
#include "menus/widgets/ButtonMainBase.h"

#include "downloads/DLCManager.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/HandleAnim.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventIconNotify.h"
#include "liveops/EventRemoteConfigManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_IconAnimation.h"
#include "menus/widgets/TimeBoardItem.h"
#include "shop/sales/GlobalStore.h"

ENUM_NAMES(eHomePlace)
FIELDS_OF(ButtonMainBase, type, place, isLeft, button, anim, Optional(timeBoard), buttonPriority, orderByLevelUnlock,
          Optional(iconNotify))

// ---- Waking

void ButtonMainBase::Awake() {
  button->AddListener(Do(this, [this] { OnTap(); }), true);
  for (const Res<Clip>& clip : anim->clips->clips)
    for (const EnumInfo::Member& each : NamesOf(eButtonAnimType()).members) {
      auto kind = eButtonAnimType(each.value);
      std::string token = kind == eButtonAnimType::Fly ? "Fly" : "_" + each.name;
      // The first clip that fits a kind keeps it. One clip can serve several kinds, as a name with
      // "_DownloadComplete" also contains "_Download".
      if (!animNameDict.Contains(kind) && Text::Contains(clip->name, token)) animNameDict.Set(kind, clip->name);
    }
  if (animNameDict.Empty()) Log::Error("Not found any suitable name in Animation!");
  iconAnim = anim->Get<AreaMenuMain_IconAnimation>();
  anim->SetEnabled(false);
}

void ButtonMainBase::OnEnable() { DLCManager::OnDownloadCompleted.AddOnce(this, &ButtonMainBase::OnDownloadCompleted); }

// ---- What a feature says

// What the player has won stays within his reach when the event is over.
bool ButtonMainBase::CanShow() const {
  if (eventType() == eDynamicEventType::None) return true;
  BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  // The pointer itself is the answer: false if there is no such event, true if the event wants to
  // be shown.
  if (!event || event->IsShowInMain()) return event;
  eEventStatus status = event->EventStatus();
  bool isKnown = status == eEventStatus::Running || status == eEventStatus::Stopped || status == eEventStatus::Closed;
  // An event that isn't shown in the main menu keeps its button only in one of these three states,
  // and only while a reward is left to claim.
  return isKnown && event->GetClaimableRewardCount() > 0;
}

bool ButtonMainBase::IsUrgent() const {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  // Unclaimed rewards make it urgent even if the event is no longer available; the time left
  // counts only while it is.
  return event && (event->GetClaimableRewardCount() > 0 || (event->IsAvailable() && event->GetRemainTime() < 86400));
}

// Whoever taps while the home still celebrates or greets is in a hurry. What has not greeted him yet does so afterwards.
void ButtonMainBase::OnTap() {
  AreaMenuMain* home = AreaMenuMain::I;
  // Read before SkipGreeting, which may change the answer.
  bool greets = home->IsShowingPopups();
  // If the home refuses to skip, the tap has no effect.
  if (!home->SkipGreeting()) return;
  OnButtonClicked();
  // The click may have led away from the home, so the remaining popups are started only if it is
  // still in sight.
  if (greets && home->ActiveInTree()) home->StartCRShowPopup();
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

int ButtonMainBase::GetButtonPriority() const {
  // Ordered by unlock level, an event that opens at level 20 comes before one that opens at 30,
  // whatever `buttonPriority` says.
  return orderByLevelUnlock ? EventRemoteConfigManager::I->GetEventUnlockLevel(eventType()) : buttonPriority;
}

// ---- Announcing an event that opens later

void ButtonMainBase::UpdateUIForShowLock() {
  int level = EventRemoteConfigManager::I->GateOf(eventType()).unlock;
  // Without a positive unlock level or a time board the text stays as it is, but the notify icon
  // is updated all the same.
  if (level > 0 && timeBoard) timeBoard->SetTextReach(Terms::Get("ReachLevel_Name", {{"Level", std::to_string(level)}}));
  UpdateIconNotify();
}

bool ButtonMainBase::HasShowReach() const { return timeBoard && timeBoard->HasShowReach(); }

// ---- Its event's pictures

bool ButtonMainBase::CheckShowLockByDLC() {
  bool ready = DLCManager::I->IsDLCAtlasReady(eventType());
  // The result tells only whether the pictures are here now. If not, the download has just been
  // requested and ends in OnSuccess or OnFailed.
  if (ready) CheckHasDataDLC(eButtonAnimType::Default);
  else DownloadingDataDLC();
  return ready;
}

void ButtonMainBase::CheckHasDataDLC(eButtonAnimType animType) {
  bool manual = downloadType() == eDownloadDLC_Type::Manual && animNameDict.Contains(eButtonAnimType::Download);
  // A manual download counts only if the button has a clip for it. Without one, the button plays
  // `animType` as if it needed no pictures.
  bool asks = eventType() != eDynamicEventType::None && (manual || downloadType() == eDownloadDLC_Type::Auto);
  if (!asks || DLCManager::I->IsDLCAtlasReady(eventType())) return PlayAnim(animType);
  // While pictures are missing, `animType` is not played: a manual button shows its download clip,
  // an automatic one keeps its present state.
  if (manual) PlayAnim(eButtonAnimType::Download);
  Log::Warning("Cannot find Atlas DLC for : " + NameOf(eventType()));
}

void ButtonMainBase::DownloadingDataDLC() {
  DLCManager::I->DownloadAtlas(eventType(), Do(this, [this] { OnSuccess(); }), Do(this, [this] { OnFailed(); }),
                               Do(this, [this](float progress) { OnProgress(progress); }));
}

bool ButtonMainBase::CheckPictures() {
  return GlobalStore::CheckDownLoadDataDLC(DLCManager::I->IsDLCAtlasReady(eventType()), eventType(),
                                           Do(this, [this] { DownloadingDataDLC(); }));
}

void ButtonMainBase::OnSuccess() {
  if (HasShowLock) SetActive(true);
  // The default clip waits for the end of this one, and the check runs again before it plays.
  PlayAnim(eButtonAnimType::DownloadComplete, Do(this, [this] { CheckHasDataDLC(eButtonAnimType::Default); }));
}

void ButtonMainBase::OnDownloadCompleted() {
  // The signal doesn't tell this method which download ended, so it checks its own event's
  // pictures. A hidden button ignores it.
  if (ActiveInTree() && DLCManager::I->IsDLCAtlasReady(eventType())) CheckHasDataDLC(eButtonAnimType::Default);
}

void ButtonMainBase::PlayAnim(eButtonAnimType animType, Action<> onComplete) {
  const std::string* clip = animNameDict.Find(animType);
  // A kind without a clip also drops `onComplete` without calling it, so a step chained to it
  // doesn't follow.
  if (!clip) return Log::Error("Not found anim " + NameOf(animType) + " of button main " + object->name + "!");
  HandleAnim::PlayAnim(*clip, anim, false, std::move(onComplete));
  if (iconAnim) iconAnim->isHasDataDLC = animType != eButtonAnimType::Download;
}
