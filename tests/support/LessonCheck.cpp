// LessonCheck.cpp: compares the levels in which things first appear with the levels that explain them.
#include "support/LessonCheck.h"

#include <algorithm>
#include <set>

#include "config/BoosterType.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/layouts/LayoutFile.h"
#include "engine/layouts/Layouts.h"
#include "engine/ui/Graphic.h"
#include "level/balls/BallStyle.h"
#include "level/config/RollixGlobalConfig.h"
#include "levelscreens/lessons/TutorialManager.h"
#include "player/levels/PuzzleData.h"
#include "tools/ballrows/BallPalette.h"

namespace {
// Both are paths without "assets/" and without ending. Resources takes them so, and the messages
// add the rest.
const std::string LESSONS = "UI/Parts/Tutorials", EDITOR = "Scenes/LevelToolScene";

bool HasPanel(const std::string& name) { return Resources::Exists("Tutorial/" + name, ".xml"); }

// Counts the line breaks before the first place that holds `words`: after two of them, the result
// is 3. Returns 0 if the words don't occur.
size_t LineOf(const std::string& file, const std::string& words, const char* ending = ".xml") {
  std::string text = Resources::Read(file, ending);
  size_t at = text.find(words);
  return at == text.npos ? 0 : size_t(std::count(text.begin(), text.begin() + long(at), '\n')) + 1;
}

// The level editor's palette, which has a picture of each ball and cover. The cards that explain balls to players show the same
// pictures, so the palette tells which ball a card is about.
class Palette {
 public:
  // `palette` is an instance made from the scene's own palette, so two trees of objects exist from
  // here on. The scene must hold a BallPalette, since the result of the search is used at once.
  Palette() : scene(LayoutFile::Read(EDITOR, Resources::Read(EDITOR, ".xml"))) {
    palette = Instantiate(scene.top->GetInChildren<BallPalette>(true)->object)->Get<BallPalette>();
  }
  // Both trees belong to this class: the instance and the scene from which it was made.
  ~Palette() {
    DestroyNow(palette->object);
    DestroyNow(scene.top);
  }
  // A copy would destroy the same two trees a second time.
  Palette(const Palette&) = delete;

  std::vector<BallStyle> WithoutPicture() const {
    std::vector<BallStyle> styles;
    // A ball without a picture of its own has the palette's picture `unknown`. Random is exempt.
    for (const EBallConfig& ball : palette->ballConfigs)
      if (ball.icon == palette->unknown && ball.type != BallStyle::Random) styles.push_back(ball.type);
    return styles;
  }

  // The balls and covers that a card shows, with their templates.
  std::map<std::string, const Object*> ThingsOn(const std::string& panel) const {
    const RollixGlobalConfig& game = *RollixGlobalConfig::I;
    std::map<std::string, const Object*> things;
    // The names are the keys, so a ball that a card shows twice still counts once.
    auto add = [&](BallStyle style) { things[NameOf(style)] = game.BallTemplate(style); };
    // Such a card explains nothing here. Compare reports the missing panel by itself, in
    // lookForPanels.
    if (!HasPanel(panel)) return things;
    for (const Image* image : Layouts::Load("Tutorial/" + panel)->GetAllInChildren<Image>(true)) {
      // Other pictures of the card, such as its background, would not tell what it explains. The
      // search goes by the names of the objects, so a panel must use these two.
      if (image->object->name != "thing" && image->object->name != "cover") continue;
      for (const EBallConfig& ball : palette->ballConfigs)
        // Colored balls only lie beside the thing that is explained.
        if (ball.icon == image->sprite && !IsColor(ball.type)) add(ball.type);
      // Crystals are also recognized by the pictures in `crytalLeft`, which differ from the
      // palette's search by icon above.
      if (std::ranges::count(game.crytalLeft, image->sprite)) add(BallStyle::Crystall);
      // Covers are looked up for both object names, so a cover may also stand in a "thing".
      for (const ECoverConfig& cover : palette->coverConfigs)
        if (cover.icon == image->sprite) things[NameOf(cover.type)] = game.ObstacleTemplate(cover.type);
    }
    return things;
  }

 private:
  LayoutFile scene;
  BallPalette* palette;
};
}  // namespace

// Keeps the lowest level for a name: 12 and then 7 gives 7, and so does 7 and then 12. So the
// levels may come in any order. The template stays that of the first call.
void LessonCheck::Note(const std::string& name, const Object* kind, int level) {
  First& first = balls.emplace(name, First{kind, level}).first->second;
  first.level = std::min(first.level, level);
}

// Notes what one level contains, under the lowest number seen so far. LevelCheck calls this before
// LevelPatterns::FillIn, so it sees the level as its file describes it.
void LessonCheck::See(int number, const LevelConfig& level) {
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  auto see = [&](const std::vector<FixedBallInfo>& list) {
    for (const FixedBallInfo& ball : list) {
      // One entry can bring both a ball and a cover, which are noted apart. A style or obstacle
      // without a template is skipped.
      if (const Object* known = game.BallTemplate(ball.style)) Note(NameOf(ball.style), known, number);
      if (const Object* cover = game.ObstacleTemplate(ball.obstacle)) Note(NameOf(ball.obstacle), cover, number);
    }
  };
  // `panel` must be the name of the panel that explains the thing, because Compare looks it up by
  // the prefabName of a card.
  auto note = [&](const char* panel, bool isThere) {
    if (isThere) others[panel] = std::min(others.emplace(panel, number).first->second, number);
  };
  // One path with more than one group of nodes is enough, whichever of the paths it is.
  bool isPortal = false;
  for (const PathInfo& path : level.pathInfos) {
    see(path.fixedBalls);
    see(path.fixedBallInfos);
    see(path.fixedBallInfos_2);
    for (const FixedBallInfos& act : path.centerFixedBallInfos) see(act.fixedBallInfos);
    isPortal |= path.nodeGroups.size() > 1;
  }
  auto hasGoal = [&](TargetType type) { return std::ranges::count(level.levelTargetInfos, type, &LevelTargetInfo::type) > 0; };
  note("TwoChains", level.pathInfos.size() > 1);
  note("Portal", isPortal);
  note("Tunnel", std::ranges::count(level.adornmentInfos, AdornmentStyle::TreeHole, &AdornmentInfo::style) > 0);
  // Any limit other than 0 counts.
  note("Shots", level.stepLimit);
  note("HoldOut", hasGoal(TargetType::Living));
  note("Boss", hasGoal(TargetType::Boss));
  note("SlidingGun", level.towerMoveType == GunType::Slide);
  note("Miner", level.towerMoveType == GunType::GoldMiner);
  for (const ExtraPropInfo& prop : level.extraPropInfos)
    tokens[prop.type] = std::min(tokens.emplace(prop.type, number).first->second, number);
}

// Goes through the cards and compares their levels with those that See has gathered. The order
// matters: `known` and `taught` must be complete before the last loop asks which balls nobody
// explains.
std::vector<ContentFault> LessonCheck::Compare() const {
  std::vector<ContentFault> faults;
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  const auto* lessons = Layouts::Load(LESSONS)->Get<TutorialManager>();
  const Palette palette;
  // The level from which on players know each kind of ball. Nobody has to explain colored balls, nor coins, which drop out by
  // themselves.
  std::map<const Object*, int> known = {{game.BallTemplate(BallStyle::Red), 0}, {game.BallTemplate(BallStyle::Coin), 0}};
  // Keeps the earliest level for a template. `balls` goes by names, but this goes by templates, so
  // a card for one ball also makes known the others that share its template.
  auto know = [&known](const Object* kind, int level) { known[kind] = std::min(known.emplace(kind, level).first->second, level); };
  for (BallStyle style : palette.WithoutPicture()) {
    faults.push_back({"assets/" + EDITOR + ".xml", LineOf(EDITOR, "<field.icons>"),
                      "the palette has no picture of the ball " + NameOf(style), true});
    know(game.BallTemplate(style), 0);  // Without a picture, its card can't be found.
  }
  // The balls of these powers count as known from the level that unlocks the booster, whatever
  // their cards show.
  for (const BoosterTutorialPathConfig& power : lessons->listPowerConfig)
    know(game.BallTemplate(BoosterTypeExtension::ToBallStyle(power.boosterType)),
         PuzzleData::I->GetBoosterUnlockLevel(power.boosterType));

  std::map<int, BoosterType> boostersByLevel;
  for (BoosterType booster : AllBoosters()) {
    // emplace fails if the level is taken already. If two boosters have their lesson in level 9,
    // the one that AllBoosters names first keeps it, and the other is reported.
    const auto [first, isAlone] = boostersByLevel.emplace(BoosterLessons::LevelOf(booster), booster);
    if (isAlone) continue;
    const std::string name = NameOf(booster);
    // The quotes keep a name from being found inside a longer one.
    faults.push_back({"assets/Configs/BoosterConfig.json", LineOf("Configs/BoosterConfig", "\"" + name + "\"", ".json"),
                      Text::Format("level {0} teaches {1} already, so the lesson of {2} never comes (that of ColorBomb comes one "
                                   "level after its LevelUnlock)",
                                   first->first, NameOf(first->second), name)});
  }

  // Takes lists of different card types, and uses what they share as TutorialPathConfig.
  auto lookForPanels = [&](const auto& cards) {
    for (const TutorialPathConfig& card : cards)
      if (!HasPanel(card.prefabName))
        faults.push_back({"assets/" + LESSONS + ".xml", LineOf(LESSONS, "prefabName=\"" + card.prefabName + "\""),
                          "there is no panel assets/Tutorial/" + card.prefabName + ".xml"});
  };
  lookForPanels(lessons->listTutorialPathConfig);
  lookForPanels(lessons->listPowerConfig);
  lookForPanels(lessons->listPowerUpConfig);

  std::set<std::string> taught;
  // The thing counts as taught even if the level is wrong, so that the last loop doesn't report it
  // again. A card that comes too early is a fault too: first seen with level 12 and taught in 10
  // is reported like taught in 14.
  auto compare = [&](const TutorialPathConfig& card, const std::string& thing, int first) {
    taught.insert(thing);
    if (card.level != first)
      faults.push_back({"assets/" + LESSONS + ".xml", LineOf(LESSONS, "prefabName=\"" + card.prefabName + "\""),
                        Text::Format("{0} comes first with level {1}, and is taught in {2}", thing, first, card.level)});
  };
  for (const TutorialPathConfig& card : lessons->listTutorialPathConfig) {
    // A card can explain a feature by the name of its panel and also show balls, so both are
    // compared.
    if (auto other = others.find(card.prefabName); other != others.end()) compare(card, card.prefabName, other->second);
    for (const auto& [name, kind] : palette.ThingsOn(card.prefabName)) {
      // This also holds for balls that no level has, since others may share their template.
      know(kind, card.level);
      if (auto first = balls.find(name); first != balls.end()) compare(card, name, first->second.level);
    }
  }
  for (const PowerUpTutorialConfig& card : lessons->listPowerUpConfig)
    if (auto first = tokens.find(card.powerType); first != tokens.end()) compare(card, card.prefabName, first->second);
  // A ball that first comes with level 15 is fine if its template is known from 15 on, but not if
  // from 16 on. `contains` must be asked first: [] would insert level 0 for an unknown template,
  // which would then pass as known. There is no card to point at, so the message gives the line
  // where the list begins.
  for (const auto& [name, first] : balls)
    if (!taught.contains(name) && (!known.contains(first.kind) || known[first.kind] > first.level))
      faults.push_back({"assets/" + LESSONS + ".xml", LineOf(LESSONS, "<field.listTutorialPathConfig>"),
                        Text::Format("nothing teaches {0}, which comes first with level {1}", name, first.level), true});
  return faults;
}
