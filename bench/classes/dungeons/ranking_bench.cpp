// The rankings of seats and of merit with 100 rows, beside 100 bare copies of their row.

#include "Classes/battlefield/big_world/big_world_rank_ui.h"
#include "Classes/dungeons/seats/undercity_rank_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

constexpr int kRankedRows = 100;

// Puts the number of rows before the rows themselves, as another 2= field, and then turns the
// whole text into bytes. The count and the loop share kRankedRows, so they can't drift apart.
std::string rankingBody(std::string head, const char* row, const char* tail) {
    head += " 2=" + std::to_string(kRankedRows) + " ";
    for (int i = 0; i < kRankedRows; ++i) head += row;
    return WireText(head + tail).bytes;
}

template <class Ranking>
void measureRanking(Figures& figures, const std::string& name, u16 code, const std::string& body) {
    // The panel is made before the clock starts. The time covers building the package and having
    // it handled, but not creating the panel.
    const auto fill = [&] {
        benchmark::DoNotOptimize(Ranking::node());
        return microsecondsOf([&] { KXSenderHandler::checkPackages(receivedPackage(code, 0, body).get()); });
    };
    // The capture makes this panel before the timing too, so only the copying of its row "tiaomu1"
    // is measured. Both rankings need a widget of that name.
    const auto copyRows = [] {
        return microsecondsOf([panel = Ranking::node()] {
            for (int i = 0; i < kRankedRows; ++i)
                (void)KXUIEditDecode::getInstance()->copyWithSurface(panel->getSurface(), "tiaomu1", i);
        });
    };
    compare(20, fill, copyRows).addTo(figures, name);
}

Figures measureRankings() {
    Figures figures;
    // Code and body belong together: the fields of head, row and tail have to come in the order in
    // which the handler of that code reads them.
    measureRanking<UndercityRankUI>(figures, "seats", 0x43AA,
                                    rankingBody("2=1 2=99 4=1 2=0", "s=Rowan 2=60 4=7000 4=80 1=0 ", ""));
    measureRanking<BigWorldRankUI>(figures, "merit", 0x5418,
                                   rankingBody("4=1 4=360", "s=Rowan 2=60 s=Lotus 4=360 ", "2=0"));
    return figures;
}

const MeasuredGame kMeasuredRankings("rankingsOfAHundredRows", measureRankings);

}  // namespace
