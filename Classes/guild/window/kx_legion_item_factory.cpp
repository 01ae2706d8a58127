/*
 * Turns the index of a tab into its page. Only the members' page is handed the center, and the
 * first page may be one that lives already, since its node() returns the existing instance.
 */
#include "Classes/guild/window/kx_legion_item_factory.h"

#include "Classes/guild/members/legion_members.h"
#include "Classes/guild/welfare/kx_legion_welfare.h"
#include "Classes/guild/window/kx_legion_info.h"
#include "Classes/guild/window/kx_legion_list.h"

LegionPage* KXLegionItemFactory::createLegionContentMenu(legionContent_Index index, LegionNotifyCenter* center) {
    switch (index) {
        case kLegionInfoTab:
            return KXLegionInfo::node();
        case kLegionMembersTab:
            return LegionMembers::node(center);
        case kLegionListTab:
            return KXLegionList::node();
        case kLegionWelfareTab:
            return KXLegionWelfare::node();
    }
    return nullptr;
}
