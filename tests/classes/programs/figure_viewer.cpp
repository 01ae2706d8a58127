// Everything that units are drawn with, page by page; a tap turns the page. A dressed figure in every action and
// facing, monsters and one in other colours, a walk that leaves light and after-images behind, and a figure in a panel.

#include <functional>
#include <string>
#include <vector>

#include "Classes/units/effects/cd_cartoon.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/effects/incidental_image.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "engine/base/log.h"
#include "engine/nodes/label.h"
#include "tests/kxtek/programs/show_alone.h"

namespace {

using engine::Ref;

constexpr float kTick = 0.05f;
constexpr u32 kGlaive = 1, kSword = 2, kStaff = 3;

// The viewer is flipped so that y points down; the label is flipped once more to be readable.
// Layer 10 keeps it above the figures, which are added without a layer.
void write(engine::Node& page, const std::string& text, float x, float y) {
    engine::Label* const label = engine::Label::create(text, "Arial", 14);
    label->setPosition({x, y});
    label->setScaleY(-1);
    page.addChild(label, 10);
}

PlayerSprite* dressed(u8 gender, int weaponType, u32 weapon, u32 clothes, u32 wings) {
    PlayerSprite* const figure = PlayerSprite::initPlayerSprite(gender);
    figure->setWeaponType(weaponType);
    // The braces set the slots that are not named below to 0.
    PlayerSprite::Equipment equipment{};
    equipment[PlayerSprite::kWeapon] = weapon;
    equipment[PlayerSprite::kClothes] = clothes;
    equipment[PlayerSprite::kFashionBack] = wings;
    figure->setEquipArray(equipment);
    return figure;
}

/// Plays one action over and over.
class Performer : public KXNode {
  public:
    // The figure starts its action here and the performer schedules its own ticks, so a caller has
    // only to place it and add it to a page.
    Performer(SpriteBase* figure, int action, int facing) : figure_(figure), action_(action) {
        figure->changeDir(facing);
        figure->setAction(action);
        addChild(figure);
        schedule(&Performer::tick, kTick);
    }

  private:
    // The master node sets the length of the action. With 8 frames, last is 7: below 7 the figure
    // moves on, and the tick that finds it at 7 starts the action anew, so the last frame is seen
    // too.
    void tick(float dt) {
        const int last = figure_->getMasterNode()->getMaxFrame() - 1;
        if (figure_->getMasterNode()->getCurentFrame() < last) return figure_->doing(dt);
        figure_->reborn();
        figure_->setAction(action_);
    }
    Ref<SpriteBase> figure_;
    int action_;
};

// One column for an action, one row for a facing. The action is also the index into kNames, which
// has 25 entries, so last must not go beyond 24.
void showActions(engine::Node& page, int first, int last) {
    constexpr const char* kNames[] = {"wait", "walk",   "guard",   "advance", "4",    "hurt", "6",       "7", "8",
                                      "dead", "attack", "second",  "charge",  "13",   "14",   "skill 1", "2", "3",
                                      "4",    "5",      "channel", "21",      "land", "dash", "sit"};
    for (int action = first; action <= last; ++action) {
        // Nine columns, the most that a page asks for, run from 85 to 85 + 98 * 8 = 869. The rows
        // stand at 155, 310, 465 and 620.
        const float x = 85 + 98 * static_cast<float>(action - first);
        write(page, kNames[action], x, 14);
        for (int facing = 0; facing < 4; ++facing) {
            PlayerSprite* const figure = dressed(0, 1, kSword, 1, 1);
            auto* const performer = engine::autoreleased(new Performer(figure, action, facing));
            performer->setPosition({x, 155 * static_cast<float>(facing + 1)});
            page.addChild(performer);
        }
    }
}

void showMonsters(engine::Node& page) {
    constexpr struct {
        u16 model;
        const char* name;
    } kModels[] = {
        {1005, "1005"}, {2001, "2001: the same in red, and larger"}, {1006, "1006"}, {2002, "2002: in blue"}};
    // Picked by k % 2 + 2 * (k / 4). The first four monsters of a row take 0, 1, 0, 1 and the last
    // four 9, 8, 9, 8, while the facing runs twice from 0 to 3. So facing 0 is shown in actions 0
    // and 9, and facing 1 in 1 and 8.
    constexpr int kActions[] = {0, 1, 9, 8};
    for (int i = 0; i < 4; ++i) {
        const float y = 130 + 155 * static_cast<float>(i);
        write(page, kModels[i].name, 480, y - 115);
        for (int k = 0; k < 8; ++k) {
            MonsterSprite* const monster = MonsterSprite::initMonsterSprite(0);
            monster->setShow(kModels[i].model, true, 100);
            // Each facing in two actions.
            auto* const performer = engine::autoreleased(new Performer(monster, kActions[k % 2 + 2 * (k / 4)], k % 4));
            performer->setPosition({70 + 117 * static_cast<float>(k), y});
            page.addChild(performer);
        }
    }
}

/// Walks to the right, and leaves behind what it has to.
class Walker : public Unit {
  public:
    Walker(PlayerSprite* figure, int action) : figure_(figure) {
        figure->changeDir(3);
        figure->setAction(action);
        addChild(figure);
    }
    void update(float dt) override {
        // Read before doing(), so that the step below belongs to the action that the figure had
        // when the update began.
        const bool dashes = figure_->getAction() == PlayerSprite::kDash;
        figure_->doing(dt);
        // A fixed distance per update, whatever dt is.
        setPositionX(getPositionX() + (dashes ? 14.0f : 6.0f));
        // The count goes up for a dash alone, since the test stops at the first true part. An
        // image is left at steps 3, 6, 9 and so on.
        if (!dashes || ++steps_ % 3 != 0) return;
        // The image gets a copy of the figure, which itself moves on. It is added to the walker's
        // parent so that it stays where it was made, and on layer -1 so that it lies behind the
        // walker.
        IncidentalImage* const image = IncidentalImage::initIncidentalImage(figure_->copySpriteSelf(), 0.3f);
        image->setPosition(getPosition());
        getParent()->addChild(image, -1);
    }

  private:
    Ref<PlayerSprite> figure_;
    int steps_ = 0;
};

class Viewer : public KXNode {
  public:
    // From here on y counts down from the upper edge, at 640. The first page is put up at once,
    // without a tap.
    Viewer() {
        setScaleY(-1);
        setPosition(0, 640);
        turnPage();
    }
    engine::Node* on_ccTouchBegan(engine::Touch*) override {
        turnPage();
        return this;
    }

  private:
    // Builds the next page from nothing. What a page shows hangs below page_, so taking that one
    // node away clears the former page. The 25 actions are split into 9, 9 and 7.
    void turnPage() {
        const std::vector<std::function<void()>> pages = {
            [this] { showActions(*page_, 0, 8); },
            [this] { showActions(*page_, 9, 17); },
            [this] { showActions(*page_, 18, 24); },
            [this] { showMonsters(*page_); },
            [this] { showMap(); },
            [this] { showPanel(); },
        };
        // On the first call there is no page yet.
        if (page_) page_->removeFromParent();
        page_ = KXNode::node();
        addChild(page_.get());
        // After the sixth page the remainder is 0 again and the first one returns. shown_ itself
        // goes on counting, so the log calls that page 7.
        pages[shown_++ % pages.size()]();
        engine::logInfo("viewer: page %d", static_cast<int>(shown_));
    }

    void showMap() {
        const auto walk = [this](PlayerSprite* figure, int action, float y) {
            auto* const walker = engine::autoreleased(new Walker(figure, action));
            walker->setPosition(120, y);
            page_->addChild(walker);
        };
        PlayerSprite* const shining = dressed(0, 1, kGlaive, 101, 0);
        walk(shining, PlayerSprite::kWalk, 200);
        shining->createParticleEffect(2001, 2);
        // The dash is what makes this walker leave images; the one above walks and does not.
        walk(dressed(1, 3, kStaff, 301, 2), PlayerSprite::kDash, 400);

        Unit* const target = Unit::initUnit();
        MonsterSprite* const boar = MonsterSprite::initMonsterSprite(2);
        boar->setShow(1006, true, 100);
        target->addChild(boar);
        target->setPosition(700, 560);
        page_->addChild(target);
        target->setSelectedEffect(true);

        // The flash reports its end to onFlashEnded, with itself as the node.
        KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill(0, this, &Viewer::onFlashEnded, nullptr);
        flash->setShow(0, 30);
        flash->setPosition(300, 560);
        page_->addChild(flash);
    }
    // The parent tells whether the flash had already left the page when it called back.
    void onFlashEnded(engine::Node* flash, void*) {
        engine::logInfo("viewer: the flash %s", flash->getParent() ? "is still there" : "has ended");
    }

    void showPanel() {
        // The hero is not added to the page itself, so this reference keeps it alive while the
        // preview is set up.
        const Ref<PlayerSprite> hero = dressed(1, 2, kStaff, 101, 1);
        RoleShow* const preview = RoleShow::createRoleShowBySprite(hero.get(), true, RoleShow::Live);
        preview->setContentSize({200, 300});
        preview->setPosition({100, 200});
        page_->addChild(preview);
        // Changed after the preview was made: the new clothes appear in the panel only if a live
        // preview follows its figure.
        hero->changeEquip(PlayerSprite::kFashionClothes, 301);

        CDCartoon* const countdown = CDCartoon::node(8);
        countdown->setPosition({760, 60});
        countdown->start();
        page_->addChild(countdown);
        EffectCartoon* const celebration = EffectCartoon::node();
        page_->addChild(celebration);
        celebration->addEffect(4, EffectCartoon::kCentre);
        celebration->addEffect(25, EffectCartoon::kCentre);
    }

    Ref<KXNode> page_;
    std::size_t shown_ = 0;
};

}  // namespace

int main(int argc, char** argv) { return showAlone<Viewer>(argc, argv); }
