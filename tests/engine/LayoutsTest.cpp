/*
 * Checks how XML layouts become object trees, how attributes and named children end up in
 * component fields, and what is logged when they don't fit. The fixture puts a part, a row and a
 * menu that uses both into an asset folder; tests load them, and some overwrite a file to see the
 * change arrive. Scenes come from the same kind of text, and their components note in woken the
 * order in which they wake. Since woken is shared, it must be cleared before a scene is loaded.
 */
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/layouts/Layouts.h"
#include "engine/layouts/Scenes.h"
#include "engine/scene/MethodCall.h"
#include "support/AssetFolder.h"
#include "support/Errors.h"

ENUM(eTestSlot, Left, Right)
ENUM_NAMES(eTestSlot)

struct TestPrize {
  FIELDS(TestPrize)
  int amount = 1;
  Vec2 offset;
  Ref<Object> icon;
};
FIELDS_OF(TestPrize, amount, offset, icon)

struct TestKnob : Component {
  FIELDS(TestKnob)
  std::string text;
  MethodCall click;
  Ref<TestKnob> next;
};
// Optional keeps an empty next out of OpenLinks: the title knob has none and is not reported,
// unlike the icons of prizes.
FIELDS_OF(TestKnob, text, click, Optional(next))

static std::string woken;
struct TestScreen : Component {
  FIELDS(TestScreen)
  Ref<TestKnob> okButton, title;
  std::vector<Ref<Object>> stars;
  Map<eTestSlot, Ref<TestKnob>> slots;
  std::vector<TestPrize> prizes;
  TestPrize best;
  Ref<Object> row;
  int taps = 0;
  void Tap(int count) { taps += count; }
  // Adds a space if three screens exist at this moment and an exclamation mark otherwise, so
  // waking before the scene is complete would show in the text.
  void Awake() override { woken += object->name + (FindAll<TestScreen>().size() == 3 ? " " : "! "); }
};
FIELDS_OF(TestScreen, okButton, title, stars, slots, prizes, best, row, taps)
METHODS_OF(TestScreen, Tap)

struct LayoutsTest : AssetFolder {
  LayoutsTest() {
    Put("UI/Parts/Panel.xml", R"(<Object size="400,300">
        <TestKnob name="title" at="top" pos="0,-20" size="200,40" text="?"/>
        <Object name="content" at="fill" size="-40,-40"/>
      </Object>)");
    Put("UI/Row.xml", R"(<TestKnob size="10,10"/>)");
    // Attributes with a dot reach into the part's own children. Links are paths, from the root if
    // they begin with a slash and otherwise relative to the object, while row names another layout
    // file.
    Put("UI/Menu.xml", R"xml(<TestScreen use="Parts/Panel" size="820,900" title.text="Paused" title.pos="0,-30" row="Row">
        <TestKnob name="okButton" at="bottomRight" pos="-10,20" size="100,60" click="Tap(3)" next="/content/star"/>
        <TestKnob name="star" next="../okButton"/> <Object name="star" active="false"/>
        <Object name="stars"/>
        <TestKnob name="slots" key="Right"/>
        <field.prizes><item amount="5" offset="1,2"/><item icon="/title"/></field.prizes>
        <field.best amount="9"/>
      </TestScreen>)xml");
  }
};

TEST_F(LayoutsTest, FilesBecomeTreesThatAreBoundToFields) {
  Log::Clear();
  Object* menu = Instantiate(Layouts::Load("UI/Menu"));
  EXPECT_TRUE(Log::Lines().empty());
  TestScreen* screen = menu->Get<TestScreen>();
  EXPECT_EQ(menu->name, "Menu(Clone)");
  EXPECT_EQ(menu->Size(), Vec2(820, 900));

  // The part's title takes the field of the same name; children stand in its content.
  EXPECT_EQ(screen->title->text, "Paused");
  // The top edge is at 900 / 2 = 450. The offset takes 30 and half the title's height another 20,
  // which gives 400.
  EXPECT_EQ(screen->title->object->Position(), Vec3(0, 450 - 30 - 20));
  EXPECT_EQ(screen->okButton->object->Parent()->name, "content");
  // The content is 40 smaller than the menu each way, 780 by 860, so its lower right corner is at
  // (390, -430). The offset and half the button's size lead to (330, -380).
  EXPECT_EQ(screen->okButton->object->Position(), Vec3(390 - 10 - 50, -430 + 20 + 30));
  // One link goes down from the root and the other back by a relative path. Ending at the clone's
  // own button shows that neither still points into the template.
  EXPECT_EQ(screen->okButton->next->next.Get(), screen->okButton.Get());

  ASSERT_EQ(screen->stars.size(), 1u);
  EXPECT_EQ(screen->slots.At(eTestSlot::Right)->object->name, "slots");
  ASSERT_EQ(screen->prizes.size(), 2u);
  EXPECT_EQ(screen->prizes[0].offset, Vec2(1, 2));
  EXPECT_EQ(screen->prizes[1].icon.Get(), screen->title->object);
  EXPECT_EQ(screen->best.amount, 9);
  // A link to a file holds the loaded layout itself, not a copy, and loading it again gives the
  // same object.
  EXPECT_EQ(screen->row.Get(), Layouts::Load("UI/Row"));

  // The knob has no method Tap, so the call must find it on the screen further up.
  screen->okButton->click.Run(screen->okButton->object);
  EXPECT_EQ(screen->taps, 3);
  EXPECT_EQ(Layouts::OpenLinks(Layouts::Load("UI/Menu")),
            (std::vector<std::string>{"Menu TestScreen.prizes.0.icon", "Menu TestScreen.best.icon"}));
}

TEST_F(LayoutsTest, FaultsNameFileAndLineAndLeaveTheRest) {
  ExpectError("UI/Broken.xml:2");
  Log::Clear();
  Object* layout = Layouts::Parse(R"(<TestScreen taps="many"
    wrong="1">
    <Nobody/>
    <TestKnob name="okButton" next="../away" size="big"/>
    <TestKnob name="okButton" text="second"/>
    <Object use="Parts/Missing"/>
    <Object name="title"/>
    <field.prizes><item amount="x"/></field.prizes></TestScreen>)",
                                  "UI/Test");
  // The unknown component and the missing part still leave an object behind, while field.prizes is
  // data and makes none.
  EXPECT_EQ(layout->ChildCount(), 5);
  EXPECT_EQ(layout->Get<TestScreen>()->prizes.size(), 1u);
  std::string lines;
  for (const LogLine& line : Log::Lines()) lines += line.text + "\n";
  EXPECT_EQ(lines, R"(UI/Test.xml:1: "many" does not fit TestScreen.taps
UI/Test.xml:1: TestScreen has no field "wrong". Is it in FIELDS_OF?
UI/Test.xml:3: there is no component "Nobody"
UI/Test.xml:4: "big" does not fit size
UI/Test.xml:6: there is no layout "Parts/Missing"
UI/Test.xml:8: "x" does not fit TestScreen.prizes.0.amount
UI/Test.xml:4: nothing is at "../away" for TestKnob.next
UI/Test.xml:5: a second "okButton"
UI/Test.xml:7: TestScreen.title takes a TestKnob, and "title" has none
)");
  Log::Clear();
  // Text that isn't well formed gives no tree at all, unlike the faults above.
  EXPECT_EQ(Layouts::Parse("<TestScreen>\n<TestKnob></TestScreen>", "UI/Broken"), nullptr);
  EXPECT_TRUE(Log::Lines().at(0).text.starts_with("UI/Broken.xml:2: ")) << Log::Lines()[0].text;
}

TEST_F(LayoutsTest, ChangedPartsRenewWhatUsesThem) {
  ExpectError("UI/Parts/Panel.xml:1");
  // The last version of the panel has no content, so the button's link to /content/star leads
  // nowhere.
  ExpectError("nothing is at");
  Object* old = Layouts::Load("UI/Menu");
  Put("UI/Parts/Panel.xml", "<Object size='1,1'><TestKnob");
  // While the part can't be parsed, the menu keeps its last good form.
  EXPECT_EQ(Layouts::Load("UI/Menu")->Find("title")->Size(), Vec2(200, 40));
  Put("UI/Parts/Panel.xml", "<Object size='1,1'><TestKnob name='title' size='5,5'/></Object>");
  EXPECT_EQ(Layouts::Load("UI/Menu")->Find("title")->Size(), Vec2(5, 5));
  // Renewing builds another tree, so whoever holds the old one still finds it unchanged.
  EXPECT_EQ(old->Find("title")->Size(), Vec2(200, 40));
}

TEST_F(LayoutsTest, ScenesWakeInOrderWithAllObjectsThere) {
  ExpectError("missing: scene \"Third\"");
  Put("Scenes/First.xml",
      R"(<Scene><TestScreen name="a" lasting="true"/><TestScreen name="b"><Object name="okButton" with="TestKnob"/>
    </TestScreen><TestScreen name="c" row="../a"/></Scene>)");
  Put("Scenes/Second.xml", "<Scene><TestKnob name='k'/></Scene>");
  woken.clear();
  Scene* scene = Scenes::Load("First");
  EXPECT_EQ(woken, "a b c ");
  // The lasting screen a is not among the scene's roots, which leaves b and c, so index 1 is c.
  ASSERT_EQ(scene->Roots().size(), 2u);
  EXPECT_EQ(scene->Roots()[1]->Get<TestScreen>()->row->name, "a");
  Scenes::Load("Second", true);
  EXPECT_TRUE(Scenes::Find("First"));
  // Without the second argument the load replaces what is open. One knob remains afterwards, so
  // the Second that was added before has gone too.
  Scenes::Load("Second");
  EXPECT_FALSE(Scenes::Find("First"));
  // This is a, which outlives its scene.
  EXPECT_EQ(FindAll<TestScreen>().size(), 1u);
  EXPECT_EQ(FindAll<TestKnob>().size(), 1u);
  EXPECT_EQ(Scenes::Load("Third"), nullptr);
  // A scene that can't be found must not close the current one.
  EXPECT_EQ(FindAll<TestKnob>().size(), 1u);
}
