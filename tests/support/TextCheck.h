// TextCheck.h: checks the texts in all languages: that none is missing, empty or there twice, and that all languages use the same
// values.
#pragma once
#include "support/ContentFault.h"

void CheckTexts(std::vector<ContentFault>& faults);
