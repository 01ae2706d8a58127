/*
 * Registers an opener for the panel and fills it with one page as its child; without that page the
 * panel isn't made.
 */
#include "Classes/items/character/role_attribute.h"

#include "Classes/items/character/personal_attribute.h"
#include "Classes/ui/panel/openers.h"

namespace {

const PanelOpener kRoleAttributeOpener{"RoleAttribute", [](const OpenerArgs&) { return RoleAttribute::node(); }};

}  // namespace

bool RoleAttribute::init() {
    PersonalAttribute* const page = PersonalAttribute::node();
    if (page) addChild(page);
    return page;
}
