/*
 * Answers the bag filter hook with the open character panel's filter type, or 0 when it's closed.
 */
#include "Classes/items/role_bag.h"

#include "Classes/store/store_hooks.h"

namespace {

const HookFilling kBagFilterHook{hooks::bagFilterType,
                                 [] { return RoleBag::getInstance() ? RoleBag::getInstance()->getFilterType() : 0; }};

}  // namespace
