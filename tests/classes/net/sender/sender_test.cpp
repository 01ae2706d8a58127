/*
 * Checks the bytes that requests send, by calling them and taking the packages that wait for the
 * link. takeSent() gives these as hexadecimal text, while readLine() makes the same form from a
 * table's line and Packets from texts in the code, so both sides compare as strings. One test
 * holds the requests of everyRequest() against the tables; the others cover what depends on the
 * player, the game or special arguments. takeSent() also empties the queue, so a test has to take
 * what it sent before the next one starts.
 */
#include <gtest/gtest.h>

#include <cctype>
#include <fstream>
#include <map>
#include <sstream>

#include "Classes/net/socket_controller.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/store_hooks.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "kxtek/base/string_format.h"
#include "kxtek/net/net_data_cache.h"
#include "tests/classes/net/sender/every_request.h"
#include "tests/classes/net/sender/known_player.h"
#include "tests/classes/own_package.h"
#include "tests/classes/running_game.h"
#include "tests/classes/shown_texts.h"
#include "tests/support/places.h"

namespace {

// takeSent() skips these bytes of a package and shows the code and the result from their getters
// instead.
constexpr u32 kHeadSize = 12;

// The cast to u8 matters: where char is signed, byte 0x80 would widen to FFFFFF80 and be cut to
// `FF` instead of `80`.
std::string hex(const std::string& bytes) {
    std::string text;
    for (const char byte : bytes) {
        char digits[3];
        std::snprintf(digits, sizeof(digits), "%02X", static_cast<u8>(byte));
        text += digits;
    }
    return text;
}

/// The requests that wait for the link, in hexadecimal: the code, "/" and the head's result if there is one, the body.
std::vector<std::string> takeSent() {
    std::vector<std::string> sent;
    for (const auto& package : SocketController::takeWaitingPackages()) {
        const NetDataCache& bytes = *package->getMemNode();
        char head[16];
        // A result of 0 counts as none: code 0x9100 gives `9100/02` with result 2 and `9100` with
        // 0.
        std::snprintf(head, sizeof(head), package->getResult() ? "%04X/%02X" : "%04X", package->getType(),
                      package->getResult());
        sent.push_back(head + hex({bytes.getHead() + kHeadSize, bytes.getUsedSize() - kHeadSize}));
    }
    return sent;
}

// ---- What stands in the tables ----

std::string littleEndian(u64 value, int width) {
    // The low byte goes first and bits beyond the width are dropped, so -1, widened to 64 bits,
    // still gives FFFF in 2 bytes.
    std::string bytes;
    for (int i = 0; i < width; ++i) bytes += static_cast<char>(value >> (8 * i));
    return bytes;
}

/// One field of a line: its type, then ":" and the number of its argument or the field's name, or "=" and its value.
struct Field {
    // `u16:3` gives type u16 and value 3, `u8=5` a constant, and a bare `u16` leaves the value
    // empty.
    explicit Field(const std::string& text)
        : type(text.substr(0, text.find_first_of(":="))), isConstant(text.find('=') != std::string::npos) {
        if (text.size() > type.size()) value = text.substr(type.size() + 1);
    }
    // Tells `u16:3`, which picks argument 3, from `u16:level`, which only names the field. The
    // digits of a constant are its value, not an argument.
    [[nodiscard]] bool hasNumber() const { return !isConstant && !value.empty() && std::isdigit(u8(value[0])); }
    [[nodiscard]] std::string bytes(u64 argument) const {
        if (type == "str") {
            // The length doesn't count the closing 0x45: argument 1 gives `text 1`, sent as 0600
            // 746578742031 45.
            const std::string text = isConstant ? value : "text " + std::to_string(argument);
            return hex(littleEndian(text.size(), 2) + text + '\x45');
        }
        const int width = std::stoi(type.substr(1)) / 8;
        // Two question marks stand for each byte, so `u32=?` gives eight. The comparison lets them
        // match whatever is sent.
        if (value == "?") return std::string(2 * width, '?');
        // An argument fills each byte with its number, as every_request::make() does: 3 in a u16
        // gives 0303. Base 0 lets a table write constants in decimal or with 0x.
        return hex(littleEndian(isConstant ? std::stoll(value, nullptr, 0) : argument * 0x0101010101010101, width));
    }
    std::string type;
    bool isConstant;
    std::string value;
};

/// What a line says, in the form of takeSent().
std::string readLine(const std::string& line) {
    std::istringstream words(line);
    std::string code, name, text, body, result;
    words >> code >> name;
    // Arguments count from 1, as in every_request::call(). A numbered field sets the count and
    // each field that isn't constant moves it on, so `u16:3 u8` reads arguments 3 and 4.
    u64 nextArgument = 1;
    // Reading stops at a word that ends in `*` or `*)`; it and the words after it add nothing.
    while (words >> text && !text.ends_with('*') && !text.ends_with("*)")) {
        const Field field(text);
        if (field.hasNumber()) nextArgument = std::stoull(field.value);
        if (field.type == "result")
            result = "/" + hex(littleEndian(nextArgument, 1));
        else
            body += field.bytes(nextArgument);
        if (!field.isConstant) ++nextArgument;
    }
    // A code of `-` marks a request that sends nothing and gives the empty string that the test
    // checks for. Otherwise the two characters before the digits go, as in 0x9100, and the result
    // follows the code wherever it stood in the line.
    return code == "-" ? "" : code.substr(2) + result + body;
}

using Lines = std::map<std::string, std::vector<std::string>>;  // by the name of the request

// The lines of one request keep the order of the file, which pairs them with its calls when it has
// several forms. A file that can't be opened gives no lines, and the test then stops at the first
// request without one.
Lines readTable(const std::string& file) {
    Lines lines;
    std::ifstream table(sourceFolder() + file);
    for (std::string line, code, name; std::getline(table, line);)
        if (!line.empty() && line[0] != '#' && std::istringstream(line) >> code >> name) lines[name].push_back(line);
    return lines;
}

TEST(Requests, GoOutAsTheTablesSay) {
    const KnownPlayer player;
    Lines lines = readTable("/sample/server/requests.txt");
    Lines odd = readTable("/tests/classes/net/sender/odd_requests.txt");
    for (const RequestCall& request : everyRequest()) {
        // A name in the odd table takes its lines from there alone, even after they are used up,
        // because the key stays with an empty list. An unknown name gets an empty list from
        // operator[], which the next check catches.
        std::vector<std::string>& left = (odd.contains(request.name) ? odd : lines)[request.name];
        ASSERT_FALSE(left.empty()) << "no table has a line for " << request.name;
        // Copied, because the erase below destroys the string that front() refers to.
        const std::string line = left.front();
        left.erase(left.begin());
        const std::string expected = readLine(line);

        request.send();
        const std::vector<std::string> sent = takeSent();
        ASSERT_EQ(sent.size(), expected.empty() ? 0 : 1) << request.name;
        if (sent.empty()) continue;
        // Only the table's side may hold a question mark. As std::equal gets both ends, a packet
        // that is too short or too long fails as well.
        const auto same = [](char digit, char wanted) { return digit == wanted || wanted == '?'; };
        EXPECT_TRUE(std::equal(sent[0].begin(), sent[0].end(), expected.begin(), expected.end(), same))
            << line << "\n"
            << expected << " is what it should send, but it sends\n"
            << sent[0];
    }
    // Lines left over in the odd table fail the test; those left in the other table aren't looked
    // at.
    for (const auto& [name, left] : odd) EXPECT_TRUE(left.empty()) << "nobody sends " << left.front();
}

// ---- Requests that depend on more than their arguments ----

using Sender = KXSenderHandler;
using Texts = std::vector<std::string>;

/// What takeSent() gives, with spaces between the fields.
struct Packets : Texts {
    Packets(std::initializer_list<std::string> packets) : Texts(packets) {
        for (std::string& packet : *this) std::erase(packet, ' ');
    }
};

// The surroundings of one case. chat is static so that the hook's lambda can reach it without a
// capture.
struct Situation {
    KnownPlayer known;
    RunningGame game;
    inline static Texts chat;
    HookFilling<void(int, const std::string&, const std::string&, u8, u8)> chatHook{
        hooks::privateMessageSent, [](int, const std::string& name, const std::string& text, u8, u8) {
            chat.push_back("to " + name + ": " + text);
        }};

    // Lists private messages first, then warnings, then `waiting`, whatever the order in time. It
    // empties the static chat so that nothing reaches the next case, and a second call would
    // therefore miss the messages.
    [[nodiscard]] Texts shown() const {
        Texts all = std::exchange(chat, {});
        for (const std::string& warning : shownTexts(game.topMessage.get())) all.push_back(warning);
        if (game.topMessage->getIsNetWaitting()) all.emplace_back("waiting");
        return all;
    }
};

// The 9 is the id in the packets to Ann and Eve (09000000). Those to Bob carry 07000000 instead,
// his id in chatRoleInfos.
void writeTo(const std::string& name, const Texts& links) {
    Sender::sendSecreteChatMessage(9, name, "hi", static_cast<u8>(links.size()), links.data(), 0, true);
}

TEST(Requests, LookAtThePlayerFirst) {
    const FilePlaces places;
    TextParse::release();  // what tests without the files have read
    struct Given {
        bool looksForOpponent = false;
        bool hasOpponent = false;
        u32 mapSubKind = 0;
        const char* teamsIn = "";  // the section of the one switch that is on
    };
    // The expected texts are read by getString() while this table is built, so the places and the
    // release above have to come first.
    const struct {
        const char* what;
        Given given;
        std::function<void()> act;
        Packets sent;
        Texts shown;
    } kCases[] = {
        // A pending tower match holds the player where he is.
        {"line, looking for an opponent", {.looksForOpponent = true}, [] { Sender::selectPelkLine(5); }, {}, {}},
        {"line, with an opponent", {.hasOpponent = true}, [] { Sender::selectPelkLine(5); }, {}, {}},
        {"under-city, with an opponent", {.hasOpponent = true}, [] { Sender::enterUnderCity(5, 0, 0); }, {}, {}},
        {"dungeon, with an opponent", {.hasOpponent = true}, [] { Sender::enterDungeon(5, 0, 0); }, {}, {}},

        // Ann is there, Bob is off line, nobody knows Eve.
        {"link to Ann",
         {},
         [] { writeTo("Ann", {"x"}); },
         {"8000 09000000 0300416E6E45 0200686945 01 01007845 00"},
         {}},
        {"link to Eve",
         {},
         [] { writeTo("Eve", {"x"}); },
         {"8000 09000000 030045766545 0200686945 01 01007845 00"},
         {}},
        {"text to Bob", {}, [] { writeTo("Bob", {}); }, {"440B 01 07000000 0200686945"}, {"to Bob: hi"}},
        {"empty links to Bob",
         {},
         [] {
             writeTo("Bob", {"", ""});
         },
         {"440B 01 07000000 0200686945"},
         {"to Bob: hi"}},
        {"link to Bob",
         {},
         [] {
             writeTo("Bob", {"", "x"});
         },
         {},
         {TextParse::getString(6, 1204)}},

        // Two kinds of map have a switch for teams, which is off by default.
        {"team in a dungeon", {.mapSubKind = 100}, [] { Sender::inviteTeam(5); }, {"D0A1 E9030000 05000000"}, {}},
        {"team on the battlefield",
         {.mapSubKind = 103, .teamsIn = "MOBATEAM"},
         [] { Sender::inviteTeam(5); },
         {},
         {TextParse::getString(7, 324)}},
        {"team in the arena",
         {.mapSubKind = 104, .teamsIn = "BIGTEAM"},
         [] { Sender::inviteTeam(5); },
         {},
         {TextParse::getString(7, 325)}},
        {"battlefield, switched on",
         {.mapSubKind = 103, .teamsIn = "BIGTEAM"},
         [] { Sender::inviteTeam(5); },
         {"D0A1 E9030000 05000000"},
         {}},
        {"arena, switched on",
         {.mapSubKind = 104, .teamsIn = "MOBATEAM"},
         [] { Sender::inviteTeam(5); },
         {"D0A1 E9030000 05000000"},
         {}},

        {"gathering tells first where the hero stands",
         {},
         [] { Sender::gatherItem(5, 3003); },
         {"9100/02 0400 6400 C800 03 B400 D3FF", "910E 0500000000000000 BB0B"},
         {}},

        {"reward for time online", {}, [] { Sender::reqGetOnLineBigReward(); }, {"530D"}, {"waiting"}},
        {"days signed in", {}, [] { Sender::reqSignInDayInfo(); }, {"5310"}, {"waiting"}},
        {"rewards for signing in", {}, [] { Sender::reqSignInRewardInfo(); }, {"5312"}, {"waiting"}},
        {"a day's reward", {}, [] { Sender::reqGetSignInReward(5); }, {"5314 05000000"}, {"waiting"}},
    };
    for (const auto& c : kCases) {
        // Made anew for each case, so the player and the warnings of the case before are gone.
        Situation situation;
        UserData& player = situation.known.player;
        player.wizardMatching = c.given.looksForOpponent;
        player.wizardMatched = c.given.hasOpponent;
        player.mapSubKind = c.given.mapSubKind;
        // The last number tells who is there, 1 for Ann and 0 for Bob. Eve is missing from the
        // list, and her message goes out in the same form as Ann's.
        player.chatRoleInfos = {{6, "Ann", 1}, {7, "Bob", 0}};
        // The refused cases switch on the other map's section, which shows that each map heeds its
        // own: sub-kind 103 needs BIGTEAM and 104 needs MOBATEAM.
        if (*c.given.teamsIn)
            openPackageWith(places, {{"config/willback.ini", kxStringFormat("[{0%s}]\nuse = true", c.given.teamsIn)}});
        // Drops the configs read so far, so that the switch comes from this case's file.
        KXUtilExt::releaseConfigs();
        User& hero = situation.game.hero;
        hero.mapId = 4;
        // Fractions are cut toward zero, not rounded: 100.9 is sent as 100 (6400), 200.5 as 200
        // (C800), and the degree -45.5 below as -45 (D3FF).
        hero.setPosition(100.9f, 200.5f);
        hero.sentDirection = 3;
        hero.sentSpeed = 180;
        hero.moveData.degree = -45.5f;

        c.act();
        EXPECT_EQ(takeSent(), c.sent) << c.what;
        EXPECT_EQ(situation.shown(), c.shown) << c.what;
    }
}

TEST(Requests, LeaveTheirMarkOnThePlayer) {
    Situation situation;
    const UserData& player = situation.known.player;
    Sender::reqHaveSit(5);
    EXPECT_TRUE(player.haveSitRequested);
    // The player and the packet both hold the opposite of the argument: 0 stores 1 and sends
    // 01000000.
    Sender::setIsTip(0);
    EXPECT_EQ(player.sitTip, 1u);
    Sender::setIsTip(1);
    EXPECT_EQ(player.sitTip, 0u);
    EXPECT_EQ(takeSent(), Packets({"4601 0500000000000000", "460A 01000000", "460A 00000000"}));

    Sender::sendGpsPos();
    // The numbers come from the texts that KnownPlayer's device gives. Both are exact in a float,
    // so plain equality works.
    EXPECT_EQ(situation.game.hero.longitude, 121.5f);
    EXPECT_EQ(situation.game.hero.latitude, 31.25f);
    // The position's packet isn't compared here, only taken out of the queue.
    takeSent();
}

TEST(Requests, DependOnTheirArguments) {
    const KnownPlayer known;
    // Values too wide for their field lose the high bytes: 70000 is 0x11170, so the tile goes out
    // as 7011. Counts follow what is really there: a sale of 3 with one id sends 1, and an outfit
    // announced as 6 sends its 2 entries that aren't 0. Locks go out by rising id, 3 before 7.
    const struct {
        const char* what;
        std::function<void()> act;
        Packets sent;
    } kCases[] = {
        {"a negative move state",
         [] { Sender::userMove(1, 2, 3, 0, -1, 4, -1); },
         {"9100/FF 0100 0200 0300 00 0400 FFFF"}},
        {"a tile beyond 16 bits", [] { Sender::changeMap(70000, 1, -1); }, {"9004 7011 0100 FF"}},
        {"the way to a map", [] { Sender::getRoots(7, 0, 0); }, {"9300 0700 00 0000 0000"}},
        {"the way to a column", [] { Sender::getRoots(7, 5, 0); }, {"9300 0700 01 0500 0000"}},
        {"the way to nowhere", [] { Sender::getRoots(7, -3, -3); }, {"9300 0700 00 FDFF FDFF"}},
        {"no material", [] { Sender::composeEquip(5, 0, 1); }, {"5F06 0500000000000000 00 01"}},
        {"nothing to sell", [] { Sender::reqBatchSale(0, {5}); }, {"2519 0000"}},
        {"more than there is to sell", [] { Sender::reqBatchSale(3, {5}); }, {"2519 0100 0500000000000000"}},
        {"locks in the order of the items",
         [] {
             Sender::reqEquipLock({{7, 1}, {3, 0}});
         },
         {"2522 02000000 0300000000000000 00 0700000000000000 01"}},
        {"produced once", [] { Sender::getRroductionCombine(12, false); }, {"7A0D 0C000000"}},
        {"merit of all time", [] { Sender::reqGetBigWorldRank(7, 1); }, {"5417 07000000"}},
        {"everybody's goals", [] { Sender::reqBigWorldScoreUi(0); }, {"5428"}},
        {"no entrances", [] { Sender::reqGetActivityMapPos(0); }, {}},
        {"an outfit with gaps, miscounted",
         [] {
             Sender::shopDressBuy(6, {0, 7, 0, 0, 9, 0});
         },
         {"4E0A 0200 0700 0900"}},
        {"no outfit", [] { Sender::shopDressBuy(0, {}); }, {"4E0A 0000"}},
    };
    for (const auto& c : kCases) {
        c.act();
        EXPECT_EQ(takeSent(), c.sent) << c.what;
    }
    // The byte depends on the channel in PublicConst, not on an argument. It has to be set after
    // KnownPlayer is built, whose constructor sets it to -7.
    for (const auto& [channel, platformKind] : {std::pair(57, "3C18 03"), {2, "3C18 02"}, {3, "3C18 01"}}) {
        PublicConst::getInstance()->setCocode(static_cast<s16>(channel));
        Sender::reqGetRetailerCardUI();
        EXPECT_EQ(takeSent(), Packets({platformKind})) << "channel " << channel;
    }
}

// No KnownPlayer lives here, so loginData and userData are null. The requests still have to go
// out, five calls leaving five packages.
TEST(Requests, CopeWithoutAPlayer) {
    Sender::selectPelkLine(5);
    Sender::gatherItem(5, 0);
    Sender::inviteTeam(5);
    writeTo("Bob", {});
    Sender::reqHaveSit(0);
    EXPECT_EQ(takeSent().size(), 5u);
}

// The whole output is compared, so one more logged word fails the test. The receiver's name may
// appear, but not the texts `hi` and `hello all` or the name of the account.
TEST(Requests, LogNothingPrivate) {
    const KnownPlayer known;
    testing::internal::CaptureStderr();
    writeTo("Ann", {});
    Sender::sendChatMessage(1, "hello all", 0, nullptr, 0);
    Sender::enterGame("account", 1, 2, 3);
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "I sendSecreteChatMessage to Ann\nI 1 sendChatMessage\nI enterGameenterGame............\n");
    takeSent();
}

}  // namespace
