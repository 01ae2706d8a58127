/*
 * Checks what players do with one another: the menu on a player, the texts for offline time and
 * distance, the order of nearby players, mail and its links, and the rules of a team. The tests
 * that send something read the waiting requests back. takeRequests() also empties that queue, so a
 * test calls it beforehand to see nothing but what its own step sends. The remaining tests call
 * plain functions and need no world.
 */
#include "Classes/chat/chat_markup.h"
#include "Classes/social/friends/friend_list_ui.h"
#include "Classes/social/friends/near_player.h"
#include "Classes/social/function_menu.h"
#include "Classes/social/mail/kx_mail_ui.h"
#include "Classes/social/mail/mail_input_ui.h"
#include "Classes/social/mail/mail_links.h"
#include "Classes/social/team/team_rules.h"
#include "tests/classes/world/world_test.h"

namespace {

using SocialTest = WorldTest;

TEST_F(SocialTest, EachMenuEntryHasItsRequestAndItsRuleOfClosing) {
    using enum FunctionMenu::Function;
    const struct {
        FunctionMenu::Type type;
        int entry;
        // The code of the first request in hex digits, or empty when the entry sends none.
        std::string request;
        bool closes;
        // Stays 0 in most cases. An entry that isn't known, such as -3, closes the menu with 1
        // here.
        int backFlag = 0;
    } kCases[] = {
        {FunctionMenu::kOfMap, kBefriend, "2200", false},   {FunctionMenu::kOfMembers, kBefriend, "2200", true},
        {FunctionMenu::kOfFriends, kBlacklist, "", false},  {FunctionMenu::kOfFoes, kBlacklist, "2200", true, 77},
        {FunctionMenu::kOfMap, kAddFoe, "2210", false},     {FunctionMenu::kOfFriends, kAddFoe, "2210", true},
        {FunctionMenu::kOfFoes, kTrace, "2216", false},     {FunctionMenu::kOfMembers, kSendLocation, "8002", false},
        {FunctionMenu::kOfMembers, kQuitGuild, "", false},  {FunctionMenu::kOfMap, 14, "", false},
        {FunctionMenu::kOfMap, kDeleteFriend, "", true, 1}, {FunctionMenu::kOfMap, -3, "", true, 1},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.entry);
        FunctionMenu* const menu = FunctionMenu::ofPlayer(c.type, {kChat}, 5, "Ann", {});
        // Drops whatever is already waiting, so that the entry alone accounts for the request
        // below.
        takeRequests();
        menu->doFunction(c.entry);
        EXPECT_EQ(takeRequests().substr(0, 4), c.request);
        EXPECT_EQ(menu->getClosed(), c.closes);
        EXPECT_EQ(menu->getBackFlag(), c.backFlag);
    }
}

TEST_F(SocialTest, OfflineTimeChangesItsUnitAfterADayAndAMonth) {
    // Whole hours decide. 24 hours are still told in hours and 25 become 1 day; 720 hours are 30
    // days, and the next hour is already "Long ago".
    const std::pair<u32, const char*> kCases[] = {
        {3599, "Just left"},    {3600, "1 h ago"},        {24 * 3600, "24 h ago"},
        {25 * 3600, "1 d ago"}, {720 * 3600, "30 d ago"}, {721 * 3600, "Long ago"},
    };
    for (const auto& [seconds, text] : kCases) EXPECT_EQ(FriendListUI::getOfflineTime(seconds), text);
}

TEST(PlayerDistance, IsUnknownForWhatIsNoPlace) {
    // None of these is a usable longitude: not even "0", which is a number, and not "nan" or
    // "inf", which a parser of floats would accept.
    for (const char* longitude : {"", "0", "nan", "inf", "east"})
        EXPECT_EQ(distanceText(distanceBetween(120, 30, longitude, "30")), "--") << longitude;
    EXPECT_EQ(distanceText(999.99f), "999.99M");
    EXPECT_EQ(distanceText(1250.0f), "1.25KM");
    // A degree on the equator is about 111.2 km. At 60 degrees north the cosine is 0.5, which
    // leaves about 55.6 km.
    EXPECT_NEAR(*distanceBetween(120, 60, "121", "60"), 55600, 200) << "a degree of longitude is half as long there";
}

TEST(NearPlayers, OwnNationComesFirstAndUnknownDistancesLast) {
    std::vector<NearInfo> players;
    for (const auto& [name, nation, distance] : std::vector<std::tuple<const char*, u8, std::optional<float>>>{
             {"a", 2, 1}, {"b", 1, {}}, {"c", 1, 900}, {"d", 1, 20}}) {
        NearInfo& player = players.emplace_back();
        std::tie(player.name, player.nation, player.distance) = std::tie(name, nation, distance);
    }
    // For nation 1 this gives d with 20, c with 900 and b with no distance. Then comes a, although
    // it is nearest with 1, because it belongs to nation 2.
    sortNearPlayers(players, 1);
    std::string order;
    for (const NearInfo& player : players) order += player.name;
    EXPECT_EQ(order, "dcba");
}

TEST(MailLinks, AKeyCountsOnlyAtTheStartOfAPairThatEndsInABar) {
    EXPECT_EQ(chatMarkup::linkValue("mapid=5|cx=100|", "cx="), "100");
    // Here "mapid=" stands inside the value of another pair, so it must not be taken for a key.
    EXPECT_EQ(chatMarkup::linkValue("web=http://example.org/?mapid=5|", "mapid="), "");
    EXPECT_EQ(chatMarkup::linkValue("mapid=5", "mapid="), "");
}

TEST_F(SocialTest, TheEarlierKeyOfAMailLinkDecidesAndSomeLeaveTheWindowOpen) {
    std::string asked;
    // Gives what followMailLink() returns: whether the mail window is to close. A question is kept
    // as markup source, where escaped characters can still be told from tags.
    const auto follow = [&](const char* link) {
        return followMailLink(link, [&](const Question& question) { asked = question.text.markup().source(); });
    };
    takeRequests();
    EXPECT_TRUE(follow("chouren=12|chengjiu=1|"));
    EXPECT_EQ(takeRequests().substr(0, 4), "5300");
    EXPECT_FALSE(follow("chouren=12|pname=<b>|"));
    // The name comes from the link, so its "<" must arrive escaped, or it would be read as markup
    // in the question.
    EXPECT_NE(asked.find("&lt;b"), std::string::npos) << asked;
    store().wizardMatching = true;
    EXPECT_FALSE(follow("baitan=1|"));
    EXPECT_FALSE(follow("nothing=1|"));
    // Covers the three links since the last call: neither the question nor the two others sent
    // anything.
    EXPECT_EQ(takeRequests(), "");
}

TEST_F(SocialTest, ALetterCarriesTwoKindsOfItemsAndThenNeedsNoText) {
    KXMailUI* const window = KXMailUI::node(KXMailUI::kWriting);
    showPanel(window);
    MailInputUI& letter = *window->getMailInputUI();
    // Makes a new object for each call, so the letter can recognise an item it already has by its
    // unitId alone.
    const auto attach = [&](u64 id, u16 count) {
        const auto item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay);
        item->unitId = id;
        return letter.addItem(*item, count);
    };
    letter.setName("Ann");
    takeRequests();
    // A name without text or items isn't enough, so nothing is sent.
    letter.sendMail();
    EXPECT_EQ(takeRequests(), "");

    // The second lot of item 11 joins the first as 3 + 4 = 7 and takes no further place. That is
    // why 12 still fits, while 13 would be a third kind.
    EXPECT_TRUE(attach(11, 3) && attach(12, 1) && attach(11, 4));
    EXPECT_FALSE(attach(13, 1));
    letter.sendMail();
    const auto sent = SocketController::takeWaitingPackages();
    ASSERT_EQ(sent.size(), 1u);
    const NetDataCache& bytes = *sent.front()->getMemNode();
    // The end of the package holds the number of kinds, then an id and a count for each: 11 with 7
    // and 12 with 1. Two zero numbers close it.
    EXPECT_TRUE(
        std::string(bytes.getHead(), bytes.getUsedSize()).ends_with(WireText("2=2 8=11 2=7 8=12 2=1 4=0 4=0").bytes));
}

TEST(TeamRules, RefusingAllEndsAcceptingAllAndKeepsTheFinerRules) {
    TeamRules rules{.flags = AUTO_ACCEPT | LEV_LIMIT};
    rules.set(DENY_ALL, true);
    // The level limit stays set while everybody is refused, where rests() reports it as idle. It
    // applies again once AUTO_ACCEPT has replaced DENY_ALL.
    EXPECT_EQ(rules.flags, DENY_ALL | LEV_LIMIT);
    EXPECT_TRUE(rules.rests(LEV_LIMIT));
    rules.set(AUTO_ACCEPT, true);
    EXPECT_EQ(rules.flags, AUTO_ACCEPT | LEV_LIMIT);
}

}  // namespace
