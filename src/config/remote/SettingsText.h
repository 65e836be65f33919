// SettingsText.h: a setting that travels as parts between ";". A part that can't be read leaves what it would set as it is. Whoever
// listens to SettingFaults hears of it.
#pragma once
#include <cmath>
#include <limits>

#include "config/remote/SettingFaults.h"
#include "engine/core/Text.h"

class SettingsText {
 public:
  explicit SettingsText(std::string_view text) : parts(Text::Split(text, ';')) {}
  size_t Count() const { return parts.size(); }
  // "" when there is no such part.
  std::string_view operator[](size_t i) const { return i < parts.size() ? std::string_view(parts[i]) : std::string_view(); }

  // Has it so many parts?
  bool Has(size_t count) const {
    if (Count() < count && parts != std::vector<std::string>{""})
      SettingFaults::Tell(Text::Format("it has {0} parts; {1} are needed", Count(), count));
    return Count() >= count;
  }
  bool Take(size_t i, int& value) const {
    std::optional<int64_t> number = Text::ToInt((*this)[i]);
    if (!number || *number < std::numeric_limits<int>::min() || *number > std::numeric_limits<int>::max())
      return SettingFaults::TellUnfit((*this)[i], "whole number"), false;
    value = int(*number);
    return true;
  }
  bool Take(size_t i, float& value) const {
    std::optional<double> number = Text::ToFloat((*this)[i]);
    if (!number || !std::isfinite(float(*number))) return SettingFaults::TellUnfit((*this)[i], "number"), false;
    value = float(*number);
    return true;
  }

 private:
  std::vector<std::string> parts;
};
