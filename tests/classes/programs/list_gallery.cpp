// The game's lists at work. The menu at the left chooses one:
//
//     inbox     letters page by page: pull the list past an end for the next page
//     archive   the same letters two pages at a time, with a button at either end
//     gems      a grid
//
// The fourth entry is locked. The counter below tells how many things were selected in a row.
//
//     list_gallery PORT [options of the host]         with the server of list_run.py on that port

#include <cstdlib>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/records/social/mail_list_reponse.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/login_data.h"
#include "Classes/ui/list/scroll_page_view.h"
#include "Classes/ui/list/ui_combo_hit.h"
#include "Classes/ui/list/ui_list_base_item.h"
#include "Classes/ui/list/ui_menu_list.h"
#include "Classes/ui/list/ui_scroll_list.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/base/log.h"
#include "engine/nodes/sprite.h"
#include "kxtek/net/net_data_package.h"
#include "tests/kxtek/programs/show_alone.h"

namespace {

// Set by main before the gallery is made, whose constructor connects to it.
int port = 0;

constexpr int kRowsPerPage = 8;
constexpr const char* kMenuSheet = "menu.plist";
// The order is that of the menu tags and of panes_: tag 1 is "archive" and panes_[1]. A new list
// needs its place in all three.
const char* const kLists[] = {"inbox", "archive", "gems"};

const PanelLayout kLayout{"pelk_gallery/ui_lists.gui.xml",
                          {"menu", "inbox", "archive", "gems", "row", "chosen", "newer", "older"}};

// Both letter lists use one request and one reply. A list asks through getMailList; pump takes the
// packets that have come and passes them to checkPackages, from where the subscription to 0x4805
// leads to onReceived. That fills the list that asked last. The inbox asks through OnPageEvent,
// the archive through requestPage, and the gems need no server.
class Gallery : public engine::Layer,
                public UIEditTouchListener,
                public NetPackageListener,
                public ScrollPageListener,
                public PageRequest,
                public SelectedListner,
                public UIMenuListListener {
  public:
    Gallery() {
        // y points down in the UI.
        engine::Node* const ui = engine::Node::create();
        ui->setScaleY(-1);
        ui->setPosition({0, getContentSize().height});
        addChild(ui);
        // Loaded before the lists are made, because they name their sprites by frame.
        UIResourcesManage::addSpriteFramesWithFile(kMenuSheet, "res://menu.png");
        surface_ = kLayout.open(this);
        // Without the layout there is nothing to hang the lists on, so no link is opened either.
        if (!surface_) return;
        ui->addChild(surface_.get());
        makeMenu();
        makeInbox();
        makeArchive();
        makeGems();
        combo_ = UIComboHit::create();
        combo_->setScaleX(0.8f);
        // The negative height turns the counter upright again inside the flipped UI.
        combo_->setScaleY(-0.8f);
        combo_->setPosition({70, 540});
        surface_->getMainRoot()->addChild(combo_.get());

        // Must come before the first request, since connect drops what was asked earlier. What is
        // asked after it waits until the link stands.
        SocketController::connect("127.0.0.1", port, 0);
        schedule(&Gallery::pump);
        askForLetters(0);
    }
    // The connection and the decoder's instance are held outside this object and would otherwise
    // outlive it.
    ~Gallery() override {
        SocketController::closeCurrentConnect();
        KXUIEditDecode::destoryInstance();
    }

    // ---- The menu ----

    bool onMenuAction(int, long tag) override {
        // There are three lists, so tags 0 to 2 open a pane. Tag 3, the locked entry, gives false
        // and leaves the panes as they are.
        const bool open = tag < static_cast<long>(std::size(kLists));
        engine::logInfo("lists: %s", open ? kLists[tag] : "locked");
        if (!open) return false;
        for (int i = 0; i < static_cast<int>(std::size(kLists)); ++i) panes_[i]->setVisible(i == tag);
        // The archive is fetched when it is first opened and not at the start. As long as its
        // buffer is empty, opening it asks again.
        if (tag == 1 && archive_->getListLenInBufPage() == 0) requestPage(kRowsPerPage, archive_->getBufPageSize(), 0);
        return true;
    }

    // ---- Letters ----

    void OnPageEvent(ScrollPageView*, std::string event) override {
        // Anything but "PageDown" means the page before. page_ stays as it is until the reply
        // comes, as fillInbox sets it from there.
        askForLetters(page_ + (event == "PageDown" ? 1 : -1));
    }
    void UpdateUIState() override { engine::logInfo("lists: inbox shows page %d", page_); }

    void requestPage(int sizeInPage, int bufPageSize, int startPage) override {
        engine::logInfo("lists: archive asks for %d pages from %d", bufPageSize, startPage);
        // The next reply belongs to the archive, even if the inbox had asked before.
        inboxAsked_ = false;
        KXSenderHandler::getMailList(static_cast<u8>(sizeInPage), static_cast<u8>(bufPageSize),
                                     static_cast<s16>(startPage));
    }

    // The reply itself is not asked which list it is for; inboxAsked_ decides. The exchange clears
    // the flag, so a further reply goes to the archive unless the inbox asks again.
    void onReceived(NetDataPackage* package) override {
        MailListReponse reply;
        reply.read(package);
        if (std::exchange(inboxAsked_, false))
            fillInbox(reply);
        else
            fillArchive(reply);
    }

    using UIEditTouchListener::onTouchInUE;
    // The archive has the first look, for its two buttons. What it does not take is just logged.
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override {
        if (!archive_->onTouchInUE(name, widget)) engine::logInfo("lists: %s", name.c_str());
    }

    void itemSelected(UIListItem* item) override {
        engine::logInfo("lists: item %d", item->getTag());
        combo_->updateComboHit(++hits_);
    }

  private:
    // Runs every frame and empties the queue, so several packets may be handled in one frame. The
    // handler gets a bare pointer, while package holds the packet to the end of the loop turn.
    void pump(float) {
        while (const auto package = SocketController::getPackage()) KXSenderHandler::checkPackages(package.get());
    }

    // One page of eight rows. The flag is set before the request, so that the reply finds its way
    // to the inbox.
    void askForLetters(int page) {
        engine::logInfo("lists: inbox asks for page %d", page);
        inboxAsked_ = true;
        KXSenderHandler::getMailList(kRowsPerPage, 1, static_cast<s16>(page));
    }

    void makeMenu() {
        menu_ = UIMenuList::node();
        menu_->init(this);
        std::vector<MENU_ITEM> entries(4);
        const char* const captions[] = {"Inbox", "Archive", "Gems", ""};
        for (int i = 0; i < 4; ++i) {
            entries[i].tag = i;
            entries[i].normalLayer = {"entry.png", i == 3 ? "lock.png" : "", captions[i], 0xF3E6C8, 0, 0};
            entries[i].selectedLayer = {"entry_on.png", "", captions[i], 0x2A1A16, 0, 0};
        }
        menu_->setMenuList(1, entries, UIMenuList::Column, 0, 0, 0);
        surface_->getUICanvas("menu")->addChild(menu_.get());
        menu_->setSelectTag(0);
    }

    void makeInbox() {
        inbox_ = ScrollPageView::create(surface_->getScrollPanel("inbox"));
        inbox_->SetPageListener(this);
        // The parent is kept, because hiding it hides the page view as a whole.
        panes_[0] = inbox_->getParent();
    }

    void makeArchive() {
        UIEScrollPanExt* const pane = surface_->getScrollPanel("archive");
        panes_[1] = pane;
        archive_ = UIScrollList::node(pane->getUIScrollView());
        // The view is as high as one page, 8 * 72 = 576, with rows of 72. The list buffers two
        // pages and calls requestPage here when it needs more.
        archive_->initPageBufferList({640, kRowsPerPage * 72}, 72, 0, 2, this);
        archive_->addListner(this);
        // The list takes the buttons over, and a node can have just one parent, so they leave the
        // layout first. The code counts on getUIButton still finding them by name afterwards.
        for (const char* const button : {"newer", "older"}) surface_->getUIButton(button)->removeFromParent();
        archive_->setButtonNode(surface_->getUIButton("newer"), surface_->getUIButton("older"));
        for (const char* const button : {"newer", "older"}) surface_->getUIButton(button)->setVisible(true);
    }

    void makeGems() {
        panes_[2] = surface_->getUICanvas("gems");
        UIBaseList* const grid = UIBaseList::node();
        grid->initList(640, 0);
        grid->setGridMode({72, 72}, {}, 0);
        grid->addListner(this);
        const char* const frames[] = {"gem_red.png", "gem_green.png", "gem_blue.png"};
        for (int i = 0; i < 37; ++i) {
            const auto sprite = [&](const char* frame) { return UIResourcesManage::spriteWithFrameName(frame); };
            // A square leaves 0 or 1 when divided by 3, so i * i alone would not give a blue gem;
            // i / 8 brings in the third colour. Gem 8 gives 64 + 1 = 65, remainder 2, which is
            // blue.
            UIListBaseItem* const gem =
                UIListBaseItem::getListItem(sprite(frames[(i * i + i / 8) % 3]), {0.5f, 0.5f}, false);
            gem->setSelectedNode(sprite("chosen.png"), true, 0, 0);
            // A second sprite of the same frame, since darkening the first would darken the gem at
            // rest as well.
            engine::Sprite* const pressed = sprite(frames[(i * i + i / 8) % 3]);
            pressed->setColor({150, 150, 150});
            gem->setEffectNode(pressed);
            grid->addLineNode(gem);
        }
        grid->setPosition(10, 10);
        panes_[2]->addChild(grid);
    }

    // The layout serves as a store of patterns. A copy is shown whatever the state of its pattern,
    // and starts at the origin, so the caller alone decides where it goes.
    engine::Node* copyOf(const char* widget) {
        engine::Node* const copy = KXUIEditDecode::getInstance()->copyWithSurface(surface_.get(), widget, 0);
        copy->setVisible(true);
        copy->setPosition({});
        return copy;
    }

    // The casts are not checked: the layout's row must be a component with labels named caption,
    // sender and days somewhere below it.
    KXUIEComponent* rowOf(const YQ_MAIL_ITEM& letter) {
        auto* const row = static_cast<KXUIEComponent*>(copyOf("row"));
        const auto write = [row](const char* name, const std::string& text) {
            static_cast<KXUIPLabelExt*>(row->findChild(name, true))->setText(text);
        };
        write("caption", letter.caption);
        write("sender", letter.title);
        write("days", std::to_string(letter.daysLeft) + " days");
        return row;
    }

    void fillInbox(const MailListReponse& reply) {
        // The first reply fills the page in view. Later ones fill the page beside it, which is
        // then turned to.
        UIScrollNodeExt* const list = page_ < 0 ? inbox_->getCurrencyPageView() : inbox_->getNextPageView();
        list->resetPageButton();
        list->removeAllComponent(true);
        float y = 0;
        for (const auto& letter : reply.items) {
            KXUIEComponent* const row = rowOf(*letter);
            // exchange gives the old y and stores the next, so the rows stand at 0, 72, 144 and so
            // on.
            row->setPosition(0, std::exchange(y, y + 72));
            list->addComponent(row);
        }
        list->setCameraAt(0, 0, false);
        const int former = std::exchange(page_, reply.pageIndex);
        engine::logInfo("lists: inbox has page %d", page_);
        // From page 0 to page 1 the argument is true, from 1 back to 0 it is false. On the first
        // reply former is -1 and nothing turns.
        if (former >= 0) inbox_->NextPage(former < page_);
        // Keeps the list from being pulled past its ends. Of three pages, page 0 allows only the
        // next one, page 2 only the one before.
        inbox_->SetScrollDirection(page_ > 0, page_ < reply.pageCount - 1);
    }

    // The whole buffer is replaced, so the old rows go first. The rows are in place before the
    // list is told their number and the page they begin with.
    void fillArchive(const MailListReponse& reply) {
        archive_->removeAll();
        for (const auto& letter : reply.items) {
            UIListBaseItem* const row = UIListBaseItem::getListItemByComponent(rowOf(*letter), {});
            // A copy for every row, since one node cannot hang in several rows.
            row->setSelectedNode(copyOf("chosen"), true, 0, 0);
            archive_->addLineNode(row);
        }
        archive_->onRequestSuccess(static_cast<int>(reply.items.size()), reply.pageIndex, reply.pageCount, false);
        engine::logInfo("lists: archive shows page %d of %d", archive_->getPageIndex(), archive_->getPageMax());
    }

    LoginData login_;
    engine::Ref<TopUIEditNode> surface_;
    engine::Ref<UIMenuList> menu_;
    engine::Ref<UIScrollList> archive_;
    engine::Ref<UIComboHit> combo_;
    // Bare pointers by menu tag; the nodes are kept by the surface's tree.
    engine::Node* panes_[3] = {};
    ScrollPageView* inbox_ = nullptr;
    // -1 until the first reply, which fillInbox knows by it.
    int page_ = -1;
    int hits_ = 0;
    bool inboxAsked_ = false;  // the last one to ask
    // Declared last and so destroyed first: no reply can reach the gallery once its other members
    // are going.
    PackageSubscription replies_{this, {0x4805}};
};

}  // namespace

int main(int argc, char** argv) {
    if (argc < 2) return 2;
    port = std::atoi(argv[1]);
    // The host must not see the port. The program's name moves into its place, so "gallery 5000 x"
    // is passed on as "gallery x", with one argument less.
    argv[1] = argv[0];
    return showAlone<Gallery>(argc - 1, argv + 1);
}
