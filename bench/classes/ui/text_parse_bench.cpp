/*
 * Measures the loading of a text table and the look-up of single texts in it. TablePackage writes
 * a temporary package with one table and makes it the app package while a benchmark runs. Loading
 * is set beside a bare zlib call on the same packed bytes, and look-ups beside a std::map with the
 * same texts. Each loading round releases the tables first, while the look-ups leave them in
 * place.
 */
#include "Classes/settings/text_parse.h"

#include <benchmark/benchmark.h>
#include <minizip/zip.h>
#include <zlib.h>

#include <filesystem>
#include <map>

#include "engine/files/package.h"
#include "kxtek/files/zip_archive.h"

// A table of 5,000 texts: its first use beside bare inflation, and later look-ups beside a map.

namespace {

constexpr int kTable = 17;
constexpr int kTexts = 5000;

// Each id gives a text of its own, so a comparison notices when a wrong line is returned.
std::string textOf(int id) { return "Take {0%d} of these to the old gardener, text " + std::to_string(id); }

/// The app package, as long as this lives, with the one table in it.
class TablePackage {
  public:
    // Packs the lines, writes them as an entry of a new zip and opens that as the app package. The
    // release comes last, so that no table read from the usual package is still in use.
    TablePackage() {
        std::string lines;
        for (int id = 1; id <= kTexts; ++id) lines += std::to_string(id) + "=" + textOf(id) + "\n";
        length_ = lines.size();
        packed_ = ZipArchive::zipTextData(lines);
        const zipFile zip = zipOpen64(path_.c_str(), APPEND_STATUS_CREATE);
        // Method 0 stores the entry as it is. The table is compressed already, so loading it
        // inflates once, just like the yardstick.
        zipOpenNewFileInZip(zip, "assets/txt/test.yq", nullptr, nullptr, 0, nullptr, 0, nullptr, 0, 0);  // stored
        zipWriteInFileInZip(zip, packed_.data(), static_cast<unsigned>(packed_.size()));
        zipCloseFileInZip(zip);
        zipClose(zip, nullptr);
        engine::AppPackage::open(path_);
        TextParse::release();
    }
    // Drops the table and goes back to the usual package before the temporary one is deleted.
    ~TablePackage() {
        TextParse::release();
        engine::AppPackage::open(usual_);
        std::filesystem::remove(path_);
    }
    [[nodiscard]] const std::string& packed() const { return packed_; }  // a 4-byte length and the stream
    [[nodiscard]] std::size_t length() const { return length_; }

  private:
    const std::string path_ = (std::filesystem::temp_directory_path() / "pelk-text-bench.zip").string();
    // Read before the constructor's body opens the temporary package; any later and it would hold
    // the wrong path.
    const std::string usual_ = engine::AppPackage::path();
    std::string packed_;
    std::size_t length_;
};

void loadTable(benchmark::State& state) {
    const TablePackage package;
    for (auto _ : state) {
        // Forces every round to load the table again. Asking for the last text then shows that the
        // whole table was read.
        TextParse::release();
        if (TextParse::getString(kTable, kTexts) != textOf(kTexts)) state.SkipWithError("the last text is missing");
    }
}
BENCHMARK(loadTable);

void inflateTable(benchmark::State& state) {
    const TablePackage package;
    for (auto _ : state) {
        std::string text(package.length(), '\0');
        // Goes in as the room in the buffer and comes back as the number of bytes written.
        uLongf size = text.size();
        // Skips the 4-byte length, as uncompress expects the bare zlib stream.
        const auto* const stream = reinterpret_cast<const Bytef*>(package.packed().data() + 4);
        if (uncompress(reinterpret_cast<Bytef*>(text.data()), &size, stream, package.packed().size() - 4) != Z_OK)
            state.SkipWithError("the table is damaged");
        benchmark::DoNotOptimize(text);
    }
}
BENCHMARK(inflateTable);

void lookUpText(benchmark::State& state) {
    const TablePackage package;
    int id = 0;
    for (auto _ : state) benchmark::DoNotOptimize(TextParse::getString(kTable, 1 + (id += 977) % kTexts));
}
BENCHMARK(lookUpText);

void lookUpInMap(benchmark::State& state) {
    // Filled before the loop, so that only the look-ups and the copies of the texts are measured.
    std::map<int, std::string> texts;
    for (int id = 1; id <= kTexts; ++id) texts[id] = textOf(id);
    int id = 0;
    for (auto _ : state) benchmark::DoNotOptimize(std::string(texts.find(1 + (id += 977) % kTexts)->second));
}
BENCHMARK(lookUpInMap);

}  // namespace
