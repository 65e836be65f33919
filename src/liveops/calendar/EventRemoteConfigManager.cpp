// EventRemoteConfigManager.cpp: which gate belongs to which event, and which gate each of the server's settings moves.
#include "liveops/calendar/EventRemoteConfigManager.h"

#include <set>

#include "config/BoosterType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/core/HandIn.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "player/levels/PuzzleData.h"

// HandleConfig finds the gate for a setting by searching these fields for its name, so a field's
// name here is also the name of the server's setting, apart from the exceptions in GateMovedBy.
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

// The manager is looked up at each call, not when this is set up. Callers get a reference to the
// live saveData, so they see new levels as soon as HandleConfig has written them.
static const HandIn gates = [] { RemoteGates::Now = []() -> const RemoteGates& { return EventRemoteConfigManager::I->saveData; }; };

// ---- The gates of each event

EventGate EventRemoteConfigManager::GateOf(eDynamicEventType type) const {
  using enum eDynamicEventType;
  const RemoteGates& gates = saveData;
  // A kind listed with one value keeps notify at -1, so its button never announces it. A kind with
  // its own field here doesn't look at EventLevelUnlockDict at all.
  switch (type) {
    case Pinatas: return {gates.Unlock_Level_Pinata};
    case Festival: return {gates.Unlock_Level_Fireball};
    case LuckySpin: return {gates.Unlock_Level_LuckySpin};
    case Quest: return {gates.Unlock_Level_Quest};
    case Challenge: return {gates.Unlock_Level_Challenge};
    case WinStreak: return {gates.Unlock_Level_WinStreak, gates.Unlock_Notify_Event_WinStreak};
    case MissionPass: return {gates.Unlock_Level_MissionPass, gates.Unlock_Notify_Event_MissionPass};
    case WeeklyContest: return {gates.Unlock_Level_Event_Weekly_Contest};
    case TopRacer: return {gates.Unlock_Level_TopRace, gates.Unlock_Notify_TopRacer};
    case ArcheryArena: return {gates.Unlock_Level_ArcheryArena, gates.Unlock_Notify_Event_ArcheryArena};
    case CollectItems: return {gates.Unlock_Level_Event_Collect_Items};
    case SpaceQuest: return {gates.Unlock_Level_SpaceQuest, gates.Unlock_Notify_SpaceQuest};
    case UserLeague: return {gates.Unlock_Level_UserLeague};
    case Streak: return {gates.Unlock_Level_Streak};
    case InstantShowdown: return {gates.Unlock_Level_InstantShowdown, gates.Unlock_Notify_InstantShowdown};
    case TeamChest: return {gates.Unlock_Level_TeamChest};
    case ChestChase: return {gates.Unlock_Level_Chest_Chase};
    case TeamChestLeague: return {gates.Unlock_Level_TeamChestLeague};
    case GameTheme: return {gates.Unlock_GameTheme};

    case WeekendPack: return {gates.Unlock_Level_StartWeekendPack};
    case WelcomeBack: return {gates.Unlock_Level_Welcome_Back};
    case HardLevel: return {gates.Unlock_HardLevel};
    case OfferDontGiveUp: return {gates.Unlock_OfferDontGiveUp};
    case PiggyBank: return {gates.Unlock_Level_PiggyBank};
    case PickOne: return {gates.Unlock_Level_PickOne};
    // These three kinds share one gate, so a single setting opens them together.
    case ComboPack:
    case OfferAllInOne:
    case Offer7DaysPack: return {gates.Unlock_Level_On_Sale};
    case TeamGift: return {gates.Unlock_Level_Team_Gift};
    case Endless: return {gates.Unlock_Level_EndlessSale};
    case Endless2: return {gates.Unlock_Level_Endless_Sale_2};
    case PromotionPack: return {gates.Unlock_Level_Promotion};
    case DailyBonusAds: return {gates.Unlock_Level_Daily_Ads_Bonus};
    case SuperSale: return {gates.Unlock_Level_Super_Sale};
    case RemoveAds: return {gates.Unlock_Remove_Ads_Offer};
    case PurchaseBonus: return {gates.Unlock_Level_EventRecharge};
    case DiscountPack: return {gates.Unlock_Level_DiscountPack};
    case OfferTravelDeal: return {gates.Unlock_Level_OfferTravelDeal};
    case OfferProgress: return {gates.Unlock_Level_ProgressPack};
    // Kinds without a field of their own fall back on the dictionary. OfferLevelClear, for
    // example, gets unlock 0 from UsualLevels unless the server sends another level.
    default: return {GetEventUnlockLevel(type)};
  }
}

// GetEventUnlockLevel answers with these levels unless the server sends others.
static const Map<eDynamicEventType, int>& UsualLevels() {
  using enum eDynamicEventType;
  // These levels fill only EventLevelUnlockDict. The separate fields of RemoteGates have their own
  // defaults, which this table doesn't touch.
  static const Map<eDynamicEventType, int> LEVELS = {
      {WelcomeBack, 0}, {OfferLevelClear, 0}, {HardLevel, 0},        {OfferDontGiveUp, 0}, {Festival, 13},
      {LuckySpin, 18},  {Endless, 33},        {MissionPass, 36},     {DiscountPack, 45},   {TopRacer, 51},
      {SpaceQuest, 55}, {Streak, 60},         {InstantShowdown, 65}, {ArcheryArena, 51}};
  return LEVELS;
}

// The save is read first, and only then are the gaps filled, so levels saved from the server stay.
// A save without an entry for LuckySpin gets 18 here; without this step its level would read as 0.
// Contains is asked because a saved 0 is a level too.
void EventRemoteConfigManager::SetData(const std::string& data) {
  DynamicEvent::SetData(data);
  for (const auto& [type, level] : UsualLevels())
    if (!saveData.EventLevelUnlockDict.Contains(type)) saveData.EventLevelUnlockDict.Set(type, level);
}

// ---- The server's settings

// The kind of event that a setting opens by its name or number: "Unlock_Level_Pinatas" or "Unlock_Level_16". None for
// settings about something else.
static std::optional<eDynamicEventType> KindOpenedBy(const std::string& setting) {
  // Such a setting can end in the name of a kind as well. Without this check, the value of
  // "Unlock_Notify_TopRacer" would replace the level from which TopRacer is open.
  for (const char* otherPurpose : {"Unlock_Notify_", "End_", "Cheat_"})
    if (setting.starts_with(otherPurpose)) return std::nullopt;
  // Read as a number, it would mean MissionPass, and the sale's level would replace that event's
  // level.
  const bool isSecondEndlessSale = setting == "Unlock_Level_Endless_Sale_2";  // Its 2 isn't the number of a kind.
  if (isSecondEndlessSale) return std::nullopt;
  // Only the part after the last underscore counts, so "Unlock_GameTheme" opens GameTheme, while
  // "Unlock_Level_Event_Weekly_Contest" leaves "Contest", which is no kind. A setting without an
  // underscore is taken whole, since npos + 1 is 0.
  const std::string kind = setting.substr(setting.rfind('_') + 1);
  if (const std::optional<eDynamicEventType> named = Parse<eDynamicEventType>(kind)) return named;
  // For "Unlock_Level_16" this gives 16, which is Pinatas. That is why the numbers of the kinds
  // must not shift.
  const std::optional<int64_t> number = Text::ToInt(kind);
  return number ? std::optional(eDynamicEventType(*number)) : std::nullopt;
}

// The field of RemoteGates that a setting moves. None if it moves none.
static const FieldInfo* GateMovedBy(const std::string& setting) {
  // Two settings have another name than their field.
  if (setting == "Unlock_Level_TopRacer") return EventRemoteConfigManager::SaveData::StaticType().FindField("Unlock_Level_TopRace");
  // The setting is matched letter by letter, so this spelling has to stay as the server sends it.
  if (setting == "Unlcok_Level_OfferTravelDeal")
    return EventRemoteConfigManager::SaveData::StaticType().FindField("Unlock_Level_OfferTravelDeal");
  // A setting with one of these names moves no field. The first two fields are reached through the
  // other names above; the rest keep their defaults.
  static const std::set<std::string> FIELDS_WITHOUT_SETTING = {
      "Unlock_Level_TopRace", "Unlock_Level_OfferTravelDeal", "Unlock_Level_Shop",
      "Unlock_Level_Ranking", "Unlock_Level_Ball_Collection", "Unlock_Level_TeamChestLeague"};
  // SaveData also inherits the record that every event keeps. A setting that happens to have the
  // name of one of those fields must not overwrite it.
  const bool isFieldOfAnyEvent = BaseDynamicEventSaveData::StaticType().FindField(setting) != nullptr;
  if (isFieldOfAnyEvent || FIELDS_WITHOUT_SETTING.contains(setting)) return nullptr;
  // Null for "Unlock_Level_Pinatas", as the field is called Unlock_Level_Pinata. Such a setting
  // changes only the dictionary.
  return EventRemoteConfigManager::SaveData::StaticType().FindField(setting);
}

// Rebuilds all gates from the settings. One setting can act twice: "Unlock_Level_Streak" with "60"
// sets both the dictionary's entry for Streak and the field of that name.
bool EventRemoteConfigManager::HandleConfig() {
  static const Map<std::string, BoosterType> POWERS = {{"Unlock_Level_ThunderBolt", BoosterType::ThunderBolt},
                                                       {"Unlock_Level_Rocket", BoosterType::Rocket},
                                                       {"Unlock_Level_ColorBrush", BoosterType::ColorBrush}};
  // The cast limits the reset to the gates, so the event's own record in BaseDynamicEventSaveData
  // survives. It must come before the loop, which writes over these defaults.
  static_cast<RemoteGates&>(saveData) = {.EventLevelUnlockDict = UsualLevels()};  // What the server no longer sends has no say.
  for (const auto& [setting, value] : EventInfo->CurInfo->keys) {
    const std::optional<eDynamicEventType> openedKind = KindOpenedBy(setting);
    const std::optional<int64_t> level = Text::ToInt(value);
    // A value that isn't a whole number, such as "true", leaves the usual level in place.
    if (openedKind && level) saveData.EventLevelUnlockDict.Set(*openedKind, int(*level));

    const FieldInfo* gate = GateMovedBy(setting);
    if (!gate) continue;
    if (const BoosterType* power = POWERS.Find(setting)) SetPowerLevel(*power, *gate, value);
    else SetGate(*gate, setting, value);
  }
  // Listeners are told after the loop, so they never see a half-filled set of gates.
  OnGatesSent(saveData);
  return true;
}

void EventRemoteConfigManager::SetGate(const FieldInfo& gate, const std::string& setting, const std::string& value) {
  // The field's type decides how the text is read. Fields of other types, such as
  // EventLevelUnlockDict, are left alone.
  const bool isLevel = gate.type->kind == eKind::Int;
  const bool isSwitch = gate.type->kind == eKind::Bool;
  if (!isLevel && !isSwitch) return;
  if (!FromText(value, *gate.type, gate.In(&saveData)))
    Log::Error(setting + ": Cannot parse [" + value + "] to " + (isLevel ? "int" : "bool"));
}

void EventRemoteConfigManager::SetPowerLevel(BoosterType power, const FieldInfo& gate, const std::string& value) {
  if (GameRemoteConfig::IsValueUpdated) return;  // GameRemoteConfig has set the power's level already.
  // HandleConfig has just reset this field to its default, which is the level handed on if the
  // text can't be read. The cast needs an int field, so a setting added to POWERS must belong to
  // one.
  int level = *static_cast<const int*>(gate.In(&saveData));
  if (!FromText(value, level)) Log::Error(gate.name + ": Cannot parse [" + value + "] to int => Use default value");
  PuzzleData::I->SetBoosterUnlockLevel(power, level);
}
