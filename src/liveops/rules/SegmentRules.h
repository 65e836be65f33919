// SegmentRules.h: rules that sort players into segments, which are groups with similar habits. They come from the live-ops
// server as files, one for each class here. Objects refer to each other by `gid`. A segment holds conditions, and these
// compare values of the player's profile:
//
//   GUserSegment "Heavy_Payer" → GConditionAnd → GConditionProfileInt32 "UserInfor/Pay/PurchaseTime" >= 4
#pragma once
#include "engine/types/Fields.h"

class SegmentRules;

struct GTemplates {
  FIELDS(GTemplates)
  std::string gid;
  virtual ~GTemplates() = default;
};

// ---- The values of the player's profile
// A template says which values there are. Each is named by its path through the groups: "UserInfor/Pay/TotalDay".

struct GAttribute : GTemplates {
  FIELDS(GAttribute)
  std::string name, attType = "UNKNOWN", description;
};
struct GAttributeInt32 : GAttribute {
  FIELDS(GAttributeInt32)
  int defaultVal = 0;
};
struct GAttributeString : GAttribute {
  FIELDS(GAttributeString)
  std::string defaultVal;
};
// A group of values.
struct GAttributeBaseObj : GAttribute {
  FIELDS(GAttributeBaseObj)
  std::string attTypeGID;  // The GBaseObjType that lists the values of the group.
};
struct GBaseObjType : GTemplates {
  FIELDS(GBaseObjType)
  std::string name;
  std::vector<std::string> attrInt32GIDs, attrStringGIDs, attrBaseObjGIDs;
};
struct GProfileTemplate : GBaseObjType {
  FIELDS(GProfileTemplate)
  GProfileTemplate() { name = "GProfile"; }
};

// ---- Conditions

struct GCondition : GTemplates {
  FIELDS(GCondition)
  virtual bool CheckVal(SegmentRules& rules) const = 0;
};
enum class COMPARE_TYPE : int { LESS = 1, LESS_EQUAL, EQUAL, NOT_EQUAL, GREATER, GREATER_EQUAL };
struct GConditionProfileInt32 : GCondition {
  FIELDS(GConditionProfileInt32)
  std::string key;
  int cmpVal = 0, cmpType = 0;
  bool CheckVal(SegmentRules& rules) const override;
};
// Both kinds of groups hold if they are empty. They fail if they come to a condition that doesn't exist.
struct GConditionAnd : GCondition {
  FIELDS(GConditionAnd)
  std::vector<std::string> condGIDs;
  bool CheckVal(SegmentRules& rules) const override;
};
struct GConditionOr : GCondition {
  FIELDS(GConditionOr)
  std::vector<std::string> condGIDs;
  bool CheckVal(SegmentRules& rules) const override;
};

// ---- Segments

enum class USER_SEGMENT_TYPE : int { GENERAL, PAYMENT, ACTIVITY };
struct GUserSegment : GTemplates {
  FIELDS(GUserSegment)
  std::string name;
  int type = 0;
  bool isAnd = false;
  // All of these conditions must hold if `isAnd`, else one of them. Those that don't exist are passed over.
  std::vector<std::string> condGIDs;
  bool CheckVal(SegmentRules& rules) const;
};

// SegmentRules: all rules and the player's profile.
class SegmentRules {
 public:
  // `files` holds the contents by name. Files that are missing or broken add nothing. False if no file could be read: then
  // the last rules stay.
  bool Load(const Map<std::string, std::string>& files);
  // Forgets all conditions. The profile and the names of segments stay.
  void Clear() { pool.Clear(); }

  // ---- The profile. Values that the rules don't have are 0, and can't be set
  bool IsReady() const { return isReady; }
  int GetValInt32(const std::string& key) const { return valInt32s.Get(key); }
  void SetValInt32(const std::string& key, int val);

  // ---- Segments
  size_t GetSegmentRuleCount() const { return listAllUserSegments.size(); }
  // The names of all segments that the player belongs to, in the order of the rules.
  const std::vector<std::string>& GetMatchingSegments();
  // The first segment of this type that the player belongs to. Empty if there is none.
  std::string GetCurrentSegmentByType(int type);

  // ---- For conditions
  const GCondition* FindCondition(const std::string& gid) const;
  // A condition that depends on itself doesn't hold.
  bool Holds(const GCondition& condition);

 private:
  template <class T>
  [[nodiscard]] bool LoadFile(const Map<std::string, std::string>& files);
  template <class T>
  const T* Find(const std::string& gid) const;
  template <class T>
  const T* FindFirst() const;
  void BuildProfile(const GProfileTemplate& profileTemplate);
  void AddKeys(const GBaseObjType& type, const std::string& path, std::vector<const GBaseObjType*>& above);

  Map<std::string, std::shared_ptr<GTemplates>> pool;  // All objects of the rules, by gid.
  Map<std::string, int> valInt32s;
  Map<std::string, std::string> valStrings;
  bool isReady = false;
  std::vector<std::shared_ptr<GUserSegment>> listAllUserSegments;
  std::vector<std::string> matchingSegments;
  bool isMatchingKnown = false;
  Map<const GCondition*, bool> results;  // Conditions whose answer is known, while GetMatchingSegments runs.
};
