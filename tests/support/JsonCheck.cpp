// JsonCheck.cpp: compares JSON files with the records into which the game reads them.
#include "support/JsonCheck.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <unordered_map>

#include "cards/CollectionConfigs.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "edited/JsonText.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/pictures/Atlas.h"
#include "engine/types/Fields.h"
#include "level/balls/BallStyle.h"
#include "level/bosses/BossConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "player/collection/GunConfig.h"
#include "sales/GameIAP.h"
#include "services/store/IAPPackages.h"
#include "support/TableRules.h"

using json = nlohmann::json;

namespace {
using Names = std::vector<std::string>;

// Calls `name` on each entry and keeps the results in the order of the list. Doubles stay in, and
// an empty list gives an empty result.
template <class L, class F>
Names ListOf(const L& list, F name) {
  Names names;
  for (const auto& each : list) names.push_back(name(each));
  return names;
}

Names Texts() { return Terms::All(); }
// Titles of packs: any text, or the name of a gun, since guns are sold under their own names.
Names Titles() {
  Names names = Texts();
  for (const auto& gun : GunConfig::I->gunInfors) names.push_back(gun.gunName);
  return names;
}
Names Pictures() { return Atlas::Names(); }
Names Grounds() {
  Names names = Pictures();
  names.push_back("MapBgs/galaxy");  // The background of the space quest.
  return names;
}
Names Layouts() { return Resources::Names("", ".xml"); }
// These names still carry their folder. NAMINGS says "Levels/Normal/" for levels, so LookUp drops
// levels from other folders and cuts this beginning off the rest.
Names Levels() { return Resources::Names("Levels/", ".txt"); }
Names Packs() {
  return ListOf(IAPPackages::I->CurrentData(), [](const PackageInfo& pack) { return pack.PackageName; });
}
// What the store itself can give for a pack. What else an offer holds, the offer gives.
Names Goods() {
  // Three names are fixed here. The others come from the members of ePrimitiveRewardType, so a new
  // booster there is accepted as soon as GameIAP::IsBooster knows its name.
  Names names = {"Coin", "RemoveAds", "DynamicEvent"};
  for (const EnumInfo::Member& kind : NamesOf(ePrimitiveRewardType()).members)
    if (GameIAP::IsBooster(kind.name)) names.push_back(kind.name);
  return names;
}
// Numbers become text here, as for guns and cards below, because LookUp compares names as text. A
// skill 12 in a file and the id 12 in the table both become "12".
Names Skills() {
  return ListOf(BossSkillConfig::I->configs, [](const auto& skill) { return std::to_string(skill.id); });
}
Names Guns() {
  return ListOf(GunConfig::I->gunInfors, [](const auto& gun) { return std::to_string(gun.gunIndex); });
}
Names Cards() {
  return ListOf(CollectionSetCardConfig::I->cardDict, [](const auto& card) { return std::to_string(card.first); });
}

// For messages about a picture that isn't there. The picture may be drawn already, and only be missing because the game hasn't
// been built since. `file` is the path that the game makes of the name.
std::string FitsOrWaits(const std::string& name, const Names& names, const std::string& file) {
  // Worked out once, at the first call. canonical() follows links, so Art is looked for beside the
  // real Configs folder. It throws if Configs doesn't exist.
  static const std::filesystem::path art = std::filesystem::canonical(Resources::Folder() + "Configs").parent_path() / "Art";
  return std::filesystem::exists(art / (file + ".svg")) ? "it is drawn already, and there once the game is built"
                                                        : Fits(name, names);
}

// A field that holds the name of something else, which must exist.
struct Naming {
  // `field` is compared with the type's name, a dot, and the field's name as it stands in JSON. If
  // either is renamed, the row here must follow, or the field is no longer looked up and nothing
  // reports that.
  const char *field, *thing;              // "Record.field", and what it names.
  Names (*all)();                         // All names that exist.
  const char *before = "", *after = "";  // What the game puts around the name to find the thing.
};
// A name in a file is good if before + name + after is among the names of `all`. So the bgName
// "galaxy" stands for "MapBgs/galaxy", and a quest with the title "Win" needs the text "Win_Name".
// For a field that holds a list, the row applies to each entry.
const Naming NAMINGS[] = {
    {"RewardInfo.Name", "reward of a pack", Goods},
    {"PackageInfo.Title", "text", Titles},
    {"ShopCheatBundleConfigItem.titleName", "text", Texts},
    {"ShopCheatBundleConfigItem.packageName", "pack", Packs},
    {"RulesOrderShowOfferInShopConfigRecord.listSiblingPackageName", "pack", Packs},
    {"GunInfor.packageName", "pack", Packs},
    {"GunConfig.sortGunIndexs", "gun", Guns},
    {"GunConfig.defaultGunIndex", "gun", Guns},
    {"BossConfigItem.name", "text", Texts},
    {"BossConfigData.skills", "skill", Skills},
    {"QuestConfigItem.title", "text", Texts, "", "_Name"},
    {"CollectionSetData.displayName", "text", Texts, "", "_Name"},
    {"CollectionCardData.displayName", "text", Texts, "", "_Name"},
    {"ConfigDailyBonusChangeRecord.cardId", "card", Cards},
    {"DecorationConfigItem.nameTheme", "text", Texts},
    {"DecorationConfigItem.path", "layout", Layouts},
    {"GateConfigItem.bgName", "world", Grounds, "MapBgs/"},
    {"LevelSortingInfor.levelConfigIndex", "level", Levels, "Levels/Normal/"},
    {"LevelConfig.customBg", "world", Pictures, "MapBgs/"},
    {"LevelConfig.customLine", "way", Pictures, "MapLines/"},
    {"LevelConfig.customBridge", "bridge", Pictures, "Path/Bridge_"},
    {"LevelConfig.customTreeHole", "tunnel", Pictures, "Path/Tunnel_"},
    {"MapItemConfig.spriteName", "thing for the map", Pictures, "MapBgItems/"},
};

// What designers call the values of an enumeration; nullptr if there is no word for them.
const char* ThingOf(const EnumInfo& names) {
  // The keys are the names of the enumerations as the type information gives them. For one that
  // isn't listed, Unfit names the field instead: "mode can't be ..." rather than "no ball is
  // called ...".
  static const std::map<std::string, const char*> THINGS = {{"ePrimitiveRewardType", "reward"},
                                                            {"eRewardType", "reward"},
                                                            {"BoosterType", "booster"},
                                                            {"BallStyle", "ball"},
                                                            {"BossStyle", "boss"},
                                                            {"MapStyle", "world"}};
  auto thing = THINGS.find(names.name);
  return thing == THINGS.end() ? nullptr : thing->second;
}

// Can a full set of cards give this reward?
bool CanGive(ePrimitiveRewardType kind) {
  return IsCoinType(kind) || IsBoosterType(kind) || IsCollectionPackType(kind) || kind == ePrimitiveRewardType::Star;
}
// The names that CanGive accepts, for the hint in CheckCards. Both use the same test, so the hint
// can't offer a reward that the check then refuses.
Names Giveable() {
  Names names;
  for (const EnumInfo::Member& member : NamesOf(ePrimitiveRewardType()).members)
    if (CanGive(ePrimitiveRewardType(member.value))) names.push_back(member.name);
  return names;
}

// Holds no line number yet. The walk only knows the way through the parsed values, and CheckJson
// turns that into a line at the end, with the help of the written text.
struct Slip {
  std::string way, text;  // `way` leads to the place: "Values/free_chest".
  bool isWarning = false;
};

// Text comes without its quotes, anything else as JSON writes it: 7 and "7" both give "7", and a
// missing value given as json() becomes "null". That is why ids can be compared whether or not
// they stand in quotes.
std::string Plain(const json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

// Walks through a JSON value and its type information side by side. `way` is a stack of the steps
// from the root to the present value: whoever pushes a step must pop it before returning, or all
// later faults point to the wrong place. A fault doesn't stop the walk, so one run reports as many
// as it can.
class Look {
 public:
  // `from` is where the record stands in the file, so that ways start at the root of the file and
  // not at the record. "Values/free_chest" becomes two steps, and an empty text means the root
  // itself.
  Look(std::vector<Slip>& slips, const std::string& from) : slips(slips) {
    if (!from.empty()) way = Text::Split(from, '/');
  }

  // `record` must be a JSON object. Each entry is matched with a field by its JSON name, in exact
  // spelling; an entry without a field is reported, and its content isn't looked at.
  void Record(const json& record, const TypeInfo& type) {
    for (const auto& [name, value] : record.items()) {
      way.push_back(name);
      auto field = std::ranges::find(type.fields, name, &FieldInfo::json);
      if (field == type.fields.end())
        Fault("nobody reads \"" + name + "\"; " + Fits(name, ListOf(type.fields, [](const FieldInfo& each) { return each.json; })));
      else Value(value, *field->type, HasOwnBalls(name, record) ? nullptr : NamingOf(type, *field));
      way.pop_back();
    }
    // These checks need several fields at once, so they run after the loop, when `way` leads to
    // the record itself again.
    CheckReward(record, type);
    CheckBall(record, type);
    // Only whole-number amounts are checked here. An empty record {} passes, since it doesn't try
    // to give anything; one that has other entries but no amount is reported.
    const FieldInfo* amount = type.FindField("amount", true);
    if (amount && amount->type->kind == eKind::Int && !record.empty() && !record.contains(amount->json))
      Fault(amount->json + " is missing, so this gives nothing; from 1 on");
  }

 private:
  // Takes the place from `way` at the moment of the call, so a check that means a certain field
  // must push its name first, as CheckReward and CheckBall do.
  void Fault(const std::string& text, bool isWarning = false) { slips.push_back({Text::Join(way, "/"), text, isWarning}); }

  // A pattern whose balls are in the level itself needs no file.
  static bool HasOwnBalls(const std::string& name, const json& record) {
    return name == "patternId" && !record.value("fixedBalls", json()).empty();
  }

  static const Naming* NamingOf(const TypeInfo& type, const FieldInfo& field) {
    // Remembers the row of NAMINGS for each field, and also that there is none, so the table is
    // searched once per field. The key is the field's address, so the type information must stay
    // in place as long as the program runs.
    static std::unordered_map<const FieldInfo*, const Naming*> known;
    auto [entry, isNew] = known.emplace(&field, nullptr);
    if (isNew)
      for (const Naming& naming : NAMINGS)
        if (type.name + "." + field.json == naming.field) entry->second = &naming;
    return entry->second;
  }

  // Checks one value against its type and goes down into lists, records and maps. The order of the
  // branches matters: containers come first, then numbers for enumerations, then all other values,
  // and a name is looked up only if its value has passed the check of its form. So a wrong value
  // gets one fault and not two.
  void Value(const json& value, const ValueType& type, const Naming* naming) {
    if (value.is_null()) return;
    // These are only wrappers: the value in the file is written as if it stood there directly, so
    // it is checked against the type inside, with the same naming.
    if (type.kind == eKind::Optional || type.kind == eKind::Shared) {
      if (type.item) return Value(value, *type.item, naming);
      return value.is_object() ? Record(value, type.record()) : void();
    }
    if (value.is_array() && (type.kind == eKind::List || type.kind == eKind::Array)) {
      // One empty step is pushed for the whole list, and each round overwrites it with the index.
      // The third entry of "skills" is thus at "skills/2".
      way.emplace_back();
      for (size_t i = 0; i < value.size(); i++) {
        way.back() = std::to_string(i);
        Value(value[i], *type.item, naming);
      }
      way.pop_back();
    } else if (value.is_object() && type.kind == eKind::Record) {
      Record(value, type.record());
    } else if (value.is_object() && type.kind == eKind::Map) {
      if (value.contains("_keys")) return;  // Maps of saved games have another form.
      // JSON has only text as keys, so a key is tested by reading it as the key's type: "7" fits a
      // map by whole numbers, "x" doesn't. The item is checked even if its key is wrong.
      for (const auto& [key, item] : value.items()) {
        way.push_back(key);
        if (!CanRead(key, *type.key)) Unfit(key, *type.key);
        Value(item, *type.item, naming);
        way.pop_back();
      }
    } else if (value.is_number() && type.kind == eKind::Enum) {
      // A number stands for the member with this value, so an unknown one is a fault. Negative
      // numbers pass, and so does any number in "subType".
      const auto& members = type.names().members;
      bool isOfBoss = way.back() == "subType";  // The target of a level, which may be the number of a boss.
      if (value >= 0 && !isOfBoss && std::ranges::none_of(members, [&](const auto& member) { return member.value == value; }))
        Unfit(value, type);
    } else if (value.is_string() ? !CanRead(value, type) : !TakesPlain(value, type)) {
      Unfit(value, type);
    } else if (naming) {
      LookUp(value, *naming);
    }
  }

  // Decides for values that aren't text, and not null. A whole number may be written as 3.0, since
  // only the value counts, but 2.5 is refused. Vectors, rectangles and colours need an object,
  // whose content isn't checked. What reaches the default, such as a number where a text belongs,
  // doesn't fit.
  static bool TakesPlain(const json& value, const ValueType& type) {
    switch (type.kind) {
      case eKind::Bool: return value.is_boolean() || value == 0 || value == 1;
      case eKind::Int:
      case eKind::Unsigned: return value.is_number() && value.get<double>() == std::floor(value.get<double>());
      case eKind::Float: return value.is_number();
      case eKind::Vec2:
      case eKind::Vec3:
      case eKind::Vec4:
      case eKind::Int2:
      case eKind::Rect:
      case eKind::Color: return value.is_object();
      default: return false;
    }
  }

  // Tries to read the text in the same way as the game.
  static bool CanRead(const std::string& text, const ValueType& type) {
    // An enumeration accepts the name of a member, with spaces around it, or a whole number in
    // quotes.
    if (type.kind == eKind::Enum) return type.names().Find(Text::Trim(text), true) || Text::ToInt(text);
    // The text is read into a new object that is thrown away at once; only the success counts. A
    // type that can't make such an object accepts any text.
    return type.kind == eKind::Text || !type.makeNew || FromText(text, type, type.makeNew().get());
  }

  // Chooses the words for a value that doesn't fit, by the kind that was expected. Each message
  // says what stands there and then, if possible, what may stand there. Lists and records aren't
  // written out, as they could be very long.
  void Unfit(const json& value, const ValueType& type) {
    std::string shown = value.is_structured() ? "a list or record" : value.dump();
    switch (type.kind) {
      case eKind::Enum: {
        Names names = ListOf(type.names().members, [](const EnumInfo::Member& member) { return member.name; });
        const char* thing = ThingOf(type.names());
        return Fault((thing ? "no " + std::string(thing) + " is called " + shown : Name() + " can't be " + shown) + "; " +
                     Fits(Plain(value), names));
      }
      case eKind::Resource:
      case eKind::Ref: {
        // A picture is known by its target, whatever its kind, so this is asked before isLayout.
        // Other resources get no hint, because there is no list of their names here.
        bool isPicture = type.target == "Sprite", isLayout = type.kind == eKind::Ref;
        return Fault((isPicture ? "no picture is called " : "nothing is called ") + shown +
                     (isPicture  ? "; " + FitsOrWaits(Plain(value), Pictures(), Plain(value))
                      : isLayout ? "; " + Fits(Plain(value), Layouts())
                                 : ""));
      }
      case eKind::Bool: return Fault(Name() + " is " + shown + "; true or false");
      case eKind::Int:
      case eKind::Unsigned: return Fault(Name() + " is " + shown + "; a whole number");
      case eKind::Float: return Fault(Name() + " is " + shown + "; a number");
      case eKind::Text: return Fault(Name() + " is " + shown + "; a text in quotes");
      case eKind::List:
      case eKind::Array: return Fault(Name() + " is " + shown + "; its entries stand in [ and ]");
      case eKind::Record:
      case eKind::Map: return Fault(Name() + " is " + shown + "; its entries stand in { and }");
      default: return Fault(Name() + " can't be " + shown);
    }
  }
  // The name of the present entry. Entries of lists have none, so this is the name of the list.
  std::string Name() const {
    // Goes back over steps that begin with a digit: at "skills/2" the name is "skills". Keys of
    // maps that are numbers are passed over in the same way. `way` must have a step, which holds
    // because Record pushes one before it calls Value.
    size_t at = way.size() - 1;
    while (at > 0 && ::isdigit(uint8_t(way[at][0]))) at--;
    return way[at];
  }

  void LookUp(const json& value, const Naming& naming) {
    // The names are collected at the first use of each row and kept until the program ends. So the
    // game's tables must be loaded before the first check, and a name added later isn't found.
    static std::unordered_map<const Naming*, Names> known;
    auto [entry, isNew] = known.emplace(&naming, Names());
    if (isNew)
      for (const std::string& name : naming.all())
        if (name.starts_with(naming.before) && name.ends_with(naming.after))
          entry->second.push_back(
              name.substr(std::strlen(naming.before), name.size() - std::strlen(naming.before) - std::strlen(naming.after)));
    std::string name = Plain(value);
    // An empty name and -1 pass without a search, as entries that name nothing.
    if (name.empty() || name == "-1" || std::ranges::count(entry->second, name)) return;
    Fault("no " + std::string(naming.thing) + " is called \"" + name + "\"; " +
          FitsOrWaits(name, entry->second, naming.before + name + naming.after));
  }

  // Checks the reward in a record that gives one. The field with the kind of reward has many names, so it is found by its type.
  void CheckReward(const json& record, const TypeInfo& type) {
    const FieldInfo *kind = nullptr, *amount = type.FindField("amount", true), *how = type.FindField("addType", true);
    for (const FieldInfo& field : type.fields)
      if (field.type->kind == eKind::Enum && field.type->names().name == "ePrimitiveRewardType") kind = &field;
    // Goes on only if the type has all three fields and the record names its kind of reward as
    // text. A kind given as a number is left to the check in Value.
    if (!kind || !amount || !how || !record.contains(kind->json) || !record.value(kind->json, json()).is_string()) return;
    // A record with a cardId gives a card, so its reward isn't judged. A missing cardId counts as
    // -1, which means no card.
    if (record.value("cardId", json(-1)) != -1) return;
    RewardSlip slip = SlipOfReward(record[kind->json], Plain(record.value(amount->json, json(0))),
                                   Plain(record.value(how->json, json("Item"))));
    way.push_back(kind->json);
    if (!slip.text.empty()) Fault(slip.text, slip.isWarning);
    way.pop_back();
  }

  // Reports balls without a template, which the game leaves out of the chain.
  void CheckBall(const json& record, const TypeInfo& type) {
    if (type.name != "FixedBallInfo" || !record.value("style", json()).is_number_integer()) return;
    auto style = record["style"].get<BallStyle>();
    // The order matters: only a ball without a template gets into `told`. A level may hold the
    // same ball hundreds of times, and this reports it once for each Look, which means once per
    // file.
    if (RollixGlobalConfig::I->BallTemplate(style) || !told.insert(style).second) return;
    way.emplace_back("style");
    Fault("the ball " + NameOf(style) +
          " has no template, so it is left out; field.ballDict in assets/Prefabs/Level/RollixGlobalConfig.xml names it");
    way.pop_back();
  }

  std::vector<Slip>& slips;
  std::set<BallStyle> told;
  Names way;
};

// Reads the text. If that fails, for instance because a comma is missing, it adds this fault and returns nothing.
std::optional<json> Parse(const std::string& file, const std::string& text, std::vector<ContentFault>& faults) {
  try {
    // The last argument lets the files contain comments. The one before it asks for an exception
    // on a mistake, which is caught below.
    return json::parse(text, nullptr, true, true);
  } catch (const json::parse_error& error) {
    // JsonText reads the text again to find the line and plain words for the mistake. If it finds
    // nothing wrong, the message of the JSON library is used.
    home::JsonText written(text);
    faults.push_back({file, size_t(written.slipLine), written.slip.empty() ? error.what() : written.slip});
    return {};
  }
}
}  // namespace

// Works in two steps: Look gathers the slips by their way through the values, then JsonText finds
// the line of each. Text that can't be parsed gives just the one fault from Parse, since there are
// no values to check.
std::vector<ContentFault> CheckJson(const std::string& file, const std::string& text, const TypeInfo& type,
                                    const std::string& way) {
  std::vector<ContentFault> faults;
  std::optional<json> values = Parse(file, text, faults);
  if (!values) return faults;
  std::vector<Slip> found;
  // `way` must exist in the file: at() throws if a step is missing. An empty way means that the
  // whole file is the record.
  const json& record = way.empty() ? *values : values->at(json::json_pointer("/" + way));
  if (!record.is_object()) found.push_back({way, "its entries stand in { and }"});
  else Look(found, way).Record(record, type);
  bool isLevel = file.find("Levels/") != file.npos;
  if (found.empty() && isLevel) return faults;  // Programs write these long files, and repeat no entry.
  home::JsonText written(text);
  for (const Slip& slip : found) faults.push_back({file, size_t(written.LineOf(slip.way)), slip.text, slip.isWarning});
  // The parsed values can't show an entry that stands twice, because the library keeps one value
  // per key. So this comes from the written text. The message shows the last step only:
  // "free_chest" for "Values/free_chest". For a way without a slash, rfind gives npos, and npos +
  // 1 is 0, so the whole way is shown.
  for (const auto& [way, line] : written.doubles)
    faults.push_back({file, size_t(line), "\"" + way.substr(way.rfind('/') + 1) + "\" stands twice; only this one counts"});
  return faults;
}

// ---- Cards and their sets

std::vector<ContentFault> CheckCards(const std::string& file, const std::string& text) {
  // Compares the two halves of the file with each other. The sets come first and fill `albums`;
  // the cards are then checked against it, so the two loops can't change places.
  std::vector<ContentFault> faults;
  std::optional<json> values = Parse(file, text, faults);
  if (!values || !values->is_object()) return {};  // CheckJson reports this.
  home::JsonText written(text);
  auto add = [&](const std::string& way, const std::string& slip) { faults.push_back({file, size_t(written.LineOf(way)), slip}); };
  // A missing setDict or cardDict counts as an empty one, so the loops below just have nothing to
  // do for it.
  const json none = json::object(), sets = values->value("setDict", none), cards = values->value("cardDict", none);
  std::map<std::string, std::string> albums;  // The set of each card.
  int vipSets = 0;
  for (const auto& [id, set] : sets.items()) {
    std::string way = "setDict/" + id;
    if (!set.is_object()) continue;
    if (Plain(set.value("id", json())) != id)
      add(way + "/id", "the set " + id + " has the id " + Plain(set.value("id", json())) + "; " + id);
    json held = set.value("cardIds", json::array());
    size_t good = 0;
    for (size_t i = 0; held.is_array() && i < held.size(); i++) {
      std::string card = Plain(held[i]), place = way + "/cardIds/" + std::to_string(i);
      // emplace keeps the first set that names a card. If sets 1 and 2 both name card 5, it
      // belongs to set 1, and the fault is reported at set 2. There it doesn't count as good
      // either, so a set made only of such cards is also reported as having none.
      auto [album, isNew] = albums.emplace(card, id);
      if (!cards.contains(card)) add(place, "there is no card " + card + " in cardDict");
      else if (!isNew)
        add(place,
            "the card " + card +
                (album->second == id ? " stands twice in this set" : " is in set " + album->second + ", too; a card is in one"));
      else good++;
    }
    if (good == 0) add(way, "the set " + id + " has no cards, so it isn't shown");
    json cover = set.value("iconCard", json(0));
    // The cover is an index into cardIds, not the id of a card: with 9 cards it goes from 0 to 8.
    // Asking for a good card first makes sure that the list isn't empty, so size() - 1 can't wrap
    // around.
    if (good > 0 && cover.is_number_integer() && (cover < 0 || cover >= held.size()))
      add(way + "/iconCard",
          Text::Format("iconCard is {0}; the card on the cover, from 0 to {1}", cover.get<int>(), held.size() - 1));
    if (json level = set.value("unlockLevel", json(0)); level.is_number() && level < 0)
      add(way + "/unlockLevel", "unlockLevel is " + level.dump() + "; from 0 on");
    vipSets += set.value("isVip", json(false)) == true;
    if (vipSets > CollectionSetCardConfig::MAX_VIP_SET_COUNT)
      add(way + "/isVip", Text::Format("there are more than {0} sets for members", CollectionSetCardConfig::MAX_VIP_SET_COUNT));
    // A set without a colorType counts as GREEN. A name that is no colour at all is passed over
    // here; this is only about known colours that have no entry in the table.
    if (auto color = Parse<ECollectionColor>(Plain(set.value("colorType", json("GREEN"))), true);
        color && !CollectionColorConfig::I->collectionColorDict.Contains(*color))
      add(way + "/colorType", "CollectionColorConfig.json has no colours for " + NameOf(*color));

    std::string reward = Plain(set.value("rewardString", json("")));
    if (reward.empty()) add(way, "the set " + id + " brings no reward; rewardString is as \"Coin-500;Bomb-2\"");
    // "Coin-500;Bomb-2" gives the entries "Coin-500" and "Bomb-2", and the first of them the parts
    // "Coin" and "500". An empty text is kept away from Split, as it has its own fault already.
    for (const std::string& entry : reward.empty() ? Names() : Text::Split(reward, ';')) {
      Names parts = Text::Split(entry, '-');
      auto kind = Parse<ePrimitiveRewardType>(parts[0], true);
      // Anything but a name and a whole number counts as 0: "Coin", "Coin-x" and "Coin-5-5" are
      // all reported as giving nothing.
      int64_t amount = parts.size() == 2 ? Text::ToInt(parts[1]).value_or(0) : 0;
      if (!kind || !CanGive(*kind))
        add(way + "/rewardString", "no reward is called \"" + parts[0] + "\"; " + Fits(parts[0], Giveable()));
      else if (amount < 1) add(way + "/rewardString", "\"" + entry + "\" gives nothing; as \"" + parts[0] + "-2\"");
    }
  }
  for (const auto& [id, card] : cards.items()) {
    std::string way = "cardDict/" + id;
    if (!card.is_object()) continue;
    if (Plain(card.value("id", json())) != id)
      add(way + "/id", "the card " + id + " has the id " + Plain(card.value("id", json())) + "; " + id);
    // `albums` is complete by now, so a card that isn't in it is in no set. Otherwise the card's
    // own setId must agree with the set that named it first.
    auto album = albums.find(id);
    if (album == albums.end()) add(way, "the card " + id + " is in no set: no cardIds names it");
    else if (Plain(card.value("setId", json())) != album->second)
      add(way + "/setId", "the card " + id + " is in set " + album->second + ", not in " + Plain(card.value("setId", json())));
    // A card without a star entry counts as having 1, so it passes. A value that isn't a number is
    // passed over here.
    json star = card.value("star", json(1));
    if (star.is_number() && (star < 1 || star > 5)) add(way + "/star", "a card has 1 to 5 stars, not " + star.dump());
    // Either of the two entries is enough. A missing one counts as empty.
    if (card.value("image", json("")) == "" && card.value("imageName", json("")) == "")
      add(way, "the card " + id + " has no picture");
  }
  return faults;
}
