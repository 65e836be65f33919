/*
 * Plays short scripts in a small scene with two buttons, and compares the text of the error that
 * ends them. An empty text means that all lines have passed.
 */
#include "support/AssetFolder.h"
#include "support/Script.h"

static std::string Play(const std::vector<std::string>& lines) {
  try {
    Script::Play(lines, {.scene = "Test", .draws = false});
  } catch (const BedError& error) {
    return error.what();
  }
  return "";
}

using ScriptTest = AssetFolder;

TEST_F(ScriptTest, NamesTheLineAndWhatWasThereInstead) {
  Put("Scenes/Test.xml", R"xml(<Scene><Camera/><Canvas with="CanvasManager" name="Canvas">
      <Object name="rows" at="fill" with="VerticalLayout">
        <Button name="row" with="Image" size="200,100"><Label text="Buy it"/></Button>
        <Button name="row" with="Image" size="200,100"><Label text="Sold"/></Button>
      </Object>
    </Canvas></Scene>)xml");
  // After `kill` the game starts anew from the scene, so the second row is interactable again
  // although the script has just switched it off.
  EXPECT_EQ(Play({"# a remark", "tap row#2", "keep words row#1/Label.text", "expect row#1/Label.text words",
                  "set row#2.interactable false", "kill", "expect row#2.interactable true", "expect no row#3", "online off",
                  "restart", "tap \"Buy it\""}),
            "");
  std::string problem = Play({"", "kill", "tap Sell"});
  EXPECT_NE(problem.find("line 3: tap Sell\n  there is no Sell"), std::string::npos) << problem;
  EXPECT_NE(problem.find("to tap: Buy it, Sold"), std::string::npos) << problem;
  EXPECT_NE(Play({"sell 5"}).find("there is no command \"sell\""), std::string::npos);
}
