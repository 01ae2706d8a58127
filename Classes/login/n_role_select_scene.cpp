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

enum CreationCode : u16 { kCreateReply = 0x2001, kNameReply = 0xD051 };
enum CreateResult { kCreated = 0, kNameTaken = 3 };

constexpr int kSexes = 2;
constexpr const char* kBodies[] = {"cj_man_body", "cj_woman_body"};
constexpr const char* kAuras[] = {"cj_man_effect", "cj_woman_effect"};
constexpr float kSlideSeconds = 0.8f;
constexpr float kSwipeDistance = 50;

constexpr int kNations = 3;
constexpr int kRecommended = 2;  // a nation mode
constexpr int kAnyNation = 0;

constexpr int kMostNameCharacters = 6;
constexpr int kHintTag = 1;

std::string effectFile(const std::string& name) { return kxStringFormat("v2q/effect/{0%s}/output/{0%s}.xml", name); }

float screenWidth() { return KXUIEditDecode::getRealUsedScreenSize().width; }

}  // namespace

N_RoleSelectScene* N_RoleSelectScene::layer() {
    auto* const layer = engine::autoreleased(new N_RoleSelectScene);
    return layer->init() ? layer : nullptr;
}

bool N_RoleSelectScene::init() {
    surface_ = addLayout(kCreationLayout);
    if (!surface_) return false;
    placeWidgets();
    initTexts();
    initName();
    initFigures();
    KXUtilExt::getInstance()->addCompentEffect(surface_->getUINode("texiao"), "uieffect/line_glow/output/line_glow.xml",
                                               "line_glow", true, 0, {}, 0, nullptr, nullptr, false);
    scheduleUpdate();
    return true;
}

void N_RoleSelectScene::onEnter() {
    LoginLayer::onEnter();
    initNation();
    randomName(false);
    GameSoundSystem::getInstance()->playVoice("102");
}

/// The arrows and the camps go with the edges of the screen.
void N_RoleSelectScene::placeWidgets() {
    const float beyond = (static_cast<float>(surface_->getUINode("root")->getWidth()) - screenWidth()) / 2;
    const auto shift = [&](const char* name, float dx) {
        KXUIEComponent* const widget = surface_->getUINode(name);
        widget->setPositionX(widget->getPositionX() + dx);
    };
    shift("zuofan", beyond);
    shift("youfan", -beyond);
    const int map = surface_->getUINode("ditu")->getWidth();
    shift("zhenying", static_cast<float>((map - static_cast<int>(engine::Director::get().getWinSize().width)) / 2));
    for (const char* const name : {"zuofan", "youfan", "ding", "jieshao"})
        if (KXUIEComponent* const widget = surface_->getUINode(name)) widget->setZOrder(3);
    for (const char* const name : {"zhenying", "play"}) surface_->getUINode(name)->setZOrder(4);
    uiShowNode(surface_, "name", false);
}

void N_RoleSelectScene::initTexts() {
    const struct {
        const char* label;
        int text;  // of table 6
    } kTexts[] = {{"shuoming", 3004}, {"shuoming1", 3003}};
    for (const auto& [name, text] : kTexts) {
        KXUIEComponent* const label = surface_->getUINode(name);
        KXTextShow* const block = KXTextShow::node(label->getWidth(), 0, {0, 0, 0, 1});
        block->addText(TextParse::getString(6, text), 0xFFFFFF);
        label->addChild(block);
    }
    uiSetText(surface_, "shuoming", "");
    uiShowNode(surface_, "shuoming", true);
    uiShowNode(surface_, "shuoming1", false);
}

void N_RoleSelectScene::SetPreCreateData(const PRE_CREATE_DATA& data) {
    preCreateData_ = data;
    UIBaseRect* const frame = surface_->getUIButton("play")->getLayerRect();
    if (!data.previewOn || !frame) return;
    if (std::shared_ptr<KXImage> picture = KXImage::createFromFile("pelkui/res/picture/btns/denglu/chuangjian.png"))
        frame->setImage(std::move(picture));
}

// ---- The camp ----

void N_RoleSelectScene::initNation() {
    const N_LoginScene* const login = scene();
    const bool proposed = login && login->nationMode != kAnyNation && login->nation >= 1 && login->nation <= kNations;
    nation_ = proposed ? login->nation : static_cast<u8>(getRandomInt(1, kNations + 1));
    chooseNation(nation_ - 1);
    if (!proposed || login->nationMode != kRecommended) return;
    uiShowNode(surface_, "t" + std::to_string(nation_ - 1), true);
    uiShowNode(surface_, "shuoming1", true);
}

void N_RoleSelectScene::chooseNation(int index) {
    for (int i = 0; i < kNations; ++i) uiSelectBtn(surface_, "zy" + std::to_string(i), i == index);
}

void N_RoleSelectScene::enableNations(bool on) {
    for (int i = 0; i < kNations; ++i) uiEnableBtn(surface_, "zy" + std::to_string(i), on);
}

// ---- The figures ----

void N_RoleSelectScene::initFigures() {
    KXUIEComponent* const stage = surface_->getUINode("woman");
    figures_ = engine::Node::create();
    figures_->setPosition({static_cast<float>(stage->getWidth() / 2), static_cast<float>(stage->getHeigh() / 2)});
    stage->addChild(figures_.get());
    stage->setEnable(false, -128, true);
    surface_->getUINode("man")->addTouchListener(this);  // over the whole stage
    for (std::size_t sex = 0; sex < kSexes; ++sex) bodies_[sex] = addFigure(kBodies[sex]);
    aura_ = addFigure(kAuras[sex_]);
    bodies_[0]->setVisible(false);
}

KXBlinkSkill* N_RoleSelectScene::addFigure(const char* effect) {
    KXBlinkSkill* const figure = KXBlinkSkill::initBlinkSKill();
    figure->setShowByPath(effectFile(effect), effect, false);
    figure->setIsBuff(true);
    figures_->addChild(figure);
    return figure;
}

void N_RoleSelectScene::select(int sex, bool fromRight) {
    sex %= kSexes;
    if (sex == sex_) return randomName(false);
    enableNations(false);
    sex_ = sex;
    moving_ = true;
    aura_->setVisible(false);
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
    randomName(false);
}

/// The figures fade towards the edges.
void N_RoleSelectScene::update(float) {
    if (!moving_) return;
    for (const auto& body : bodies_) body->getBody()->setAlpha(1 - std::abs(body->getPositionX() * 2 / screenWidth()));
}

void N_RoleSelectScene::callbackFinishMove() {
    moving_ = false;
    bodies_[static_cast<std::size_t>(1 - sex_)]->setVisible(false);
    const char* const aura = kAuras[sex_];
    aura_->setShowByPath(effectFile(aura), aura, false);
    aura_->setVisible(true);
    enableNations(true);
}

void N_RoleSelectScene::onTouchBegan(UIBaseComponent*, const UETouchEvent* event) {
    if (!moving_) swipeStart_ = event->screenPoint.x;
}

void N_RoleSelectScene::onTouchMoved(UIBaseComponent*, const UETouchEvent* event) {
    if (!swipeStart_) return;
    const float way = event->screenPoint.x - *swipeStart_;
    if (std::abs(way) <= kSwipeDistance) return;
    swipeStart_.reset();
    select(sex_ + 1, way < 0);
}

void N_RoleSelectScene::onTouchEnded(UIBaseComponent*, const UETouchEvent*) { swipeStart_.reset(); }

// ---- The name ----

void N_RoleSelectScene::initName() {
    nameField().setMaxCharCount(kMostNameCharacters);
    nameField().addIMEListener(this);
    hint_ = updateIcon(surface_->getUINode("textinput"), "pelkui/res/big_picture/a69.png", kHintTag, false, true);
    showHint(true);
}

SimpleTextInput& N_RoleSelectScene::nameField() const { return *surface_->getUITextInput("textinput")->getTextField(); }

void N_RoleSelectScene::showHint(bool visible) {
    if (!hint_) return;
    hint_->stopAllActions();
    hint_->setVisible(visible);
    if (visible)
        hint_->runAction(engine::repeatForever(engine::sequence({engine::fadeOut(1.5f), engine::fadeIn(1.5f)})));
}

void N_RoleSelectScene::randomName(bool force) {
    if (!force && nameField().getText() != lastRandomName_) return;
    engine::logInfo("RandomName RQ================================================");
    KXSenderHandler::randomRoleName(static_cast<u8>(sex_));
    waitFor(kNameReply);
}

void N_RoleSelectScene::onName(NetDataPackage* reply) {
    if (reply->getResult() != 0) return;
    showHint(false);
    lastRandomName_ = reply->popString();
    nameField().getTextField()->setString(lastRandomName_);
    nameIsRandom_ = true;
}

bool N_RoleSelectScene::attachWithIME(UIBaseComponent*) {
    uiSetText(surface_, "warning", "");
    showHint(false);
    nameIsRandom_ = false;
    return true;
}

bool N_RoleSelectScene::detachWithIME(UIBaseComponent*) {
    if (nameField().getText().empty()) showHint(true);
    const int count = nameField().getTextField()->getCharCount();
    engine::logInfo("charCount:%d,charLimit:%d", count, kMostNameCharacters);
    if (count > kMostNameCharacters)
        KXTopMessage::getInstance()->setWarning(TextParse::getString(6, 3001), kWarningRed, 0, 20);
    return true;
}

// ---- Making the role ----

void N_RoleSelectScene::createRole() {
    date_.spare = nameField().getText();
    engine::logInfo("CreateRole RQ================================================");
    KXSenderHandler::CreateRole(date_.account, date_.spare, static_cast<u8>(sex_), 1, nameIsRandom_, nation_, 0);
    waitFor(kCreateReply);
}

void N_RoleSelectScene::onReceived(NetDataPackage* package) {
    N_LoginScene::closeTopMessage();
    if (package->getType() == kNameReply) return onName(package);
    engine::logInfo("CreateRole RP================================================");
    onCreated(package);
}

void N_RoleSelectScene::onCreated(NetDataPackage* reply) {
    if (reply->getResult() == kNameTaken) return uiSetText(surface_, "warning", TextParse::getString(27, 8));
    const u32 role = reply->popU32();
    const std::string text = reply->popString();
    if (reply->getResult() != kCreated) {
        engine::logInfo("CreateRole err: RoleID : %u, %s", role, text.c_str());
        return uiSetText(surface_, "warning", text);
    }
    engine::logInfo("CreateRole success: RoleID : %u, %s", role, text.c_str());
    LoginData& login = *MainController::loginData;
    date_.roleId = login.roleId = role;
    ThirdSdkMgr::sdkcreateRole(std::to_string(role), date_.spare, "1", std::to_string(login.serverId),
                               login.serverName);
    if (preCreateData_.previewOn && scene()) {
        preCreateData_.sex = sex_;
        preCreateData_.roleName = date_.spare;
        scene()->SetPreCreateData(preCreateData_);
    }
    moveOn(preCreateData_.previewOn ? LOGIN_STATE_PREVIEW : LOGIN_STATE_ENTER);
}

void N_RoleSelectScene::overTimeResult() {
    if (KXTopMessage::msgId == kCreateReply) showLoginMessage(this, this, kTimeoutBox, TextParse::getString(6, 68));
}

// ---- Buttons ----

void N_RoleSelectScene::onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) {
    const std::string& name = widget->getName();
    if (surface != surface_) {
        if (name == SimpleMessageBox::getCenterBtnName()) SimpleMessageBox::cleanMessageBox(surface);
        return;
    }
    if (moving_) return;
    if (name == "play") return createRole();
    if (name == "suiji") return randomName(true);
    if (name == "close") return setSceneState(LOGIN_STATE_MENU);
    if (name == "youfan" || name == "zuofan") return select(sex_ + 1, name == "zuofan");
    if (name == "but1" || name == "but2") {
        const bool man = name == "but1";
        uiSelectBtn(surface_, "but1", man);
        uiSelectBtn(surface_, "but2", !man);
        return select(man ? 0 : 1, true);
    }
    if (!name.starts_with("zy")) return;
    const int index = getSubNumber(name, "zy");
    if (!checkRangeV(index, kNations)) return;
    nation_ = static_cast<u8>(index + 1);
    chooseNation(index);
}
