// SegmentRules.cpp: loads the rules, and finds the segments of the player.
#include "liveops/rules/SegmentRules.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"

// Turns files of rules into a pool of objects by gid, builds the profile's values from a template
// in that pool, and tests segments against them. Load comes first, since a template puts the
// values back to their defaults. SetValInt32 then fills in the player's numbers, and
// GetMatchingSegments judges. Conditions find one another in the pool while they are judged, and
// Holds keeps each answer for the rest of that pass. The names found are kept until a successful
// load or a SetValInt32 call.
FIELDS_OF(GTemplates, gid)
FIELDS_OF(GAttribute, name, attType, description)
FIELDS_OF(GAttributeInt32, defaultVal)
FIELDS_OF(GAttributeString, defaultVal)
FIELDS_OF(GAttributeBaseObj, attTypeGID)
FIELDS_OF(GBaseObjType, name, attrInt32GIDs, attrStringGIDs, attrBaseObjGIDs)
FIELDS_OF(GProfileTemplate)
FIELDS_OF(GCondition)
FIELDS_OF(GConditionProfileInt32, key, cmpVal, cmpType)
FIELDS_OF(GConditionAnd, condGIDs)
FIELDS_OF(GConditionOr, condGIDs)
FIELDS_OF(GUserSegment, name, type, isAnd, condGIDs)

static constexpr size_t MOST_KEYS = 1000;  // In the player's profile.

// ---- Loading

template <class T>
bool SegmentRules::LoadFile(const Map<std::string, std::string>& files) {
  std::string name = T::StaticType().name + ".json";
  const std::string* text = files.Find(name);
  if (!text) return false;
  std::vector<T> objs;
  try {
    // Read into a separate list first, so that a file that breaks off halfway leaves nothing in
    // the pool.
    Json::ReadItems(*text, objs, "objs");
  } catch (const JsonError& error) {
    Log::Error("the segment rules \"" + name + "\": " + error.what());
    return false;
  }
  for (const T& object : objs) pool.Set(object.gid, std::make_shared<T>(object));
  return true;
}

bool SegmentRules::Load(const Map<std::string, std::string>& files) {
  // The new pool starts empty, so objects of the last rules don't mix with the new ones. The old
  // pool is kept at hand in case no file can be read.
  Map<std::string, std::shared_ptr<GTemplates>> lastPool = std::exchange(pool, {});
  // If two files have an object with the same gid, the later file counts.
  const bool isLoaded[] = {
      LoadFile<GAttributeInt32>(files),   LoadFile<GAttributeString>(files), LoadFile<GBaseObjType>(files),
      LoadFile<GAttributeBaseObj>(files), LoadFile<GProfileTemplate>(files), LoadFile<GConditionProfileInt32>(files),
      LoadFile<GConditionAnd>(files),     LoadFile<GConditionOr>(files),     LoadFile<GUserSegment>(files),
  };
  // One file read out of the nine is enough for the new pool to stay.
  if (std::ranges::count(isLoaded, true) == 0) {
    pool = std::move(lastPool);
    return false;
  }
  // Without a template, the profile keeps its present keys and values.
  if (const GProfileTemplate* profileTemplate = FindFirst<GProfileTemplate>()) BuildProfile(*profileTemplate);
  std::vector<std::shared_ptr<GUserSegment>> segments;
  for (const auto& [gid, object] : pool)
    if (auto segment = std::dynamic_pointer_cast<GUserSegment>(object)) segments.push_back(segment);
  // If the new rules have no segment, the previous ones go on counting. The shared pointers keep
  // them alive though their pool is gone.
  if (!segments.empty()) listAllUserSegments = std::move(segments);
  isMatchingKnown = false;
  return true;
}

template <class T>
const T* SegmentRules::FindFirst() const {
  for (const auto& [gid, object] : pool)
    if (const auto* found = dynamic_cast<const T*>(object.get())) return found;
  return nullptr;
}

template <class T>
const T* SegmentRules::Find(const std::string& gid) const {
  const std::shared_ptr<GTemplates>* object = pool.Find(gid);
  // A gid of an object of another class counts as unknown. Asking for a base class works too:
  // FindCondition gets every kind of condition this way.
  return object ? dynamic_cast<const T*>(object->get()) : nullptr;
}

void SegmentRules::BuildProfile(const GProfileTemplate& profileTemplate) {
  valInt32s.Clear();
  valStrings.Clear();
  std::vector<const GBaseObjType*> above;
  AddKeys(profileTemplate, profileTemplate.name, above);
  isReady = true;
}

// Walks down the groups and joins their names to keys: a template "UserInfor" with a group "Pay"
// that has "TotalDay" gives "UserInfor/Pay/TotalDay". `above` holds the types on the way down to
// this one, so a type that contains itself ends there instead of recursing forever.
void SegmentRules::AddKeys(const GBaseObjType& type, const std::string& path, std::vector<const GBaseObjType*>& above) {
  if (valInt32s.Count() + valStrings.Count() > MOST_KEYS || std::count(above.begin(), above.end(), &type)) return;
  above.push_back(&type);
  for (const std::string& gid : type.attrInt32GIDs)
    if (const auto* attribute = Find<GAttributeInt32>(gid)) valInt32s.Set(path + "/" + attribute->name, attribute->defaultVal);
  for (const std::string& gid : type.attrStringGIDs)
    if (const auto* attribute = Find<GAttributeString>(gid)) valStrings.Set(path + "/" + attribute->name, attribute->defaultVal);
  for (const std::string& gid : type.attrBaseObjGIDs) {
    const auto* group = Find<GAttributeBaseObj>(gid);
    const auto* below = group ? Find<GBaseObjType>(group->attTypeGID) : nullptr;
    if (below) AddKeys(*below, path + "/" + group->name, above);
  }
  // Taken off again, so that a neighbouring group may use the same type.
  above.pop_back();
}

void SegmentRules::SetValInt32(const std::string& key, int val) {
  if (int* known = valInt32s.Find(key)) *known = val;
  // Only marks the names as out of date. Many values set in a row thus cost a single new pass, at
  // the next question.
  isMatchingKnown = false;
}

// ---- Judging

const std::vector<std::string>& SegmentRules::GetMatchingSegments() {
  // Before the first profile is built, the list is returned as it is and not marked as known, so
  // judging still happens once there is a profile.
  if (!isReady || isMatchingKnown) return matchingSegments;
  isMatchingKnown = true;
  matchingSegments.clear();
  // These answers belong to earlier values, and perhaps to conditions that are gone.
  results.Clear();
  for (const auto& segment : listAllUserSegments)
    if (segment->CheckVal(*this)) matchingSegments.push_back(segment->name);
  return matchingSegments;
}

std::string SegmentRules::GetCurrentSegmentByType(int type) {
  const std::vector<std::string>& names = GetMatchingSegments();
  for (const auto& segment : listAllUserSegments)
    if (segment->type == type && std::count(names.begin(), names.end(), segment->name)) return segment->name;
  return {};
}

const GCondition* SegmentRules::FindCondition(const std::string& gid) const { return Find<GCondition>(gid); }

// If two And conditions A and B need each other, A is noted as false, B asks for A and fails, and
// so A fails too, without endless recursion.
bool SegmentRules::Holds(const GCondition& condition) {
  if (const bool* known = results.Find(&condition)) return *known;
  results.Set(&condition, false);  // The answer that the condition gets if it depends on itself.
  bool holds = condition.CheckVal(*this);
  results.Set(&condition, holds);
  return holds;
}

bool GConditionProfileInt32::CheckVal(SegmentRules& rules) const {
  // A key that the profile lacks reads as 0: "less than 4" then holds, and "at least 4" doesn't.
  int value = rules.GetValInt32(key);
  switch (COMPARE_TYPE(cmpType)) {
    case COMPARE_TYPE::LESS: return value < cmpVal;
    case COMPARE_TYPE::LESS_EQUAL: return value <= cmpVal;
    case COMPARE_TYPE::EQUAL: return value == cmpVal;
    case COMPARE_TYPE::NOT_EQUAL: return value != cmpVal;
    case COMPARE_TYPE::GREATER: return value > cmpVal;
    case COMPARE_TYPE::GREATER_EQUAL: return value >= cmpVal;
  }
  // A cmpType outside 1 to 6, such as the default 0, never holds.
  return false;
}

bool GConditionAnd::CheckVal(SegmentRules& rules) const {
  for (const std::string& condGID : condGIDs) {
    const GCondition* condition = rules.FindCondition(condGID);
    if (!condition || !rules.Holds(*condition)) return false;
  }
  return true;
}

bool GConditionOr::CheckVal(SegmentRules& rules) const {
  for (const std::string& condGID : condGIDs) {
    const GCondition* condition = rules.FindCondition(condGID);
    // The order matters here: a condition that holds before the unknown gid has already given
    // true, but one after it is not asked.
    if (!condition) return false;
    if (rules.Holds(*condition)) return true;
  }
  return condGIDs.empty();
}

bool GUserSegment::CheckVal(SegmentRules& rules) const {
  for (const std::string& condGID : condGIDs) {
    const GCondition* condition = rules.FindCondition(condGID);
    if (!condition) continue;
    const bool holds = rules.Holds(*condition);
    if (isAnd && !holds) return false;
    if (!isAnd && holds) return true;
  }
  // If all gids are unknown, the segment matches with `isAnd` and not without it. An empty list
  // matches either way.
  return isAnd || condGIDs.empty();
}
