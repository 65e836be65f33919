// BaseDynamicEvent.h: the base of all events and offers that the server schedules, such as the piñata or a weekend's pack.
// Each kind has one manager, a class derived from DynamicEvent (below), which exists from the game's start to its end.
//
// Three words are used throughout:
//   line     an entry of the server's calendar: the kind, its days, its settings and its tables
//   window   one run of a line. An event that comes again each week has a new window each week, with an id of its own
//   record   what the player has done in a window. It is saved, and begins anew with the next window
//
// DynamicEventManager leads each event through these steps, whenever it has a line for the event. A step may come several
// times in a row, and then changes nothing. The steps begin when all tables of the line have been downloaded, and follow
// each other in one go. An event that has run before stays as it was until then, so the player can still claim what it
// owes.
//
//   step                   what it does                                                              EventStatus afterwards
//   ApplyEventInfo         takes over the line of the calendar                                       New
//   CheckUnlockCondition   Has the player reached the level of the event? If not, the steps end
//                          here, and begin again with the player's next level.
//   HandleIfNewEvent       If another window begins, PayOwed gives what the last one still owes,
//                          and the record begins anew. If the player has been in this window
//                          before (a clock may have been wrong for an evening), its old record
//                          comes back.
//   CheckEndCondition      Is there nothing left to do in an event without tables?                   Stopped
//   TakeSettings           copies the line's settings to KeyDict and KeyUrlDict. What the line       Error, if one is empty
//                          doesn't name has its usual value.
//   HandleConfig           The manager reads its tables, and says whether the event can run.         Running, or Error
//   CheckAvailable         decides IsAvailable: the event's time lasts, the player has reached its
//                          level, and something is left to do. The home then shows its button.
//                          This is asked again after each won level and each purchase, and when
//                          the time is over.
//
// A new kind of event needs a small class, a manager in Prefabs/EventManagers.xml, its level in the server's events.json,
// and its button:
//
//   class EventPinatasManager : public DynamicEvent<EventPinatasManager> {
//     FIELDS(EventPinatasManager)
//     static const eDynamicEventType TYPE;  // The .cpp file says which kind it is.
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
// Who writes what: this base class writes the line, the status, and the fields of BaseDynamicEventSaveData. The manager
// writes what the player has won, claimed and bought. Each claim marks the reward as taken and gives it in one step: see
// EndClaim. Screens write nothing.
#pragma once
#include <functional>

#include "config/rewards/GivenRewards.h"
#include "engine/core/DateTime.h"
#include "engine/data/Json.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/BaseDynamicEventSaveData.h"
#include "liveops/EventHooks.h"
#include "liveops/calendar/DynamicEventInfo.h"
#include "liveops/tables/EventItemInfo.h"
#include "liveops/tables/TableFaults.h"

class TimeBoardItem;

class BaseDynamicEvent : public Component, public ISaveData, public EventHooks {
  FIELDS(BaseDynamicEvent)
  using SaveData = BaseDynamicEventSaveData;  // Managers that save more define a type of their own.

  // ---- Its line of the calendar
  virtual eDynamicEventType EventType() const = 0;
  std::optional<DynamicEventInfo> EventInfo;  // The line as it was last applied. None before the first one.
  Map<std::string, std::string> KeyDict;      // The settings that the manager reads, with their defaults.
  Map<std::string, std::string> KeyUrlDict;   // The settings that name tables, with the address of each table.

  // ---- Questions that a manager answers. They may be asked at any time
  virtual const BaseDynamicEventSaveData& Record() const = 0;
  // May the event begin for this player? The player must have reached UnlockLevel().
  virtual bool CheckUnlockCondition() const;
  // Has the player finished the event before its time is over? Without its tables nobody knows, so the answer is no.
  virtual bool CheckEndCondition() const { return false; }
  // May the event be shown? The player must have reached SentLevel().
  virtual bool IsUnlocked() const;
  // Has the player paid for rewards that this window gives later? Then newer tables are accepted only if they have all that
  // the player has seen when paying.
  virtual bool IsPaidAhead() const { return false; }
  virtual EVENT_PROGRESSION_TYPE ProgressType() const { return EVENT_PROGRESSION_TYPE::None; }
  virtual std::vector<float> GetEventProgress() const { return {}; }  // From 0 to 1 each.
  virtual int GetClaimableRewardCount() const { return 0; }
  virtual int GetPopupPriority() const;
  // The atlases that the event needs now: those of its theme, or all of its kind if it has no theme.
  virtual std::vector<std::string> Atlases() const;

  // ---- The event's life, as its manager sees it
  // Begins to listen to whatever else may begin or end the event, or counts for it. New levels are listened to already.
  //   ListenUntilOver(GameAds::OnRemoveAdsChanged, &OfferRemoveAdsManager::CheckEventAvailable);
  virtual void RegisterCallback() {}
  // Another window begins. `former` is the saved record if the player has been in this window before, else it is empty.
  // `EventInfo` describes the new window already.
  virtual void HandleResetSaveData(const std::string& former) = 0;
  // True if the record belongs to no single window, and simply goes on in the next one.
  virtual bool GoesOnInNextWindow() const { return false; }
  // Reads the tables, and makes everything anew that is made from them. False if the event can't run with them.
  virtual bool HandleConfig() { return true; }
  // The event runs with its new tables, and all listeners have been told whether it is available.
  virtual void OnRunning() {}
  // The event is about to become available. Managers create lists and milestones here, before any listener asks for them.
  virtual void PrepareAvailable() {}
  virtual void CheckAvailable();
  // The event's line was missing in the calendar for `pause` seconds, and is back. Managers move all times that run by
  // themselves, such as those of opponents, so that these go on from where they stood.
  virtual void GoOnAfter(int64_t pause) {}
  // The player's progress was replaced by the one from the cloud.
  virtual void CheckSyncData() = 0;

  // Takes a reward that only this event can use, such as time of double balls. False for any other reward.
  [[nodiscard]] virtual bool TakeReward(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) {
    return false;
  }

  // ---- Levels and packs. EventHooks.h explains them
  bool CountsWins() const override { return IsAvailable(); }
  bool IsAvailableToCollect() const override;
  bool HasGathered() const override;
  void GrantPack(const PackSale& sale, const std::string& eventId) override;
  // Packs that are paid by watching videos: how many the player has watched for this one.
  int VideosFor(const std::string& content);
  // The player has watched one more video. True if `price` videos are complete now: then the pack is paid, and the count
  // begins anew.
  [[nodiscard]] bool CountVideoFor(const std::string& content, int price);

  // ---- The event's state
  // Each of these questions includes the ones above it:
  //   IsEventActive   the time of the event lasts
  //   IsOn            it also runs for this player, who may have finished it
  //   IsAvailable     something is left to do
  //   IsShowInMain    its pictures are here, so the home shows its button
  //   IsUnseen        the player hasn't looked at it yet, so the home may present it
  static BaseDynamicEvent* Find(eDynamicEventType type);  // The manager of a kind, or none.
  eEventStatus EventStatus() const { return eventStatus; }
  void SetEventStatus(eEventStatus status);  // Stopped, Closed and Error also end the event's availability.
  bool HasRun() const;  // The event runs or has run, so the player may have a prize to claim.
  bool IsAvailable() const { return isAvailable && HasCome(); }
  void SetIsAvailable(bool available);
  bool IsEventReady(bool needToCheckInternet) const;  // It runs, and if asked for, there is a network.
  bool IsEventActive() const { return EventInfo && EventInfo->IsEventActive(); }
  bool IsOn() const { return eventStatus == eEventStatus::Running && IsEventActive() && IsUnlocked(); }
  // True if the event's line has left the calendar before its time was over. The event is then paused: the player wins
  // nothing more and the opponents stand still, but what was won can be claimed. Prizes for ranks come at the planned end,
  // or when the next window begins.
  bool IsTakenOff() const { return EventInfo && !EventInfo->IsStatusActive(); }
  // True if the event was taken off, or if its time is over by the server's clock. The device's clock alone may be wrong.
  bool HasEnded() const;
  const std::string& CurrentEventId() const { return Record().eventId; }  // The id of the window.
  virtual bool IsShowInMain() const;
  bool HasDataDLC() const;
  // Has the player looked at the event in this window? Popups that derive from EventPopup (menus/eventbase/EventPopup.h) note
  // that as they open. Others must call SetHasShownNotify, which the popup of the timed battle doesn't.
  bool HasShownNotify() const { return Record().hasShownNotify; }
  void SetHasShownNotify(bool shown);
  bool IsUnseen() const { return IsShowInMain() && !HasShownNotify(); }
  // Raised with the kind and the new answer. They may be raised twice for one change, so listeners mustn't count them.
  static inline constinit Event<eDynamicEventType, bool> OnAvailableChanged, OnNotifyShowStatusChanged;

  // ---- Time, in seconds on the event's own clock
  // Both may be negative. An event whose remaining time is below 0 must not be available: CheckEventAvailable would
  // otherwise run each second.
  virtual int64_t GetPassedTime() const;
  virtual int64_t GetRemainTime() const;
  int PassedTimeDay() const { return int(GetPassedTime() / DateTime::SECONDS_PER_DAY); }
  int RemainTimeDay() const { return int(GetRemainTime() / DateTime::SECONDS_PER_DAY); }
  // Lets the board count down to the end of the event, or hides it if there is no end. Code that must run at the end
  // listens to OnAvailableChanged instead, since a hidden board never calls back.
  void ShowTimeOn(TimeBoardItem& board) const;
  // Calls onDayEnd at each of the player's midnights while the event is available.
  void StartCountDownTimer();
  Action<> onDayEnd;

  // ---- The steps that DynamicEventManager calls. See the head of this file
  void ApplyEventInfo(const DynamicEventInfo& eventInfo, bool isLoadFromSave);
  void TakeOff();  // The line has left the calendar: see IsTakenOff.
  void HandleIfNewEvent();
  [[nodiscard]] bool TakeSettings();  // False if a setting that the event needs is empty.
  void OnSuccessDownload();
  virtual void OnFailDownload() { SetEventStatus(eEventStatus::Error); }
  virtual void OnNotFound() { SetEventStatus(eEventStatus::Closed); }
  void OnEndEvent();
  void CountPlay();  // The player begins the newest level while the event is available.
  // Something has changed that may make the event available, or end it.
  void CheckEventAvailable();
  // Makes the next line that is applied begin a new window, even if the id is the same.
  void BeginAnew();
  void FetchPictures();  // Downloads the event's pictures if the player may soon need them.
  bool IsLoadFromSave = false;  // The applied line comes from this device, not from the server.

  // ---- How far the player has come, for the live-ops server
  // In percent: "50". Events of several rounds give their number and their average, as "3;31".
  std::string GetEventProgressPercent() const;
  void TrackProgressionUpdate();

 protected:
  // Offers by rules stay hidden until their moment has come.
  virtual bool HasCome() const { return true; }

  // ---- Pictures
  // They are downloaded when the player needs fewer levels than this to reach the event.
  static constexpr int LEVEL_BEFORE_DOWN_DLC = 5;
  virtual bool CheckDownloadDLCCondition() const { return true; }
  bool CanDownLoadDLCTextureNow() const;
  virtual void DownloadContentDLC();

  // ---- Levels from which the event is open
  // `unlockLevel` is a level's number, from 1 on.
  static bool HasReached(int unlockLevel);
  // Players who have taken part before stay in, even if the level is raised later.
  bool IsOpenFrom(int unlockLevel) const { return HasReached(unlockLevel) || HasTakenPart(); }
  bool HasTakenPart() const { return Record().numJoinEvent > 0 && !Window().empty(); }
  // The event may begin from UnlockLevel() on, and is shown from SentLevel() on. The server sends both:
  // EventRemoteConfigManager.h.
  int UnlockLevel() const;
  int SentLevel() const;

  // ---- Tables
  // The rows of the table that the setting `key` of KeyUrlDict names. Empty if the table is missing or has a slip. Rows that
  // give nothing are left out: a newer version of the game may know their rewards.
  template <class T>
  std::vector<T> GetConfig(const std::string& key) const {
    return EventInfo ? GetConfigOf<T>(EventInfo->id, key) : std::vector<T>();
  }
  // The same of another window, such as the one whose prizes PayOwed gives. If its table is missing or has a slip, that of the
  // present window counts, so that the player gets something.
  template <class T>
  std::vector<T> GetConfigOf(const std::string& eventId, const std::string& key) const {
    std::vector<T> rows;
    ReadTable(eventId, key, TypeOf<std::vector<T>>(), &rows);
    if (!TableFaults::IsForDesigners()) std::erase_if(rows, [](const T& row) { return !GivesAnything(row); });
    if constexpr (requires(T row) { row.SetData(); })
      for (T& row : rows) row.SetData();
    return rows;
  }

  // ---- Windows
  // The id of the window that the record is about. While the next window begins, that is still the last one.
  const std::string& Window() const { return Record().eventId.empty() ? Record().lastEventId : Record().eventId; }
  // Gives what this window still owes, before its record goes. No popup may open. The tables are those of the window:
  //   listConfig = GetConfigOf<Row>(window, KEY_CONFIG_URL);
  virtual void PayOwed(const std::string& window) {}
  bool IsPayingLastWindow() const { return isPayingLastWindow; }
  // The event is available for the first time in a window.
  virtual void OnJoined() {}

  // ---- Claims
  // Every claim ends with one of these calls. They give the goods, save them together with the manager's mark, and tell the
  // listeners of OnAvailableChanged to look again. Screens show what is returned: see GivenRewards.h. Without location and
  // reason, statistics book the goods under the name of the event's kind.
  //
  // `mark` notes in the record that the prize was taken. It is called only if there is anything to give.
  GivenRewards EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, const std::function<void()>& mark);
  GivenRewards EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason,
                        const std::function<void()>& mark);
  // For managers that claim several steps at once. They check each step, and mark those that give something, before this
  // call.
  GivenRewards GiveMarked(const std::vector<PrimitiveRewardInfo>& rewards);
  GivenRewards GiveMarked(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType, eTEarnLocation reason);

  // Games from before 2 January 2027 have noted prizes here that a mistake in a table withheld. Managers call this in OnRunning
  // and in PayOwed: each prize for which `rewardsOf(name)` gives something is paid and taken out of the list, and the home
  // shows the rewards. Once nobody updates from such a game any more, this can go, together with the lists.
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

  // Calls a method of this manager whenever `event` is raised, until this one is over or gets another line.
  template <class... Args, class C, class R, class... P>
  void ListenUntilOver(Event<Args...>& event, R (C::*method)(P...)) {
    event.Add(static_cast<C*>(this), method, untilOver.get());
  }

  void RegisterAs(const char* saveName);

  virtual BaseDynamicEventSaveData& OwnRecord() = 0;  // The record, to be written.

 private:
  friend class WindowChange;

  void ReadTable(const std::string& eventId, const std::string& key, const ValueType& list, void* rows) const;
  void GoOnInWindow();
  void UnRegisterCallback() { untilOver.reset(); }
  Routine CRCheckTime();
  Routine CRCountDays();

  std::optional<Map<std::string, std::string>> usualSettings;  // KeyDict as the manager has made it.
  eEventStatus eventStatus = eEventStatus::Unknown;
  bool isAvailable = false;
  // The answer that OnAvailableChanged was last raised with. None if another line was applied since: then listeners must be
  // told even if the answer is the same.
  std::optional<bool> toldAvailable = false;
  bool isPayingLastWindow = false;  // PayOwed is running.
  RoutineHandle crCheckTime, crCountDays;
  std::unique_ptr<Tracked> untilOver;  // What ListenUntilOver has added ends with this object.
};

// DynamicEvent: what all managers share. A manager T is reached as T::I, and keeps one record, `saveData`, of the type
// T::SaveData. It is saved under T::SAVE_NAME.
template <class T, class Base = BaseDynamicEvent>
class DynamicEvent : public Base {
 public:
  static constexpr InstanceOf<T> I{};
  static T* FindInstance() { return static_cast<T*>(BaseDynamicEvent::Find(T::TYPE)); }

  eDynamicEventType EventType() const override { return T::TYPE; }
  const BaseDynamicEventSaveData& Record() const override { return static_cast<const T*>(this)->saveData; }
  std::string GetData() override {
    // Some records have `isFinished` only for games from before 1 January 2027, which may run on the player's other device.
    if constexpr (requires { Save().isFinished; })
      if (this->EventStatus() == eEventStatus::Running) Save().isFinished = static_cast<T*>(this)->IsFinished();
    return Json::Write(Save());
  }
  void SetData(const std::string& data) override { Save() = Json::ReadNew<std::decay_t<decltype(Save())>>(data); }
  void RegisterSaveData() override { this->RegisterAs(T::SAVE_NAME); }
  void HandleResetSaveData(const std::string& former) override {
    const auto last = Save();
    SetData(former);
    KeepVideos(last);
    static_cast<T*>(this)->TakeOver(last);
  }
  bool IsFinished() const { return this->CheckEndCondition(); }
  // Another window has begun. Managers copy from `last`, its predecessor's record, what belongs to no single window.
  // `saveData` is the record of the new window already: empty, or as the player left it before.
  void TakeOver(const auto& last) {}

  void CheckSyncData() override {
    const bool isOfOtherProgress = !this->HasReached(this->SentLevel());
    if (isOfOtherProgress) {
      const int joined = Save().numJoinEvent;
      Save() = {};
      Save().numJoinEvent = joined;
      this->SetDataChanged();
    }
    this->CheckEventAvailable();
  }

 protected:
  BaseDynamicEventSaveData& OwnRecord() override { return Save(); }

 private:
  auto& Save() { return static_cast<T*>(this)->saveData; }
  // Where videos pay for packs, the player may have watched most of them for one. The next window sells it again, and counts on.
  void KeepVideos(const auto& last) {
    auto& now = Save();
    if constexpr (requires { now.watchedAdsCount; }) now.watchedAdsCount = last.watchedAdsCount;
    if constexpr (requires { now.checkClaimedPack.value; }) now.checkClaimedPack.value = last.checkClaimedPack.value;
    if constexpr (requires { now.listCheckClaimedChina; }) now.listCheckClaimedChina = last.listCheckClaimedChina;
  }
};
