/*
 * Fetches the notices over HTTP and shows them as a column of blocks that fold, either during the
 * login or as a panel of the activities. getNotice() starts a request; its end, good or bad, is
 * only noted in fetch_, and update() acts on it once, by building the column or by closing the
 * board. A touch on a title folds or unfolds its block and lets the others glide to their new
 * places. Closing leads to the login menu, back to the parent node, or out of the game, depending
 * on the mode and the type of the notices.
 */
#include "Classes/login/n_notice_board.h"

#include <json/value.h>

#include "Classes/app/main_controller.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/play_cg_scene.h"
#include "Classes/settings/public_const.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/welfare/activites_ui.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/base/log.h"
#include "engine/run/action.h"
#include "kxtek/base/saturate.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/ini.h"
#include "kxtek/files/json.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/http_response.h"
#include "kxtek/ui/scroll_node.h"

namespace {

// "huadong" is the column that scrolls, and "kuai" the pattern that addBlock() copies for each
// notice.
const PanelLayout kNoticeLayout{"pelk_denglu/ui_gonggao_2.gui.xml", {"huadong", "but1", "but2", "close", "kuai"}};

constexpr char kFile[] = "notice.ini";
constexpr std::size_t kMostNotices = 100;
constexpr int kNoticeNetSeconds = 20;

constexpr char kTitleName[] = "biaoti_";  // and the number of the notice
constexpr float kFoldSeconds = 0.2f;

// Members of the right kind; anything else counts as missing.
s32 number(const Json::Value& value, const char* key, s32 fallback) {
    // The kind is checked first because asInt() throws on a string. So "type": "2" gives the
    // fallback, while "type": 2 gives 2.
    return value[key].isInt() ? value[key].asInt() : fallback;
}
bool flag(const Json::Value& value, const char* key) {
    // Numbers count too: 1 is true and 0 is false, but the string "true" is false.
    return (value[key].isBool() || value[key].isNumeric()) && value[key].asBool();
}
std::string text(const Json::Value& value, const char* key) {
    return value[key].isString() ? value[key].asString() : std::string();
}

/// Adds a text to a widget. Returns how high it is.
float addText(KXUIEComponent& widget, const Text& text, float y) {
    constexpr float kIndent = 10;
    KXTextShow* const block = KXTextShow::node(widget.getWidth(), 0, {0, 0, 0, 0});
    block->addText(text);
    block->setPosition(kIndent, y);
    widget.addChild(block, 1);
    // The block starts with height 0 and has its real height only after the text is in it.
    return block->getContentSize().height;
}

}  // namespace

/// A notice on the board. Its title is checked while the content is folded up.
struct N_NoticeBoard::Block {
    // Keeps the copy alive; title and content are plain pointers into it and are valid only as
    // long as it is.
    engine::Ref<KXUIEComponent> widget;
    // In it; null when the layout has none.
    KXUISwitchButtonExt* title;
    KXUIEComponent* content;

    [[nodiscard]] bool isFolded() const { return title && title->getIsChecked(); }
    // With a title of 40 and a content of 120 this gives 160, and 40 once folded. A block without
    // a title can't be folded.
    [[nodiscard]] int height() const {
        return (title ? title->getHeigh() : 0) + (content && !isFolded() ? content->getHeigh() : 0);
    }
};

N_NoticeBoard* N_NoticeBoard::getN_NoticeBoard(int mode) {
    auto* const board = engine::autoreleased(new N_NoticeBoard(mode));
    return board->init() ? board : nullptr;
}

N_NoticeBoard::N_NoticeBoard(int mode) : mode_(mode) {}
// The client holds this board as its listener and must not call it once it is gone.
N_NoticeBoard::~N_NoticeBoard() { NHttpClient::cancel(this); }

bool N_NoticeBoard::init() {
    if (!open(kNoticeLayout)) return false;
    setVisible(false);
    setContentSize(KXUIEditDecode::getRealUsedScreenSize());
    if (mode_ == kActivities) setScaleY(1);  // its panel has y down
    N_LoginScene::isLoginGame = false;
    const bool firstTime = PlayCGScene::isTheFirstTimes(true);
    // Only the copies of the pattern are to be seen.
    ui["kuai"].hide();
    // In the login one of the two buttons shows: "but1" on the first time, which just leads to the
    // menu, and "but2" afterwards, which also asks for the login at once. The activities show
    // neither.
    ui["but1"].show(mode_ == kLogin && firstTime);
    ui["but2"].show(mode_ == kLogin && !firstTime);
    return true;
}

void N_NoticeBoard::onEnter() {
    LoginLayer::onEnter();
    KXSenderHandler::getNotice();
}

void N_NoticeBoard::setIsLogin(bool on) {
    isLogin_ = on;
    setScaleY(on ? -1 : 1);
}

// ---- Fetching ----

void N_NoticeBoard::getNotice() {
    setVisible(false);
    // An earlier request is dropped before the state goes back to waiting, so its answer can't be
    // taken for the new one.
    NHttpClient::cancel(this);
    fetch_ = Fetch::Waiting;
    auto request = std::make_unique<SimpleHttpRequest>();
    request->setUrl(PublicConst::getInstance()->noticeAddress + kFile);  // at the usual port, unless it names another
    request->setRequestType(kHttpRequestGet);
    NHttpClient* const client = NHttpClient::getInstance();
    client->setNoFlowTimeout(kNoticeNetSeconds);
    client->setConnectTimeout(kNoticeNetSeconds);
    client->setReponseLisener(this);
    client->send(std::move(request));
    scheduleUpdate();
    if (mode_ == kActivities) schedule(&N_NoticeBoard::updateActivityUI, 1);
    // The answer comes over HTTP and not as a packet, so there is no message id to wait for.
    KXTopMessage::getInstance()->setNetWaiting(this, 2 * kNoticeNetSeconds, -1);  // to connect, and then for more
}

void N_NoticeBoard::overTimeResult() {
    // Cancelled first, so that a late answer can't replace the failure.
    NHttpClient::cancel(this);
    fetch_ = Fetch::Failed;
}

void N_NoticeBoard::httpComplete(SimpleHttpResponse* response) {
    // The data is read only if the request succeeded. Nothing is shown from here; update() sees
    // the result in its next call.
    fetch_ = response->isSucceed() && readNotices(response->getResponseData()) ? Fetch::Read : Fetch::Failed;
}

bool N_NoticeBoard::readNotices(const std::string& file) {
    IniSimpleToolA ini;
    if (file.empty() || ini.LoadFromData(file.data(), static_cast<int>(file.size())) != 0) return false;
    Json::Value data = parserJsonToValue(ini.GetValue("main", "txt", ""));
    // Broken JSON is treated as an empty object: the file counts as read, but the type becomes
    // kNone and the board closes without showing. Looking up members of a value that is no object
    // would throw.
    if (!data.isObject()) data = Json::objectValue;
    type_ = number(data, "type", kNone);
    isAndroidShow_ = flag(data, "isAndroidShow");
    notices_.clear();
    for (const Json::Value& notice : data["afficheList"]) {
        // The list comes from outside, so its length is bounded; notices after the hundredth are
        // dropped.
        if (notices_.size() == kMostNotices) break;
        if (!notice.isObject()) continue;
        notices_.push_back({.index = number(notice, "index", -1),
                            .title = text(notice, "title"),
                            .title_color = text(notice, "title_color"),
                            .title_Size = number(notice, "title_Size", -1),
                            .content = text(notice, "content")});
    }
    return true;
}

void N_NoticeBoard::update(float) {
    const Fetch fetched = fetch_;
    if (fetched == Fetch::Waiting) return;
    // One result is handled once; getNotice() schedules the next round.
    unscheduleUpdate();
    KXTopMessage::getInstance()->closeNetWaiting();
    engine::logInfo("%zu notices have come", fetched == Fetch::Read ? notices_.size() : 0);
    // The board shows only if the file was read, has one of these two types and is meant for this
    // platform. Otherwise it closes while still hidden, so even kGameEnds doesn't quit the game
    // then.
    const bool show = fetched == Fetch::Read && (type_ == kShow || type_ == kGameEnds) && isAndroidShow_;
    if (!show) return setClosedEvent();
    setVisible(true);
    CreateAffiche();
}

// ---- The column of notices ----

void N_NoticeBoard::CreateAffiche() {
    KXUIScrollNode* const column = ui["huadong"].scrollNode();
    if (!column) return;
    column->removeAllComponent(/*cleanup=*/true);
    blocks_.clear();
    int y = 0;
    for (const N_Affiche& notice : notices_) {
        // The pattern is the same for each notice, so if it is missing once the rest would fail as
        // well.
        if (!addBlock(notice)) break;
        const Block& block = blocks_.back();
        block.widget->setPosition(0, static_cast<float>(y));
        block.widget->setSize(block.widget->getWidth(), saturated<u16>(block.height()));
        column->addComponent(block.widget.get());
        // Each block begins where the last one ends: after one of height 160 the next stands at y
        // 160.
        y += block.height();
    }
    column->resetBounds();
}

/// False when the layout has no pattern.
bool N_NoticeBoard::addBlock(const N_Affiche& notice) {
    // The place in blocks_ is also the number in the title's name, by which touchTitle() finds the
    // block again. So blocks must only be added at the end.
    const int number = static_cast<int>(blocks_.size());
    auto* const widget = ui["kuai"].copy(number).as<KXUIEComponent>();
    if (!widget) return false;
    Block block{widget, dynamic_cast<KXUISwitchButtonExt*>(widget->findChild("biaoti", /*recursive=*/true)),
                widget->findChild("neirong", /*recursive=*/true)};
    if (block.title) {
        block.title->setVisible(true);
        const Text title =
            markup("<f size={0%d} color={1%s}>{2%s}</f>", notice.title_Size, markup(notice.title_color), notice.title);
        addText(*block.title, title, static_cast<float>(block.title->getHeigh() / 4));
        block.title->setBtnTouchEffect(false);
        block.title->changeName(kTitleName + std::to_string(number));
    }
    if (block.content) {
        const float height = addText(*block.content, markup(notice.content), 0);
        // The content takes the height of its text, because height() builds the column from it. A
        // text too high for 16 bits is held at 65535.
        block.content->setSize(block.content->getWidth(), saturated<u16>(height));
    }
    blocks_.push_back(std::move(block));
    return true;
}

void N_NoticeBoard::touchTitle(int number) {
    if (!checkRangeV(number, static_cast<int>(blocks_.size()))) return;
    const Block& block = blocks_[static_cast<std::size_t>(number)];
    // The title already has its new state here. A content that folds is hidden at once, before the
    // blocks below move over it; one that unfolds waits for finishShow(), when there is room.
    unfolding_ = block.isFolded() ? nullptr : block.content;
    if (block.content && block.isFolded()) block.content->setVisible(false);
    PackedAffiche();
}

/// Each block glides to its new place.
void N_NoticeBoard::PackedAffiche() {
    int y = 0;
    for (const Block& block : blocks_) {
        const engine::Point place{block.widget->getPositionX(), static_cast<float>(y)};
        // A glide from an earlier touch must end here, or two would pull at the same block.
        block.widget->stopAllActions();
        block.widget->runAction(engine::moveTo(kFoldSeconds, place));
        block.widget->setSize(block.widget->getWidth(), saturated<u16>(block.height()));
        y += block.height();
    }
    stopAllActions();
    // The action belongs to this node and ends with it, so the captured pointer is valid when it
    // runs.
    runAction(engine::sequence({engine::delay(kFoldSeconds), engine::callFunction([this] { finishShow(); })}));
}

void N_NoticeBoard::finishShow() {
    if (unfolding_) unfolding_->setVisible(true);
    // The bounds are taken after the glide, when the blocks stand at their final places.
    if (KXUIScrollNode* const column = ui["huadong"].scrollNode()) column->resetBounds();
}

// ---- Closing ----

void N_NoticeBoard::onTouchInUE(const std::string& name, UIBaseComponent*) {
    // "biaoti_3" leads to touchTitle(3).
    if (name.starts_with(kTitleName)) return touchTitle(getSubNumber(name, kTitleName));
    const bool enter = name == "but2";
    if (!enter && name != "but1" && name != "close") return;
    if (!enter && mode_ == kActivities) {
        // Only noted here: updateActivityUI() takes the board away later, not in the middle of its
        // own touch.
        closeRequested_ = true;
        return;
    }
    N_LoginScene::isLoginGame = enter;
    setClosedEvent();
}

void N_NoticeBoard::setClosedEvent() {
    // Quits only if the player has had the notice before him.
    if (type_ == kGameEnds && isVisible()) return MainController::exitGame();
    if (isLogin_) return setSceneState(LOGIN_STATE_MENU);
    // Outside the login the parent node takes up its updates again.
    if (engine::Node* const settings = getParent()) settings->scheduleUpdate();
}

void N_NoticeBoard::updateActivityUI(float) {
    if (!closeRequested_) return;
    ActivitesUI::childClosed();
    unschedule(&N_NoticeBoard::updateActivityUI);
    // Comes last, as the board may be destroyed by it.
    removeFromParent();
}
