/*
 * Runs the comment board: a DungeonComments member lists and votes, while this panel handles
 * writing and sending. The text being written lives in composedText_, and typing_ says whether the
 * input or the preview shows it. Attaching the keyboard moves the text into the input with its
 * face codes, and detaching takes it back and draws the preview with pictures. Posting and adding
 * a face both end the typing first, so that they work on the complete text.
 */
#include "Classes/dungeons/choice/dungeon_comment_ui.h"

#include "Classes/dungeons/choice/under_city_choose_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/text/text_input_ui.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kBoardLayout{"pelk_duorenmj/ui_pinglun_1.gui.xml",
                               {"huadong", "list1", "kuang1", "fasong", "biaoqing", "dikuang", "close"}};
constexpr DungeonComments::Look kBoardLook{.pattern = "list1",
                                           .line = "txt1",
                                           .like = "flower",
                                           .dislike = "egg",
                                           .likeCount = "num",
                                           .dislikeCount = "num1",
                                           .pageSize = 5,
                                           .textSize = 20,
                                           .gap = 10,
                                           .countText = [](int count) { return std::to_string(count); },
                                           .followsReply = true};

constexpr TextId kCommentIsPosted{5, 140};
constexpr u16 kCommentPosted = 0x43C3;
constexpr int kWritingColour = kSand;
constexpr int kWritingSize = 18;
constexpr int kMostTyped = 30;  // characters
constexpr int kMostBeforeFace = 36;
constexpr int kPickableFaces = 20;

}  // namespace

DungeonCommentUI* DungeonCommentUI::node(u32 dungeonId) {
    DungeonCommentUI* const board = initPanel(new DungeonCommentUI);
    // comments_ is created in init, so the first page can be asked for only when that has
    // succeeded.
    if (board) board->comments_->askForFirstPage(dungeonId);
    return board;
}

DungeonCommentUI::~DungeonCommentUI() {
    // Undoes the registration made in addInput, which is skipped when the layout has no box.
    if (textInput_) textInput_->removeIMEListener(this);
}

bool DungeonCommentUI::init() {
    if (!open(kBoardLayout)) return false;
    ui["dikuang"].hide();
    onTap({{"fasong", &DungeonCommentUI::post}, {"usertag", &DungeonCommentUI::addFace}});
    onReply({{kCommentPosted, &DungeonCommentUI::onPosted}});
    // The list keeps a reference to the look, which therefore has to be a constant that outlives
    // the panel.
    comments_.emplace(ui, kBoardLook).onShown = [this](bool empty) { ui["pic"].show(empty); };
    if (const Widget box = ui["kuang1"]) addInput(box);
    return true;
}

void DungeonCommentUI::addInput(Widget box) {
    const auto [width, height] = box.size();
    // The clipping window leaves 5 free on either side: a box 200 wide gets a window of 190.
    // Preview and input lie on the same spot in it, which works because one is emptied whenever
    // the other is filled.
    UIComponent* const window = UIComponent::node(width - 10, height);
    window->setClipBounds(true);
    window->setPosition(5, 0);
    box.add(window);

    textInput_ = TextInputUI::node("", box.size());
    textInput_->setStyle(KXUtilExt::getInstance()->getColor3B(kWritingColour), "Helvetica-Bold", kWritingSize,
                         engine::HAlign::Left, "");
    textInput_->setTextSize(kMostTyped);
    textInput_->addIMEListener(this);
    previewText_ = KXTextShow::node(0, 0, {0, 0, 0, 1});
    previewText_->setFontSize(kWritingSize);
    for (engine::Node* const line : std::initializer_list<engine::Node*>{previewText_, textInput_}) {
        line->setAnchorPoint({0, 0.5f});
        line->setPosition({0, height / 2});
        window->addChild(line);
    }
    Widget(textInput_).enable();
}

void DungeonCommentUI::onExit() {
    if (UnderCityChooseUI* const choice = UnderCityChooseUI::getInstance()) choice->commentBoardClosed();
    SteadyPanel::onExit();
}

void DungeonCommentUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (UnderCityChooseUI* const choice = UnderCityChooseUI::getInstance()) choice->putOffHangUp();
    const Widget picker = ui["dikuang"];
    // The button toggles the picker and a touch on anything else closes it. Picking a face closes
    // it too, and the tap is still handled by the base class below.
    picker.show(name == "biaoqing" && !picker.isShown());
    SteadyPanel::onTouchInUE(name, widget);
}

bool DungeonCommentUI::attachWithIME(UIBaseComponent*) {
    // A repeated attach must not get past this, or the older composedText_ would overwrite what
    // has been typed since.
    if (typing_) return true;
    typing_ = true;
    ui["tishi"].hide();
    previewText_->clearText();
    textInput_->setString(composedText_);
    return true;
}

bool DungeonCommentUI::detachWithIME(UIBaseComponent*) {
    if (!typing_) return true;
    typing_ = false;
    compose(textInput_->getText());
    textInput_->setString("");
    return true;
}

void DungeonCommentUI::stopTyping() {
    if (!typing_) return;
    // The text is fetched before the input loses its focus. Should losing it report another
    // detach, that one finds typing_ false and leaves the composed text alone.
    detachWithIME(textInput_);
    textInput_->onLostFocus();
}

void DungeonCommentUI::compose(std::string text) {
    composedText_ = std::move(text);
    ui["tishi"].show(composedText_.empty());
    // Without a box there is no preview, but the text is kept all the same.
    if (!previewText_) return;
    previewText_->clearText();
    if (!composedText_.empty())
        addColouredText(previewText_, markup(parseString(composedText_)), 0xEFD4AA, 0, TEXT_ANCHOR_LEFT);
}

void DungeonCommentUI::addFace(Widget button) {
    // Brings what has been typed into composedText_, so that the face lands behind it.
    stopTyping();
    const int face = button.as<KXUIEComponent>() ? button.as<KXUIEComponent>()->getEditUserTag() : -1;
    if (face < 0 || face >= kPickableFaces) return;
    // The limit is checked before the code is appended: a text that counts 36 still takes a face,
    // one of 37 doesn't.
    if (KXUtilExt::getInstance()->getStringNum(composedText_) > kMostBeforeFace) return;
    compose(composedText_ + "/" + PublicConst::getInstance()->faceCodes[face]);
}

void DungeonCommentUI::post() {
    stopTyping();
    const auto send = [this] { KXSenderHandler::sendDungeonComm(comments_->dungeonId(), composedText_); };
    const auto giveBack = [this] {
        // The sent text comes back only while the player has written nothing new, so a fresh draft
        // is never overwritten.
        if (!typing_ && composedText_.empty()) compose(lastSentText_);
    };
    // If the request isn't accepted, the text stays in the box.
    if (!requestQuietly(kCommentPosted, send, giveBack)) return;
    // Has to be saved before the box is emptied, since both giveBack and onPosted read it later.
    lastSentText_ = composedText_;
    compose("");
}

void DungeonCommentUI::onPosted() {
    comments_->addOwn(store().name, lastSentText_);
    KXTopMessage::getInstance()->addInfo(kCommentIsPosted, 2);
}
