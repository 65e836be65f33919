/*
 * Checks hashes, URL escapes and Base64 against known answers, then packs gzip data and zip
 * archives and damages them in chosen places. Damaged input has to give an empty result rather
 * than wrong bytes. The zip tests get the bytes of real archives from MakeZip and extract them
 * into a folder of their own, where whatever a refused archive leaves behind would show.
 */
#include <gtest/gtest.h>
#include <zip.h>

#include <cstdlib>

#include "engine/core/Random.h"
#include "engine/data/Encoding.h"
#include "engine/files/Compression.h"
#include "engine/files/Files.h"
#include "support/Errors.h"

TEST(Encoding, KnownAnswers) {
  EXPECT_EQ(Encoding::Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Encoding::Md5("The quick brown fox jumps over the lazy dog"), "9e107d9d372bb6826bd81d3542a419d6");
  EXPECT_EQ(Encoding::Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(Encoding::ForUrl("a b/ü?"), "a%20b%2F%C3%BC%3F");
  EXPECT_EQ(Encoding::ToBase64("Man!"), "TWFuIQ==");
  // Base64 comes in groups of four with the padding at the end: TWF is too short, TW=u goes on
  // after its padding, and T=== has too much of it. Spaces and line breaks aren't skipped.
  for (const char* bad : {"TWF", "TW=u", "T===", "TWFu IQ=", "TW\n="}) EXPECT_FALSE(Encoding::FromBase64(bad)) << bad;
  std::string all;
  for (int i = 0; i < 1000; i++) all += char(Random::Engine().Next());
  for (size_t length : {0, 1, 2, 3, 1000})
    EXPECT_EQ(Encoding::FromBase64(Encoding::ToBase64(all.substr(0, length))), all.substr(0, length));
}

TEST(Gzip, PacksAndRefusesDamage) {
  ExpectError("gzip data is larger than it may be");
  ExpectError("gzip data is damaged");
  std::string text;
  for (int i = 0; i < 20000; i++) text += std::to_string(i * i);
  std::string packed = Gzip::Pack(text);
  EXPECT_EQ(Gzip::StatedSize(packed), text.size());
  EXPECT_EQ(Gzip::Unpack(packed), text);
  EXPECT_FALSE(Gzip::Unpack(packed, 5000));
  // Gzip ends with 8 bytes of checksum and size, so cutting 9 also takes the last byte of the
  // packed data.
  EXPECT_FALSE(Gzip::Unpack(packed.substr(0, packed.size() - 9)));
  packed[packed.size() / 2] ^= 1;
  EXPECT_FALSE(Gzip::Unpack(packed));
}

static std::string MakeZip(std::vector<std::pair<std::string, std::string>> files) {
  std::string path = "/tmp/rollix-test-zip-" + std::to_string(Random::Engine().Next());
  int error = 0;
  zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error);
  // With the last 0 of zip_source_buffer, libzip neither copies nor frees the content. It is read
  // in zip_close, so files must live until then.
  for (auto& [name, content] : files) zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
  zip_close(zip);
  std::string bytes = *Files::Read(path);
  Files::Delete(path);
  return bytes;
}

TEST(Zip, ReadsAndRefusesWhatWouldLeaveItsFolder) {
  ExpectError("\"1.txt\" in a zip archive can't be read");
  ExpectError("\"2.txt\" in a zip archive is damaged");
  ExpectError("would leave its folder");
  ExpectError("Not a zip archive");
  char folder[] = "/tmp/rollix-test-XXXXXX";
  ASSERT_TRUE(::mkdtemp(folder));
  auto good = Zip::Open(MakeZip({{"levels/1.txt", "one"}, {"2.txt", "two"}}));
  ASSERT_TRUE(good);
  EXPECT_EQ(good->Read("levels/1.txt"), "one");
  EXPECT_FALSE(good->Read("1.txt"));
  EXPECT_TRUE(good->Extract(folder));
  EXPECT_EQ(Files::Read(std::string(folder) + "/levels/1.txt"), "one");

  auto bad = Zip::Open(MakeZip({{"fine.txt", "1"}, {"../out.txt", "2"}}));
  ASSERT_TRUE(bad);
  EXPECT_FALSE(bad->Extract(folder));
  // This entry comes before the bad one, so the names have to be checked before the first file is
  // written.
  EXPECT_FALSE(Files::Exists(std::string(folder) + "/fine.txt"));
  EXPECT_FALSE(Zip::Open("not a zip"));

  std::string bytes = MakeZip({{"fine.txt", "1"}, {"2.txt", std::string(3000, 'x')}});
  // The first hit is the name in front of the packed data, as a zip's directory comes at the end.
  // The 10 skips the five letters and five bytes more.
  bytes[bytes.find("2.txt") + 10] ^= 1;
  auto damaged = Zip::Open(bytes);
  ASSERT_TRUE(damaged);
  EXPECT_FALSE(damaged->Extract(folder));
  EXPECT_FALSE(Files::Exists(std::string(folder) + "/fine.txt"));

  // Of two entries with one name, each is read for itself. So no more is written than their sizes tell.
  std::string twins = MakeZip({{"1.txt", "first"}, {"2.txt", "second"}});
  // The name is there twice, before the data and in the directory. Changing one letter keeps the
  // offsets right.
  for (size_t at = twins.find("2.txt"); at != twins.npos; at = twins.find("2.txt")) twins[at] = '1';
  auto twice = Zip::Open(twins);
  ASSERT_TRUE(twice && twice->Extract(folder));
  EXPECT_EQ(Files::Read(std::string(folder) + "/1.txt"), "second");
  std::system(("rm -r " + std::string(folder)).c_str());
}
