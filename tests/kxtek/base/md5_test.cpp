/*
 * Compares digests of strings with known values, then hashes the same content from a file and from
 * memory, which must agree. The last test covers the digest type: building it from its own text,
 * comparing it and parsing hexadecimal prefixes.
 */
#include "kxtek/base/md5.h"

#include <gtest/gtest.h>

#include <fstream>

#include "tests/support/places.h"

TEST(Md5, KnownDigests) {
    EXPECT_EQ(getMd5WithString(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(getMd5WithString("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(getMd5WithString("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
              "57edf4a22be3c955ac49da2e2107b67a");
}

TEST(Md5, FilesInBlocksAndTextsAgree) {
    const ScratchFolder folder;
    // MD5 works in blocks of 64 bytes and ends with a marker byte and an 8-byte length, so 55
    // bytes still fit one block and 56 need a second.
    for (const std::size_t size : {0u, 55u, 56u, 63u, 64u, 65536u, 200001u}) {
        const std::string content(size, 'k');
        const std::string path = folder.path() + "file";
        std::ofstream(path, std::ios::binary) << content;
        EXPECT_EQ(getMd5WithFilePath(path), getMd5WithString(content)) << size << " bytes";
    }
    EXPECT_EQ(getMd5WithFilePath(folder.path() + "missing"), "");
}

TEST(Md5, ReadsItsOwnTextInLowerCaseOnly) {
    CMD5 digest;
    digest.GenerateMD5(reinterpret_cast<const unsigned char*>("abc"), 3);
    EXPECT_TRUE(CMD5(digest.ToString()) == digest);
    EXPECT_FALSE(CMD5("900150983CD24FB0D6963F7D28E17F72") == digest);
    EXPECT_TRUE(CMD5("") == CMD5());
    EXPECT_TRUE(digest + digest == CMD5());
    EXPECT_EQ(CMD5::_httoi("1a"), 26);
    EXPECT_EQ(CMD5::_httoi("1A"), 1);
    EXPECT_EQ(CMD5::_httoi("0Xff"), 255);
}
