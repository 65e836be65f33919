/*
 * Runs the atlas tool as a program of its own on small SVG drawings in a temporary folder and
 * reads the result back through Atlas. Draw writes a drawing, Compile runs the tool and hands back
 * what it said, and the checks then look at sprites, pixels, file names and file times. Drawings
 * must be written before the tool runs, and Atlas::Open must come before sprites are looked up.
 * The second test runs the tool with --downloads and compares the names of the page files it gives
 * out.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Picture100.h"
#include "engine/pictures/Atlas.h"
#include "engine/pictures/Texture.h"
#include "engine/screen/Device.h"

namespace fs = std::filesystem;

// Runs the art compiler on a few drawings of its own.
struct ArtCompilerTest : testing::Test {
  fs::path folder = fs::temp_directory_path() / ("rollix-art-" + std::to_string(getpid()));
  // On Linux this link leads to the running program, so the tool and the fonts are found beside
  // it, whatever the working folder is.
  fs::path program = fs::read_symlink("/proc/self/exe").parent_path();
  // The letters are made already.
  ArtCompilerTest() {
    Device::SetFrameSize({1080, 1920});  // smaller ones don't show pictures whole
    fs::create_directories(folder / "out");
    fs::create_directories(folder / "cache");
    fs::create_directory_symlink(program / "assets/Fonts", folder / "out/Fonts");
    fs::create_directory_symlink(program / "art-cache/fonts", folder / "cache/fonts");
  }
  void Draw(const std::string& name, const std::string& attributes, const std::string& content) {
    fs::path file = folder / "Art" / (name + ".svg");
    fs::create_directories(file.parent_path());
    std::ofstream(file) << "<svg xmlns='http://www.w3.org/2000/svg' " << attributes << ">" << content << "</svg>";
  }
  std::string Compile(bool isSound = true) {
    std::string tool = program / "atlas";
    std::string log = folder / "log";
    // The log is named before 2>&1, so error messages land in it as well and can be searched by
    // the tests.
    int status = std::system(("'" + tool + "' " + (folder / "Art").string() + " " + folder.string() + "/out " + folder.string() +
                              "/cache > " + log + " 2>&1")
                                 .c_str());
    std::ifstream in(log);
    std::string told(std::istreambuf_iterator<char>(in), {});
    EXPECT_EQ(WEXITSTATUS(status), isSound ? 0 : 1) << told;
    return told;
  }
  // The linked font folders survive this: remove_all deletes a symbolic link itself and does not
  // follow it.
  void TearDown() override { fs::remove_all(folder); }
};

TEST_F(ArtCompilerTest, MakesSpritesFromDrawings) {
  Draw("UI/Dot", "width='40' height='20' data-pivot='0,1' data-ppu='10'",
       "<rect x='20' y='10' width='10' height='4' fill='#f00'/>");
  Draw("UI/Panel", "width='30' height='30' data-scale='2' data-border='1,2,3,4'", "<rect x='5' width='10' height='10'/>");
  Draw("UI/Broken", "width='30' height='30'", "<rect");
  Draw("Own/Line", "width='7' height='5' data-own='1'", "<rect width='7' height='5' fill='#00f'/>");
  std::string log = Compile(false);
  EXPECT_NE(log.find("Broken.svg: "), std::string::npos) << log;

  ASSERT_TRUE(Atlas::Open(folder / "out/Atlas"));
  EXPECT_EQ(Atlas::Names("UI/"), (std::vector<std::string>{"UI/Broken", "UI/Dot", "UI/Panel"}));
  Res<Sprite> dot = Atlas::Find("UI/Dot");
  EXPECT_EQ(dot->size, Vec2(40, 20));
  // The rectangle begins at x = 20 and ends 20 - 14 = 6 pixels above the lower edge. One clear
  // pixel stays around it, which gives 20 - 1 = 19 and 6 - 1 = 5, and a size of 10 + 2 by 4 + 2.
  EXPECT_EQ(dot->margin, Vec2(19, 5)) << "all but one clear pixel is cut off";
  EXPECT_EQ(dot->rect.Size(), Vec2(12, 6));
  // 40 by 20 pixels at 10 per unit are 4 by 2 units, and the pivot 0,1 puts the upper left corner
  // at the origin. The cut margin doesn't change this.
  EXPECT_EQ(dot->Bounds(), (Rect{0, -2, 4, 2}));
  Res<Sprite> panel = Atlas::Find("UI/Panel");
  EXPECT_EQ(panel->rect.Size(), Vec2(60, 60)) << "nine-slice pictures keep their margin";
  EXPECT_EQ(panel->border, (Vec4{2, 4, 6, 8}));
  EXPECT_EQ(panel->Bounds().width, 0.3f) << "more pixels, not a larger picture";
  EXPECT_TRUE(Atlas::Find("Own/Line")->repeats);
  // A drawing that can't be read still gets an entry, while an unknown name or a bare folder gives
  // nothing.
  EXPECT_TRUE(Atlas::Find("UI/Broken"));
  EXPECT_FALSE(Atlas::Find("UI/None"));
  EXPECT_FALSE(Atlas::Find("UI"));

  Picture100 picture;
  Batch::Draw(*dot, At(10, 90, 10), Color());  // 10 to 50, 70 to 90
  // One pixel of the drawing is one of the picture here: red covers x 30 to 40 and y 76 to 80,
  // counted down from 90.
  EXPECT_EQ(picture.At(35, 78), "ff0000");
  EXPECT_EQ(picture.At(35, 83), "ffffff");

  Draw("UI/Broken", "width='30' height='30'", "<rect/>");
  Compile();
  // The first run takes up the mended drawing; the second one finds nothing to do.
  EXPECT_EQ(Compile().find("art:"), std::string::npos) << "nothing has changed, nothing is made again";
  auto written = fs::last_write_time(folder / "out/Atlas/index");
  Draw("Own/Line", "width='7' height='5' data-own='1'", "<rect width='7' height='5' fill='#0f0'/>");
  EXPECT_NE(Compile().find("1 drawn anew, 1 of 2 pages"), std::string::npos);
  EXPECT_NE(fs::last_write_time(folder / "out/Atlas/index"), written) << "a running game watches the index";
}

// Each machine compresses a page a little differently, and a game may play with another machine's server, which is often newer.
TEST_F(ArtCompilerTest, DrawingsNameThePagesThatAServerGivesOut) {
  auto page = [&](const std::string& content) {
    Draw("Fair/Dot", "width='8' height='8'", content);
    std::string folders;
    for (const char* each : {"Art", "DLC", "cache", "files"}) folders += " '" + (folder / each).string() + "'";
    EXPECT_EQ(std::system(("'" + (program / "atlas").string() + "' --downloads" + folders + " > /dev/null").c_str()), 0);
    auto atlases = nlohmann::json::parse(std::ifstream(folder / "DLC/Atlases.json"));
    std::string name = atlases["Items"][0]["textures"][0]["md5"];
    return folder / "files/config_data/GameData/DLC/Atlas/Fair" / (name + ".byte");
  };
  // The two drawings differ in their text alone, so the name can't come from the looks of the
  // page. The older file must stay beside the newer one.
  fs::path first = page("<rect width='8' height='8'/>"), second = page("<rect width='8' height='8'/><!-- looks the same -->");
  EXPECT_NE(first, second);
  EXPECT_TRUE(fs::exists(first) && fs::exists(second));
  EXPECT_EQ(page("<rect width='8' height='8'/>"), first);
}
