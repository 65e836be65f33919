// LabelTexts.h: makes texts fit to be shown.
#pragma once
#include <string>
#include <string_view>

class Label;

namespace SharedHelper {
std::string AddSpaceBetweenWords(std::string_view input);  // "ShopMenu" becomes "Shop Menu".
// Writes a text on a label. If the text is too wide, it is cut, and ends with "...". With a `maxLength`, in 16-bit units, only
// texts that are longer are cut, and then also until they fit.
void GetTextEllipsis(Label* text, const std::string& content, int maxLength = -1);
}  // namespace SharedHelper
