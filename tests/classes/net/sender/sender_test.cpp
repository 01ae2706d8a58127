#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "Classes/net/socket_controller.h"
#include "Classes/ui/text_parse.h"
#include "kxtek/net/net_data_cache.h"
#include "tests/classes/net/sender/every_request.h"
#include "tests/classes/net/sender/known_player.h"
#include "tests/classes/net/sender/running_game.h"
#include "tests/support/places.h"

namespace {

constexpr u32 kHeadSize = 12;

std::string hex(const std::string& bytes) {
    std::string text;
    for (const char byte : bytes) {
        char digits[3];
        std::snprintf(digits, sizeof(digits), "%02X", static_cast<u8>(byte));
        text += digits;
    }
    return text;
}

/// The requests that wait for the link: "code body", with "/result" behind a code whose head has one.
std::vector<std::string> takeSent() {
    std::vector<std::string> sent;
    for (const auto& package : SocketController::takeWaitingPackages()) {
        const NetDataCache& bytes = *package->getMemNode();
        char head[16];
        std::snprintf(head, sizeof(head), package->getResult() ? "%04X/%02X " : "%04X ", package->getType(),
                      package->getResult());
        sent.push_back(head + hex({bytes.getHead() + kHeadSize, bytes.getUsedSize() - kHeadSize}));
    }
    return sent;
}

// ---- The wire table ----

std::string littleEndian(u64 value, int width) {
    std::string bytes;
    for (int i = 0; i < width; ++i) bytes += static_cast<char>(value >> (8 * i));
    return bytes;
}

/// One field of a line: its type, then ":" and the number of its argument, or "=" and its value.
struct Field {
    explicit Field(const std::string& text)
        : type(text.substr(0, text.find_first_of(":="))), isConstant(text.find('=') != std::string::npos) {
        if (text.size() > type.size()) value = text.substr(type.size() + 1);
    }
    [[nodiscard]] std::string bytes(u64 argument) const {
        if (type == "str") {
            const std::string text = isConstant ? value : "text " + std::to_string(argument);
            return hex(littleEndian(text.size(), 2) + text + '\x45');
        }
        const int width = std::stoi(type.substr(1)) / 8;
        if (value == "?") return std::string(2 * width, '?');
        return hex(littleEndian(isConstant ? std::stoll(value, nullptr, 0) : argument * 0x0101010101010101, width));
    }
    std::string type;
    bool isConstant;
    std::string value;
};

/// What a line of wire_table.txt says, in the form of takeSent().
std::string readLine(std::istringstream line, std::string* name) {
    std::string code, text, body, result;
    line >> code >> *name;
    u64 nextArgument = 1;
    while (line >> text) {
        const Field field(text);
        if (!field.isConstant && !field.value.empty()) nextArgument = std::stoull(field.value);
        if (field.type == "result")
            result = "/" + hex(littleEndian(nextArgument, 1));
        else
            body += field.bytes(nextArgument);
        if (!field.isConstant) ++nextArgument;
    }
    return code == "-" ? "" : code.substr(2) + result + " " + body;
}

TEST(Sender, WritesEveryRequestAsTheWireTableSays) {
    const KnownPlayer player;
    std::ifstream table(sourceFolder() + "/tests/classes/net/sender/wire_table.txt");
    std::string line;
    for (const RequestCall& request : everyRequest()) {
        do ASSERT_TRUE(std::getline(table, line)) << request.name << " has no line";
        while (line.empty() || line[0] == '#');
        std::string name;
        const std::string expected = readLine(std::istringstream(line), &name);
        ASSERT_EQ(request.name, name);

        request.send();
        const std::vector<std::string> sent = takeSent();
        ASSERT_EQ(sent.size(), expected.empty() ? 0 : 1) << name;
        if (sent.empty()) continue;
        const auto same = [](char digit, char wanted) { return digit == wanted || wanted == '?'; };
        EXPECT_TRUE(std::equal(sent[0].begin(), sent[0].end(), expected.begin(), expected.end(), same))
            << line << "\n"
            << expected << " is what it should send, but it sends\n"
            << sent[0];
    }
    EXPECT_FALSE(std::getline(table, line)) << "nobody sends " << line;
}

// ---- Requests that depend on more than their arguments ----

using Texts = std::vector<std::string>;

struct Situation {
    KnownPlayer known;
    RunningGame game;
};

void writePrivately(const std::string& name, const Texts& links) {
    KXSenderHandler::sendSecreteChatMessage(9, name, "hi", static_cast<u8>(links.size()), links.data(), 0, true);
}

TEST(Sender, LooksAtThePlayerFirst) {
    const std::string toAnn =
        "8000 09000000"
        "0300416E6E45"
        "0200686945";
    const struct {
        const char* what;
        std::function<void(Situation&)> act;
        Texts sent;
        Texts shown;
    } kCases[] = {
        // A pending tower match holds the player where he is.
        {"line while looking for an opponent",
         [](Situation& s) {
             s.known.player.wizardMatching = true;
             KXSenderHandler::selectPelkLine(5);
         },
         {},
         {"match 54"}},
        {"line with an opponent",
         [](Situation& s) {
             s.known.player.wizardMatched = true;
             KXSenderHandler::selectPelkLine(5);
         },
         {},
         {"match 54"}},
        {"under-city with an opponent",
         [](Situation& s) {
             s.known.player.wizardMatched = true;
             KXSenderHandler::enterUnderCity(5, 0, 0);
         },
         {},
         {"match 54"}},
        {"dungeon with an opponent",
         [](Situation& s) {
             s.known.player.wizardMatched = true;
             KXSenderHandler::enterDungeon(5, 0, 0);
         },
         {},
         {"match 53"}},

        // Private chat: Ann is there, Bob is off line, nobody knows Eve.
        {"to Ann, with a link",
         [](Situation&) { writePrivately("Ann", {"x"}); },
         {toAnn + "01"
                  "01007845"
                  "00"},
         {}},
        {"to Eve, with a link",
         [](Situation&) { writePrivately("Eve", {"x"}); },
         {"8000 09000000"
          "030045766545"
          "0200686945"
          "01"
          "01007845"
          "00"},
         {}},
        {"to Bob",
         [](Situation&) { writePrivately("Bob", {}); },
         {"440B 01"
          "07000000"
          "0200686945"},
         {"to Bob: hi"}},
        {"to Bob, with empty links",
         [](Situation&) {
             writePrivately("Bob", {"", ""});
         },
         {"440B 01"
          "07000000"
          "0200686945"},
         {"to Bob: hi"}},
        {"to Bob, with a link",
         [](Situation&) {
             writePrivately("Bob", {"", "x"});
         },
         {},
         {TextParse::getString(6, 1204)}},

        // Teams on the two big-world maps have a switch each, which is off by default.
        {"team elsewhere",
         [](Situation& s) {
             s.known.player.mapSubKind = 100;
             KXSenderHandler::inviteTeam(5);
         },
         {"D0A1 E903000005000000"},
         {}},
        {"team on the battlefield",
         [](Situation& s) {
             s.known.player.mapSubKind = 103;
             KXSenderHandler::inviteTeam(5);
         },
         {},
         {TextParse::getString(7, 324)}},
        {"team in the arena",
         [](Situation& s) {
             s.known.player.mapSubKind = 104;
             KXSenderHandler::inviteTeam(5);
         },
         {},
         {TextParse::getString(7, 325)}},
        {"team in the arena, switched on",
         [](Situation& s) {
             s.known.player.mapSubKind = 104;
             s.game.settings["MOBATEAM"] = "true";
             KXSenderHandler::inviteTeam(5);
         },
         {"D0A1 E903000005000000"},
         {}},

        {"gathering tells first where the hero stands",
         [](Situation&) { KXSenderHandler::gatherItem(5, 3003); },
         {"9100/02 0400"
          "6400"
          "C800"
          "03"
          "B400"
          "D3FF",
          "910E 0500000000000000"
          "BB0B"},
         {}},

        {"rewards show the waiting sign",
         [](Situation&) {
             KXSenderHandler::reqGetOnLineBigReward();
             KXSenderHandler::reqSignInDayInfo();
             KXSenderHandler::reqSignInRewardInfo();
             KXSenderHandler::reqGetSignInReward(5);
         },
         {"530D ", "5310 ", "5312 ", "5314 05000000"},
         {"waiting", "waiting", "waiting", "waiting"}},
    };
    for (const auto& c : kCases) {
        Situation situation;
        situation.known.player.chatRoleInfos = {{6, "Ann", 1}, {7, "Bob", 0}};
        situation.game.hero.mapId = 4;
        situation.game.hero.position = {100.9f, 200.5f};
        situation.game.hero.sentDirection = 3;
        situation.game.hero.sentSpeed = 180;
        situation.game.hero.moveData.degree = -45.5f;
        c.act(situation);
        EXPECT_EQ(takeSent(), c.sent) << c.what;
        EXPECT_EQ(situation.game.shown, c.shown) << c.what;
    }
}

TEST(Sender, KeepsWhatThePlayerAsked) {
    Situation situation;
    KXSenderHandler::reqHaveSit(0);
    EXPECT_TRUE(situation.known.player.haveSitRequested);
    KXSenderHandler::setIsTip(0);
    EXPECT_EQ(situation.known.player.sitTip, 1u);
    KXSenderHandler::setIsTip(1);
    EXPECT_EQ(situation.known.player.sitTip, 0u);
    KXSenderHandler::sendGpsPos();
    EXPECT_EQ(situation.game.hero.longitude, 121.5f);
    EXPECT_EQ(situation.game.hero.latitude, 31.25f);
    EXPECT_EQ(takeSent(), (Texts{"4601 0000000000000000", "460A 01000000", "460A 00000000",
                                 "221C 0A003132312E3530303030304509003331"
                                 "2E32353030303045"}));
}

TEST(Sender, ChoosesByItsArguments) {
    const KnownPlayer known;
    const struct {
        const char* what;
        std::function<void()> act;
        Texts sent;
    } kCases[] = {
        {"a negative move state",
         [] { KXSenderHandler::userMove(1, 2, 3, 0, -1, 4, -1); },
         {"9100/FF 010002000300"
          "00"
          "0400"
          "FFFF"}},
        {"a tile beyond 16 bits",
         [] { KXSenderHandler::changeMap(70000, 1, -1); },
         {"9004 7011"
          "0100"
          "FF"}},
        {"the way to a map",
         [] { KXSenderHandler::getRoots(7, 0, 0); },
         {"9300 0700"
          "00"
          "0000"
          "0000"}},
        {"the way to a column",
         [] { KXSenderHandler::getRoots(7, 5, 0); },
         {"9300 0700"
          "01"
          "0500"
          "0000"}},
        {"the way to nowhere",
         [] { KXSenderHandler::getRoots(7, -3, -3); },
         {"9300 0700"
          "00"
          "FDFF"
          "FDFF"}},
        {"no material",
         [] { KXSenderHandler::composeEquip(5, 0, 1); },
         {"5F06 0500000000000000"
          "00"
          "01"}},
        {"nothing to sell", [] { KXSenderHandler::reqBatchSale(0, {5}); }, {"2519 0000"}},
        {"more than there is to sell",
         [] { KXSenderHandler::reqBatchSale(3, {5}); },
         {"2519 0100"
          "0500000000000000"}},
        {"locks by item",
         [] {
             KXSenderHandler::reqEquipLock({{7, 1}, {3, 0}});
         },
         {"2522 02000000"
          "030000000000000000"
          "070000000000000001"}},
        {"produced once", [] { KXSenderHandler::getRroductionCombine(12, false); }, {"7A0D 0C000000"}},
        {"merit of all time", [] { KXSenderHandler::reqGetBigWorldRank(7, 1); }, {"5417 07000000"}},
        {"the goals of all", [] { KXSenderHandler::reqBigWorldScoreUi(0); }, {"5428 "}},
        {"no entrances", [] { KXSenderHandler::reqGetActivityMapPos(0); }, {}},
        {"an outfit with holes, miscounted",
         [] {
             KXSenderHandler::shopDressBuy(6, {0, 7, 0, 0, 9, 0});
         },
         {"4E0A 0200"
          "0700"
          "0900"}},
        {"the gift card by channel",
         [] {
             for (const s16 channel : {57, 2, 3}) {
                 PublicConst::getInstance()->setCocode(channel);
                 KXSenderHandler::reqGetRetailerCardUI();
             }
         },
         {"3C18 03", "3C18 02", "3C18 01"}},
    };
    for (const auto& c : kCases) {
        c.act();
        EXPECT_EQ(takeSent(), c.sent) << c.what;
    }
}

TEST(Sender, CopesWithoutAPlayer) {
    KXSenderHandler::selectPelkLine(5);
    KXSenderHandler::gatherItem(5, 0);
    KXSenderHandler::inviteTeam(5);
    writePrivately("Bob", {});
    KXSenderHandler::reqHaveSit(0);
    EXPECT_EQ(takeSent().size(), 5u);
}

TEST(Sender, LogsNothingPrivate) {
    const Situation situation;
    testing::internal::CaptureStderr();
    writePrivately("Ann", {});
    KXSenderHandler::sendChatMessage(1, "hello all", 0, nullptr, 0);
    KXSenderHandler::enterGame("account", 1, 2, 3);
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "I sendSecreteChatMessage to Ann\nI 1 sendChatMessage\nI enterGameenterGame............\n");
    takeSent();
}

}  // namespace
