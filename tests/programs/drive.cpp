// drive: plays the game by a script, without a window.
//
//   drive [--data FOLDER] [--size WxH] [--scene NAME] [--language de] [--zone +9] [--pictures FOLDER | --blind] [--live | --tunnel SOCKET] [--twice] SCRIPT
//   drive --hand [--data FOLDER] …    plays by hand
//
// --hand reads its lines one by one from the standard input, and the game stands still in between. So levels are played as people
// do, picture by picture. After each line it tells how long the game has run; a line that fails is explained, and ends nothing:
//   touch lines; tail -f lines | build/check/drive --hand --pictures /tmp/seen &
//   echo "level 30" >>lines; echo "wait play" >>lines; echo "snap now" >>lines       then look at /tmp/seen/now.png, and
//   echo "tap 540,1500" >>lines; echo "wait 0.5" >>lines; echo "snap now" >>lines
// --live plays in real time against the rollix-server that runs on this machine, in place of one of its own; --tunnel the same against
// another machine's, to which this socket leads: see buildtools/connect.
// --twice draws each frame as players see it, only where something has changed, and looks whether that is enough.
// "-" is the standard input. In another language it also tells which texts are hard to read; scripts stay English.
//
// Tours are such scripts: tests/tours/NAME.txt, one for each feature or a few that belong together. Walk there as a player
// does, use the feature, also as a hurried player, and take a picture at each stop. ./check runs them all without drawing;
// `build/check/tours FOLDER` draws one sheet of pictures for each. So a tour stands in for other tests of the same way: begin
// with a remark that says what it shows, and `expect` what must be true.
//
// One command a line; "#" starts a remark. The first command that fails, or during which the game logs an error, ends the run:
// it says the line, what is wrong, and what could have been tapped instead.
//
//   A player
//   tap PausePopup/Leave          a widget by its name or by what stands on it, as soon as it can be tapped, within 5 s. Names
//                                with spaces stand in quotes. ShopPopup/Row#2/Buy is in the second row on the screen
//   tap "ShopPopup/${Coin Pack 3}"  a price by its pack
//   tap 540,960                  a point, in units of the canvas from the lower left corner. Where he has just tapped he looks first,
//                                half a second: until then a touch counts only for what he has tapped
//   poke PausePopup/Leave         at once, whatever lies over it: the second tap of a hurried player
//   drag 540,300 540,900 0.3     from, to, seconds; each a point or a widget, the second also "+0,600" from the first
//                                A fourth word, as a second one of `tap`, is the mouse's button: right or middle
//   press SaveButton             the finger stays there, until `release`; `rest` moves it. Both take another button, too
//   rest SaveButton              the mouse goes there, without a button
//   wheel 540,960 -3             its wheel, up or down
//   key Escape
//   hold LeftAlt                 a key stays down, until `let LeftAlt`
//   type Hello there
//   wait 2.5                     seconds of the game
//   wait PausePopup 10           until it is there and can be touched, at most so many seconds (10)
//   wait no PausePopup           until it is gone
//   wait play                    until a level runs and the gun can be shot
//   autoplay                     the automatic player ends the running level; prints the result. `autoplay boosters` uses them,
//                                `autoplay slow` takes a beginner's time to look, `autoplay idle` never shoots and loses; `autoplay 5`
//                                plays for so many seconds
//   monkey 300 7                 so many steps without a plan, the same for each seed; see Monkey.h. What it does is printed as
//                                a script
//   home                         out of whatever is open, as somebody who wants to leave
//   greeted                      answers what opens by itself at home until all is quiet, and prints it; fails when too much
//                                greets, or a second offer on this day
//   repeat 10                    the paragraph above (since the last empty line) so many times in all
//   shot Home after a win        a picture with this name, when what opens has arrived; `snap` takes it at once
//   film 1                       from now on a picture every so many seconds, until the next start; `film 0` ends it
//
//   Looking
//   expect PausePopup            is it there? `expect no PausePopup`
//   expect GameData.Coin > 100   = != < >; Type.member or path.member, where the member is a field or is in METHODS_OF.
//                                PausePopup/title.text is what stands there
//   keep coins GameData.Coin     then `expect GameData.Coin coins+100`, or `coins-price`; also in lists of parameters.
//                                What designers tune is never named: `"coins+combo.csv/Combo Pack 1/Coin"` adds the first number
//                                behind these words, in that table of the server or configuration of the game
//   print GameData.Coin
//   expect time < 600            the seconds that the game has run since the script's beginning; also with keep and print
//   print why Pinatas            what keeps an event from the home: "running, unlocked, pictures missing"
//   print riches                 all that the player owns; also with keep and expect
//   hear Level/match1 0.5        this sound begins within so many seconds (1), or has in the last ones
//   listen                       prints every sound from now on: when it begins, its volume and length; and what is cut off
//   record mix.wav               what one hears from now on goes into this file, until the next start or another `record`
//   allow can't be read          errors of the log with these words in them are meant
//
//   The world. A home server answers; its data lasts as long as the player's
//   online off                   and `online on`
//   answer PATH late 4           the next request whose "POST /path?query" holds this word is answered 4 s late. `answer PATH lost`:
//                                the server acts, but nothing comes back; `broken`: the same, and the connection ends; `cut`:
//                                half of the answer comes. Without asking the server: `null`, `page` (a hotel's log-in page) and
//                                `status 503`. With `always` at the end from now on, also after a restart, until `answer PATH well`.
//                                `answer "GET /userData" late 9 always`; `/` is in all. Only this player's answers: `other answer …`
//                                spoils the second one's
//   mate says Hello there        another player's game, in the same team: `mate asks` for help, `mate helps` the player, and
//                                `mate heard Hello` fails unless he has. `mate founds` a team of his own before, `mate wants 90`
//                                levels of who joins, `mate closes` it to others, and `mate removes` the player
//   other tap MainMenu/Team      any line, in the game of a second player, which has begun with the first one of these. Both go on
//                                all the time, each with data of its own, at the same server; `other kill` ends only his
//   login ada                    from now on he plays as this user of the server's computer; `login owner` is who runs it, as all
//                                are otherwise
//   edit events.json 7/28@8 => 3/28@8   a designer changes this text, where it stands first in a file of server/content. A line of the
//                                calendar goes with `{"id": "arena" => // {"id": "arena"`. Players hear of it with the next start
//   greetings off                no news or tutorials cover the home from now on; rewards still come there. `greetings on`, and
//                                `greetings all`: events and offers greet, too, which they don't else. `greetings EventDuckRace
//                                OfferPickOne`: only these, by their steps in HomeStep.h. Offers around levels come only to
//                                scripts that name an offer
//   remote {"show_banner": true}  remote settings from the next start on, as in assets/Services/RemoteConfig.json
//   tools                        a tester plays: he has the button for the designers' tools, and from the next start on the home
//                                server answers them, too
//   clock +1d                    so much time has passed when the game starts next; s, m, h or d. For a running one: `away`
//   wrong +3d                    the player moves his device's clock; the server keeps its own
//   zone +9                      moves the device as far east of Greenwich, in hours; -5.5 lies west. As the first line: it was there
//                                from its first start on. `zone Europe/Berlin` has summer time, too: the game sees it after `away`
//                                or a restart, and no hours may have been told before in this run
//   away 30                      the player looks at something else for so many seconds
//   disk slow                    what the game writes while it goes on is not on the disk before `disk well`, or before it has to wait
//                                for it: until then a kill loses it
//   restart                      leaves the game and starts it again
//   kill                         the same, but it is killed on the spot
//
//   Short cuts
//   player 30 5000               as somebody who has won 30 levels and has 5,000 coins (1,000): restarts the game
//   level 3                      starts this level; `level next` the player's next, `level SnowMonster`, `level Slide` the first
//                                one with such a boss or gun
//   match 2                      this match against the computer's player, from the search for one on
//   trial Red3 Cloud Blue2       a small level with these balls: see AutoPlayer.h
//   fire 4                       the gun shoots at this ball of the first chain
//   prop Bomb 4                  puts a token on this ball
//   show YesNoPopup "Sure?" 5    opens a menu with these parameters
//   scene LevelToolScene         in place of all others
//   designs                      the level editor works on copies of the game's levels from now on; `designs empty` in an
//                                empty folder
//   frames 20                    from now on the machine draws only so many frames a second, until the next start
//   hole 48                       from the next start on the screen has a camera in so many pixels of its upper edge
//   window 1920x1080             the size of the frame, from now on
//   set LavaMonster.hp 1         a field
//   call RollixController.CheatWin    a method of METHODS_OF
//   seed 7                       of all random sources
#include <iostream>

#include "engine/core/Text.h"
#include "engine/net/Tunnel.h"
#include "support/Script.h"

int main(int count, char** arguments) {
  Script::Options options;
  std::string script;
  for (int i = 1; i < count; i++) {
    std::string word = arguments[i];
    bool hasValue = i + 1 < count;
    if (word == "--data" && hasValue) options.data = arguments[++i];
    else if (word == "--scene" && hasValue) options.scene = arguments[++i];
    else if (word == "--size" && hasValue) FromText(Text::Replace(arguments[++i], "x", ","), options.frame);
    else if (word == "--pictures" && hasValue) options.pictures = arguments[++i];
    else if (word == "--language" && hasValue) options.language = arguments[++i];
    else if (word == "--zone" && hasValue) options.zone = arguments[++i];
    else if (word == "--blind") options.draws = false;
    else if (word == "--live") options.isLive = true;
    else if (word == "--tunnel" && hasValue) options.isLive = true, Tunnel::Use(arguments[++i]);
    else if (word == "--hand") options.isByHand = true;
    else if (word == "--twice") options.drawsTwice = true;
    else script = word;
  }
  if (script.empty() && !options.isByHand) {
    std::cerr
        << "drive [--data FOLDER] [--size WxH] [--scene NAME] [--language de] [--zone +9] [--pictures FOLDER | --blind] [--live | --tunnel SOCKET] [--twice] SCRIPT\n"
           "drive --hand [--data FOLDER] …"
        << std::endl;
    return 1;
  }
  try {
    Script::Play(options.isByHand ? std::vector<std::string>() : Script::Read(script), options);
  } catch (const std::exception& error) {
    std::cerr << script << ", " << error.what() << std::endl;
    return 1;
  }
}
