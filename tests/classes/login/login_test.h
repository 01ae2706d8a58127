/*
 * Gives login tests a running login scene and the means to act as both server and player. Packets
 * and state changes go in through the scene, taps go through the director's touches, and each of
 * these runs frames so that the result can be read at once. What the player would see is then read
 * back from the scene's child layers and from the widgets of the UI surfaces.
 */
#pragma once

#include <string>

#include "Classes/login/n_input_account.h"
#include "Classes/login/n_login_menu.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/login/n_notice_board.h"
#include "Classes/login/n_pre_role_select_scene.h"
#include "Classes/login/n_role_select_scene.h"
#include "Classes/login/n_select_line.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "engine/nodes/label.h"
#include "tests/classes/app/launched_game.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/classes/net/sent_requests.h"
#include "tests/support/received_package.h"

/// The login scene, right after it has asked for the account. There is no server: the test says what comes, and sees
/// what waits to be sent.
class LoginTest : public LaunchedGame {
  protected:
    // The notice flag and login type are set before the scene changes, so that it starts with
    // them. The requests sent up to here are dropped, and a test finds only its own.
    LoginTest() {
        PublicConst::getInstance()->isReadNotice = false;
        PublicConst::getInstance()->setLoginType(1);
        controller.changeScene(GAMESTATE_LOGIN);
        frames(2);
        login = N_LoginScene::getInstance();
        login->setDate({.account = "player01", .password = "secret1"});
        takeRequests();
    }

    /// A packet from the server.
    void receive(u16 code, const WireText& body = "", u8 result = 0) {
        const auto package = receivedPackage(code, result, body.bytes);
        login->processPacket(package.get());
        KXSenderHandler::checkPackages(package.get());
        frames(1);
    }

    void goTo(int state) {
        login->setState(state);
        frames(1);
    }
    /// The layers that the player sees.
    [[nodiscard]] std::string shown() const {
        // Every name ends in a space and they come in child order, so an expected text needs the
        // last space too.
        std::string names;
        for (const auto& child : login->getChildren()) {
            if (!child->isVisible()) continue;
            if (is<N_InputAccount>(child)) names += "account ";
            if (is<N_NoticeBoard>(child)) names += "notices ";
            if (is<N_LoginMenu>(child)) names += "menu ";
            if (is<N_SelectLine>(child)) names += "line ";
            if (is<N_RoleSelectScene>(child)) names += "creation ";
            if (is<N_PreRoleSelectScene>(child)) names += "preview ";
        }
        return names;
    }
    // Returns the first direct child of that type, hidden or not, and null if there is none; being
    // found here does not mean being seen.
    template <class Layer>
    [[nodiscard]] Layer* layer() const {
        for (const auto& child : login->getChildren())
            if (is<Layer>(child)) return static_cast<Layer*>(child.get());
        return nullptr;
    }

    /// The topmost widget of that name that can be seen; null for none.
    static KXUIEComponent* widget(const std::string& name) {
        const auto& surfaces = KXUIEditDecode::getInstance()->getAllSurface();
        // Later surfaces lie on top, hence the walk from the back. A hidden widget of the same
        // name does not end the search, which goes on to the surfaces below.
        for (auto surface = surfaces.rbegin(); surface != surfaces.rend(); ++surface) {
            KXUIEComponent* const found = (*surface)->getUINode(name);
            if (found && isSeen(found)) return found;
        }
        return nullptr;
    }
    void tap(const engine::Node& node) {
        const engine::Size& size = node.getContentSize();
        // Touches are given in UI coordinates, so the middle of the node, (50, 20) for one of 100
        // by 40, goes through world space first.
        const engine::Point place = director.convertToUI(node.convertToWorldSpace({size.width / 2, size.height / 2}));
        director.touches().touchDown(0, place);
        director.touches().touchUp(0, place);
        frames(2);
    }
    void press(const std::string& name) {
        const KXUIEComponent* const button = widget(name);
        // A failed assertion leaves only this helper, and the calling test runs on.
        ASSERT_TRUE(button) << name;
        tap(*button);
    }
    static std::string textOf(const std::string& label) {
        const auto* const found = dynamic_cast<const KXUIPLabelExt*>(widget(label));
        // The label's name in the result makes a failed comparison say which label was not found.
        return found ? found->getText() : "no " + label;
    }
    /// What the open message box says; empty without one.
    static std::string boxText() {
        const engine::Node* const content = widget("neikuang");
        if (!content) return {};
        // Only direct children are looked at, and the first label among them counts as the
        // message.
        for (const auto& child : content->getChildren())
            if (is<engine::Label>(child)) return static_cast<const engine::Label*>(child.get())->getString();
        return {};
    }

    N_LoginScene* login = nullptr;

  private:
    template <class Type>
    static bool is(const engine::Ref<engine::Node>& node) {
        // Also true for classes derived from the type; a null node gives false.
        return dynamic_cast<const Type*>(node.get());
    }
    // A node can be visible itself and still be hidden by a parent, so the whole chain up to the
    // root is checked, after making sure that the node is on a running stage.
    static bool isSeen(const engine::Node* node) {
        if (!node->isRunning()) return false;
        for (; node; node = node->getParent())
            if (!node->isVisible()) return false;
        return true;
    }
};
