// CustomRuleEvent.h: a rule from outside that makes an event of the attribution service from another event:
//
//   {"eventName": "level_end", "paramName": "level", "paramValue": "10;20", "comparisonMethod": "><",
//    "appsflyerEventName": "af_level_11_to_19"}
#pragma once
#include "services/analytics/TrackingValues.h"

struct CustomRuleEvent {
  FIELDS(CustomRuleEvent)
  std::string eventName;
  std::string paramName;         // empty: every event of the name
  std::string paramValue;        // "a;b"; empty: every event that has the parameter
  std::string comparisonMethod;  // = > < >= <= with any of the values; >< between two of them, <> outside
  std::string appsflyerEventName;

  // False for a rule that means nothing.
  bool Build();
  bool ProcessEvent(const TrackingValues& parameters) const;

  enum class eCompareType : int { None, Equal, More, Less, Equal_More, Equal_Less, Inside, Outside };

 private:
  bool Compare(int value) const;
  eCompareType compareType = eCompareType::None;
  std::vector<std::string> stringValueList;
  std::vector<int> intValueList;
};
