/*
 * Fetches the comments on a dungeon page by page, fills the rows and handles votes. A page request
 * notes its number in requestedPage_, and updateList uses that when the reply arrives, replaces
 * comments_ and has the pager draw the rows. A vote is counted on the screen at once and queued in
 * unanswered_; each answer takes the oldest vote off the queue, and a refusal counts it back.
 */
#include "Classes/dungeons/choice/dungeon_comments.h"

#include <algorithm>
#include <limits>

#include "Classes/chat/chat_markup.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/text/multi_text.h"
#include "Classes/units/effects/kx_blink_skill.h"

namespace {

constexpr TextId kVotedAlready{5, 139};

enum CommentCode : u16 { kCommentPage = 0x43C1, kVoteCounted = 0x43C5 };
constexpr std::size_t kFaceCodeLength = 3;
constexpr std::size_t kMostCommentRows = 20;

/// -1 when no face begins there. The codes 20, 21 and 23 mark links in the chat.
int faceAt(const std::string& text, std::size_t place) {
    const int face = chatMarkup::codeAt(text, place);
    return face == 20 || face == 21 || face == 23 ? -1 : face;
}

// An empty run gives no element at all, so a text that begins or ends with a face leaves no empty
// piece around it.
std::string plainRun(const std::string& text) { return text.empty() ? "" : "<a>" + Markup::escaped(text) + "</a>"; }

std::string commentLine(const DungeonMsg& comment, int size) {
    return kxStringFormat(
        "<a><f size={0%d} color=\"ffa3f08b\">{1%s}</f><f size=20 color=\"ffe0d8c7\"><a>: </a></f>"
        "<f size={0%d} color=\"ffefde44\">{2%s}</f></a>",
        size, plainRun(comment.authorName), parseString(comment.content));
}

}  // namespace

void DungeonMsg::read(NetDataPackage* package) {
    readFields(package, commentId, authorName, content, likeCount, dislikeCount, voted);
}

std::string parseString(const std::string& text) {
    std::string pieces;
    std::size_t runStart = 0;
    // After a face the search goes on behind its whole code, so no part of it is read again. With
    // a face at index 2, the characters 0 and 1 become a plain run, and both runStart and place go
    // on at 5.
    for (std::size_t place = 0; place < text.size(); place = std::max(place + 1, runStart)) {
        const int face = faceAt(text, place);
        if (face < 0) continue;
        pieces += plainRun(text.substr(runStart, place - runStart)) + chatMarkup::face(face);
        runStart = place + kFaceCodeLength;
    }
    return pieces + plainRun(text.substr(runStart));
}

DungeonComments::DungeonComments(Widget ui, const Look& look) : ui_(ui), look_(look) {
    ui[look.pattern].hide();
    // The callbacks hold this object's address, so it must stay where it was built.
    requests_.listen(kCommentPage, std::bind_front(&DungeonComments::updateList, this));
    requests_.listen(
        kVoteCounted, [this](NetDataPackage*) { onVoteAnswered(/*counted=*/true); },
        [this](u8) { onVoteAnswered(/*counted=*/false); });
    pages_.attach(ui["huadong"], requests_, kCommentPage, [this](int page) {
        if (onPageTurn) onPageTurn();
        askFor(page);
    });
}

void DungeonComments::askForFirstPage(u32 dungeonId) {
    dungeonId_ = dungeonId;
    askFor(1);
}

void DungeonComments::askFor(int page) {
    requestedPage_ = page;
    KXSenderHandler::getDungeonComm(dungeonId_, static_cast<u16>(page), 1, look_.pageSize);
}

void DungeonComments::updateList(NetDataPackage* package) {
    if (commentBoardOpen) return;
    u32 dungeonId = 0;
    u16 total = 0, unused = 0;
    std::vector<DungeonMsg> comments;
    // The reads follow the order of the package: the three fields stand before the list.
    readFields(package, dungeonId, total, unused);
    readList<u16>(package, comments);
    // An empty page past the first leaves the comments on show untouched. This is tested before
    // failed(), so the pager is told in either case.
    if (comments.empty() && requestedPage_ > 1) return pages_.giveBack();
    if (package->failed()) return;
    if (look_.followsReply) dungeonId_ = dungeonId;
    comments_ = std::move(comments);
    // Rounds up, so that a part-filled page counts: 11 comments at 5 a page give (11 + 4) / 5 = 3
    // pages.
    show(requestedPage_, (total + look_.pageSize - 1) / look_.pageSize);
}

// The new entry keeps the id 0, and voted = 1 makes a tap on its vote buttons end in the warning
// instead of sending a vote for that id. When the page already holds 20 comments, show drops the
// last one.
void DungeonComments::addOwn(std::string author, std::string content) {
    // The server doesn't tell its id.
    comments_.insert(comments_.begin(), {.authorName = std::move(author), .content = std::move(content), .voted = 1});
    const std::vector<Widget> rows = show(std::max(pages_.page(), 1), pages_.pageCount());
    if (rows.empty()) return;
    pages_.list().scrollTo(0, 0);
    KXBlinkSkill* const glow = KXBlinkSkill::initBlinkSKill();
    glow->setShowByPath("uieffect/changtiaofaguang/output/changtiaofaguang.xml", "changtiaofaguang");
    glow->setPosition(rows.front().middle());
    rows.front().add(glow);
}

std::vector<Widget> DungeonComments::show(int page, int pageCount) {
    // Taking the minimum means that this only ever shortens the list and never pads it with blank
    // comments.
    comments_.resize(std::min(comments_.size(), kMostCommentRows));
    if (onShown) onShown(comments_.empty());
    return pages_.show(page, pageCount, ui_[look_.pattern], comments_, std::bind_front(&DungeonComments::fillRow, this),
                       {.gap = {0, look_.gap}});
}

void DungeonComments::fillRow(Widget row, const DungeonMsg& comment) {
    setRowId(row, comment.commentId);
    row["list1"].show();
    row[look_.line].show().clip().setRichText(markup(commentLine(comment, look_.textSize)),
                                              {.size = look_.textSize, .middle = true});
    // The id is captured by value because comments_ is replaced by each new page and shifted by
    // addOwn, which would leave a reference dangling.
    row[look_.like].onTap([this, id = comment.commentId] { ResetDungeonMsg({id, kLike}); });
    row[look_.dislike].onTap([this, id = comment.commentId] { ResetDungeonMsg({id, kDislike}); });
    showCounts(row, comment);
}

void DungeonComments::showCounts(Widget row, const DungeonMsg& comment) const {
    row[look_.likeCount].setText(look_.countText(comment.likeCount));
    row[look_.dislikeCount].setText(look_.countText(comment.dislikeCount));
}

void DungeonComments::ResetDungeonMsg(Vote vote) {
    const auto comment = std::ranges::find(comments_, vote.commentId, &DungeonMsg::commentId);
    if (comment == comments_.end()) return;
    if (comment->voted) return warn(kVotedAlready);
    // Counting first also sets voted, so a second tap gets the warning while the answer is still
    // on its way.
    count(vote, +1);
    unanswered_.push_back(vote);
    KXSenderHandler::voteDungeonComm(dungeonId_, vote.commentId, vote.kind);
}

void DungeonComments::count(Vote vote, int step) {
    const auto comment = std::ranges::find(comments_, vote.commentId, &DungeonMsg::commentId);
    // A step is taken only if it changes voted. If the page was reloaded after the vote and the
    // comment arrives as not voted, a late refusal takes nothing off the fresh count.
    if (comment == comments_.end() || (comment->voted != 0) == (step > 0)) return;
    comment->voted = step > 0;
    u16& votes = vote.kind == kLike ? comment->likeCount : comment->dislikeCount;
    // The sum is made as an int and clamped, so 65535 + 1 stays 65535 instead of wrapping to 0,
    // and 0 - 1 stays 0.
    votes = static_cast<u16>(std::clamp<int>(votes + step, 0, std::numeric_limits<u16>::max()));
    showCounts(rowWithId(pages_.list(), vote.commentId), *comment);
}

void DungeonComments::onVoteAnswered(bool counted) {
    if (unanswered_.empty()) return;
    // The answer's content isn't used to find the vote, so the pairing rests on answers coming in
    // the order of sending. A refused like that had raised 7 to 8 brings it back to 7 and allows
    // voting again.
    const Vote vote = unanswered_.front();
    unanswered_.pop_front();
    if (!counted) count(vote, -1);
}
