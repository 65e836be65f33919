/*
 * Writes small asset files into a test folder and checks how they are loaded, reloaded and
 * translated. Resources are shared by name, a missing one is logged once, and a changed file
 * reaches the holders of a record without a new Load. Terms take their texts from one file per
 * language, and that language also decides how Text::Format writes numbers, so the last test goes
 * back to English at its end.
 */
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Label.h"
#include "support/AssetFolder.h"
#include "support/Errors.h"

class TestConfig : public Resource {
  FIELDS(TestConfig)
  int price = 10;
  int tableOnly = 0;
};
FIELDS_OF(TestConfig, price, TableOnly(tableOnly))

struct TestReader : Component {
  FIELDS(TestReader)
  Res<TextFile> file;
  // Runs up to co_await when it is started and stores the file only when it is resumed, which
  // takes a frame.
  Routine CRLoad() {
    auto request = Resources::LoadAsync<TextFile>("Levels/One");
    file = co_await request;
  }
};
FIELDS_OF(TestReader)

using ResourcesTest = AssetFolder;

TEST_F(ResourcesTest, AreFoundByTheirExactNameAndSharedAndLoggedOnceWhenMissing) {
  Put("Levels/One.csv", "1,2");
  Res<TextFile> one = Resources::Load<TextFile>("Levels/One");
  EXPECT_EQ(one->text, "1,2");
  EXPECT_EQ(one->name, "Levels/One");
  EXPECT_TRUE(one == Resources::Load<TextFile>("Levels/One"));

  // This file really exists, so "../outside" fails because of its name and not for want of a file.
  std::ofstream(folder.parent_path() / "outside.csv") << "x";
  for (const char* name : {"levels/one", "Levels/Two", "../outside", "Levels/../Levels/One", "", "Levels"}) {
    Log::Clear();
    EXPECT_FALSE(Resources::Load<TextFile>(name)) << name;
    EXPECT_FALSE(Resources::Load<TextFile>(name));
    // The name was asked for twice since the log was cleared, so one line shows that the second
    // miss stayed silent.
    ASSERT_EQ(Log::Lines().size(), 1u) << name;
    EXPECT_EQ(Log::Lines()[0].text, "missing: TextFile \"" + std::string(name) + "\"");
  }
  std::filesystem::remove(folder.parent_path() / "outside.csv");

  auto* reader = Object::Create("Reader")->Add<TestReader>();
  reader->StartRoutine(reader->CRLoad());
  EXPECT_FALSE(reader->file);
  Engine::Frame(0.01f);
  EXPECT_TRUE(reader->file == one);
}

TEST_F(ResourcesTest, ChangedRecordsReachThoseThatHoldThem) {
  ExpectError("Configs/TestConfig.json:1:10");
  Put("Configs/TestConfig.json", R"({"price":20,"tableOnly":5})");
  Res<TestConfig> config = Resources::Load<TestConfig>("Configs/TestConfig");
  EXPECT_EQ(config->price, 20);
  EXPECT_EQ(config->tableOnly, 5);
  Put("Configs/TestConfig.json", R"({"price":30})");
  EXPECT_EQ(config->price, 30);
  // A reload starts from the defaults of the class, not from the values read before.
  EXPECT_EQ(config->tableOnly, 0) << "the file doesn't name it any more";
  Put("Configs/TestConfig.json", R"({"price":)");
  // A file that can't be read leaves the last good values in place.
  EXPECT_EQ(config->price, 30);
}

TEST_F(ResourcesTest, TermsFollowTheLanguage) {
  Put("Texts/en.json",
      R"({"Level_Name":"Level {[Level]} of {[Player]}","Only_Name":"only","Shots_Name":"{[Count]} {[Count|shot|shots]}"})");
  Put("Texts/de.json", R"({"Level_Name":"{[Player]}: Stufe {[Level]}{[Other]}","NumberMarks":".,"})");
  auto* label = Object::CreateRect("Label", nullptr)->Add<Label>();
  // The player's name looks like a placeholder itself. Values are put in once and not searched
  // again, so it must come out as it is.
  label->SetTerm("Level_Name", {{"Level", "3"}, {"Player", "{[Level]}"}});
  EXPECT_EQ(label->Shown(), "Level 3 of {[Level]}");
  EXPECT_TRUE(Terms::SetLanguage("de"));
  // The label follows the language without a new SetTerm, and {[Other]}, for which no value was
  // given, stays visible.
  EXPECT_EQ(label->Shown(), "{[Level]}: Stufe 3{[Other]}");
  // The first of the NumberMarks parts thousands, the second stands before decimals. A plain {1}
  // ignores both and keeps its point.
  EXPECT_EQ(Text::Format("{0:N0}, {1:N2}, {1}", 12345, 0.5), "12.345, 0,50, 0.5");
  // German has no such term, so the English text steps in; a name that no language knows is
  // returned itself.
  EXPECT_EQ(Terms::Get("Only_Name"), "only");
  EXPECT_EQ(Terms::Get("No_Name"), "No_Name");
  EXPECT_EQ(Terms::Get("Shots_Name", {{"Count", "1"}}), "1 shot");
  EXPECT_EQ(Terms::Get("Shots_Name", {{"Count", "11"}}), "11 shots");
  EXPECT_FALSE(Terms::SetLanguage("../de"));
  Put("Texts/fr.json", "{\"NumberMarks\":\"\u202f,\"}");
  EXPECT_TRUE(Terms::SetLanguage("fr"));
  EXPECT_EQ(Text::Format("{0:N1}", 1234567.5), "1\u202f234\u202f567,5");
  EXPECT_EQ(Terms::Languages(), (std::vector<std::string>{"de", "en", "fr"}));
  Terms::SetLanguage("en");
  EXPECT_EQ(Text::Format("{0:N0}", 12345), "12,345");
}
