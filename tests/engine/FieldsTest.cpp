#include <gtest/gtest.h>

#include <set>

#include "engine/types/Fields.h"

static bool HasNames(const ValueType& type) {
  return (type.kind != eKind::Enum || type.names) && (!type.item || HasNames(*type.item)) && (!type.key || HasNames(*type.key));
}

// A field table that sees an enumeration without its NAMES compiles, but layouts and tables can't name its members.
TEST(Fields, KnowTheNamesOfTheirEnumerations) {
  std::set<std::string> nameless;
  for (const TypeInfo* type : TypeInfo::All())
    for (const FieldInfo& field : type->fields)
      if (!HasNames(*field.type)) nameless.insert(field.name);
  EXPECT_EQ(nameless, (std::set<std::string>{"AdsRewardData", "textureWrapMode"}));  // always numbers
}
