// EventRemoteConfigManager.cpp: which setting holds the gate of which event, and how settings are read.
#include "liveops/EventRemoteConfigManager.h"

#include "config/BoosterType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/core/HandIn.h"
#include "liveops/eDynamicEventType.h"
#include "player/PuzzleData.h"

// Turns the server's settings into gates and answers which gate an event has. HandleConfig passes
// each setting to SetEventLevel, which fills EventLevelUnlockDict by kind, and to SetGate, which
// fills the field of the same name or hands a power's level to PuzzleData. Both write to saveData,
// which GateOf and RemoteGates::Now read. Listeners of OnGatesSent are called once all settings
// are in.
FIELDS_OF(EventRemoteConfigManager::SaveData, Unlock_Level_TeamChest, Unlock_Level_Pinata, Unlock_Level_ThunderBolt,
          Unlock_Level_ColorBrush, Unlock_Level_Rocket, EventLevelUnlockDict, Unlock_Level_FreeCoins, Unlock_Level_SaveProgress,
          End_Level_SaveProgress, Unlock_Level_StartWeekendPack, Unlock_Level_Welcome_Back, Unlock_Level_RemoveAds_Icon,
          End_Level_RemoveAds, Unlock_Remove_Ads_Offer, Unlock_Level_Fireball, Unlock_Level_Festival_Pack, Unlock_Level_DailyBonus,
          Unlock_Level_PiggyBank, Unlock_Level_PickOne, Unlock_Level_On_Sale, Unlock_Level_LuckySpin, Unlock_Level_Team_Gift,
          Unlock_Level_Teams, Unlock_Level_Turret_Collection, Unlock_Level_Collection, Unlock_Level_Shop, Unlock_Level_Ranking,
          Unlock_Level_Quest, Unlock_Level_Challenge, Unlock_Level_FirstTry, Unlock_Level_EndlessSale, Unlock_Level_Endless_Sale_2,
          Unlock_Level_Promotion, Unlock_Level_MissionPass, Unlock_Level_Daily_Ads_Bonus, Unlock_Level_Super_Sale,
          Unlock_Level_EventRecharge, Unlock_Level_Event_Weekly_Contest, Unlock_Level_DiscountPack, Unlock_Level_TopRace,
          Unlock_Level_Event_Collect_Items, Unlock_Level_SpaceQuest, Unlock_Level_UserLeague, Unlock_Level_Streak,
          Unlock_Level_InstantShowdown, Unlock_Level_Chest_Chase, Cheat_Coin_PiggyBank, Cheat_Welcome_Back, Cheat_Maxed_Out,
          Cheat_ShowPack, Unlock_OfferDontGiveUp, Unlock_HardLevel, Unlock_GameTheme, Unlock_Level_StarChest,
          Unlock_Level_LevelChest, End_StarChest, End_LevelChest, Unlock_Level_Ball_Collection, Unlock_Level_TeamChestLeague,
          Unlock_Level_ArcheryArena, Unlock_Level_WinStreak, Unlock_Level_ProgressPack, Unlock_Level_OfferTravelDeal,
          Unlock_Notify_TopRacer, Unlock_Notify_Event_ArcheryArena, Unlock_Notify_SpaceQuest, Unlock_Notify_Event_WinStreak,
          Unlock_Notify_Event_MissionPass, Unlock_Notify_InstantShowdown)
FIELDS_OF(EventRemoteConfigManager, saveData)
const eDynamicEventType EventRemoteConfigManager::TYPE = eDynamicEventType::RemoteConfig;

// The inner function looks up the manager at each call and returns a reference to its live record,
// so callers see new levels as soon as they are set.
static const HandIn gates = [] { RemoteGates::Now = []() -> const RemoteGates& { return EventRemoteConfigManager::I->saveData; }; };

// The fields of RemoteGates in which each kind of event has its gates. A kind without an entry here has only
// EventLevelUnlockDict.
struct GateFields {
  // Pointers to members, so that the table can be constant while GateOf reads the value from the
  // record as it is at that moment.
  int RemoteGates::* unlock;
  // Null for a kind without such a gate; GateOf then answers -1.
  int RemoteGates::* notify = nullptr;
};
using enum eDynamicEventType;
// GateOf reads a kind listed here from its field alone and doesn't look into EventLevelUnlockDict
// for it. SetEventLevel uses the table too, to tell whether a setting belongs to the kind that its
// name ends with. A change to Unlock_Level_On_Sale moves three offers at once.
static const Map<eDynamicEventType, GateFields> EVENT_GATES = {
    // events
    {Pinatas, {&RemoteGates::Unlock_Level_Pinata}},
    {Festival, {&RemoteGates::Unlock_Level_Fireball}},
    {LuckySpin, {&RemoteGates::Unlock_Level_LuckySpin}},
    {Quest, {&RemoteGates::Unlock_Level_Quest}},
    {Challenge, {&RemoteGates::Unlock_Level_Challenge}},
    {WinStreak, {&RemoteGates::Unlock_Level_WinStreak, &RemoteGates::Unlock_Notify_Event_WinStreak}},
    {MissionPass, {&RemoteGates::Unlock_Level_MissionPass, &RemoteGates::Unlock_Notify_Event_MissionPass}},
    {WeeklyContest, {&RemoteGates::Unlock_Level_Event_Weekly_Contest}},
    {TopRacer, {&RemoteGates::Unlock_Level_TopRace, &RemoteGates::Unlock_Notify_TopRacer}},
    {ArcheryArena, {&RemoteGates::Unlock_Level_ArcheryArena, &RemoteGates::Unlock_Notify_Event_ArcheryArena}},
    {CollectItems, {&RemoteGates::Unlock_Level_Event_Collect_Items}},
    {SpaceQuest, {&RemoteGates::Unlock_Level_SpaceQuest, &RemoteGates::Unlock_Notify_SpaceQuest}},
    {UserLeague, {&RemoteGates::Unlock_Level_UserLeague}},
    {Streak, {&RemoteGates::Unlock_Level_Streak}},
    {InstantShowdown, {&RemoteGates::Unlock_Level_InstantShowdown, &RemoteGates::Unlock_Notify_InstantShowdown}},
    {TeamChest, {&RemoteGates::Unlock_Level_TeamChest}},
    {ChestChase, {&RemoteGates::Unlock_Level_Chest_Chase}},
    {TeamChestLeague, {&RemoteGates::Unlock_Level_TeamChestLeague}},
    {GameTheme, {&RemoteGates::Unlock_GameTheme}},
    // offers, some of which share a gate
    {WeekendPack, {&RemoteGates::Unlock_Level_StartWeekendPack}},
    {WelcomeBack, {&RemoteGates::Unlock_Level_Welcome_Back}},
    {HardLevel, {&RemoteGates::Unlock_HardLevel}},
    {OfferDontGiveUp, {&RemoteGates::Unlock_OfferDontGiveUp}},
    {PiggyBank, {&RemoteGates::Unlock_Level_PiggyBank}},
    {PickOne, {&RemoteGates::Unlock_Level_PickOne}},
    {ComboPack, {&RemoteGates::Unlock_Level_On_Sale}},
    {OfferAllInOne, {&RemoteGates::Unlock_Level_On_Sale}},
    {Offer7DaysPack, {&RemoteGates::Unlock_Level_On_Sale}},
    {TeamGift, {&RemoteGates::Unlock_Level_Team_Gift}},
    {Endless, {&RemoteGates::Unlock_Level_EndlessSale}},
    {Endless2, {&RemoteGates::Unlock_Level_Endless_Sale_2}},
    {PromotionPack, {&RemoteGates::Unlock_Level_Promotion}},
    {DailyBonusAds, {&RemoteGates::Unlock_Level_Daily_Ads_Bonus}},
    {SuperSale, {&RemoteGates::Unlock_Level_Super_Sale}},
    {RemoveAds, {&RemoteGates::Unlock_Remove_Ads_Offer}},
    {PurchaseBonus, {&RemoteGates::Unlock_Level_EventRecharge}},
    {DiscountPack, {&RemoteGates::Unlock_Level_DiscountPack}},
    {OfferTravelDeal, {&RemoteGates::Unlock_Level_OfferTravelDeal}},
    {OfferProgress, {&RemoteGates::Unlock_Level_ProgressPack}}};

// EventLevelUnlockDict holds these levels until the server sends others.
static const Map<eDynamicEventType, int> FIRST_LEVELS = {
    {WelcomeBack, 0}, {OfferLevelClear, 0}, {HardLevel, 0},        {OfferDontGiveUp, 0}, {Festival, 13},
    {LuckySpin, 18},  {Endless, 33},        {MissionPass, 36},     {DiscountPack, 45},   {TopRacer, 51},
    {SpaceQuest, 55}, {Streak, 60},         {InstantShowdown, 65}, {ArcheryArena, 51}};

// With Unlock_Level_Pinata at 20, Pinatas gets {20, -1}. OfferLevelClear has no entry in the
// table, so its level comes from EventLevelUnlockDict, which starts at 0 for it, and `notify`
// keeps its default of -1.
EventGate EventRemoteConfigManager::GateOf(eDynamicEventType type) const {
  const GateFields* fields = EVENT_GATES.Find(type);
  if (!fields) return {GetEventUnlockLevel(type)};
  return {saveData.*fields->unlock, fields->notify ? saveData.*fields->notify : -1};
}

// Some settings have another name than the field that they set. Those with "" set no field.
static const Map<std::string, std::string> OTHER_NAMES = {{"Unlock_Level_TopRacer", "Unlock_Level_TopRace"},
                                                          {"Unlcok_Level_OfferTravelDeal", "Unlock_Level_OfferTravelDeal"},
                                                          {"Unlock_Level_TopRace", ""},
                                                          {"Unlock_Level_OfferTravelDeal", ""},
                                                          {"Unlock_Level_Shop", ""},
                                                          {"Unlock_Level_Ranking", ""},
                                                          {"Unlock_Level_Ball_Collection", ""},
                                                          {"Unlock_Level_TeamChestLeague", ""}};

// The gates of powers are kept in PuzzleData, not here.
static const Map<std::string, BoosterType> POWERS = {{"Unlock_Level_ThunderBolt", BoosterType::ThunderBolt},
                                                     {"Unlock_Level_Rocket", BoosterType::Rocket},
                                                     {"Unlock_Level_ColorBrush", BoosterType::ColorBrush}};

void EventRemoteConfigManager::SetData(const std::string& data) {
  DynamicEvent::SetData(data);
  // Runs after the base class has had the data, and fills in only the kinds that are lacking, so
  // that a level from the server isn't put back to its first value. Contains is needed here
  // because Get answers 0 both for a missing kind and for a level of 0.
  for (const auto& [type, level] : FIRST_LEVELS)
    if (!saveData.EventLevelUnlockDict.Contains(type)) saveData.EventLevelUnlockDict.Set(type, level);
}

bool EventRemoteConfigManager::HandleConfig() {
  // A gate that the settings don't mention keeps the value it has in the record.
  for (const auto& [key, value] : EventInfo->CurInfo->keys) {
    // Each setting goes to both methods, and each of them skips what isn't its own.
    // "Unlock_Level_TopRacer" passes both: it sets the level of TopRacer in EventLevelUnlockDict
    // and the field Unlock_Level_TopRace.
    SetEventLevel(key, value);
    SetGate(key, value);
  }
  // Only after the loop, so that listeners don't get a mix of old and new gates.
  OnGatesSent(saveData);
  return true;
}

static const FieldInfo* FieldOf(const std::string& key) {
  // A key without an entry in OTHER_NAMES stands for itself. Both callers must be ready for null,
  // as a setting may name no field.
  return EventRemoteConfigManager::SaveData::StaticType().FindField(OTHER_NAMES.Get(key, key));
}

// "Unlock_Level_Pinatas" and "Unlock_Level_16" both set the level of the kind with this name or number. If the setting
// belongs to the gate of another feature, it sets only that.
void EventRemoteConfigManager::SetEventLevel(const std::string& key, const std::string& value) {
  // Without an underscore, rfind gives npos, and adding 1 wraps that to 0, so the whole key is
  // taken as the kind.
  const std::string kind = key.substr(key.rfind('_') + 1);
  std::optional<eDynamicEventType> type = Parse<eDynamicEventType>(kind);
  const std::optional<int64_t> number = Text::ToInt(kind);
  // The number counts only if the text isn't the name of a kind. It isn't compared with the known
  // kinds.
  if (!type && number) type = eDynamicEventType(*number);
  const std::optional<int64_t> level = Text::ToInt(value);
  // No error is logged, because settings that have nothing to do with a kind of event come through
  // here too.
  if (!type || !level) return;

  const GateFields* gate = EVENT_GATES.Find(*type);
  const FieldInfo* field = FieldOf(key);
  // The two sides describe fields in different ways, FieldInfo and pointer to member, so their
  // addresses within saveData are compared. "Unlock_Notify_Event_WinStreak" ends with the kind
  // WinStreak, but its field isn't that kind's `unlock`; without this test, the level for the
  // announcement would replace the level from which the event is open.
  const bool isGateOfOther = field && (!gate || field->In(&saveData) != &(saveData.*gate->unlock));
  if (!isGateOfOther) saveData.EventLevelUnlockDict.Set(*type, int(*level));
}

void EventRemoteConfigManager::SetGate(const std::string& key, const std::string& value) {
  const FieldInfo* field = FieldOf(key);
  // This keeps a setting from overwriting the event's own record. It relies on
  // BaseDynamicEventSaveData being the first base of SaveData, with the gates behind it.
  const bool isGate = field && field->offset >= sizeof(BaseDynamicEventSaveData);  // Every event has the fields before it.
  if (!isGate) return;
  // Looked up by the setting's own name, and only after the test above, so a new power also needs
  // an int field in SaveData that FieldOf finds for its key.
  if (const BoosterType* power = POWERS.Find(key)) {
    if (GameRemoteConfig::IsValueUpdated) return;  // GameRemoteConfig has set the power's level already.
    // A copy that starts with the field's value, which serves as the default if the text can't be
    // parsed. The level goes to PuzzleData, and the field itself stays as it was.
    int level = *static_cast<int*>(field->In(&saveData));
    if (!FromText(value, level)) Log::Error(key + ": Cannot parse [" + value + "] to int => Use default value");
    PuzzleData::I->SetBoosterUnlockLevel(*power, level);
    return;
  }
  const bool isNumber = field->type->kind == eKind::Int;
  const bool isSwitch = field->type->kind == eKind::Bool;
  // Fields of other kinds, such as EventLevelUnlockDict, can't be set by their name.
  if (!isNumber && !isSwitch) return;
  // Writes straight into the record, in the type that the field has. A failure is logged, and
  // HandleConfig goes on with the next setting.
  if (!FromText(value, *field->type, field->In(&saveData)))
    Log::Error(key + ": Cannot parse [" + value + "] to " + (isNumber ? "int" : "bool"));
}
