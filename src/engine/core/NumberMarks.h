// NumberMarks.h: what stands between the thousands, and before the decimals, of numbers that people read ("{0:N0}").
#pragma once

namespace Text {
void SetNumberMarks(char32_t thousands, char32_t decimals);
}
