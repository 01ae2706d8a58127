/*
 * Unpacks the page counters and then the rows of the mail box, each into a record of its own that
 * can be moved out.
 */
#include "Classes/net/records/social/mail_list_reponse.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void MailListReponse::read(NetDataPackage* package) {
    readFields(package, pageCount, pageIndex);
    int index = 0;
    readList<s16>(package, items, [&](std::unique_ptr<YQ_MAIL_ITEM>& item) {
        item = std::make_unique<YQ_MAIL_ITEM>();
        readFields(package, item->mailId, item->attachmentState, item->readFlag, item->number, item->title,
                   item->daysLeft, item->sendType, item->caption);
        // Days below zero are kept as 0, so -3 becomes 0.
        item->daysLeft = std::max(item->daysLeft, 0);
        engine::logDebug("i:%d", index++);
    });
}
