/*
 * Times how long KXUIEdit takes to build widgets from layout XML: with the text parsed anew each
 * time, from one document kept parsed, and for a single list row built a hundred times per
 * iteration. A bare TinyXML parse gives the scale. The building benchmarks all go through open,
 * and each has one Loader for its whole run, so files fetched by name in one iteration are still
 * held for the next.
 */
#include "kxtek/layout/edit.h"

#include <benchmark/benchmark.h>
#include <tinyxml.h>

#include "bench/kxtek/layout/large_panel.h"
#include "engine/base/object.h"
#include "engine/nodes/node.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/files/xml_node_manage.h"

namespace {

/// Opens files as the game does, each parsed once.
class Loader : public KXUIEdit {
  public:
    Loader() : KXUIEdit("res://pelkui", nullptr) {}
    engine::Node* createFromFile(const std::string& name) override {
        const std::string path = getRoot() + "/" + name;
        // The document stays with documents_, so root is only borrowed here. A file that gives no
        // document yields null instead of a node.
        const XMLNode* const root = documents_.addXmlNode(path.c_str());
        return root ? createFromDocument(path, *root) : nullptr;
    }

  private:
    XmlNodeManage documents_;
};

void open(benchmark::State& state, KXUIEdit& edit, const XMLNode& element) {
    // Opened anew for each build, so objects left to the pool are let go before the next one and
    // do not pile up over the run. Their release is part of the measured time.
    const engine::AutoreleasePool pool;
    if (!edit.createFromXML(element)) state.SkipWithError("nothing was built");
}

void BM_OpenPanelFirst(benchmark::State& state) {
    Loader edit;
    // The parsed document is a temporary that lives until open returns, so parsing and freeing it
    // are timed too.
    for (auto _ : state) open(state, edit, *XMLNode::parseFromText(largePanel()));
}
BENCHMARK(BM_OpenPanelFirst)->Unit(benchmark::kMicrosecond);

void BM_OpenPanelFromCache(benchmark::State& state) {
    Loader edit;
    const auto document = XMLNode::parseFromText(largePanel());
    for (auto _ : state) open(state, edit, *document);
}
BENCHMARK(BM_OpenPanelFromCache)->Unit(benchmark::kMicrosecond);

/// A hundred rows of four widgets, as lists copy them.
void BM_CopyRows(benchmark::State& state) {
    Loader edit;
    const auto document = XMLNode::parseFromFile("res://pelkui/pelk_gallery/ui_list.gui.xml");
    // Points into document, which must outlive the loop below. The search does not stop at a
    // match, so the last child named "row" counts, and the file must have one.
    const XMLNode* row = nullptr;
    for (const XMLNode* element : *document->findChild("childs"))
        if (element->getAttribute("name") == "row") row = element;
    for (auto _ : state)
        for (int i = 0; i < 100; ++i) open(state, edit, *row);
}
BENCHMARK(BM_CopyRows)->Unit(benchmark::kMicrosecond);

/// The yardstick: TinyXML parses the panel's file, and nothing is built.
void BM_TinyXMLParsesPanel(benchmark::State& state) {
    for (auto _ : state) {
        TiXmlDocument document;
        document.Parse(largePanel().c_str());
        benchmark::DoNotOptimize(document.RootElement());
    }
}
BENCHMARK(BM_TinyXMLParsesPanel)->Unit(benchmark::kMicrosecond);

}  // namespace
