// Loads every file of assets that people write: a wrong field, name or link is found here, not by a player.
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/Clip.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/layouts/Layouts.h"
#include "engine/pictures/Atlas.h"
#include "engine/ui/Label.h"
#include "level/config/GameBackgroundConfig.h"
#include "level/config/LevelLooks.h"

// Faults inside the files are error lines, which fail the test by themselves.
TEST(Assets, LayoutsAndScenesAreWhole) {
  for (const char* folder : {"UI/", "Prefabs/", "Scenes/", "Tutorial/"})
    for (const std::string& name : Resources::Names(folder, ".xml")) {
      Object* layout = Layouts::Load(name);
      if (!layout || name.starts_with("UI/Parts/")) continue;  // parts are completed by those that use them
      for (const std::string& open : Layouts::OpenLinks(layout)) ADD_FAILURE() << name << ": open: " << open;
      for (const Label* label : layout->GetAllInChildren<Label>(true))
        if (!label->term.empty() && !Terms::Has(label->term))
          ADD_FAILURE() << name << ": there is no text for the term " << label->term;
    }
}

// Elsewhere letters without a key are samples, or panels of designers.
TEST(Assets, WhatPhonesShowSpeaksEveryLanguage) {
  for (const std::string& name : Resources::Names("UI/Phone/", ".xml"))
    for (const Label* label : Layouts::Load(name)->GetAllInChildren<Label>(true))
      EXPECT_TRUE(!label->term.empty() || std::ranges::none_of(Text::Characters(label->text), &Text::IsLetter))
          << name << ": \"" << label->text << "\" needs a term";
}

TEST(Assets, RecordsHaveKnownFields) {
  for (const char* folder : {"Configs/", "Materials/"})
    for (const std::string& name : Resources::Names(folder, ".json")) {
      const TypeInfo* type = TypeInfo::Find(folder == std::string("Materials/") ? "Material" : name.substr(name.rfind('/') + 1));
      if (!type || !type->asResource) {
        ADD_FAILURE() << name << ": there is no configuration of this type";
        continue;
      }
      for (const std::string& problem : Json::Check(Resources::Read(name, ".json"), *type))
        ADD_FAILURE() << name << ".json:" << problem;
      Resources::Load(type->name, name);  // says which pictures are missing
    }
}

TEST(Assets, ClipsAndTextsCanBeRead) {
  for (const std::string& name : Resources::Names("Clips/", ".xml")) EXPECT_TRUE(Resources::Load<ClipSet>(name)) << name;
  for (const std::string& language : Terms::Languages()) {
    EXPECT_TRUE(Terms::SetLanguage(language));
    EXPECT_FALSE(Terms::All().empty()) << language;
  }
}

// What a world lacks is shown as another one's, or not at all; nobody is told.
TEST(Assets, WorldsAreWhole) {
  std::set<std::string> worlds;
  for (const BackgroundConfig& each : GameBackgroundConfig::I->listMainUI) {
    ASSERT_TRUE(each.Sprite) << each.LevelRange.x;
    worlds.insert(each.Sprite->name.substr(each.Sprite->name.rfind('/') + 1));
  }
  for (const std::string& world : worlds) {
    for (const std::string& picture : {"MapWays/" + world, "MapBgs/" + world, "MapLines/" + world, "Worlds/" + world + "_Title"})
      EXPECT_TRUE(Atlas::Find(picture)) << picture;
    for (const std::string& layout :
         {"Prefabs/Scenery/" + world, "UI/MainMenu/Life/" + world + "0", "UI/MainMenu/Life/" + world + "1"})
      EXPECT_TRUE(Layouts::Exists(layout)) << layout;
  }
  for (const IngameBackgroundConfig& each : GameBackgroundConfig::I->listIngame) {
    std::shared_ptr<ThemeConfig> theme = ThemeConfigList::I->Find(each.MapStyle);
    ASSERT_TRUE(theme) << NameOf(each.MapStyle);
    EXPECT_FALSE(theme->music.empty()) << NameOf(each.MapStyle);
    for (const std::string& piece : theme->music) EXPECT_TRUE(Resources::Exists(piece, ".ogg")) << piece;
  }
}

// New texts are written in English; this names what the other languages still lack.
TEST(Assets, LanguagesHaveAllTexts) {
  auto marks = [](const std::string& text) {
    std::set<std::string> found;
    for (size_t at = text.find("{["); at != std::string::npos; at = text.find("{[", at + 1))
      found.insert(text.substr(at, text.find_first_of("|]", at) - at));
    return found;
  };
  Map<std::string, std::string> english;
  for (const std::string& term : Terms::All()) english.Set(term, Terms::Get(term));
  for (const std::string& language : Terms::Languages()) {
    ASSERT_TRUE(Terms::SetLanguage(language));
    std::vector<std::string> own = Terms::All();
    for (const auto& [term, text] : english) {
      EXPECT_TRUE(std::ranges::count(own, term)) << language << " lacks " << term << ": " << text;
      EXPECT_EQ(marks(Terms::Get(term)), marks(text)) << language << ": " << term;
    }
    for (const std::string& term : own) EXPECT_TRUE(english.Contains(term)) << language << ": nobody needs " << term << " any more";
  }
}
