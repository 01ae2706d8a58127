/*
 * Finds a text by the number of its table and its own number. Lookups go through find(), which has
 * load() unpack and index the file on first demand and searches the kept Table after that. A
 * table's number is the position of its file in kFiles, so reordering that list would change what
 * the callers get.
 */
#include "Classes/settings/text_parse.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <iterator>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/log.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/load_data.h"
#include "kxtek/files/unzip_archive.h"

namespace {

/// The packed files of the tables. Those of the app package are needed before any download.
constexpr const char* kFiles[] = {
    "txt/menu.yq",
    "txt/utilext.yq",
    "txt/npcmenu.yq",
    "txt/attribute.yq",
    "txt/shop.yq",
    "txt/tasklist.yq",
    "txt/warning.yq",
    "txt/social.yq",
    "txt/roleintro.yq",
    "res://txt/download.yq",
    "txt/single.yq",
    "txt/vip.yq",
    "txt/manor.yq",
    "txt/face.yq",
    "txt/cdkey-exchange.yq",
    "res://txt/loadingres.yq",
    "txt/contact.yq",
    "txt/test.yq",
    "res://txt/loadingstring.yq",
    "txt/square.yq",
    "txt/wakeup.yq",
    "txt/xiuwei_name.yq",
    "txt/plot.yq",
    "txt/guide.yq",
    "txt/legion.yq",
    "txt/fightsprite.yq",
    "txt/mofang.yq",
    "txt/login.yq",
    "txt/hongbao.yq",
    "txt/qiandao.yq",
    "txt/wenquan.yq",
    "txt/compare.yq",
    "txt/share1.yq",
    "txt/linglongtower.yq",
    "txt/bigworld.yq",
    "txt/wushenta.yq",
    "txt/loadingstring1.yq",
};

/// The texts of one file: lines of a number, "=" and the text.
class Table {
  public:
    Table() = default;
    explicit Table(std::string file) : file_(std::move(file)) {
        constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
        const std::string_view all = file_;
        // A byte order mark left in place would stand before the first number, which strtol would
        // then read as 0.
        std::size_t start = all.starts_with(kByteOrderMark) ? kByteOrderMark.size() : 0;
        while (start < all.size()) {
            // The last line may lack its line break; find() then gives npos, which is cut to the
            // end of the file.
            const std::size_t end = std::min(all.find('\n', start), all.size());
            const std::string_view line = all.substr(start, end - start);
            if (const std::size_t equals = line.find('='); equals != std::string_view::npos) {
                // Stops before a carriage return, so that it doesn't get into the text: in
                // "12=ab\r" the equals sign is at 2 and the return at 5, which leaves a length of
                // 2.
                const std::size_t length = std::min(line.find('\r', equals), line.size()) - equals - 1;
                // strtol stops at the equals sign by itself, so the line needs no terminator of
                // its own.
                const auto id = static_cast<int>(std::strtol(line.data(), nullptr, 10));
                texts_.push_back({id, static_cast<u32>(start + equals + 1), static_cast<u32>(length)});
            }
            start = end + 1;
        }
        // The sort must be stable: find() relies on lines with the same number staying in file
        // order.
        std::stable_sort(texts_.begin(), texts_.end(), [](const Text& a, const Text& b) { return a.id < b.id; });
    }

    /// Of several lines with one number the first that has a text counts.
    [[nodiscard]] std::optional<std::string> find(int id) const {
        // Lands on the first line with this number, then steps over empty ones. If all of them are
        // empty, the result is an empty text and not a missing one.
        auto text = std::lower_bound(texts_.begin(), texts_.end(), id, [](const Text& a, int b) { return a.id < b; });
        if (text == texts_.end() || text->id != id) return {};
        while (text->length == 0 && text + 1 != texts_.end() && text[1].id == id) ++text;
        return file_.substr(text->start, text->length);
    }

  private:
    // Holds offsets, not views: the Table is moved after parsing, and views into a short string
    // would dangle then.
    struct Text {
        int id;
        u32 start, length;  // in the file
    };
    std::string file_;
    std::vector<Text> texts_;  // by id
};
// An unset entry hasn't been read yet, while an empty Table stands for a file that couldn't be
// loaded.
std::array<std::optional<Table>, std::size(kFiles)> tables;

// The number must be within kFiles, which find() checks. The reference holds until release() or
// another load of this table.
const Table& load(int number) {
    engine::logDebug("string parse %d", number);
    const LoadedFile file(kFiles[number]);
    // A failed load is stored too, so the file isn't tried again at each lookup.
    tables[number] = file ? Table(UnzipArchive::unzipTextData(file.data(), file.size())) : Table();
    engine::logDebug("string parse %d end", number);
    return *tables[number];
}

std::optional<std::string> find(int table, int id) {
    if (table < 0 || table >= std::ssize(tables)) return {};
    return (tables[table] ? *tables[table] : load(table)).find(id);
}

}  // namespace

std::string TextParse::getString(int table, int id) {
    if (auto text = find(table, id)) return std::move(*text);
    return kxStringFormat(" null text {0%d}:{1%d}", table, id);
}

bool TextParse::hasString(int table, int id) { return find(table, id).has_value(); }

void TextParse::release() { tables = {}; }
