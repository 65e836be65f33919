#include "calendar/Lineup.h"

#include <algorithm>

#include "Dates.h"

namespace home {

using json = nlohmann::json;

Lineup::Lineup(const json& lines, const std::string& kind) {
  for (const json& line : lines)
    if (line.value("type", "") == kind) Add(line);
}

void Lineup::Add(const json& line) { events.push_back({&line, EventDays(line)}); }

bool IsKnownToServer(const std::string& kind) {
  return kind == "GameTheme" || kind == "TeamChest" || kind == "TeamChestLeague" || kind == "TeamGift";
}

// Offers that come by rules have ids that begin with the number of their rule, as "3_OfferTravelDeal".
static bool ComesByRule(const json& line) {
  const std::string id = line["id"], rule = id.substr(0, id.find('_'));
  return !rule.empty() && rule != id && rule.find_first_not_of("0123456789") == rule.npos;
}

// Whether two events of one kind may be on at the same time, as an exception.
static bool MayShareDays(const json& one, const json& other) {
  const std::string kind = one["type"];
  if (kind == "RemoteConfig") return true;
  // A line with tags is for some players only, who are compared with the others. But the server knows only one event for
  // all.
  const bool isForSome = one.contains("tags") || other.contains("tags");
  if (isForSome && !IsKnownToServer(kind)) return true;
  return ComesByRule(one) && ComesByRule(other);  // the rules take turns
}

std::optional<Lineup::Winner> Lineup::WinnerOver(size_t event, const Window& window) const {
  const int64_t from = std::max(window.from, FIRST_MONDAY), to = window.IsEndless() ? 0 : window.to;
  for (size_t above = 0; above < event; above++) {
    if (MayShareDays(LineOf(event), LineOf(above))) continue;
    for (const Window& each : events[above].days.WindowsFrom(from, to)) {
      if (!each.Meets(window)) continue;
      const bool isOn = !WinnerOver(above, each);  // it may have to give way itself, to a line that stands still higher
      if (isOn) return Winner{LineOf(above), std::max(each.from, window.from)};
    }
  }
  return {};
}

std::vector<Window> Lineup::WindowsFrom(size_t event, int64_t now, int64_t ahead) const {
  std::vector<Window> windows = events[event].days.WindowsFrom(now, ahead);
  std::erase_if(windows, [&](const Window& window) { return WinnerOver(event, window).has_value(); });
  return windows;
}

}  // namespace home
