// What the home server does for developers' tools alone.
#include <gtest/gtest.h>

#include <filesystem>

#include "HomeServer.h"
#include "engine/data/Encoding.h"
#include "support/Bed.h"

// Calls with different wishes share no files, since the shelf of each lies below a new data
// folder. The fixed seed keeps the server's chance the same in each run.
static HomeServer::Options ForTools(bool isDeveloper) {
  return {.developer = isDeveloper, .shelf = Bed::NewDataFolder() + "/shelf", .seed = 1};
}

TEST(ServerTools, KeepFilesByFolderAndName) {
  HomeServer server(ForTools(true));
  auto files = [&server] {
    // Asks the server anew at each use, so one lambda shows the folder before and after a change.
    // %2F is the escaped slash: the folder is RecordData/Rollix.
    return json::parse(server.Handle({"GET", "/config/filelist?path=RecordData%2FRollix"}).body)["data"]["files"];
  };
  // A folder nobody has written to lists as an empty array, not as an error.
  EXPECT_EQ(files(), json::array());
  // The length must be given: the picture holds a zero byte, and without the 7 the string would
  // end after its first four bytes.
  std::string picture("\x89PNG\0\r\n", 7);
  // The same name is sent twice. The second text must replace the first, so the list below has one
  // entry and the download gives {"level":8}.
  EXPECT_EQ(server.Handle({"POST", "/config/upload?name=Level%208.json&path=RecordData%2FRollix", "{}"}).http, 200);
  EXPECT_EQ(server.Handle({"POST", "/config/upload?name=Level%208.json&path=RecordData%2FRollix", "{\"level\":8}"}).http, 200);
  // This path ends in a slash, while the download below asks without one and by another route:
  // both must lead to the same file, byte for byte.
  EXPECT_EQ(server.Handle({"PUT", "/res/uploadFile?name=a.png&path=GameData%2FDLC%2F", picture}).http, 200);
  EXPECT_EQ(files(), json({"Level 8.json"}));
  EXPECT_EQ(server.Handle({"GET", "/config/download?name=Level%208.json&path=RecordData%2FRollix"}).body, "{\"level\":8}");
  EXPECT_EQ(server.Handle({"GET", "/config/download?name=a.png&path=GameData%2FDLC"}).body, picture);

  // Deleting takes name and path from a JSON body, so here the space and the slash stand
  // unescaped.
  EXPECT_EQ(server.Handle({"DELETE", "/res/delFile", R"({"name":"Level 8.json","path":"RecordData/Rollix"})"}).http, 200);
  EXPECT_EQ(files(), json::array());
  // Deleting a folder takes what lies deeper too: a.png is in GameData/DLC, and only GameData is
  // named.
  EXPECT_EQ(server.Handle({"DELETE", "/res/delFolderFile", R"({"path":"/GameData"})"}).http, 200);
  EXPECT_EQ(server.Handle({"GET", "/config/download?name=a.png&path=GameData%2FDLC"}).http, 404);
}

TEST(ServerTools, ReachNothingElse) {
  HomeServer server(ForTools(true));
  // In turn: a path upwards, a name with a way upwards, a path from the root, a name that starts
  // with a dot, an empty name, a path that goes down one step and up two, and no name at all.
  // Writing and reading must both refuse them.
  for (const char* place : {"name=x&path=..", "name=..%2Fx&path=a", "name=x&path=%2Ftmp", "name=.x&path=a", "name=&path=a",
                            "name=x&path=a%2F..%2F..", "path=a"}) {
    EXPECT_EQ(server.Handle({"POST", std::string("/config/upload?") + place, "x"}).http, 400) << place;
    EXPECT_EQ(server.Handle({"GET", std::string("/config/download?") + place}).http, 400) << place;
  }
  // A folder to delete needs a leading slash and a name after it: "/GameData" works in the test
  // above, but "/" would mean the whole shelf and "GameData" lacks the slash.
  for (const char* path : {"/", "/..", "GameData", ""})
    EXPECT_EQ(server.Handle({"DELETE", "/res/delFolderFile", json{{"path", path}}.dump()}).http, 400) << path;
  EXPECT_EQ(server.Handle({"GET", "/spreadsheet/ccc?key=..%2Ftables&gid=race"}).http, 400);
  EXPECT_EQ(server.Handle({"GET", "/spreadsheets/d/../edit"}).http, 400);
  // A body that cannot be parsed gets an answer like other bad requests, and no exception leaves
  // Handle.
  EXPECT_EQ(server.Handle({"DELETE", "/res/delFile", "no json"}).http, 400);
}

// Without the developer option these routes answer 404, even for requests as well formed as those
// that developers get 200 for.
TEST(ServerTools, AreNotForPlayers) {
  HomeServer server(ForTools(false));
  EXPECT_EQ(server.Handle({"POST", "/config/upload?name=x&path=a", "x"}).http, 404);
  EXPECT_EQ(server.Handle({"GET", "/config/filelist?path=a"}).http, 404);
  EXPECT_EQ(server.Handle({"DELETE", "/res/delFolderFile", R"({"path":"/a"})"}).http, 404);
  EXPECT_EQ(server.Handle({"GET", "/spreadsheet/ccc?key=Rollix-levels-difficulties-for-all-designers&gid=1713954286"}).http, 404);
}

// Others may look, and change nothing.
TEST(ServerTools, ChangeThingsForWhoRunsTheServer) {
  const std::string OWNER = "eva", OTHER = "ben";
  HomeServer::Options options = ForTools(true);
  options.owner = OWNER;
  HomeServer server(options);
  // The other user comes before and after the owner, so both making a new file and replacing an
  // existing one are tried. Each sends the own name as the body, which tells later whose text
  // stayed.
  for (const std::string& user : {OTHER, OWNER, OTHER}) {
    int http = user == OWNER ? 200 : 404;
    EXPECT_EQ(server.Handle({"POST", "/config/upload?name=x&path=a", user, "", "", 0, user}).http, http);
  }
  // This request names no user and still gets the file. "eva" shows that the last upload by "ben"
  // did not replace it.
  EXPECT_EQ(server.Handle({"GET", "/config/download?name=x&path=a"}).body, OWNER);
  EXPECT_EQ(server.Handle({"DELETE", "/res/delFolderFile", R"({"path":"/a"})", "", "", 0, OTHER}).http, 404);
}

// A player's own server has no testers, whatever the game says.
TEST(HomeServer, OnlyDevelopersHaveTesters) {
  for (bool isDeveloper : {false, true}) {
    HomeServer server({.developer = isDeveloper, .seed = 1});
    json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
    // Sends the guest's token with each call and returns the parsed body, because the checks below
    // look at the statusCode in it and not at the HTTP status.
    auto call = [&](const char* path, const json& body) {
      return json::parse(server.Handle({"POST", path, body.dump(), guest["accessToken"], ""}).body);
    };
    // The code expected from the calls below: 0 is success for a developer, 3 is the refusal on a
    // player's server.
    int refusal = isDeveloper ? 0 : 3;
    EXPECT_EQ(call("/user-test/register", {{"id", "phone"}})["statusCode"], refusal);
    json tester = call("/giftcode/apply", {{"code", "TESTMODE"}, {"deviceId", "phone"}});
    EXPECT_EQ(tester["statusCode"], refusal);
    // Only an accepted code brings infos. Their val is JSON written as text inside the JSON, so it
    // is parsed a second time.
    if (isDeveloper) {
      EXPECT_EQ(json::parse(tester["data"]["infos"][0]["val"].get<std::string>())["id"], "phone");
    }
    // Compares only success with success, so the number of the refusal stays open here.
    EXPECT_EQ(call("/usercheat", {{"name", "version_update_gift"}})["statusCode"] == 0, isDeveloper);
    std::string id = guest["user"]["id"], secret = guest["user"]["token"], nonce = guest["user"]["nonce"];
    // The signature is the MD5 of the token followed by the nonce, both from the answer that
    // created the guest. The other order would give another sum.
    json login = {{"id", id}, {"sig", Encoding::Md5(secret + nonce)}, {"mode", 1}, {"testId", "phone"}};
    EXPECT_EQ(call("/user-guest/authenticate/test", login)["statusCode"], refusal);
  }
}
