/*
 * Builds the creation screen in init and leads the player from a figure, a camp and a name to a
 * created role. Buttons and swipes meet in select, which slides the figures while moving_ is set;
 * update fades them and callbackFinishMove ends the slide. Names and new roles are requested
 * through KXSenderHandler, and the answers to both arrive in onReceived. createRole gathers sex_,
 * nation_ and the typed name, and onCreated stores the role's id before moveOn leads to the
 * preview or into the game. The layout has to be open before the other steps of init, as they all
 * reach for its widgets.
 */
#include "Classes/login/n_role_select_scene.h"

#include <cmath>

#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/login/login_box.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/login_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "engine/base/log.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/random.h"
#include "kxtek/base/string_format.h"
#include "kxtek/graphics/image.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

const PanelLayout kCreationLayout{
    "pelk_chuangjue/ui_chuangjue2_3.gui.xml",
    {"root",   "man",      "woman", "textinput", "play",      "suiji",   "close", "zuofan",
     "youfan", "but1",     "but2",  "zy0",       "zy1",       "zy2",     "t0",    "t1",
     "t2",     "zhenying", "ditu",  "shuoming",  "shuoming1", "warning", "name",  "texiao"}};

// Results other than these two are failures as well; onCreated shows the text that the server
// sends with them.
enum CreateResult { kCreated = 0, kNameTaken = 3 };

constexpr TextId kNameIsTaken{27, 8};

constexpr int kSexes = 2;
// Both tables are indexed by sex, 0 for male, in the same order as bodies_.
constexpr const char* kBodies[] = {"cj_man_body", "cj_woman_body"};
constexpr const char* kAuras[] = {"cj_man_effect", "cj_woman_effect"};
constexpr float kSlideSeconds = 0.8f;
constexpr float kSwipeDistance = 50;

constexpr int kNations = 3;
// Mode 0 leaves the camp to chance. The others take the camp that the login scene proposes if it
// is 1 to 3, and mode 2 also marks it and shows the texts.
constexpr int kRecommended = 2;  // a nation mode
constexpr int kAnyNation = 0;

constexpr int kMostNameCharacters = 6;
constexpr int kHintTag = 1;

// The one argument fills both places: cj_man_body gives
// v2q/effect/cj_man_body/output/cj_man_body.xml.
std::string effectFile(const std::string& name) { return kxStringFormat("v2q/effect/{0%s}/output/{0%s}.xml", name); }

float screenWidth() { return KXUIEditDecode::getRealUsedScreenSize().width; }

}  // namespace

N_RoleSelectScene* N_RoleSelectScene::layer() {
    auto* const layer = engine::autoreleased(new N_RoleSelectScene);
    return layer->init() ? layer : nullptr;
}

N_RoleSelectScene::~N_RoleSelectScene() {
    // The layer is registered with widgets as a listener, so it signs off before it goes. Either
    // widget may be absent, for instance when the layout did not open.
    if (SimpleTextInput* const field = nameField()) field->removeIMEListener(this);
    if (auto* const swiped = ui["man"].as<UIBaseComponent>()) swiped->removeTouchListener(this);
}

bool N_RoleSelectScene::init() {
    if (!open(kCreationLayout)) return false;
    placeWidgets();
    initTexts();
    initName();
    initFigures();
    ui["texiao"].playUiEffect("line_glow", /*loop=*/true);
    scheduleUpdate();
    return true;
}

void N_RoleSelectScene::onEnter() {
    LoginLayer::onEnter();
    initNation();
    randomName(/*force=*/false);
    GameSoundSystem::getInstance()->playVoice("102");
}

/// The arrows and the camps go with the edges of the screen.
void N_RoleSelectScene::placeWidgets() {
    const auto shift = [this](const char* name, float dx) {
        const Widget widget = ui[name];
        widget.moveTo(widget.position().x + dx, widget.position().y);
    };
    // Half of what the layout is wider than the screen: 1280 on a screen of 960 gives 160, so
    // zuofan moves 160 to the right and youfan 160 to the left. On a screen wider than the layout
    // the value is negative and they move apart.
    const float beyond = (ui["root"].size().width - screenWidth()) / 2;
    shift("zuofan", beyond);
    shift("youfan", -beyond);
    const int map = static_cast<int>(ui["ditu"].size().width);
    // The halving is done on whole numbers, which keeps the shift whole: a map of 1281 in a window
    // of 960 gives 321 / 2 = 160.
    shift("zhenying", static_cast<float>((map - static_cast<int>(engine::Director::get().getWinSize().width)) / 2));
    for (const char* const name : {"zuofan", "youfan", "ding", "jieshao"}) ui[name].setOrder(3);
    for (const char* const name : {"zhenying", "play"}) ui[name].setOrder(4);
    ui.hideAll({"name", "t0", "t1", "t2"});
    ui["ditu"].disable();
}

void N_RoleSelectScene::initTexts() {
    constexpr TextId kFigures{6, 3004};
    constexpr TextId kCamps{6, 3003};
    const RichTextStyle style{.size = 22, .color = 0xFFFFFF};
    ui["shuoming"].setText("").show().setRichText(kFigures, style);
    ui["shuoming1"].hide().setRichText(kCamps, style);
}

void N_RoleSelectScene::SetPreCreateData(const PRE_CREATE_DATA& data) {
    // A copy is kept because onCreated later puts the new role's sex and name into it for the
    // preview.
    preCreateData_ = data;
    const auto* const button = ui["play"].as<UIBaseComponent>();
    UIBaseRect* const frame = button ? button->getLayerRect() : nullptr;
    if (!data.previewOn || !frame) return;
    if (std::shared_ptr<KXImage> picture = KXImage::createFromFile("pelkui/res/picture/btns/denglu/chuangjian.png"))
        frame->setImage(std::move(picture));
}

// ---- The camp ----

void N_RoleSelectScene::initNation() {
    // nation_ counts from 1 and the widgets from 0. A proposed camp 3 in mode 2 thus checks zy2
    // and shows t2; without a usable proposal the camp is drawn at random and nothing is
    // recommended.
    const N_LoginScene* const login = scene();
    const bool proposed = login && login->nationMode != kAnyNation && login->nation >= 1 && login->nation <= kNations;
    nation_ = proposed ? login->nation : static_cast<u8>(getRandomInt(1, kNations + 1));
    chooseNation(nation_ - 1);
    if (!proposed || login->nationMode != kRecommended) return;
    ui.at("t", nation_ - 1).show();
    ui.showAll({"shuoming", "shuoming1"});
}

// Sets only the check marks, so that one camp at a time is marked. The caller has to set nation_
// itself, as createRole sends that and not the marks.
void N_RoleSelectScene::chooseNation(int index) {
    for (int i = 0; i < kNations; ++i) ui.at("zy", i).check(i == index);
}

void N_RoleSelectScene::enableNations(bool on) {
    for (int i = 0; i < kNations; ++i) ui.at("zy", i).enable(on);
}

// ---- The figures ----

void N_RoleSelectScene::initFigures() {
    // The widget woman is only the stage that holds the figures of both sexes, and man is the one
    // enabled to take the swipes.
    const Widget stage = ui["woman"].disable();
    figures_ = engine::Node::create();
    figures_->setPosition({std::floor(stage.middle().x), std::floor(stage.middle().y)});
    stage.add(figures_.get());
    if (auto* const swiped = ui["man"].enable().as<UIBaseComponent>()) swiped->addTouchListener(this);
    for (std::size_t sex = 0; sex < kSexes; ++sex) bodies_[sex] = addFigure(kBodies[sex]);
    aura_ = addFigure(kAuras[sex_]);
    // sex_ starts at 1, so the male figure begins hidden and the aura is already the female one.
    bodies_[0]->setVisible(false);
    showSex();
}

void N_RoleSelectScene::showSex() const {
    ui["but1"].check(sex_ == 0);
    ui["but2"].check(sex_ != 0);
}

KXBlinkSkill* N_RoleSelectScene::addFigure(const char* effect) {
    KXBlinkSkill* const figure = KXBlinkSkill::initBlinkSKill();
    figure->setShowByPath(effectFile(effect), effect);
    figure->setIsBuff(true);
    figures_->addChild(figure);
    return figure;
}

// The remainder makes sex_ + 1 mean the other figure: from 1 it gives 2 % 2 = 0. As there are just
// two, both arrows lead to the same figure and differ only in the side that it comes from.
void N_RoleSelectScene::select(int sex, bool fromRight) {
    sex %= kSexes;
    const bool stays = sex == sex_;
    sex_ = sex;
    showSex();  // also where a tap has turned off the button of the one that is there
    if (stays) return randomName(/*force=*/false);
    enableNations(false);
    // From here until callbackFinishMove neither buttons nor swipes can start another slide, since
    // that callback relies on sex_ to tell which figure has left.
    moving_ = true;
    aura_->setVisible(false);
    // On a screen of 960 a figure from the right starts at 480 and slides to 0, while the other
    // goes from 0 to -480.
    const float side = (fromRight ? 1 : -1) * screenWidth() / 2;
    KXBlinkSkill& incoming = *bodies_[static_cast<std::size_t>(sex)];
    KXBlinkSkill& outgoing = *bodies_[static_cast<std::size_t>(1 - sex)];
    for (KXBlinkSkill* const body : {&incoming, &outgoing}) {
        body->getBody()->setAlpha(1);
        body->setVisible(true);
    }
    incoming.setPosition(side, 0);
    outgoing.setPosition(0, 0);
    incoming.runAction(engine::moveTo(kSlideSeconds, {0, 0}));
    outgoing.runAction(engine::sequence(
        {engine::moveTo(kSlideSeconds, {-side, 0}), engine::callFunction([this] { callbackFinishMove(); })}));
    // Names are asked for by sex, so a proposed name is replaced along with the figure, and a
    // typed one stays.
    randomName(/*force=*/false);
}

/// The figures fade towards the edges.
void N_RoleSelectScene::update(float) {
    if (!moving_) return;
    // Alpha falls evenly from 1 in the middle to 0 at half a screen's width: at 240 on a screen of
    // 960 it is 1 - 480 / 960 = 0.5.
    for (const auto& body : bodies_) body->getBody()->setAlpha(1 - std::abs(body->getPositionX() * 2 / screenWidth()));
}

void N_RoleSelectScene::callbackFinishMove() {
    moving_ = false;
    // sex_ already holds the new figure, so 1 - sex_ is the one that has slid out.
    bodies_[static_cast<std::size_t>(1 - sex_)]->setVisible(false);
    const char* const aura = kAuras[sex_];
    aura_->setShowByPath(effectFile(aura), aura);
    aura_->setVisible(true);
    enableNations(true);
}

void N_RoleSelectScene::onTouchBegan(UIBaseComponent*, const UETouchEvent* event) {
    // A touch that begins during a slide leaves swipeStart_ empty, so onTouchMoved ignores it to
    // its end.
    if (!moving_) swipeStart_ = event->screenPoint.x;
}

void N_RoleSelectScene::onTouchMoved(UIBaseComponent*, const UETouchEvent* event) {
    if (!swipeStart_) return;
    const float way = event->screenPoint.x - *swipeStart_;
    // A finger that went down at 300 has to pass 250: at 250 the way is exactly -50 and too short,
    // at 249 it is -51 and brings the next figure in from the right.
    if (std::abs(way) <= kSwipeDistance) return;
    // Cleared before the change so that one long swipe changes the figure only once.
    swipeStart_.reset();
    select(sex_ + 1, way < 0);
}

void N_RoleSelectScene::onTouchEnded(UIBaseComponent*, const UETouchEvent*) { swipeStart_.reset(); }

// ---- The name ----

void N_RoleSelectScene::initName() {
    if (SimpleTextInput* const field = nameField()) {
        field->setMaxCharCount(kMostNameCharacters);
        field->addIMEListener(this);
    }
    hint_ =
        updateIcon(ui["textinput"].node(), "pelkui/res/big_picture/a69.png", kHintTag, /*fit=*/false, /*inside=*/true);
    showHint(true);
}

SimpleTextInput* N_RoleSelectScene::nameField() const {
    const auto* const input = ui["textinput"].as<KXUITextInput>();
    return input ? input->getTextField() : nullptr;
}

std::string N_RoleSelectScene::typedName() const { return ui["textinput"].text(); }

void N_RoleSelectScene::showHint(bool visible) {
    if (!hint_) return;
    // The blinking repeats for ever, so the old action is stopped first; otherwise each further
    // call with true would add another.
    hint_->stopAllActions();
    hint_->setVisible(visible);
    if (visible)
        hint_->runAction(engine::repeatForever(engine::sequence({engine::fadeOut(1.5f), engine::fadeIn(1.5f)})));
}

void N_RoleSelectScene::randomName(bool force) {
    // A field that still holds the last proposal counts as untouched. At first both texts are
    // empty, so the call in onEnter gets through.
    if (!force && typedName() != lastRandomName_) return;
    engine::logInfo("RandomName RQ================================================");
    KXSenderHandler::randomRoleName(static_cast<u8>(sex_));
    waitFor(kRoleNameReply);
}

void N_RoleSelectScene::onName(NetDataPackage* reply) {
    showHint(false);
    // Remembered as it is put into the field, because randomName compares the two to find out
    // whether the player has typed.
    lastRandomName_ = PlayerName(reply->popString());
    ui["textinput"].setText(lastRandomName_);
    nameIsRandom_ = true;
}

bool N_RoleSelectScene::attachWithIME(UIBaseComponent*) {
    ui["warning"].setText("");
    showHint(false);
    // Opening the field is enough to make the name the player's own in the request, even if he
    // leaves the text as it was.
    nameIsRandom_ = false;
    return true;
}

bool N_RoleSelectScene::detachWithIME(UIBaseComponent*) {
    if (typedName().empty()) showHint(true);
    const int count = nameField()->getTextField()->getCharCount();
    engine::logInfo("charCount:%d,charLimit:%d", count, kMostNameCharacters);
    if (count > kMostNameCharacters) KXTopMessage::getInstance()->setWarning(TextId{6, 3001}, kWarningRed, 0, 20);
    return true;
}

// ---- Making the role ----

void N_RoleSelectScene::createRole() {
    // The name is held in date_ because the field can change before the reply; onCreated reads it
    // from there.
    date_.spare = typedName();
    engine::logInfo("CreateRole RQ================================================");
    KXSenderHandler::CreateRole(date_.account, date_.spare, static_cast<u8>(sex_), 1, nameIsRandom_, nation_, 0);
    waitFor(kCreateRoleReply);
}

void N_RoleSelectScene::onRefused(u16, u8) { N_LoginScene::closeTopMessage(); }

void N_RoleSelectScene::onReceived(NetDataPackage* package) {
    N_LoginScene::closeTopMessage();
    // replies_ subscribes to two kinds of reply, so what is not a name is the answer to
    // createRole.
    if (package->getType() == kRoleNameReply) return onName(package);
    engine::logInfo("CreateRole RP================================================");
    onCreated(package);
}

void N_RoleSelectScene::onCreated(NetDataPackage* reply) {
    // A taken name is settled before anything is read from the reply, and the player stays here to
    // choose another.
    if (reply->getResult() == kNameTaken) return void(ui["warning"].setText(kNameIsTaken));
    // The id comes before the text and both are read whatever the result, as the failure below
    // logs and shows them too.
    const u32 role = reply->popU32();
    const ServerText text = reply->popString();
    if (reply->getResult() != kCreated) {
        engine::logInfo("CreateRole err: RoleID : %u, %s", role, text.c_str());
        ui["warning"].setText(text);
        return;
    }
    engine::logInfo("CreateRole success: RoleID : %u, %s", role, text.c_str());
    LoginData& login = *MainController::loginData;
    date_.roleId = login.roleId = role;
    ThirdSdkMgr::sdkcreateRole(std::to_string(role), date_.spare, "1", std::to_string(login.serverId),
                               login.serverName);
    // The scene gets the finished preview data before moveOn changes to the state that shows it.
    if (preCreateData_.previewOn && scene()) {
        preCreateData_.sex = sex_;
        preCreateData_.roleName = date_.spare;
        scene()->SetPreCreateData(preCreateData_);
    }
    moveOn(preCreateData_.previewOn ? LOGIN_STATE_PREVIEW : LOGIN_STATE_ENTER);
}

void N_RoleSelectScene::overTimeResult() {
    // The id of the waiting message tells which reply is overdue. A name that fails to come raises
    // no box here, since the player can type one.
    if (KXTopMessage::msgId == kCreateRoleReply) showLoginMessage(this, this, kTimeoutBox, kServerIsSilent.str());
}

// ---- Buttons ----

void N_RoleSelectScene::onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) {
    const std::string& name = widget->getName();
    // Touches on a message box arrive here as well, with the box as their surface, and only its
    // centre button counts.
    if (surface != ui.node()) {
        if (name != SimpleMessageBox::getCenterBtnName()) return;
        SimpleMessageBox::cleanMessageBox(surface);
        return setSceneState(LOGIN_STATE_LINE);  // the role may have been made
    }
    // During a slide every tap on the layout ends here; the marks of the two sex buttons are set
    // back to sex_.
    if (moving_) return showSex();
    if (name == "play") return createRole();
    if (name == "suiji") return randomName(/*force=*/true);
    if (name == "close") return setSceneState(LOGIN_STATE_MENU);
    if (name == "youfan" || name == "zuofan") return select(sex_ + 1, name == "zuofan");
    if (name == "but1" || name == "but2") return select(name == "but1" ? 0 : 1, /*fromRight=*/true);
    if (!name.starts_with("zy")) return;
    // For zy2 the index is 2 and the camp 3; a number outside 0 to 2 changes nothing.
    const int index = getSubNumber(name, "zy");
    if (!checkRangeV(index, kNations)) return;
    nation_ = static_cast<u8>(index + 1);
    chooseNation(index);
}
