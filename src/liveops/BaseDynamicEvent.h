// BaseDynamicEvent.h: the life of an event or offer that the server schedules. Each kind has one manager, which stands in the
// scene from the start and outlives its events.
//
// The registry (DynamicEventManager) leads each event through these steps. Any of them may come again, also twice in a row,
// and then changes nothing. They begin when all tables are here, and take place in one go. Until then the event stays as it was,
// also one that is over, with what it owes.
//
//   ApplyEventInfo         the server's description holds                                                       New
//   CheckUnlockCondition   too early for this player: it is asked again with each new level
//   HandleIfNewEvent       another window begins: PayOwed gives what the last one owes. If the player has been in this one before,
//                          it goes on as he left it, since a clock may have been wrong for an evening
//   CheckEndCondition      nothing left, of an event without tables                                             Stopped
//   TakeSettings           one that is empty; a table that is missing or broken                                 Error
//   HandleConfig           reads them, and says whether the event can run with them                             Running, or Error
//   CheckAvailable         while its time lasts, the player is far enough and the end rule is false: IsAvailable, and the
//                          home shows its button. Asked again after HandleConfig, each won level and each purchase, and
//                          when the time is over
//
// A new kind of event is a small class (see DynamicEvent below), a manager in Prefabs/EventManagers.xml, its gate in the
// server's events.json, and its button:
//
//   class EventPinatasManager : public DynamicEvent<EventPinatasManager> {
//     FIELDS(EventPinatasManager)
//     static const eDynamicEventType TYPE;  // its kind is named in the .cpp
//     static constexpr const char* SAVE_NAME = "PinatasSave";
//     struct SaveData : BaseDynamicEventSaveData {
//       FIELDS(SaveData)
//       int candy = 0;
//     } saveData;
//
//     EventPinatasManager() { KeyUrlDict = {{"ConfigURL", ""}}; }
//     bool HandleConfig() override;    // GetConfig<PinatasConfigRecord>("ConfigURL")
//   };
//
// The base writes the event's description and status, and in the record its window, joining and activity. The manager writes
// progress, claims and purchases: each such call marks and gives in one go, and ends with EndClaim. Screens write nothing.
#pragma once
#include <functional>

#include "config/GivenRewards.h"
#include "engine/data/Json.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/BaseDynamicEventSaveData.h"
#include "liveops/DynamicEventInfo.h"
#include "liveops/EventItemInfo.h"
#include "liveops/TableFaults.h"

class TimeBoardItem;
enum class BallStyle : int;
struct LevelStake;
struct PackOffer;
struct PackSale;
struct ProfileFullInfo;

// What a player loses for an event by leaving a level, apart from what he has gathered in it. Items: only what its win would
// have brought, which is not worth a question.
enum class eLevelLoss : int { None, Items, FullTrack, Duel, Streak };
// Is a pack seen in the shop before that is unfolded? Usual: the event doesn't say, and it stands among the others.
enum class eShopPlace : int { Usual, Shown, Hidden };
// What an event has hidden at a level of the home's map.
enum class eLevelMark : int { None, Chest, Key };

class BaseDynamicEvent : public Component, public ISaveData {
  FIELDS(BaseDynamicEvent)
  using SaveData = BaseDynamicEventSaveData;  // managers that keep more have a type of their own
  static constexpr int LEVEL_BEFORE_DOWN_DLC = 5;  // its pictures are fetched when so few levels are missing

  // ---- What it is
  virtual eDynamicEventType EventType() const = 0;
  std::optional<DynamicEventInfo> EventInfo;  // as last applied; a copy of its own. None until the server or the cache knows one
  Map<std::string, std::string> KeyDict;      // settings that it reads, with their defaults. The server must not send them empty
  Map<std::string, std::string> KeyUrlDict;   // settings that name tables

  // ---- What a manager says of itself. These are asked at any time, and change nothing
  virtual const BaseDynamicEventSaveData& Record() const = 0;
  virtual bool CheckUnlockCondition() const;                 // may the event begin for this player? By the gate of its kind
  // Has he finished it before its time? What there is to take, its tables say: without them nobody has.
  virtual bool CheckEndCondition() const { return false; }
  virtual bool IsUnlocked() const;                           // may it be shown? By what the server sent for its kind
  // Has the player paid for what this window gives later? Then newer tables are taken only if they have all that he has seen, and more:
  // so what a table lacked for an evening comes when it is mended, and nothing is taken away from him.
  virtual bool IsPaidAhead() const { return false; }
  virtual bool CheckDownloadDLCCondition() const { return true; }
  virtual EVENT_PROGRESSION_TYPE ProgressType() const { return EVENT_PROGRESSION_TYPE::None; }
  virtual std::vector<float> GetEventProgress() const { return {}; }  // parts of 1
  virtual int GetClaimableRewardCount() const { return 0; }
  virtual int GetPopupPriority() const;
  // The atlases that it needs now: those of its theme, or without one all of its kind.
  virtual std::vector<std::string> Atlases() const;

  // ---- Levels. Results come only for the newest level in normal play, and while the event is available. Managers count nowhere
  // else: other notices also come for old levels and matches, from the cloud, or too late to be saved with the win
  virtual void OnLevelWon(bool isFirstTry) {}  // saved with the win; MaxLevelPlayed is still the old one
  // Some also count for who has all that there is: their table may be cut short, and mended tomorrow.
  virtual bool CountsWins() const { return IsAvailable(); }
  virtual bool CountsOfflineWins() const { return false; }
  virtual void OnLevelLost() {}  // or left; also offline
  // The game was ended while the player was offered to go on after a loss. No level runs now: only the record changes.
  virtual void OnLossFound() { OnLevelLost(); }
  virtual void OnLevelStart() {}  // any level in normal play begins, whether the event is available or not
  virtual void OnLevelsLeft() {}  // the player has gone home, or to another scene
  virtual void OnPreWin() {}  // the newest level is as good as won: counts what the win itself gathers
  // The balls that it gathers: LevelEventCollect counts each that bursts, while IsAvailableToCollect(). None: no balls.
  virtual BallStyle GatheredBall() const;
  // May it gather things in levels? Available, online, its pictures here; managers add their own state.
  virtual bool IsAvailableToCollect() const;
  // Has the level being played gathered something for it?
  virtual bool HasGathered() const;
  // What else is lost for it by leaving this level? For warnings.
  virtual eLevelLoss LostByLeaving() const { return eLevelLoss::None; }
  // The card of a level has opened.
  virtual void OnLevelCard(int levelIndex, bool isHard, bool isFirstTry) {}
  // May open something before the level begins; that calls `start` at its end. False when it opens nothing.
  virtual bool ShowBeforeLevel(int difficulty, const Action<>& start) { return false; }
  virtual eLevelMark MarkAt(int levelIndex) const { return eLevelMark::None; }
  static inline constinit Event<> OnMarksChanged;
  // What this level has brought it, or would bring: a picture with a number for the panels of its popups. See LevelStake.h
  virtual LevelStake GetLevelStake(bool isWon) const;

  // ---- What a manager does
  // Listens to what else may begin or end the event, as to CheckEventAvailable, or counts for it. Each new level is heard already:
  //   ListenUntilOver(GameAds::OnRemoveAdsChanged, &OfferRemoveAdsManager::CheckEventAvailable);
  virtual void RegisterCallback() {}
  // Another window begins. `former` is its record if the player has been in it before. `EventInfo` is the new one already.
  virtual void HandleResetSaveData(const std::string& former) = 0;
  // True where progress belongs to no single window: it goes on in the next one.
  virtual bool GoesOnInNextWindow() const { return false; }
  // Everything that is made from tables is made anew here. Can the event run with them? The record is saved, and CheckAvailable follows.
  virtual bool HandleConfig() { return true; }
  // It runs with these tables, and everybody has heard whether it is available.
  virtual void OnRunning() {}
  // Lists and milestones, before anybody hears that the event is available.
  virtual void PrepareAvailable() {}
  virtual void CheckAvailable();
  // Its line was out of the calendar for so many seconds: all that plays on or runs out by itself goes on from where it stood.
  virtual void GoOnAfter(int64_t pause) {}
  // The save data was replaced by that of the cloud.
  virtual void CheckSyncData() = 0;

  // ---- Rewards and looks
  // Takes a reward that only this event can use, as time of double balls. False for any other.
  virtual bool TakeReward(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) { return false; }
  // The theme that its settings name; none when it wears that of the whole game.
  virtual const std::string* OwnTheme() const { return nullptr; }
  // Avatars and frames: does it have those of the season, can this one be won in it, and has it been?
  virtual bool HasSeasonLooks() const { return false; }
  virtual bool OffersLook(ePrimitiveRewardType type, int id) const { return false; }
  virtual bool HasGivenLook(ePrimitiveRewardType type, int id) const { return false; }
  // What the profile on the server keeps of it.
  virtual void WriteProfile(ProfileFullInfo& profile) const {}
  virtual void ReadProfile(const ProfileFullInfo& profile) {}

  // ---- Packs that it sells. See shop/sales/GameIAP.h
  // Gives the goods of a pack that was paid. That may be after the event's end, so it never asks IsAvailable.
  // `eventId` is the window that sold it: only a sale of the present window is marked in the record.
  virtual void GrantPack(const PackSale& sale, const std::string& eventId);
  // The pack that it sells now under this name of the shop; "" when the name isn't its own.
  virtual std::string PackOf(const std::string& shopName) const { return {}; }
  virtual eShopPlace PlaceInShop(const std::string& packName) const { return eShopPlace::Usual; }
  // What it offers on a card of the shop; none when the name isn't its own. And is that on sale now?
  virtual std::optional<PackOffer> OfferInShop(const std::string& shopName) const;
  virtual bool IsOfferedInShop(const std::string& shopName) const { return true; }
  // The manager's mark, saved with the goods; `sale.content` says which one. CheckAvailable follows.
  virtual void OnPackBought(const PackSale& sale) {}
  // Packs that are paid with videos: how many were watched; and one more was. True when they are enough.
  int VideosFor(const std::string& content);
  bool CountVideoFor(const std::string& content, int price);

  // ---- Asked by all
  static BaseDynamicEvent* Find(eDynamicEventType type);  // the manager of a kind; none when there is none
  eEventStatus EventStatus() const { return eventStatus; }
  void SetEventStatus(eEventStatus status);
  virtual bool IsAvailable() const { return isAvailable; }
  void SetIsAvailable(bool available);
  bool IsEventReady(bool needToCheckInternet) const;
  bool IsEventActive() const { return EventInfo && EventInfo->IsEventActive(); }
  // It runs for him, whether or not anything is left.
  bool IsOn() const { return eventStatus == eEventStatus::Running && IsEventActive() && IsUnlocked(); }
  // Its line has left the calendar before its time was over: it is paused. Nothing more is won, and the others on its board stand
  // still, but what was won can be claimed. Places are paid at the planned end, or as the next window begins.
  bool IsTakenOff() const { return EventInfo && !EventInfo->IsStatusActive(); }
  // Taken off, or its time is over by the server's word: a device's clock may be wrong.
  bool HasEnded() const;
  const std::string& CurrentEventId() const { return Record().eventId; }
  // Does the home show it? Available, its pictures here, and whatever a manager adds.
  virtual bool IsShowInMain() const;
  bool HasDataDLC() const;
  // Has he looked at it in this window? Every popup of it notes that as it opens: menus/widgets/EventPopup.h.
  bool HasShownNotify() const { return Record().hasShownNotify; }
  void SetHasShownNotify(bool shown);
  bool IsUnseen() const { return IsShowInMain() && !HasShownNotify(); }  // new to him: the home may present it
  // The kind, and what holds now. They may come twice: listeners look again, and count nothing.
  static inline constinit Event<eDynamicEventType, bool> OnAvailableChanged, OnNotifyShowStatusChanged;

  // ---- Time, in seconds on the event's own clock; both may be below 0. Once the remaining time is, the event must no longer be
  // available: else it is judged anew each second, and everybody is told
  virtual int64_t GetPassedTime() const;
  virtual int64_t GetRemainTime() const;
  int PassedTimeDay() const { return int(GetPassedTime() / 86400); }
  int RemainTimeDay() const { return int(GetRemainTime() / 86400); }
  int64_t Duration() const { return LiveOpsDuration >= 1 ? LiveOpsDuration : eventDuration; }
  void SetDuration(int64_t seconds) { eventDuration = seconds; }
  // Counts down to the end of the event, and hides the board where there is none. Who must act at the end listens to
  // OnAvailableChanged: a hidden board never calls back.
  void ShowTimeOn(TimeBoardItem& board) const;
  int64_t LiveOpsDuration = -1;  // set by the live-ops manager; below 1: the event's own
  // Calls onDayEnd at each of the player's midnights while the event is available.
  void StartCountDownTimer();
  Action<> onDayEnd;

  // ---- The steps, for the registry
  void ApplyEventInfo(const DynamicEventInfo& eventInfo, bool isLoadFromSave);
  void TakeOff();
  void HandleIfNewEvent();
  // False when one that it needs is empty: then it can't run.
  bool TakeSettings();
  void OnSuccessDownload();
  virtual void OnFailDownload() { SetEventStatus(eEventStatus::Error); }
  virtual void OnNotFound() { SetEventStatus(eEventStatus::Closed); }
  void OnEndEvent();
  void CountPlay();  // a level that counts has begun
  // Something has changed that may make it available or end it.
  void CheckEventAvailable();
  // The next description begins a new window, whatever its id.
  void BeginAnew() { OwnRecord().lastEventId = std::exchange(OwnRecord().eventId, {}); }
  bool CanDownLoadDLCTextureNow() const;
  virtual void DownloadContentDLC();
  bool IsNewEvent = false;  // the applied description began a new window
  bool IsLoadFromSave = false;  // it came from the cache, not from the server

  // ---- How far the player came, for the live-ops server
  std::string GetEventProgressPercent() const;  // "50"; of three parts "3;31": their number and average
  void TrackProgressionUpdate();

 protected:
  // Where the record counts the videos watched for a pack; none when videos can't pay for it.
  virtual int* AdsOf(const std::string& content) { return nullptr; }

  // Gates are given as level numbers, MaxLevelPlayed counts from 0.
  static bool HasReached(int unlockLevel);
  // They are for newcomers: one that is raised lets in who has taken part before.
  bool IsOpenFrom(int unlockLevel) const { return HasReached(unlockLevel) || HasTakenPart(); }
  bool HasTakenPart() const { return Record().numJoinEvent > 0 && !Window().empty(); }
  int UnlockLevel() const;  // the gate of its kind
  int SentLevel() const;  // what the server sent for it
  // The rows of a table of KeyUrlDict; none when it is missing or broken. Of the event that runs, or of an earlier window.
  // `isEventItemInfo`: each row works out more from its columns (EventItemInfo.h).
  // A row that gives nothing counts as taken out: it would be ticked, and what it lacks came too late. Of steps that are taken one after
  // the other and only counted (`IS_STEP`) those behind a withheld one wait with it: else the player would get one of them twice.
  template <class T>
  std::vector<T> GetConfig(const std::string& key, bool isEventItemInfo = false) const {
    return EventInfo ? GetConfigOf<T>(EventInfo->id, key, isEventItemInfo) : std::vector<T>();
  }
  template <class T>
  std::vector<T> GetConfigOf(const std::string& eventId, const std::string& key, bool isEventItemInfo = false) const {
    std::vector<T> rows;
    ReadTable(eventId, key, TypeOf<std::vector<T>>(), &rows);
    if constexpr (requires { T::IS_STEP; }) rows.erase(std::ranges::find_if(rows, &IsWithheld<T>), rows.end());
    if (!TableFaults::onTable) std::erase_if(rows, [](const T& row) { return !GivesAnything(row); });  // designers see each line
    if constexpr (requires(T row) { row.SetData(); })
      for (T& row : rows)
        if (isEventItemInfo) row.SetData();
    return rows;
  }
  // The window that the record is about. While the next one begins, that is still the last one.
  const std::string& Window() const { return Record().eventId.empty() ? Record().lastEventId : Record().eventId; }
  // Gives what this window still owes before its record goes, without a popup. Tables are those of the window:
  //   listConfig = GetConfigOf<Row>(window, KEY_CONFIG_URL);
  virtual void PayOwed(const std::string& window) {}
  // The first time that the event is available in a window.
  virtual void OnJoined() {}
  // Ends every claim: gives the goods, saves them together with the manager's mark, and lets everybody look again. After the event's
  // end, too: the home's button goes with the last claim. For the show: GivenRewards.h.
  // Nothing is marked that wasn't given: `mark` is called only where there is anything to give. What tonight's table lacks can be claimed
  // when it is mended. Who claims several steps at once asks each for itself, and has marked them.
  GivenRewards EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, const std::function<void()>& mark);
  GivenRewards EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason,
                        const std::function<void()>& mark);
  GivenRewards EndClaim(const std::vector<PrimitiveRewardInfo>& rewards);  // booked under the name of its kind
  GivenRewards EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);
  // Who can't wait at a step, since his race or his day goes on, notes by its name what the table lacked. As soon as that has it, it is
  // his: the manager's OnRunning asks, and the home shows it.
  template <class T>
  void GiveLate(std::vector<T>& owed, eTLocationType locationType, eTEarnLocation reason, const auto& rewardsOf) {
    std::vector<PrimitiveRewardInfo> late;
    std::erase_if(owed, [&](const T& name) {
      std::vector<PrimitiveRewardInfo> rewards = rewardsOf(name);
      late.insert(late.end(), rewards.begin(), rewards.end());
      return !rewards.empty();
    });
    GiveLate(late, locationType, reason);
  }
  void GiveLate(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);

  // Calls a method of this manager whenever something is raised, until the event is over or has another description.
  template <class... Args, class C, class R, class... P>
  void ListenUntilOver(Event<Args...>& event, R (C::*method)(P...)) {
    event.Add(static_cast<C*>(this), method, untilOver.get());
  }

  void RegisterAs(const char* saveName);

  BaseDynamicEventSaveData& OwnRecord() { return const_cast<BaseDynamicEventSaveData&>(Record()); }

  bool isAvailable = false;

 private:
  bool wasTold = false;  // what listeners heard last
  bool isNewToAll = false;  // the event has changed since: they must look again
  void ReadTable(const std::string& eventId, const std::string& key, const ValueType& list, void* rows) const;
  void ChangeWindow();
  void UnRegisterCallback() { untilOver.reset(); }
  Routine CRCheckTime();
  Routine CRCountDays();

  eEventStatus eventStatus = eEventStatus::Unknown;
  int64_t eventDuration = 0;
  RoutineHandle crCheckTime, crCountDays;
  std::unique_ptr<Tracked> untilOver;
};

// What managers share: each is reached as T::I, and keeps one record, `saveData`, of the type SaveData under SAVE_NAME.
template <class T, class Base = BaseDynamicEvent>
class DynamicEvent : public Base {
 public:
  static constexpr InstanceOf<T> I{};
  static T* FindInstance() { return static_cast<T*>(BaseDynamicEvent::Find(T::TYPE)); }

  eDynamicEventType EventType() const override { return T::TYPE; }
  const BaseDynamicEventSaveData& Record() const override { return static_cast<const T*>(this)->saveData; }
  std::string GetData() override {
    // Last week's game, on his other device, asks the record whether he has finished it. Here nobody reads that.
    if constexpr (requires { Save().isFinished; })
      if (this->EventStatus() == eEventStatus::Running) Save().isFinished = static_cast<T*>(this)->IsFinished();
    return Json::Write(Save());
  }
  void SetData(const std::string& data) override { Save() = Json::ReadNew<std::decay_t<decltype(Save())>>(data); }
  void RegisterSaveData() override { this->RegisterAs(T::SAVE_NAME); }
  void HandleResetSaveData(const std::string& former) override {
    auto last = Save();
    SetData(former);
    static_cast<T*>(this)->TakeOver(last);
  }
  bool IsFinished() const { return this->CheckEndCondition(); }
  // Takes from the record of the last window what belongs to no single one. `saveData` is already that of the next window: new and
  // without an eventId, or as the player has left it before.
  void TakeOver(const auto&) {}

  void CheckSyncData() override {
    if (!this->HasReached(this->SentLevel())) {  // the record is of another progress
      int joined = Save().numJoinEvent;
      Save() = {};
      Save().numJoinEvent = joined;
      this->SetDataChanged();
    }
    this->CheckEventAvailable();
  }

 private:
  auto& Save() { return static_cast<T*>(this)->saveData; }
};
