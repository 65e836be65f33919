#include "calendar/BegunEvents.h"

#include <algorithm>
#include <set>

namespace home {

static std::string FirstId(const std::string& line, const Window& window) {
  return window.IsEndless() ? line : line + "-" + DateId(window.from);
}

std::string BegunEvents::IdOf(const std::string& line, const Window& window) const {
  const json noted = database.One("SELECT id FROM begun WHERE line = ? AND begins = ? AND ends = ?", line, window.from, window.to);
  return noted.is_null() ? FirstId(line, window) : noted["id"].get<std::string>();
}

// The event of which a window is the continuation: the latest that had begun by then. Null if the window is a new event.
// `taken` holds the ids that other windows have already.
static const Window* FindEvent(const Window& window, const std::vector<Window>& begun, const std::set<std::string>& taken,
                               int64_t now) {
  const Window* event = nullptr;
  for (const Window& each : begun) {
    if (!each.Meets(window) || taken.contains(each.id)) continue;
    const bool hadBegun = each.from <= std::max(now, window.from);
    if (!event || hadBegun) event = &each;
  }
  return event;
}

// Whether the present days of a window have to be written down. `event` is what was written down before; null if it is new.
static bool MustBeNoted(const Window& window, const Window* event, int64_t now) {
  if (!event) {
    // A game that is played past midnight begins the next day's events without asking the server.
    const int64_t soon = now + DAY;
    return window.from <= soon && now <= window.to;
  }
  // An event that was on, and would now begin later, is only paused: its old days stay written down, since the new ones may
  // be a mistake.
  const bool isPaused = event->from <= now && now < window.from;
  const bool isUnchanged = event->from == window.from && event->to == window.to;
  return !isPaused && !isUnchanged;
}

void BegunEvents::Name(Transaction& change, const std::string& line, std::vector<Window>& windows) {
  const int64_t now = Now();
  std::vector<Window> begun;
  for (const json& row : database.Rows("SELECT * FROM begun WHERE line = ? ORDER BY begins", line))
    begun.push_back({row["begins"], row["ends"], row["id"]});

  std::set<std::string> taken;
  for (Window& window : windows) {
    const Window* event = FindEvent(window, begun, taken, now);
    window.id = event ? event->id : FirstId(line, window);
    while (taken.contains(window.id)) window.id += "b";
    taken.insert(window.id);
    if (MustBeNoted(window, event, now))
      change.Run("INSERT OR REPLACE INTO begun VALUES(?, ?, ?, ?)", window.id, line, window.from, window.to);
  }

  // What was written down too early is forgotten, and so is an event that has become a part of another one.
  for (const Window& each : begun) {
    if (taken.contains(each.id)) continue;
    const bool neverBegan = each.from > now;
    const bool isPartOfAnother = std::ranges::any_of(windows, [&](const Window& window) { return window.Meets(each); });
    if (neverBegan || isPartOfAnother) change.Run("DELETE FROM begun WHERE id = ?", each.id);
  }
}

}  // namespace home
