#pragma once

#include <vector>

#include "Classes/store/download_data.h"

// What is known of the packs' digests, in "sourcemdata.ini" from one start of the program to the next. An entry counts
// for the digest that the manifest has now: for a renewed pack all begins anew. GL thread.

/// Sets `md5Checked` and `packageOutdated`. A file that was verified for an older manifest is deleted, and where a file
/// is missing its entry goes: whatever comes in its place has to be checked.
void readPackRecord(std::vector<DownLoadData>& packs);
/// Takes both over from these packs. Those of others stay.
void writePackRecord(const std::vector<DownLoadData>& packs);
/// Deletes what has come of zip archives that the server has renewed since: the rest would be that of another one. The
/// digests that the manifest had for them are kept in "zipmdata.ini"; without an entry the file stays.
void removeRenewedZips(const std::vector<DownLoadData>& packs);
/// The next start checks the digests of all packs again.
void forgetVerifiedPacks();
