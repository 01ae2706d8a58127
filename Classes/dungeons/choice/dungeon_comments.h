#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "Classes/net/records/player_name.h"
#include "Classes/ui/kit/pager.h"
#include "Classes/ui/kit/requests.h"

/// What a player has said of a dungeon.
struct DungeonMsg {
    void read(NetDataPackage* package);

    u32 commentId = 0;
    PlayerName authorName;
    PlayerWords content;  // with the codes of its faces
    u16 likeCount = 0;
    u16 dislikeCount = 0;
    u8 voted = 0;  // not 0: the player can't vote on it any more
};

/// A player's text as markup in which nothing counts but the codes of faces. Its pieces need an element around them.
[[nodiscard]] std::string parseString(const std::string& text);

/// The comments on a dungeon, page by page, and the votes on them. It is a member of the panel that shows them.
class DungeonComments {
  public:
    /// The names of a row's widgets, and how they are filled.
    struct Look {
        const char* pattern;
        const char* line;
        const char* like;
        const char* dislike;
        const char* likeCount;
        const char* dislikeCount;
        u16 pageSize;
        int textSize;
        float gap;
        std::string (*countText)(int count);
        bool followsReply = false;  // the dungeon is the one that the last page names
    };

    /// In the pane "huadong" of the layout, which outlives this object, as the look does.
    DungeonComments(Widget ui, const Look& look);

    void askForFirstPage(u32 dungeonId);
    /// Puts the player's own comment on top of this page, where it glows once.
    void addOwn(std::string author, std::string content);

    [[nodiscard]] u32 dungeonId() const { return dungeonId_; }

    bool commentBoardOpen = false;  // of the strip: the pages that come are the board's
    std::function<void()> onPageTurn;
    std::function<void(bool empty)> onShown;

  private:
    enum VoteKind : u8 { kLike = 0, kDislike = 1 };
    struct Vote {
        u32 commentId;
        VoteKind kind;
    };

    void askFor(int page);
    void updateList(NetDataPackage* package);
    std::vector<Widget> show(int page, int pageCount);
    void fillRow(Widget row, const DungeonMsg& comment);
    void showCounts(Widget row, const DungeonMsg& comment) const;
    void ResetDungeonMsg(Vote vote);  // casts it
    void count(Vote vote, int step);
    void onVoteAnswered(bool counted);

    const Widget ui_;
    const Look& look_;
    Requests requests_;
    Pager pages_;
    u32 dungeonId_ = 0;
    int requestedPage_ = 1;
    std::vector<DungeonMsg> comments_;
    std::deque<Vote> unanswered_;  // oldest first
};
