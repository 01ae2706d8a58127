#pragma once

#include <optional>

#include "Classes/items/character/wardrobe.h"
#include "Classes/ui/kit/item_menu.h"

/// The fashion page, which lies in the character panel over its other pages.
class KXFashionBag : public ItemMenu, public OneOfAKind<KXFashionBag> {
  public:
    /// The open one as it is, if there is one. The arguments are those of RoleBag::node.
    static KXFashionBag* node(MenuManage* manage, int pageKind);

    void updateRolePanel();  // level and combat power

  private:
    KXFashionBag(MenuManage* manage, int pageKind) : menuManage_(manage), pageKind_(pageKind) {}
    bool init() override;
    void leave();

    MenuManage* const menuManage_;
    const int pageKind_;
    std::optional<Wardrobe> wardrobe_;
};
