// ValueText.h: values of any type as short texts, and back.
//
// Layouts, tables, arguments and log lines write values like this: `5`, `-0.5`, `true`, `Purple`, `10,20`, `#FF8800`.
// Between the items of a list stands `listMark`. A comma is read as well, if the items themselves have none. Records and maps
// are written as JSON. A resource is written as its name, and a Ref to a template as the name of its layout.
//
//   std::vector<int> prices = {50, 80};
//   ToText(prices)                       // "50;80"
//   FromText("10;20;30", prices)
#pragma once
#include "engine/types/ValueType.h"

// Gives false and leaves the value as it is when the text doesn't fit the type.
bool FromText(std::string_view text, const ValueType& type, void* value, char listMark = ';');
template <class T>
bool FromText(std::string_view text, T& value, char listMark = ';') {
  return FromText(text, TypeOf<T>(), &value, listMark);
}

std::string ToText(const ValueType& type, const void* value, char listMark = ';');
template <class T>
std::string ToText(const T& value, char listMark = ';') {
  return ToText(TypeOf<T>(), &value, listMark);
}
