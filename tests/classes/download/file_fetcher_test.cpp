/*
 * Lets a FileFetcher load small files from a local server that breaks off, refuses or sends the
 * wrong size, and compares what is on the disk afterwards. start() runs in the background while
 * the test answers the requests in the order of the file list. After a failure another start()
 * goes on with the same list, from the bytes already there.
 */
#include "Classes/download/file_fetcher.h"

#include <gtest/gtest.h>

#include "tests/classes/download/file_server.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/kxtek/files/full_disk.h"

namespace {

using State = FileFetcher::State;

struct Fetching : testing::Test {
    // The client is shared by the whole program, so it is taken down after each test.
    ~Fetching() override { NHttpClient::destroyInstance(); }
    [[nodiscard]] FileFetcher::File file(const std::string& name, s64 size = FileFetcher::kAny) const {
        return {"http://127.0.0.1/" + name, server.port(), name, size};
    }
    // Waits for any end and then compares, so a wrong end fails at once and not after a minute.
    bool ends(State state) {
        return waitUntil([&] { return fetcher.state() != State::Running; }) && fetcher.state() == state;
    }

    FilePlaces places;
    FileServer server;
    FileFetcher fetcher;
};

TEST_F(Fetching, GoesOnWhereADownloadBrokeOff) {
    places.write("b", "01");  // from an earlier run of the program
    fetcher.setFiles({file("a", 5), file("b", 10), file("c", 3)});
    EXPECT_EQ(fetcher.fetchedSize(), 2);
    fetcher.start();
    EXPECT_EQ(server.answer("aaaaa"), "/a");
    // 8 bytes are promised and 3 come, so b has 2 + 3 = 5 of its 10. With the 5 of a, that makes
    // the 10 fetched below.
    EXPECT_EQ(server.answer("234", "206 Partial Content", 8), "/b 2-");
    ASSERT_TRUE(ends(State::Failed));
    EXPECT_EQ(places.read("b"), "01234");
    EXPECT_EQ(fetcher.fetchedSize(), 10);

    fetcher.start();
    EXPECT_EQ(server.answer("sorry", "503 Busy"), "/b 5-");
    ASSERT_TRUE(ends(State::Failed));
    EXPECT_EQ(places.read("b"), "01234") << "the excuse is no part of the file";

    fetcher.start();
    EXPECT_EQ(server.answer("56789", "206 Partial Content"), "/b 5-");
    EXPECT_EQ(server.answer("ccc"), "/c");
    ASSERT_TRUE(ends(State::Finished));
    EXPECT_EQ(places.read("b"), "0123456789");
    EXPECT_EQ(fetcher.fetchedSize(), 18);
}

TEST_F(Fetching, TakesNoFileOfAnotherSize) {
    // One byte too few and one too many for a size of 5.
    for (const std::string wrong : {"four", "nearly"}) {
        fetcher.setFiles({file("a", 5)});
        fetcher.start();
        server.answer(wrong);
        ASSERT_TRUE(ends(State::Failed)) << wrong;
        EXPECT_EQ(places.read("a"), "");
        EXPECT_EQ(fetcher.fetchedSize(), 0);
    }
    fetcher.start();
    server.answer("whole");  // as a server without ranges would
    ASSERT_TRUE(ends(State::Finished));
    EXPECT_EQ(fetcher.fetchedSize(), 5);
}

TEST_F(Fetching, GoesOnWhenThereIsRoomAgain) {
    fetcher.setFiles({file("a", 300)});
    fetcher.start();
    {
        const FullDisk disk(100);
        server.answer(std::string(300, 'a'));
        ASSERT_TRUE(ends(State::Failed));
    }
    // How much was written before the failure is not fixed, so the rest is worked out from the
    // file.
    const std::size_t there = places.read("a").size();
    EXPECT_LE(there, 100u);
    fetcher.start();
    server.answer(std::string(300 - there, 'a'), "206 Partial Content");
    ASSERT_TRUE(ends(State::Finished));
    EXPECT_EQ(places.read("a"), std::string(300, 'a'));
}

TEST_F(Fetching, ReplacesAFileWhoseSizeNobodyKnows) {
    // Longer than the new text, so that a leftover tail would show.
    places.write("list", "the old and long one");
    fetcher.setFiles({file("list")});
    fetcher.start();
    EXPECT_EQ(server.answer("new"), "/list");
    ASSERT_TRUE(ends(State::Finished));
    EXPECT_EQ(places.read("list"), "new");
}

TEST_F(Fetching, EndsWithItsOwner) {
    auto other = std::make_unique<FileFetcher>();
    other->setFiles({file("a", 5)});
    other->start();
    server.answer("aa", "200 OK", 5);
    other.reset();
    const std::string there = places.read("a");
    // The owner may go before the bytes are written, so none, one or both may be there.
    EXPECT_EQ(there, std::string("aa").substr(0, there.size()));
}

}  // namespace
