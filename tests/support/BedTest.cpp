/*
 * Plays a small scene through the test driver and checks what it reports. The scene is written to
 * a file before the start, and a component in it adds up the taps. Refused actions come after the
 * successful ones, and their messages are compared word for word.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "support/AssetFolder.h"
#include "support/Bed.h"

struct TapCounter : Component {
  FIELDS(TapCounter)
  int taps = 0;
  std::vector<int> prices = {5, 7};
  void OnTap(int count) { taps += count; }
  int Double() const { return taps * 2; }
};
FIELDS_OF(TapCounter, taps, prices)
METHODS_OF(TapCounter, OnTap, Double)

static std::string Why(const std::function<void()>& call) {
  // Without a BedError the result is empty, so an expected refusal that doesn't happen fails the
  // comparison.
  try {
    call();
  } catch (const BedError& error) {
    return error.what();
  }
  return "";
}

using BedTest = AssetFolder;

TEST_F(BedTest, PlaysLikeAPersonAndSaysWhatIsWrong) {
  // The blocker comes after the menu and, at 400 by 400, covers the centred 200 by 100 button.
  Put("Scenes/Test.xml", R"xml(<Scene><Camera/><Canvas name="Canvas">
      <TapCounter name="Menu" at="fill">
        <Button name="plus" with="Image" at="bottomLeft" pos="100,100" size="200,100" click="OnTap(2)"/>
        <Button name="off" with="Image" at="top" size="200,100" interactable="false" click="OnTap(1)"/>
        <Button name="under" with="Image" at="center" size="200,100" click="OnTap(1)"/>
        <Button name="away" with="Image" at="right" pos="500,0" size="200,100"/>
      </TapCounter>
      <Image name="Blocker" at="center" size="400,400" catchesTouches="true"/>
    </Canvas></Scene>)xml");
  Bed::Start({.scene = "Test", .frame = {270, 480}});
  Bed::Tap("Popup/Menu/plus");
  Bed::Tap(Vec2(150, 150));
  EXPECT_EQ(Bed::Print("TapCounter.taps"), "4");
  EXPECT_EQ(Bed::Print("Menu.Double"), "8");
  // Elements count from 0, so 1 picks the 7.
  EXPECT_EQ(Bed::Print("Menu.prices.1"), "7");

  EXPECT_EQ(Why([] { Bed::Tap("Menu/minus"); }), "there is no Menu/minus");
  EXPECT_EQ(Why([] { Bed::Tap("under"); }), "under is covered by Canvas/Blocker");
  EXPECT_EQ(Why([] { Bed::Tap("off"); }), "off can't be pressed now");
  EXPECT_EQ(Why([] { Bed::Tap("away"); }), "away is outside the screen");
  EXPECT_EQ(Why([] { Bed::WaitFor("Later", 0.5); }), "after 0.5 s still no Later");
  EXPECT_EQ(Why([] { Bed::Print("Menu.gold"); }), "Menu has no gold");
  // Still 4: a refused tap that got through to "off" or "under" would have added 1.
  EXPECT_EQ(Bed::Print("TapCounter.taps"), "4");
}
