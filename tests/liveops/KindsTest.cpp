// If a programmer adds a kind of event or a step of the home, and forgets a line somewhere, these tests say which.
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/data/Resources.h"
#include "engine/data/Tables.h"
#include "level/balls/BallStyle.h"
#include "liveops/EventFixture.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/StartAtHome.h"
#include "menus/greeting/HomeStep.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"

namespace {
// Holds the events and tables in server/content, found beside the test's own executable, against
// what the program registers and sells. One test reads events.json line by line and then the
// tables, and asks for a manager, a level gate and packs that IAPPackages knows. The other runs
// StartAtHome first, because that is what hands in the steps whose run or gift it looks for.
std::filesystem::path Content() { return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/content"; }
}  // namespace

TEST_F(EventPlayer, EveryEventOfTheCalendarHasAManagerAGateAndItsPacks) {
  Start();
  auto isSold = [](const std::string& pack) {
    return std::ranges::count(IAPPackages::I->CurrentData(), pack, &PackageInfo::PackageName) > 0;
  };
  nlohmann::json lines = nlohmann::json::parse(Files::Read(Content() / "events.json").value(), nullptr, true, true), gates;
  for (const auto& line : lines) {
    std::string id = line["id"], type = line["type"];
    // The keys are taken before the RemoteConfig lines are skipped, so the line "gates" may be of
    // that type itself. It has to stand above the events in events.json: until it is read, gates
    // is null and contains no key.
    if (id == "gates") gates = line["keys"];
    if (type == "RemoteConfig") continue;
    auto kind = Parse<eDynamicEventType>(type);
    ASSERT_TRUE(kind) << id;
    EXPECT_TRUE(BaseDynamicEvent::Find(*kind)) << type << " has no manager in EventManagers.xml";
    EXPECT_TRUE(gates.contains("Unlock_Level_" + type)) << type << " has no level in the line \"gates\"";
    nlohmann::json keys = line.value("keys", nlohmann::json::object());
    for (const auto& [key, value] : keys.items()) {
      bool isMissing = key.starts_with("packageName") && !isSold(value);
      EXPECT_FALSE(isMissing) << id << ": IAPPackages.json has no " << value;
    }
  }
  for (const auto& file : std::filesystem::directory_iterator(Content() / "tables")) {
    std::vector<Tables::Row> rows = Tables::Split(Files::Read(file.path()).value());
    // In a table without a packageName column this is the number of columns, so rows no longer
    // than the header are passed over below.
    size_t column = size_t(std::ranges::find(rows.at(0), "packageName") - rows[0].begin());
    // Row 0 holds the column names and row 1 is no data.
    for (size_t i = 2; i < rows.size(); i++)
      if (column < rows[i].size() && !rows[i][column].empty() && !isSold(rows[i][column]))
        ADD_FAILURE() << file.path().filename() << ": IAPPackages.json has no " << rows[i][column];
  }
}

TEST(Kinds, EveryStepOfTheHomeIsHandedIn) {
  StartAtHome();
  for (int step = 0; step < int(eHomeStep::Count); step++)
    EXPECT_TRUE(HomeStep::Of(eHomeStep(step)).run || HomeStep::Of(eHomeStep(step)).gift) << NameOf(eHomeStep(step));
}
