// ConfigCheck.cpp: compares the settings with what the game makes of them.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // A false alarm of GCC 12 in <regex>.
#include "support/ConfigCheck.h"

#include <regex>
#include <set>

#include "World.h"
#include "cards/CollectionConfigs.h"
#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "edited/JsonText.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "sales/GameIAP.h"
#include "support/JsonCheck.h"
#include "support/TableRules.h"

namespace {
// Goes through the JSON settings in the game's assets and puts what is wrong into the caller's
// list of faults. LookAtConfigs is the way in: it takes each file as text, finds the record type
// of the same name, and then calls the checks below, which look at tables that the game has
// already parsed. Those come from singletons such as GameConfig::I, so the game must have loaded
// its settings before. Where a fault is found in parsed data, the text is read again to find its
// line.
class ConfigCheck : public FaultFinder {
 public:
  ConfigCheck(home::World& world, std::vector<ContentFault>& faults) : FaultFinder(faults), world(world) {}

  void LookAtConfigs() {
    for (const std::string& name : Resources::Names("Configs/", ".json")) {
      std::string text = Resources::Read(name, ".json"), file = "assets/" + name + ".json";
      // The part after the last slash names the type, so "Configs/IAPPackages" is looked up as
      // "IAPPackages". Files in subfolders are found by their bare name, too.
      const TypeInfo* type = TypeInfo::Find(name.substr(name.rfind('/') + 1));
      if (!type) {
        Add(file, 0, "nobody reads settings of this name");
        // Without a type there are no fields to compare with, so the other checks of this file are
        // left out as well.
        continue;
      }
      Take(CheckJson(file, text, *type));
      if (type->name == "CollectionSetCardConfig") {
        Take(CheckCards(file, text));
        LookAtPictures(file, text);
      }
      // Finds amounts and prices that are negative or zero, such as "Amount": 0, or "price":
      // -1.5}. The comma or brace must follow the number, so the 0 at the start of 0.5 doesn't
      // count.
      static const std::regex NOTHING(R"re("(Amount|amount|Price|price)"\s*:\s*(-[\d.]+|0(?:\.0*)?)\s*[,}])re");
      // The text is searched line by line so that the index tells the line; faults count lines
      // from 1, hence i + 1.
      std::vector<std::string> lines = Text::Split(text, '\n');
      for (size_t i = 0; i < lines.size(); i++)
        for (std::sregex_iterator found(lines[i].begin(), lines[i].end(), NOTHING), end; found != end; ++found)
          Add(file, i + 1, (*found)[1].str() + " is " + (*found)[2].str() + "; from 1 on");
    }
    LookForUnread();
    LookAtDays();
    LookAtBoosters();
    // insert() returns false in `second` for a name that was there before. rfind then gives the
    // last place of the quoted name, so the fault points at a repeat and not at the first pack. If
    // a store id doesn't stand in the text, LineOf turns npos into 0, which means the whole file.
    std::set<std::string> packs, storeIds;
    std::string file = "Configs/IAPPackages", text = Resources::Read(file, ".json");
    for (const PackageInfo& pack : IAPPackages::I->CurrentData()) {
      if (!packs.insert(pack.PackageName).second)
        Add("assets/" + file + ".json", LineOf(text, text.rfind("\"" + pack.PackageName + "\"")),
            "two packs are called \"" + pack.PackageName + "\"");
      if (!storeIds.insert(pack.StoreId()).second)
        Add("assets/" + file + ".json", LineOf(text, text.rfind("\"" + pack.StoreId() + "\"")),
            "two packs have the store's id \"" + pack.StoreId() + "\", so only one of them is sold");
    }
    // The packs that the shop shows.
    static const std::regex PACK(R"re(PackageName="([^"]+)")re");
    for (const std::string& name : Resources::Names("UI/", ".xml")) {
      std::string layout = Resources::Read(name, ".xml");
      // position() counts from the start of the layout for later matches, too, so LineOf can take
      // it as it is.
      for (std::sregex_iterator found(layout.begin(), layout.end(), PACK), end; found != end; ++found)
        if (!GameIAP::GetPack((*found)[1]))
          Add("assets/" + name + ".xml", LineOf(layout, size_t(found->position())),
              "the store has no pack \"" + (*found)[1].str() + "\"; " + Fits((*found)[1], PackNames()));
    }
  }

 private:
  // The days of the daily bonus.
  void LookAtDays() {
    const std::string name = "Configs/DailyBonusConfig";
    const std::vector<DailyBonusConfigItem>& days = GameConfig::I->dailyBonusConfig->Data;
    home::JsonText written(Resources::Read(name, ".json"));
    // std::exchange sets this at the first id that doesn't fit its place and returns the old
    // false, which lets that one through to the report. With the ids 1, 3, 4 the 3 is reported,
    // and the 4 is skipped.
    bool isTold = false;
    for (size_t i = 0; i < days.size(); i++) {
      size_t line = size_t(written.LineOf("Data/" + std::to_string(i) + "/id"));
      double worth = 0;
      // Adds up the coins that all rewards of one day are worth. A reward given as time is valued
      // differently from one given as items, so WorthOf is told which it is.
      for (const PrimitiveRewardInfo& reward : days[i].rewardItems)
        worth += WorthOf(NameOf(reward.Type), reward.Amount, reward.AddType == ePrimitiveRewardAddType::Time);
      if (worth > MOST_FREE)
        Add("assets/" + name + ".json", line, Text::Format("things worth {0} coins are free here", int64_t(worth)), true);
      // One wrong number makes all later ones wrong, so only the first is reported.
      if (days[i].id == int(i) + 1 || std::exchange(isTold, true)) continue;
      Add("assets/" + name + ".json", line,
          Text::Format("id is {0}; here it must be {1}, since the days count from 1. The game goes by their places", days[i].id,
                       i + 1),
          true);
    }
  }

  // Each booster must be in the table once. It also needs a value in coins, which players get who haven't unlocked it.
  void LookAtBoosters() {
    const std::vector<BoosterConfigItem>& boosters = GameConfig::I->BoosterConfig->Boosters;
    // Comparing with exactly 1 catches a booster that is missing as well as one that stands there
    // twice.
    for (const BoosterInfo& info : BoosterInfo::All())
      if (std::ranges::count(boosters, info.type, &BoosterConfigItem::Type) != 1)
        Add("assets/Configs/BoosterConfig.json", 0, "Boosters must hold " + NameOf(info.type) + " once");
    const auto& worths = GameConfig::I->configConvertBoosterToCoin->records;
    for (const EnumInfo::Member& member : NamesOf(ePrimitiveRewardType()).members)
      for (auto way : {ePrimitiveRewardAddType::Item, ePrimitiveRewardAddType::Time}) {
        // The enum also holds rewards that aren't boosters. They are passed over before the
        // conversion, which is meant for boosters.
        if (!IsBoosterType(ePrimitiveRewardType(member.value))) continue;
        BoosterType booster = ConvertToBoosterType(ePrimitiveRewardType(member.value));
        // A value of zero or less is taken as a sign that no row fits this booster and this way of
        // giving it.
        if (ConfigConvertBoosterToCoin::ConvertBoosterToCoin(booster, way, 60, worths) <= 0)
          Add("assets/Configs/ConfigConvertBoosterToCoin.json", 0,
              "no row says how many coins " + NameOf(booster) + " is worth as " + NameOf(way) +
                  ", so who hasn't unlocked it gets nothing");
      }
  }

  // Pictures of cards. The game downloads those that it doesn't contain.
  void LookAtPictures(const std::string& file, const std::string& text) {
    for (const auto& [id, card] : CollectionSetCardConfig::I->cardDict) {
      home::Reply reply;
      // A card that already has its image needs no download, and one without a name for it asks
      // for none.
      if (card.image || card.imageName.empty()) continue;
      // Only whether the server finds the picture counts here; what it puts into the reply isn't
      // looked at.
      if (!world.downloads.Find("/config_data/GameData/CollectionTextures/" + card.imageName + ".png", reply))
        Add(file, size_t(home::JsonText(text).LineOf("cardDict/" + std::to_string(id))),
            "server/art/CollectionTextures has no picture \"" + card.imageName + "\"");
    }
  }

  // Reports fields that a designer could fill in, but that the game doesn't read.
  void LookForUnread() {
    static constexpr struct {
      const char *name, *member, *instead;
    } UNREAD[] = {{"CasinoConfig", "RewardValue", "the wheel's fields stand in server/content/tables/spin.csv"},
                  {"TutorialConfig", "localizeKey", "lessons stand in assets/UI/Parts/Tutorials.xml"},
                  {"IAPPackages", "Icon", "pictures stand in assets/UI/Parts/ShopList.xml"},
                  {"IAPPackages", "CustomIcon", "pictures stand in assets/UI/Parts/ShopList.xml"},
                  {"IAPPackages", "Description", "the store's page has only the title"}};
    for (const auto& unread : UNREAD) {
      std::string name = std::string("Configs/") + unread.name, text = Resources::Read(name, ".json");
      // This is a plain search for the quoted name, without regard to where in the JSON it stands.
      // One warning per row of the table is enough, so it points at the first place.
      size_t at = text.find("\"" + std::string(unread.member) + "\"");
      if (at != text.npos)
        Add("assets/" + name + ".json", LineOf(text, at), std::string("nobody reads ") + unread.member + "; " + unread.instead,
            true);
    }
  }

  // Kept as a reference, so the world must live longer than this object.
  home::World& world;
};
}  // namespace

// The check object lives just for this call; its results stay in `faults`, to which it adds
// directly.
void CheckConfigs(home::World& world, std::vector<ContentFault>& faults) {
  ConfigCheck check(world, faults);
  check.LookAtConfigs();
}
