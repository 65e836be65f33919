// LinkText.h: for ValueText.cpp, the part of short texts that needs the assets folder. A Res is written as the name of its file,
// and a Ref to a template as the name of the template's layout.
#pragma once
#include "engine/types/ValueType.h"

// An empty name empties the value. Both give false, and leave the value as it is, when there is nothing of this name and type.
bool ReadResource(std::string_view name, const ValueType& type, void* value);
// The value then refers to the template, or to the template's component of the right type.
bool ReadTemplate(std::string_view name, const ValueType& type, void* value);

std::string ResourceText(const ValueType& type, const void* value);
// For log lines: where the target is, whether it belongs to a template or not.
std::string TargetText(Handle target);
