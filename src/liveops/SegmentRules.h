// SegmentRules.h: what the rules are made of that sort players into segments. They come from the server as files, one for
// each class, and refer to each other by `gid`.
//
//   GUserSegment "Heavy_Payer" → GConditionAnd → GConditionProfileInt32 "UserInfor/Pay/PurchaseTime" >= 4
#pragma once
#include "engine/core/Fields.h"

class SegmentRules;

struct GTemplates {
  FIELDS(GTemplates)
  std::string gid;
  virtual ~GTemplates() = default;
};

// ---- The values of a player's profile. A template names them by path: "UserInfor/Pay/TotalDay"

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
  std::string attTypeGID;  // of its GBaseObjType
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
// Groups without conditions hold; one that is missing makes the group fail.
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
  std::vector<std::string> condGIDs;  // those that are missing are passed over
  bool CheckVal(SegmentRules& rules) const;
};

// All of them, and the player's profile.
class SegmentRules {
 public:
  // Files of a kind that is missing or broken add nothing. False when there was none at all: the old rules stay.
  bool Load(const Map<std::string, std::string>& files);
  void Clear() { pool.Clear(); }  // profile and segments stay, but conditions find nothing any more

  // ---- The profile; unknown values are 0, and can't be set
  bool IsReady() const { return isReady; }
  int GetValInt32(const std::string& key) const { return valInt32s.Get(key); }
  void SetValInt32(const std::string& key, int val);

  // ---- Segments, in the order of the rules
  size_t GetSegmentRuleCount() const { return listAllUserSegments.size(); }
  const std::vector<std::string>& GetMatchingSegments();
  // The first one of this type that the player belongs to; empty when there is none.
  std::string GetCurrentSegmentByType(int type);

  // ---- For conditions
  const GCondition* FindCondition(const std::string& gid) const;
  // One that depends on itself does not hold.
  bool Holds(const GCondition& condition);

 private:
  template <class T>
  bool LoadFile(const Map<std::string, std::string>& files);
  template <class T>
  const T* Find(const std::string& gid) const;
  void BuildProfile(const GProfileTemplate& profileTemplate);
  void AddKeys(const GBaseObjType& type, const std::string& path, std::vector<const GBaseObjType*>& above);

  Map<std::string, std::shared_ptr<GTemplates>> pool;  // by gid
  Map<std::string, int> valInt32s;
  Map<std::string, std::string> valStrings;
  bool isReady = false;
  std::vector<std::shared_ptr<GUserSegment>> listAllUserSegments;
  std::vector<std::string> matchingSegments;
  bool isMatchingKnown = false;
  Map<const GCondition*, bool> results;  // of the judgement that is under way
};
