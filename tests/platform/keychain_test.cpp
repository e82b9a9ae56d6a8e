/*
 * Checks that account values lie encrypted on the disk, that older signed plain values are still
 * read, and that damaged ones read as empty. KeychainTest gives each test a temporary data folder
 * and removes it afterwards, and File finds the stored file, so something must have been written
 * before it is called. The tests at the end go one level down, to the cipher and the signing
 * themselves, and need no folder.
 */
#include "platform/keychain.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/base/cipher.h"
#include "engine/base/compress.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "platform/base_platform.h"

namespace {

class KeychainTest : public testing::Test {
 protected:
  KeychainTest() { SetDataFolder(mkdtemp(mName)); }
  ~KeychainTest() override { std::filesystem::remove_all(DataFolder()); }

  // The one file of the store.
  static std::string File() { return PersistentFolder() + "/" + ListFiles(PersistentFolder(), true).at(0); }

  char mName[32] = "/tmp/vexa-keys-XXXXXX";
};

TEST_F(KeychainTest, KeepsValuesEncrypted) {
  EXPECT_EQ(Keychain::ReadAccount("slot0"), "");
  ASSERT_TRUE(Keychain::WriteAccount("slot0", "Ann:\nsecret"));
  EXPECT_EQ(Keychain::ReadAccount("slot0"), "Ann:\nsecret");
  EXPECT_EQ(Keychain::ReadAccount("slot1"), "");
  // The file is unpacked first, because compression alone could hide the word from the search.
  EXPECT_THAT(*Decompress(*ReadFile(File())), testing::Not(testing::HasSubstr("secret")));
  EXPECT_THAT(File(), testing::Not(testing::HasSubstr("slot0")));
  struct stat state{};
  stat((DataFolder() + "/storage.key").c_str(), &state);
  // Only the owner may read and write the key file; with the key, the stored values could be
  // decrypted.
  EXPECT_EQ(state.st_mode & 0777, 0600u);

  // An empty value can be stored, but reads the same as an account that was never written.
  ASSERT_TRUE(Keychain::WriteAccount("slot0", ""));
  EXPECT_EQ(Keychain::ReadAccount("slot0"), "");
}

TEST_F(KeychainTest, ReadsOldPlainValuesButNoTamperedOnes) {
  // Written just to make the store create its file. The rows below then replace the content under
  // that same path.
  Keychain::WriteAccount("slot0", "x");
  const std::string path = File();
  BasePlatform& platform = BasePlatform::ActivePlatform();
  // An old file holds the signature, a line break and the value. The value has a line break of its
  // own, so only the first one may separate the two.
  const std::string sum = platform.HMACSHA1_Hash("old\nvalue", eSigningType::Client_Everything);
  const std::pair<std::string, const char*> cases[] = {{sum + "\nold\nvalue", "old\nvalue"},
                                                       {sum + "\nold\nvaluE", ""},
                                                       {"no line", ""},
                                                       {"", ""},
                                                       {"\naes:AAAA", ""}};
  for (const auto& [text, value] : cases) {
    platform.ZLIBCompressTextToFileX(path, text);
    EXPECT_EQ(Keychain::ReadAccount("slot0"), value) << text;
  }
  WriteFile(path, "not compressed");
  EXPECT_EQ(Keychain::ReadAccount("slot0"), "");
}

TEST_F(KeychainTest, SaysWhenNothingWasStored) {
  // A file where the folder should be makes the write fail, which has to show in the result and in
  // the log.
  WriteFile(DataFolder() + "/documents", "a file in the folder's place");
  LogCapture log;
  EXPECT_FALSE(Keychain::WriteAccount("slot0", "x"));
  EXPECT_FALSE(log.Lines().empty());
}

TEST(Cipher, RefusesWhatWasChanged) {
  const std::string key = RandomBytes(kCipherKeySize);
  for (const std::string text : {"", "a", "a longer text than one block of the cipher"}) {
    std::string bytes = Encrypt(key, text);
    EXPECT_EQ(Decrypt(key, bytes), text);
    // The same key and text give other bytes each time, so two encrypted values can't be compared
    // to see whether their texts are equal.
    EXPECT_NE(Encrypt(key, text), bytes);
    EXPECT_FALSE(Decrypt(RandomBytes(kCipherKeySize), bytes));
    // A single flipped bit in the middle has to be noticed, rather than give a slightly different
    // text.
    bytes[bytes.size() / 2] ^= 1;
    EXPECT_FALSE(Decrypt(key, bytes));
  }
  EXPECT_FALSE(Decrypt(key, "short"));
}

TEST(Signing, DependsOnTheKeyOfItsPurpose) {
  const Signing signing(R"({"Client_Everything":"key","Server_Accounts":"b","Server_ZIZ":"c"})");
  const char* fox = "The quick brown fox jumps over the lazy dog";
  // This is the ordinary HMAC-SHA1 of the sentence with the key "key", so a change of the
  // algorithm, and not just of the keys, fails here.
  EXPECT_EQ(signing.Sign(fox, eSigningType::Client_Everything), "de7c9b85b8b78aa6bc8a7a36f70a90701c9db4d9");
  EXPECT_NE(signing.Sign(fox, eSigningType::Server_ZIZ), signing.Sign(fox, eSigningType::Server_Accounts));
  // Missing keys are reported when the object is made, not at the first signature that needs them.
  EXPECT_THROW(Signing(R"({"Client_Everything":"a"})"), std::runtime_error);
  // A SHA-1 sum has 20 bytes, which make 40 hexadecimal digits.
  EXPECT_EQ(Signing::Active().Sign(fox, eSigningType::Server_ZIZ).size(), 40u);  // the built content has keys
}

}  // namespace
