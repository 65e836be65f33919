/*
 * Cuts the bare name out of a compiler's description of a template: "[T = Shop::Row]" loses all up
 * to "T = ", then "]", then "Shop::".
 */
#include "engine/types/ValueType.h"

std::string_view TypeNameOf(std::string_view pretty) {
  constexpr std::string_view BEFORE_NAME = "T = ";
  const size_t start = pretty.find(BEFORE_NAME);
  if (start == std::string_view::npos) return pretty;
  std::string_view name = pretty.substr(start + BEFORE_NAME.size());
  name = name.substr(0, name.find_first_of(";]"));
  const size_t scope = name.rfind("::");
  return scope == std::string_view::npos ? name : name.substr(scope + 2);
}
