// Loads every file of assets that people write: a wrong field, name or link is found here, not by a player.
#include <gtest/gtest.h>

#include "engine/animation/Clip.h"
#include "engine/data/Json.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/ui/Label.h"

// Faults inside the files are error lines, which fail the test by themselves.
TEST(Assets, LayoutsAndScenesAreWhole) {
  for (const char* folder : {"UI/", "Prefabs/", "Scenes/"})
    for (const std::string& name : Resources::Names(folder, ".xml")) {
      Object* layout = Layouts::Load(name);
      if (!layout || name.starts_with("UI/Parts/")) continue;  // parts are completed by those that use them
      for (const std::string& open : Layouts::OpenLinks(layout)) ADD_FAILURE() << name << ": open: " << open;
      for (const Label* label : layout->GetAllInChildren<Label>(true))
        if (!label->term.empty() && !Terms::Has(label->term))
          ADD_FAILURE() << name << ": there is no text for the term " << label->term;
    }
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
