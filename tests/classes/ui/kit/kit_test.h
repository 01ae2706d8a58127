/*
 * Puts one sample panel on a running game's screen and gives tests the means to touch it, to
 * answer its requests and to read what the player is told. Touches go through the director's
 * dispatcher, and each gesture runs the frames it needs. Replies and refusals are made up as
 * packages and handed in directly, without a server. The panel is made while the members are
 * initialised, then shown by the constructor, which also throws away the requests noted so far, so
 * that a test sees its own.
 */
#pragma once

#include "Classes/app/data_process.h"
#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/panel/menu_manage.h"
#include "engine/base/clock.h"
#include "engine/run/touch_dispatcher.h"
#include "tests/classes/net/sent_requests.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/ui/game_ui_test.h"
#include "tests/support/received_package.h"

inline const PanelLayout kKitLayout{"pelk_gallery/ui_kit.gui.xml", {"goods", "line"}};

/// The layout with every short form, and the kit's members laid open.
class KitPanel : public Panel, public OneOfAKind<KitPanel> {
  public:
    bool init() override { return static_cast<bool>(openFullScreen(kKitLayout)); }
    void goBack(int type, int flag) override { cameBack = {type, flag}; }
    using Panel::ask, Panel::onReply, Panel::onTap, Panel::request, Panel::requestQuietly, Panel::requests,
        Panel::setGrowing;

    std::pair<int, int> cameBack;
};

/// That panel on the screen, under the top message, with a clock that goes by the frames.
class KitTest : public GameUITest {
  protected:
    KitTest() {
        engine::clock::stopAt(0);
        game.uiLayer->put(game.topMessage.get(), kNoticeLayer);
        game.panels.setMenuController(panel, false, true);
        frames(1);
        takeRequests();
    }
    // The clock is global; left stopped, it would stand still for later tests.
    ~KitTest() override { engine::clock::followSystem(); }

    /// A place in the widget, as fractions of its size, on the screen.
    static engine::Point onScreen(Widget widget, engine::Point at = {0.5f, 0.5f}) {
        const engine::Point world =
            widget.node()->convertToWorldSpace({widget.size().width * at.x, widget.size().height * at.y});
        // World y runs up and touch y runs down: 600 in the world is 40 on the screen.
        return {world.x, 640 - world.y};
    }
    void press(Widget widget) {
        director_.touches().touchDown(0, onScreen(widget));
        director_.touches().touchUp(0, onScreen(widget));
        frames(12);
    }
    void drag(engine::Point from, engine::Point to) {
        director_.touches().touchDown(0, from);
        // Over a way of 200 the stops are at 60, 199.8 and 200, so the finger almost rests before
        // it lifts.
        for (const float part : {0.3f, 0.999f, 1.0f}) {
            director_.touches().touchMove(0, from + (to - from) * part);
            frames(1);
        }
        director_.touches().touchUp(0, to);
        frames(1);
    }
    static void reply(u16 code) { KXSenderHandler::checkPackages(receivedPackage(code, 0, "").get()); }
    static void refuse(u16 code) {
        struct Pump final : DataProcess {};
        // The length is passed because the body holds a zero byte, at which a plain C string would
        // end.
        Pump().receive(*receivedPackage(code, 1, std::string("\x03\0No.E", 6)));
    }
    [[nodiscard]] bool waiting() const { return game.topMessage->getIsNetWaitting(); }
    [[nodiscard]] std::vector<std::string> warnings() {
        frames(2);
        return shownTexts(game.topMessage.get());
    }

    KitPanel* panel = initPanel(new KitPanel);
    // Needs panel, so it must stay declared after it.
    Widget ui = panel->widgets();
    std::string story;
};
