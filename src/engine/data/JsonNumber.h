// JsonNumber.h: numbers of a JSON text, for fields of any size.
#pragma once
#include "engine/types/ValueType.h"

// `word` is a number, true or false; they stand for 1 and 0 where a number is wanted, and any other number than 0 is true.
// Gives false, and leaves the value as it is, when the number doesn't fit, or when the field holds no number.
bool StoreJsonNumber(std::string_view word, const ValueType& type, void* value);
