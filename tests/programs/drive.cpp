// drive: plays the game by a script, without a window.
//
//   drive [--data FOLDER] [--size WxH] [--scene NAME] [--language de] [--zone +9] [--pictures FOLDER | --blind] [--live | --tunnel SOCKET] [--twice] SCRIPT
//   drive --hand [--data FOLDER] …    plays by hand
//
// --hand reads commands one by one from the standard input, and the game stands still between them. So a tester can look at
// a picture before each next step of a level. After each command `drive` prints how long the game has run. A command that
// fails is explained, and doesn't end the run:
//   touch lines; tail -f lines | build/check/drive --hand --pictures /tmp/seen &
//   echo "level 30" >>lines; echo "wait play" >>lines; echo "snap now" >>lines       now look at /tmp/seen/now.png, and go on with
//   echo "tap 540,1500" >>lines; echo "wait 0.5" >>lines; echo "snap now" >>lines
// --live plays in real time against the rollix-server that already runs on this machine. Without it, `drive` starts a
// server of its own. --tunnel does the same with the server of another machine, to which this socket leads: see
// buildtools/connect.
// --twice draws each frame as on a player's device, only where something has changed. Every seventh frame it then draws as a
// whole, too, and compares the two. "-" as SCRIPT reads the script from the standard input. With --language, `drive` also
// names texts that are hard to read in that language; the script itself still uses the English texts.
//
// Tours are such scripts: tests/tours/NAME.txt, one for each feature, or for a few that belong together. A tour begins with
// a remark that says what it shows. It walks to the feature as a player does, uses it, also as a hurried player, takes a
// picture at each stop, and says with `expect` what must be true there. ./check runs all tours without drawing;
// `build/check/tours FOLDER` draws one sheet of pictures for each. What a tour checks needs no other test.
//
// Each line is one command; "#" starts a remark. The game begins on Wednesday, 12 March 2025, at ten o'clock; `clock` and `away`
// let time pass. The run ends with the first command that fails, or during which the game
// logs an error. Then `drive` prints the line, what is wrong, and what could have been tapped instead.
//
//   A player
//   tap PausePopup/Leave          a widget by its name or by the text on it, as soon as it can be tapped, within 5 s. Names
//                                with spaces stand in quotes. ShopPopup/Row#2/Buy is in the second row on the screen
//   tap "ShopPopup/${Coin Pack 3}"  the price of this pack, whatever it is today
//   tap 540,960                  a point, in units of the canvas from the lower left corner. For half a second after a tap,
//                                the game ignores touches near it that are meant for another widget: see Counts in
//                                Pointer.h
//   poke PausePopup/Leave         taps at once, even if something lies over the widget: the second tap of a hurried player
//   drag 540,300 540,900 0.3     from, to, seconds; each a point or a widget, the second also "+0,600" from the first.
//                                A fourth word names the mouse's button, right or middle; for `tap` it is the second word
//   press SaveButton             the finger stays down until `release`; `rest` moves it. `press` and `release` take a
//                                button, too
//   rest SaveButton              the mouse moves there, with no button pressed
//   wheel 540,960 -3             turns the mouse's wheel at this point, up or down
//   key Escape
//   hold LeftAlt                 a key stays down, until `let LeftAlt`
//   type Hello there
//   wait 2.5                     seconds of the game
//   wait PausePopup 10           until this widget is there and can be touched, at most so many seconds (10)
//   wait no PausePopup           until it is gone
//   wait play                    until a level runs and the gun can be shot
//   wait end                     until the game ends by itself; then it is started again
//   autoplay                     the automatic player ends the running level; prints the result. `autoplay boosters` uses
//                                them, `autoplay slow` takes a beginner's time to look, `autoplay idle` never shoots and
//                                loses; `autoplay 5` plays for so many seconds. Fails where no level is running
//   monkey 300 7                 300 random steps, always the same ones for seed 7: see Monkey.h. The steps are printed as
//                                a script
//   home                         closes whatever is open, as a player does, until the home is reached
//   greeted                      closes each popup that opens by itself at home, until no more come, and prints their
//                                names. Fails if there are too many, or if a second offer comes on this day
//   repeat 10                    plays the lines since the last empty line again, so that they run 10 times in all
//   shot Home after a win        a picture with this name, once opening menus stand still; `snap` takes it at once
//   film 1                       from now on a picture every so many seconds, until the next start; `film 0` ends it
//
//   Looking
//   expect PausePopup            is it there? `expect no PausePopup`
//   expect GameData.Coin > 100   = != < >; Type.member or path.member, where the member is a field or is in METHODS_OF.
//                                PausePopup/title.text is what stands there
//   keep coins GameData.Coin     then `expect GameData.Coin coins+100`, or `coins-price`; also in lists of parameters.
//                                Don't write numbers that designers tune: `"coins+combo.csv/Combo Pack 1/Coin"` adds the
//                                first number behind these words in that table of the server, or configuration of the game.
//                                `edit` changes a copy of the tables, so this number stays the old one
//   print GameData.Coin
//   expect time < 600            the seconds that the game has run since the script's beginning; also with keep and print
//   print why Pinatas            why the home doesn't show an event: "running, unlocked, pictures missing"
//   print riches                 all that the player owns; also with keep and expect
//   hear Level/match1 0.5        this sound begins within so many seconds (1), or has begun within the last ones
//   listen                       prints every sound from now on: when it begins, its volume and length, and whether it is
//                                cut off
//   record mix.wav               what one hears from now on goes into this file, until the next start or another `record`.
//                                If the game ends with `kill`, the file stays without sound
//   allow can't be read          errors in the log that contain these words don't end the run, until the next start
//
//   The world. The game talks to a home server, whose data lasts as long as the player's
//   online off                   and `online on`
//   answer PATH late 4           the next request whose "POST /path?query" contains this word is answered 4 s late.
//                                `answer PATH lost`: the server acts, but its answer never arrives; `broken`: the same, and
//                                the connection ends; `cut`: half of the answer arrives. `null`, `page` (a hotel's log-in
//                                page) and `status 503` are answers for which the server isn't asked. `always` at the end
//                                does so with each such request, also after a restart, until `answer PATH well`:
//                                `answer "GET /userData" late 9 always`. The word `/` is in all requests. The second
//                                player's answers are not touched: for them write `other answer …`
//   mate says Hello there        Zora, a team mate with a game of her own, writes to the team. `mate asks` for help,
//                                `mate helps` the player, and `mate heard Hello` fails unless this text has reached her. To
//                                lead the team she begins with `mate founds`, or `mate founds Zebra Crew`. Then
//                                `mate wants 90` lets only players from level 90 on join, `mate closes` lets nobody join
//                                without being asked in, and `mate removes` the player. Zora is the same player after a
//                                restart. When the player is in another team, she comes there before she writes, asks,
//                                helps or listens
//   other tap MainMenu/Team      a command in the game of a second player: any but `repeat`, `monkey`, `mate` and `other`.
//                                That game starts with the first such line. Both games run all the time, each with data
//                                of its own, at the same server; `other kill` ends only the second one
//   login ada                    from now on the player is this user of the server's computer. Without this line, or after
//                                `login owner`, the player is the user who runs the server
//   edit events.json 7/28@8 => 3/28@8   a designer replaces the first such text in this file of server/content. To take an
//                                event out of the calendar: `{"id": "arena" => // {"id": "arena"`. The game gets the change
//                                when it starts next
//   greetings off                from now on no news or tutorials open at home; rewards still do. `greetings on` brings
//                                them back. `greetings all` also lets events and offers open, which they don't otherwise.
//                                `greetings EventDuckRace OfferPickOne` lets only these open, by their names in HomeStep.h.
//                                What was kept from opening in this start of the game comes back only with the next one.
//                                Offers before and after levels open only in scripts that name an offer
//   remote {"show_banner": true}  remote settings from the next start on, as in assets/Services/RemoteConfig.json
//   tools                        the player is a tester: the button for the designers' tools is there, and from the next
//                                start on the home server answers these tools, too
//   clock +1d                    so much time has passed when the game starts next; s, m, h or d. For a running one: `away`
//   wrong +3d                    the player changes the clock of the device; the server's clock stays right
//   zone +9                      takes the device to this time zone, in hours east of Greenwich; -5.5 is west of it. As a
//                                script's first line it holds from the game's first start on. `zone Europe/Berlin` has
//                                summer time, too. The game notices it after `away` or a restart; don't use it in a run
//                                that has given a zone in hours before
//   away 30                      the player looks at something else for so many seconds
//   disk slow                    files that the game writes in the background reach the disk only with `disk well`, or when
//                                the game has to wait for them. Until then `kill` loses them
//   restart                      leaves the game and starts it again
//   kill                         ends the game on the spot, without a chance to save, and starts it again
//
//   Short cuts
//   player 30 5000               restarts the game for a player who has won 30 levels and has 5,000 coins (1,000)
//   level 3                      starts this level; `level next` the player's next, `level SnowMonster`, `level Slide` the
//                                first one with such a boss or gun
//   match 2                      starts this match against the computed opponent, beginning with the search for one
//   trial Red3 Cloud Blue2       a small level with these balls: see TrialLevel.h
//   fire 4                       the gun shoots at this ball of the first chain
//   prop Bomb 4                  puts a token on this ball of the first chain
//   show YesNoPopup "Sure?" 5    opens a menu with these parameters
//   scene LevelToolScene         opens this scene in place of the current one
//   designs                      the level editor works on copies of the game's levels from now on; `designs empty` in a
//                                new folder. A second `designs empty` finds there what was saved since the first
//   frames 20                    from now on the machine draws only so many frames a second, until the next start
//   hole 48                       from the next start on the screen has a camera in so many pixels of its upper edge
//   window 1920x1080             the size of the frame, until the next start
//   set LavaMonster.hp 1         a field
//   call RollixController.CheatWin    a method of METHODS_OF
//   seed 7                       restarts all sources of random numbers with this seed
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
