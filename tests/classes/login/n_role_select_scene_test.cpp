/*
 * Works the screen on which a new role gets its sex, camp and name. create enters it with the
 * server's proposal for the camp and answers the request for a name, so a test starts with the
 * woman, the name "Mei" and no requests noted. Choosing the other sex starts a slide that locks
 * the controls, so tests call slideEnds before they go on. The last ones send the role off and
 * follow the server's verdict, or its silence.
 */
#include "Classes/login/n_role_select_scene.h"

#include <set>

#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "kxtek/ui/text/simple_text_input.h"
#include "tests/classes/login/login_test.h"

namespace {

class RoleCreationTest : public LoginTest {
  protected:
    RoleCreationTest() { create(); }

    void create(u8 nationMode = 1, u8 nation = 2, bool preview = false) {
        // Set before the state, as the screen takes its proposal from them on entry. The name sent
        // below answers a request made on entry, which takeRequests then drops.
        login->nationMode = nationMode;
        login->nation = nation;
        login->SetPreCreateData({.previewOn = preview});
        goTo(LOGIN_STATE_CREATE);
        receive(0xD051, "s=Mei");
        takeRequests();
    }
    static engine::TextField& nameField() {
        return *dynamic_cast<KXUITextInputExt*>(widget("textinput"))->getTextField()->getTextField();
    }
    /// The chosen camp, as its button shows it.
    static std::string camp() {
        std::string chosen;
        // Collects each checked button, so two at once would give a text like "zy0zy1" and fail
        // the comparison.
        for (const char* const name : {"zy0", "zy1", "zy2"})
            if (dynamic_cast<KXUISwitchButtonExt*>(widget(name))->getIsChecked()) chosen += name;
        return chosen;
    }
    void slideEnds() { frames(9, 0.1f); }
    // Moves twice by the distance and lets go at the starting point. With 25 the finger gets 50
    // away, which is too little; with 26 it gets 52 away and the figure changes.
    void swipe(float distance) {
        director.touches().touchDown(0, {480, 300});
        director.touches().touchMove(0, {480 + distance, 300});
        frames(1);
        director.touches().touchMove(0, {480 + 2 * distance, 300});
        frames(1);
        director.touches().touchUp(0, {480, 300});
        frames(1);
    }
};

TEST_F(RoleCreationTest, TheCampIsTheServersChoiceOrAnyOfThree) {
    const struct {
        u8 mode, nation;
        const char* camp;
        bool recommended;
    } kCases[] = {{1, 1, "zy0", false}, {2, 3, "zy2", true}, {9, 2, "zy1", false}, {2, 2, "zy1", true}};
    for (const auto& c : kCases) {
        create(c.mode, c.nation);
        // Nations 1 to 3 stand for zy0 to zy2, so 3 gives zy2 and the mark t2. The marks of a
        // recommendation belong to mode 2.
        EXPECT_EQ(camp(), c.camp);
        EXPECT_EQ(widget("t" + std::to_string(c.nation - 1)) != nullptr, c.recommended) << int{c.mode};
        EXPECT_EQ(widget("shuoming1") != nullptr, c.recommended);
    }
    std::set<std::string> camps;
    // Mode 0 and nation 77 leave the camp to chance, and the loop ends once all three have come
    // up. If they are equally likely, forty tries miss one less than once in three million runs.
    for (int i = 0; i < 40 && camps.size() < 3; ++i) {
        create(i % 2 ? 0 : 2, i % 2 ? 1 : 77);  // no proposal, and one that is none
        camps.insert(camp());
    }
    EXPECT_EQ(camps, (std::set<std::string>{"zy0", "zy1", "zy2"}));
    press("zy1");
    EXPECT_EQ(camp(), "zy1");
}

TEST_F(RoleCreationTest, ATypedNameSurvivesAChangeOfSex) {
    EXPECT_EQ(nameField().getString(), "Mei");
    press("but1");
    EXPECT_EQ(takeRequests(), "D050 ") << "the other sex has other names";
    receive(0xD051, "s=Bo");
    slideEnds();
    EXPECT_EQ(nameField().getString(), "Bo");

    // A typed name keeps a change of sex from asking for another. "suiji" asks even so and
    // replaces it, while a failed answer leaves the field as it is.
    nameField().setString("Rowan");
    press("but2");
    slideEnds();
    press("but2");
    EXPECT_EQ(takeRequests(), "");
    press("suiji");
    EXPECT_EQ(takeRequests(), "D050 ");
    receive(0xD051, "s=Lin");
    EXPECT_EQ(nameField().getString(), "Lin");
    press("suiji");
    receive(0xD051, "", 1);
    EXPECT_EQ(nameField().getString(), "Lin");
}

TEST_F(RoleCreationTest, OneFigureAtATimeMakesWayForTheOther) {
    // With a typed name the changes of sex send no requests, so the last check sees just what
    // "play" would send.
    nameField().setString("Rowan");
    const auto isMan = [] { return dynamic_cast<KXUISwitchButtonExt*>(widget("but1"))->getIsChecked(); };
    const auto isWoman = [] { return dynamic_cast<KXUISwitchButtonExt*>(widget("but2"))->getIsChecked(); };
    const auto moves = [&](const auto& act) {
        const bool before = widget("zy0")->isEnable();
        act();
        frames(1);
        // The camp button is disabled while a figure slides, which tells a slide from a press or
        // swipe without effect.
        const bool moving = before && !widget("zy0")->isEnable();
        slideEnds();
        EXPECT_TRUE(widget("zy0")->isEnable());
        EXPECT_NE(isMan(), isWoman());
        return moving;
    };
    EXPECT_FALSE(moves([&] { press("but2"); })) << "she is there already";
    EXPECT_TRUE(isWoman());
    EXPECT_TRUE(moves([&] { press("but1"); }));
    EXPECT_TRUE(moves([&] { press("zuofan"); }));
    EXPECT_TRUE(isWoman()) << "the buttons follow the figure";
    EXPECT_TRUE(moves([&] { press("youfan"); }));
    EXPECT_TRUE(isMan());
    EXPECT_FALSE(moves([&] { swipe(25); }));
    EXPECT_TRUE(moves([&] { swipe(26); }));
    EXPECT_TRUE(moves([&] { swipe(-60); }));

    // The last swipe has left the man standing, so this starts a slide, and "play" falls into it.
    press("but2");
    press("play");
    EXPECT_EQ(takeRequests(), "") << "nothing else happens meanwhile";
}

TEST_F(RoleCreationTest, TheServerDecidesAboutTheName) {
    const struct {
        u8 result;
        const char* wire;
        bool preview;
        std::string warning;
        const char* layers;
    } kCases[] = {
        {3, "", false, TextParse::getString(27, 8), "creation "},
        {1, "4=0 s=Rude", false, "Rude", "creation "},
        {0, "4=1001 s=Welcome", false, "", ""},
        {0, "4=1001 s=Welcome", true, "", "preview "},
    };
    // Result 3 shows the game's own text 8 of table 27, result 1 the text that the server sends
    // after a role number of 0. Both leave the player on this screen.
    for (const auto& c : kCases) {
        create(1, 2, c.preview);
        nameField().setString("Rowan");
        press("play");
        EXPECT_EQ(takeRequests(), "2000 ");
        receive(0x2001, c.wire, c.result);
        EXPECT_EQ(shown(), c.layers);
        if (c.result != 0) {
            EXPECT_EQ(textOf("warning"), c.warning);
            continue;
        }
        EXPECT_EQ(login->getDate().roleId, 1001u);
        EXPECT_EQ(login->getDate().spare, "Rowan");
        EXPECT_EQ(MainController::loginData->roleId, 1001u);
        if (!c.preview) continue;
        EXPECT_EQ(textOf("name"), "Rowan");
        // create starts with the woman, and the preview has to show the same figure.
        EXPECT_TRUE(widget("woman"));
        EXPECT_FALSE(widget("man"));
        takeRequests();
        press("play");
        EXPECT_EQ(takeRequests(), "2006 ");
    }
}

TEST_F(RoleCreationTest, OnlyAMissingRoleIsWorthABoxAndIsThenLookedFor) {
    press("suiji");
    // 31 s outlast the wait. A name that doesn't come passes without a word; the same silence
    // after "play" opens a box, and its OK asks the server again.
    frames(31, 1);
    EXPECT_EQ(boxText(), "");
    press("play");
    frames(31, 1);
    EXPECT_EQ(boxText(), TextParse::getString(6, 68));
    takeRequests();
    press("msgbox_centerbtn");
    EXPECT_EQ(boxText(), "");
    EXPECT_EQ(takeRequests(), "2002 ") << "it may have been made";
    create();
    press("close");
    EXPECT_EQ(shown(), "menu ");
}

}  // namespace
