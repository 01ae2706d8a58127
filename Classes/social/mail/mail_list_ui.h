#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "Classes/net/records/social/mail_info_reponse.h"
#include "Classes/social/mail/m_list_item.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/list/ui_buffer_list.h"
#include "Classes/ui/text/text_link_listener.h"
#include "kxtek/ui/scroll_node.h"

/// The inbox: the mails in one run that grows by a page whenever the player pulls past its end, and the open one beside
/// them.
class MailListUI : public PanelPart,
                   public PageRequest,
                   public ActionListener,
                   public TextLinkListener,
                   private UIScrollNodeDelegate {
  public:
    static MailListUI* node() { return initPanel(new MailListUI); }

    bool init() override;
    /// Asks for the first page.
    void reload();
    /// Asks again for all pages that it holds. The selection keeps its place.
    void refreshMail();
    void requestPage(int rowsPerPage, int pages, int firstPage) override;
    /// Page 0 takes the place of all rows; later ones are appended. The entries are moved out.
    void setMailList(MailListReponse& list);

    [[nodiscard]] MListItem* getMListItem(u64 mailId);  // null when it isn't held; valid until the next list
    [[nodiscard]] const YQ_MAIL_ITEM* getMailItemInfo(u64 mailId);  // likewise

    /// Marks all rows for doDelete.
    void doSelectAll();
    /// Deletes the marked mails one by one, each after its attachments were taken. The first refusal ends it.
    void doDelete();

    void itemAction(UIComponent* source, ActionEvent* event) override;
    void textLink(const std::string& link, engine::Point point) override;

    // Only kept: nothing in the game calls these.
    /// 1 when there was such a mail, -1 when not, 0 before the first list.
    int setSelectBySendTypeAndTitle(u8 sendType, const std::string& title);
    /// Takes the row away, without a word to the server.
    void delMail(u64 mailId);

  private:
    MailListUI() = default;
    void scrollNodeMove(KXUIScrollNode*) override { pullAnswered_ = false; }
    void checkScrollNodeBound(KXUIScrollNode* list, int edge) override;

    void onList(NetDataPackage* reply);
    void updateListUI(std::vector<YQ_MAIL_ITEM> entries, std::size_t first);
    void select(std::size_t index, bool byTap = false);
    void scrollToSelected() const;
    void setMailInfo(engine::Ref<MailInfoReponse> mail);
    void updateContent();
    void updateContentItem();
    void itemDetail(std::size_t index) const;
    void write(const std::optional<std::string>& receiver);

    void take(u64 mailId);
    void onTaken(NetDataPackage* reply);
    void mailRemoveItem();
    void onAllTaken(NetDataPackage* reply);
    void askToDelete(u64 mailId);
    void deleteMail(u64 mailId);
    void onDeleted();
    void deleteMailOneByOne();
    void stopDeleteMail();
    void onRefused();

    std::vector<MListItem> rows_;
    std::size_t selected_ = 0;
    int pagesHeld_ = 0;
    std::optional<int> pageCount_;  // none before the first list
    bool pullAnswered_ = false;     // one page a pull
    engine::Ref<MailInfoReponse> openMail_;
    std::deque<u64> deleteQueue_;
    bool deleteAll_ = false;  // the queue is being worked off
};
