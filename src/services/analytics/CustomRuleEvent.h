// CustomRuleEvent.h: a rule that the server can send. When a certain event happens in the game, the attribution service gets
// an event, too. With this one it hears when the player ends one of the levels 11 to 19:
//
//   {"eventName": "level_end", "paramName": "level", "paramValue": "10;20", "comparisonMethod": "><",
//    "appsflyerEventName": "af_level_11_to_19"}
#pragma once
#include "services/analytics/TrackingValues.h"

struct CustomRuleEvent {
  FIELDS(CustomRuleEvent)
  std::string eventName;
  std::string paramName;   // the value of the event that is compared. Empty: the rule fits every event of this name.
  std::string paramValue;  // "10;20": with what it is compared. Empty: the event only has to have the value.
  // = > < >= <=: it must be so for one of the values. ><: it lies between two values. <>: it lies outside of them.
  std::string comparisonMethod;
  std::string appsflyerEventName;

  // Must be called once before ProcessEvent. Returns false if the rule makes no sense.
  bool Build();
  // Does the rule fit an event with these values? The caller has compared the event's name.
  bool ProcessEvent(const TrackingValues& parameters) const;

  enum class eCompareType : int { None, Equal, More, Less, Equal_More, Equal_Less, Inside, Outside };

 private:
  bool Compare(int value) const;
  eCompareType compareType = eCompareType::None;
  std::vector<std::string> stringValueList;
  std::vector<int> intValueList;
};
