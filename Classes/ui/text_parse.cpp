/*
 * Looks up texts by table number and id, and reads each table only when it is first asked for.
 * getString checks the number and calls load for a table that isn't there yet; load unpacks the
 * file, and parse turns its lines into a map that stays in tables.
 */
#include "Classes/ui/text_parse.h"

#include <array>
#include <cstdlib>
#include <iterator>
#include <map>
#include <optional>
#include <string_view>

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

using Table = std::map<int, std::string>;
// Runs parallel to kFiles: a table's number is its place in that list, so getString(1, 63) reads
// "txt/utilext.yq", and an entry put in the middle would shift the numbers behind it. An unset
// slot wasn't read yet; an empty table is a file that failed and isn't tried again by each call.
std::array<std::optional<Table>, std::size(kFiles)> tables;

/// Lines of a number, "=" and the text. Of several lines with one number the first that has a text counts.
Table parse(std::string_view text) {
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    // Left in place, the mark would stop strtol at once and the first line would land under 0.
    if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
    Table table;
    while (!text.empty()) {
        std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        const std::size_t equals = line.find('=');
        if (equals == std::string_view::npos) continue;
        // The "=" found above also stops strtol, which otherwise knows no end of the line.
        // "12=Hello" goes to entry 12.
        std::string& entry = table[static_cast<int>(std::strtol(line.data(), nullptr, 10))];
        line.remove_prefix(equals + 1);
        // Files with Windows line ends would else keep a "\r" at the end of each text.
        if (entry.empty()) entry = line.substr(0, line.find('\r'));
    }
    return table;
}

const Table& load(int number) {
    engine::logDebug("string parse %d", number);
    const LoadedFile file(kFiles[number]);
    tables[number] = file ? parse(UnzipArchive::unzipTextData(file.data(), file.size())) : Table();
    engine::logDebug("string parse %d end", number);
    return *tables[number];
}

}  // namespace

std::string TextParse::getString(int table, int id) {
    if (table >= 0 && table < std::ssize(tables)) {
        const Table& texts = tables[table] ? *tables[table] : load(table);
        const auto found = texts.find(id);
        if (found != texts.end()) return found->second;
    }
    return kxStringFormat(" null text {0%d}:{1%d}", table, id);
}

void TextParse::release() { tables = {}; }
