// The guild's skills page with 30 rows: a rebuild with and without the lines of requirements, beside one parse of
// the file that has their captions.

#include "Classes/guild/hall/legion_skills.h"

#include "Classes/net/kx_sender_handler.h"
#include "bench/classes/measured_game.h"
#include "kxtek/files/ini.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

constexpr int kGuildRounds = 30;

double rebuildSkillRows(const std::string& hasRequirements) {
    const WireText list("4 4 4 4 2=30 30x( 4 4=1 s s s 1=1 1=" + hasRequirements + " 4 1 4 1 4 1 ) 2=0");
    return fastestOf(kGuildRounds,
                     [&] { KXSenderHandler::checkPackages(receivedPackage(0x3853, 0, list.bytes).get()); });
}

Figures measureGuildSkills() {
    const engine::Ref<LegionSkills> page = LegionSkills::node(nullptr);
    return {{"parse_us", fastestOf(kGuildRounds, [] { IniSimpleToolA().LoadFile("legion.ini"); })},
            {"plain_rows_us", rebuildSkillRows("0")},
            {"rows_us", rebuildSkillRows("1")}};
}

const MeasuredGame kMeasuredGuildSkills("guildSkillsAreRebuilt", measureGuildSkills);

}  // namespace
