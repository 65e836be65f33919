// NumberMarks.h: the marks in numbers that players read, such as 1,234.5 in English and 1.234,5 in German. Terms.cpp sets them
// with the language; Text::Format uses them for forms like "{0:N0}".
#pragma once

namespace Text {
void SetNumberMarks(char32_t thousands, char32_t decimals);
}
