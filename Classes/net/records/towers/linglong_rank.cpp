#include "Classes/net/records/towers/linglong_rank.h"

#include "Classes/net/records/wire_fields.h"

void LingLong_Rank::read(NetDataPackage* package) { readFields(package, rank, floor, value, seconds, name); }

void LinglongRank::read(NetDataPackage* package) {
    rows.clear();
    // Each row follows a count byte; the row whose byte is no more than the rows before it is the last.
    for (bool more = true; more && !package->failed();) {
        more = package->popAnByte() > rows.size();
        readRows(package, 1, rows);
    }
}
