/*
 * Registers the "Texts" page, a chart of what labels can do: outlines, small sizes, rich text,
 * alignment, shrinking, shortening, spacing, many scripts, and boxes that follow their text.
 * Nearly all of it stands in the layout. The component has two jobs: Awake fills a label that
 * shows its text literally, and a click looks for a link in another label and reports which one
 * was hit.
 */
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"

// The click is taken by the page as a whole and not by the label with the links, so every click
// that arrives has to be tested against that label.
class TextsPage : public Component, public IPointerClick {
  FIELDS(TextsPage)
  Ref<Label> links, player;
  // Rich text is switched off for this label in the layout, so the marks for bold, the lone angle
  // bracket and the braces are meant to appear as written. Setting the text in code also means
  // that it needs no escapes, which the rich texts in the layout do need for their angle brackets.
  void Awake() override { player->SetText("Players' texts are literal: <b>me</b> <3 {[Value]}"); }
  void OnPointerClick(PointerEvent& event) override {
    // The point is asked for in the label's own object, since LinkAt is a question to that label;
    // a point measured in the page would be off by the label's position.
    std::string_view link = links->LinkAt(event.In(links->object));
    // An empty result leaves the text as it was. Otherwise the name of the link goes into the new
    // text, so a hit on the first one reads "You tapped terms", with the last word in blue. The
    // view is copied into a string of its own before SetText replaces the text it was found in.
    // The new text contains no link, so the sentence stays for later clicks.
    if (!link.empty()) links->SetText("You tapped <color=#1666cc>" + std::string(link) + "</color>");
  }
};
// Both names also stand in the layout. The other labels are never touched by code and therefore
// have no name there.
FIELDS_OF(TextsPage, links, player)

static GalleryPage page(20, "Texts", R"(
<TextsPage at="fill">
  <Label at="fillTop" pos="0,-30" size="-60,150" text="Level complete!" font="Title" fontSize="120" wrap="false" minFontSize="40" material="Materials/TextGold"/>
  <Label at="fillTop" pos="0,-180" size="-60,80" text="White with outline and shadow" font="Title" fontSize="56" material="Materials/TextWhite"/>
  <Label at="fillTop" pos="0,-270" size="-60,50" text="On paper: the quick brown fox jumps, 0123456789" fontSize="40" color="#5c2a16"/>
  <Label at="fillTop" pos="0,-320" size="-60,40" text="Small text of 28 must stay sharp and readable: il1 O0 rn m" fontSize="28" color="#5c2a16"/>
  <Label at="fillTop" pos="0,-356" size="-60,34" text="Even smaller text of 22 for the fine print of an offer" fontSize="22" color="#9c6c48"/>
  <Label at="fillTop" pos="0,-410" size="-60,70" fontSize="44" color="#5c2a16"
      text="&lt;b&gt;Bold&lt;/b&gt;, &lt;color=#cc2a36&gt;red&lt;/color&gt;, &lt;size=150%&gt;large&lt;/size&gt; and &lt;sprite=Icons/Coin&gt; 1,250 &lt;sprite=Icons/Gem&gt; 30"/>
  <Label name="links" at="fillTop" pos="0,-490" size="-60,60" fontSize="40" color="#5c2a16"
      text="Read our &lt;link=terms&gt;&lt;color=#1666cc&gt;terms&lt;/color&gt;&lt;/link&gt; and &lt;link=privacy&gt;&lt;color=#1666cc&gt;privacy&lt;/color&gt;&lt;/link&gt;"/>
  <Label name="player" at="fillTop" pos="0,-560" size="-60,60" rich="false" fontSize="40" color="#5c2a16"/>

  <Image sprite="UI/Card" at="top" pos="-350,-650" size="320,220"><Label at="fill" size="-40,-40" align="Left" place="Top" fontSize="36" color="#5c2a16" text="Left and top, wrapped over lines"/></Image>
  <Image sprite="UI/Card" at="top" pos="0,-650" size="320,220"><Label at="fill" size="-40,-40" fontSize="36" color="#5c2a16" text="Centre and middle, wrapped over lines"/></Image>
  <Image sprite="UI/Card" at="top" pos="350,-650" size="320,220"><Label at="fill" size="-40,-40" align="Right" place="Bottom" fontSize="36" color="#5c2a16" text="Right and bottom, wrapped over lines"/></Image>
  <Image sprite="UI/Card" at="top" pos="-350,-890" size="320,160"><Label at="fill" size="-40,-60" fontSize="60" minFontSize="16" color="#5c2a16" text="This text shrinks until it fits into its box"/></Image>
  <Image sprite="UI/Card" at="top" pos="0,-890" size="320,160"><Label at="fill" size="-40,-40" shorten="true" fontSize="36" color="#5c2a16" text="This one ends where there is no more room for it in its box"/></Image>
  <Image sprite="UI/Card" at="top" pos="350,-890" size="320,160"><Label at="fill" size="-40,-40" lineSpacing="1.3" letterSpacing="0.1" fontSize="28" color="#5c2a16" text="Letters and lines with space"/></Image>

  <Label at="fillTop" pos="0,-1080" size="-60,60" fontSize="40" color="#5c2a16" text="Ελληνικά · Русский · Tiếng Việt · Türkçe · Český"/>
  <Label at="fillTop" pos="0,-1150" size="-60,60" fontSize="40" color="#5c2a16" text="日本語 · 中文 · 한국어 · ไทย · العربية"/>
  <HorizontalLayout at="top" pos="0,-1240" size="1020,120" spacing="20" childAlignment="MiddleCenter" controlWidth="true">
    <Image sprite="UI/Plate" with="HorizontalLayout" padding="40,0,40,0" childAlignment="MiddleCenter" controlWidth="true" size="100,76"><Label text="Plates" size="10,60" material="Materials/TextWhite"/></Image>
    <Image sprite="UI/Plate" with="HorizontalLayout" padding="40,0,40,0" childAlignment="MiddleCenter" controlWidth="true" size="100,76"><Label text="as wide as" size="10,60" material="Materials/TextWhite"/></Image>
    <Image sprite="UI/Plate" with="HorizontalLayout" padding="40,0,40,0" childAlignment="MiddleCenter" controlWidth="true" size="100,76"><Label text="what they say" size="10,60" material="Materials/TextWhite"/></Image>
  </HorizontalLayout>
  <Image sprite="UI/Bubble" with="VerticalLayout,SizeFitter" at="top" pivot="0.5,1" pos="0,-1390" size="760,10" padding="50,50,50,40" controlWidth="true" controlHeight="true" vertical="PreferredSize">
    <Label align="Left" fontSize="36" color="#5c2a16" text="A bubble is as high as its text needs, at the width that it has been given, in the same frame in which it appears."/>
  </Image>
</TextsPage>)");
