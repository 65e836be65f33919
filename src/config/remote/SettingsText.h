// SettingsText.h: many remote settings are texts of several parts with ";" between them. This reads the parts:
//
//   const SettingsText text("on;20;5");
//   if (text[0] == "on") text.Take(1, unlockLevel);
//
// If a part can't be read, Take returns false, leaves the value as it is, and reports a slip to SettingFaults.
#pragma once
#include <cmath>
#include <limits>

#include "config/remote/SettingFaults.h"
#include "engine/core/Text.h"

class SettingsText {
 public:
  explicit SettingsText(std::string_view text) : parts(Text::Split(text, ';')) {}
  size_t Count() const { return parts.size(); }
  // The text of a part, or "" if there is no such part.
  std::string_view operator[](size_t i) const { return i < parts.size() ? std::string_view(parts[i]) : std::string_view(); }

  // Are there at least so many parts? If some are missing, this reports a slip, unless the whole text is empty.
  bool Has(size_t count) const {
    const bool isEmpty = parts.size() == 1 && parts[0].empty();
    if (Count() < count && !isEmpty) SettingFaults::Tell(Text::Format("it has {0} parts; {1} are needed", Count(), count));
    return Count() >= count;
  }
  bool Take(size_t i, int& value) const {
    std::optional<int64_t> number = Text::ToInt((*this)[i]);
    if (!number || *number < std::numeric_limits<int>::min() || *number > std::numeric_limits<int>::max()) {
      SettingFaults::TellUnfit((*this)[i], "whole number");
      return false;
    }
    value = int(*number);
    return true;
  }
  bool Take(size_t i, float& value) const {
    std::optional<double> number = Text::ToFloat((*this)[i]);
    if (!number || !std::isfinite(float(*number))) {
      SettingFaults::TellUnfit((*this)[i], "number");
      return false;
    }
    value = float(*number);
    return true;
  }

 private:
  std::vector<std::string> parts;
};
