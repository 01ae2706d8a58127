/*
 * Turns received chat text into rich-text markup, and markup back into plain words. A player's
 * text is split into Pieces, where only complete links keep a tag, and is escaped before
 * ContentWriter sees it; the system's tags pass through as they are. In both cases ContentWriter
 * replaces face codes and the first button code with pictures. The parsers shorten a string_view
 * from the front and mostly hand out views into the caller's text, which must outlive them. Link
 * values, red packets and voice tags are read with the same small take functions.
 */
#include "Classes/chat/chat_markup.h"

#include <algorithm>
#include <vector>

#include "Classes/net/records/player_name.h"
#include "Classes/settings/public_const.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/text.h"
#include "engine/base/utf8.h"
#include "kxtek/base/strings.h"

namespace chatMarkup {
namespace {

using std::string_view;

constexpr auto kNowhere = string_view::npos;
constexpr int kFirstFacePicture = 210;
constexpr string_view kButtonCode = "/bt";
constexpr string_view kRedPacket = "red";  // an element
constexpr std::size_t kCodeLength = 3;
constexpr std::size_t kLongestLine = 4096;  // bytes of a player's text that are looked at

constexpr string_view kVoiceFile = "<voice FileName=*_v";
constexpr string_view kVoiceSeconds = "TimeSeconds=*_1";
constexpr string_view kVoiceText = "VoiceString=*_2";
constexpr string_view kVoiceEnd = "*/>";

// These take from the front of a text, and answer whether they could.

bool take(string_view& text, string_view expected) {
    if (!text.starts_with(expected)) return false;
    text.remove_prefix(expected.size());
    return true;
}

// The end is consumed but not part of what is taken. When it isn't found, neither argument
// changes.
bool takeUpTo(string_view& text, string_view end, string_view& taken) {
    const std::size_t place = text.find(end);
    if (place == kNowhere) return false;
    taken = text.substr(0, place);
    text.remove_prefix(place + end.size());
    return true;
}

// The parameter is unsigned because std::isalpha is undefined for negative values, which the bytes
// of UTF-8 text can be.
bool isLetter(unsigned char character) { return std::isalpha(character) != 0; }

// The first call only skips: it puts what stands before the start into value, and the second
// overwrites it. If the end is missing, text has already moved past the start, so callers give up
// or work on a copy.
bool takeField(string_view& text, string_view start, string_view end, string_view& value) {
    return takeUpTo(text, start, value) && takeUpTo(text, end, value);
}

/// Plain text, or the label of a link.
struct Piece {
    std::string text;
    string_view element{};  // empty for plain text
    string_view color{};
    string_view link{};

    [[nodiscard]] bool isLink() const { return !element.empty(); }
};

/// Attributes in any order: a link, perhaps a colour, and others that don't count.
bool takeAttributes(string_view& text, Piece& piece) {
    while (take(text, " ")) {
        string_view name, value;
        // Lets several blanks stand between attributes and one before the closing bracket.
        if (text.starts_with(' ') || text.starts_with('>')) continue;
        // A value runs to the next quote and may hold any other character. When a name comes
        // twice, the last one counts.
        if (!takeUpTo(text, "=\"", name) || !std::ranges::all_of(name, isLetter) || !takeUpTo(text, "\"", value))
            return false;
        if (name == "color") piece.color = value;
        if (name == "link") piece.link = value;
    }
    return take(text, ">") && !piece.link.empty();
}

std::string withoutTags(string_view text) {
    std::string plain;
    for (string_view before, tag; !text.empty(); plain += before) {
        string_view rest = text;
        // A bracket that never closes is kept with all that follows: "a<b>c<d" gives "ac<d".
        if (takeUpTo(rest, "<", before) && takeUpTo(rest, ">", tag))
            text = rest;
        else
            before = std::exchange(text, {});
    }
    return plain;
}

std::optional<Piece> takeLink(string_view& text) {
    for (const string_view element : {string_view("l"), string_view("pet"), kRedPacket, string_view("location")}) {
        string_view rest = text, label;
        Piece piece{.text = "", .element = element};
        // The blank after the name tells "l" from "location", which begins with the same letter.
        if (!take(rest, "<") || !take(rest, element) || !rest.starts_with(' ')) continue;
        // Once the name fits, no other element can, so a broken attribute or a missing end tag
        // means there is no link here.
        if (!takeAttributes(rest, piece) || !takeUpTo(rest, "</" + std::string(element) + ">", label)) return {};
        piece.text = withoutTags(label);
        // The colour later goes into the tag unescaped, so nothing but up to eight hex digits may
        // pass; none at all is fine too.
        const bool isColour = piece.color.size() <= 8 && std::ranges::all_of(piece.color, [](unsigned char digit) {
                                  return std::isxdigit(digit) != 0;
                              });
        if (!isColour || piece.text.find('<') != kNowhere) return {};
        // Only now does the caller's text move; after a failure it still begins with the bracket.
        text = rest;
        return piece;
    }
    return {};
}

std::vector<Piece> piecesOf(string_view text) {
    std::vector<Piece> pieces;
    for (text = engine::utf8::firstBytes(text, kLongestLine); !text.empty();) {
        if (std::optional<Piece> link = takeLink(text)) {
            pieces.push_back(std::move(*link));
            continue;
        }
        // Neighbouring plain stretches join in one piece, so a lone bracket doesn't split the
        // words around it.
        if (pieces.empty() || !pieces.back().element.empty()) pieces.emplace_back();
        // The search starts at 1 so that a bracket which opens no link is consumed as text; from 0
        // the stretch would be empty and the loop would never end.
        const string_view plain = text.substr(0, text.find('<', 1));
        pieces.back().text += plain;
        text.remove_prefix(plain.size());
    }
    return pieces;
}

/// Markup drops the blanks at the ends of an element's text.
std::string spanOf(string_view markup) {
    const std::size_t first = markup.find_first_not_of(' ');
    // Blanks at an end, however many, become one "<p/>": " a b" gives "<p/><c>a b</c>", and blanks
    // alone give just "<p/>".
    if (first == kNowhere) return markup.empty() ? "" : "<p/>";
    const std::string words(markup.substr(first, markup.find_last_not_of(' ') + 1 - first));
    return (first > 0 ? "<p/><c>" : "<c>") + words + (markup.ends_with(' ') ? "</c><p/>" : "</c>");
}

// Use one writer for a whole line: hasButton_ lasts across its addText calls, so a second button
// code stays text.
class ContentWriter {
  public:
    void addTag(string_view tag) { content_ += tag; }

    /// Text between tags, already escaped. Its codes become pictures.
    void addText(string_view text) {
        for (std::size_t place = text.find('/'); place != kNowhere; place = text.find('/', place)) {
            const std::string shown = pictureAt(text, place);
            // No picture: the slash stays in the current run, and the search goes on behind it.
            if (shown.empty()) {
                ++place;
                continue;
            }
            content_ += spanOf(text.substr(0, place)) + shown;
            // Drops the run and its three-byte code, and restarts the search at 0. With "hi /bt"
            // the run "hi " and the picture are written, and an empty rest adds nothing.
            text.remove_prefix(std::exchange(place, 0) + kCodeLength);
        }
        content_ += spanOf(text);
    }

    [[nodiscard]] const std::string& content() const { return content_; }

  private:
    std::string pictureAt(string_view text, std::size_t place) {
        // Codes from kFaceCount on stand for inserted things and aren't faces, so they remain as
        // text.
        if (const int code = codeAt(text, place); code >= 0 && code < kFaceCount) return face(code);
        if (hasButton_ || !text.substr(place).starts_with(kButtonCode)) return {};
        hasButton_ = true;
        return picture("face/btn2.png");
    }

    std::string content_;
    bool hasButton_ = false;
};

std::string contentOfPlayer(string_view text) {
    ContentWriter writer;
    // All pieces share this allowance: after 390 characters of plain text, a link's label has 10
    // left.
    std::size_t room = kMostCharacters;
    for (const Piece& piece : piecesOf(text)) {
        const std::string shown = oneLine(piece.text, room);
        // The minimum keeps the unsigned count from wrapping around.
        room -= std::min(room, engine::utf8::count(shown));
        if (piece.element.empty()) {
            writer.addText(Markup::escaped(shown));
            continue;
        }
        // The element is one of our literals and the colour was checked in takeLink; the link is
        // still the player's own text, so it is escaped.
        writer.addTag(kxStringFormat("<{0%s} color=\"{1%s}\" link=\"{2%s}\">", std::string(piece.element),
                                     std::string(piece.color), Markup::escaped(oneLine(piece.link, kLongestLine))));
        writer.addText(Markup::escaped(shown));
        writer.addTag("</" + std::string(piece.element) + ">");
    }
    return writer.content();
}

std::string contentOfSystem(string_view text) {
    ContentWriter writer;
    for (std::size_t open = text.find('<'); open != kNowhere; open = text.find('<')) {
        const std::size_t close = text.find('>', open);
        if (close == kNowhere) break;
        writer.addText(text.substr(0, open));
        // Tags bypass addText, or the slash in an end tag could be read as the start of a code.
        writer.addTag(text.substr(open, close + 1 - open));
        text.remove_prefix(close + 1);
    }
    writer.addText(text);
    return writer.content();
}

}  // namespace

int codeAt(string_view text, std::size_t place) {
    if (place + kCodeLength > text.size() || text[place] != '/') return -1;
    return PublicConst::getInstance()->getFaceIndex(text[place + 1], text[place + 2]);
}

// The number must be an index of faceCodes; a negative one would turn into a huge index.
std::string typedCode(int number) {
    return "/" + PublicConst::getInstance()->faceCodes[static_cast<std::size_t>(number)];
}

std::string plainRun(string_view text) { return spanOf(Markup::escaped(text)); }

std::string picture(const std::string& file) {
    return "<h img=\"" + file + "\" color=\"ffe0d8c7\">" + kDaysWord.str() + "</h>";
}

std::string face(int number) { return picture(kxStringFormat("face/mu{0%d}.png", kFirstFacePicture + number)); }

std::string parseContent(const std::string& text, Author author) {
    if (author == Author::Player) return contentOfPlayer(text);
    return contentOfSystem(text);
}

// The colour is padded to six digits behind an opaque alpha, so 0xFF becomes "ff0000FF". The
// content is appended, not formatted, so nothing in it is read as a placeholder.
std::string getContentString(const std::string& content, int rgb, int fontSize) {
    return kxStringFormat("<font color=\"ff{0%06X}\" size=\"{1%d}\">", rgb, fontSize) + content + "<br/></font>";
}

std::string removeTextFlag(string_view text) {
    const std::string words = withoutTags(text);
    std::string plain;
    bool hasButton = false;
    for (std::size_t place = 0; place < words.size(); ++place) {
        const int code = codeAt(words, place);
        const bool isButton = !hasButton && string_view(words).substr(place).starts_with(kButtonCode);
        if (!isButton && (code < 0 || code >= kFaceCount)) {
            plain += words[place];
            continue;
        }
        hasButton |= isButton;
        // The loop's own increment skips the third byte.
        place += kCodeLength - 1;
    }
    return plain;
}

// Joining the pieces can form a new link: a link whose label is the rest of another's opening tag,
// set right behind a bracket, completes that tag. Each round replaces links by their shorter
// labels, so the loop ends. Text without links is returned unchanged.
std::string typedWords(std::string text) {
    // What is left may be a tag again.
    for (std::vector<Piece> pieces = piecesOf(text); std::ranges::any_of(pieces, &Piece::isLink);
         pieces = piecesOf(text)) {
        text.clear();
        for (const Piece& piece : pieces) text += piece.text;
    }
    return text;
}

// Changes just the first link that begins with "ird=": with 5, link="ird=7|" becomes
// link="logicId=5|ird=7|". That link no longer matches afterwards, so a second call passes over
// it.
void insertLogicId(std::string& content, s32 logicId) {
    constexpr string_view kOpening = "link=\"", kItemLink = "link=\"ird=";
    if (const std::size_t place = content.find(kItemLink); place != kNowhere)
        content.insert(place + kOpening.size(), "logicId=" + std::to_string(logicId) + "|");
}

// The first match wins, and a last pair without its "|" is ignored. "a=1|b=2|" with the key "b="
// gives "2".
std::string linkValue(string_view link, string_view key) {
    for (string_view pair; takeUpTo(link, "|", pair);)
        if (take(pair, key)) return std::string(pair);
    return {};
}

RedPacket redPacketOf(const std::string& text, Author author) {
    const std::vector<Piece> pieces = author == Author::Player ? piecesOf(text) : std::vector<Piece>();
    RedPacket packet;
    // The guild's key comes second, so its packet replaces an ordinary one when a text offers
    // both.
    for (const bool ofGuild : {false, true}) {
        const char* const key = ofGuild ? "redenvelope_id=" : "redid=";
        const auto offer = [&packet, ofGuild](string_view number) {
            // A number that is empty or can't be read doesn't change whose packet it is.
            if (!number.empty() && stringToU64(number, packet.id)) packet.ofGuild = ofGuild;
        };
        string_view rest = text, value;
        if (author == Author::System && takeField(rest, key, "|", value)) offer(value);
        for (const Piece& piece : pieces)
            if (piece.element == kRedPacket) offer(linkValue(piece.link, key));
    }
    return packet;
}

std::string formatVoiceContent(const VoiceTag& voice) {
    return std::string(kVoiceFile) + voice.file + "* " + std::string(kVoiceSeconds) + voice.seconds + "* " +
           std::string(kVoiceText) + voice.text + std::string(kVoiceEnd);
}

// The fields must come in the order in which formatVoiceContent writes them. Words before the tag
// are skipped, and the spoken text may be empty.
std::optional<VoiceTag> parseVoiceChatContent(string_view text) {
    string_view file, seconds, said;
    if (!takeField(text, kVoiceFile, "*", file) || !takeField(text, kVoiceSeconds, "*", seconds) ||
        !takeField(text, kVoiceText, kVoiceEnd, said) || file.empty() || seconds.empty())
        return {};
    return VoiceTag{std::string(file), std::string(seconds), std::string(said)};
}

}  // namespace chatMarkup
