/*
 * Unpacks one whole mail. The reads follow the layout of the packet, so their order must stay as
 * it is.
 */
#include "Classes/net/records/social/mail_info_reponse.h"

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"

void MailInfoReponse::read(NetDataPackage* package) {
    readFields(package, mailId, flag1);
    flag2 = package->popAnByte() != 0;
    readFields(package, firstText, value, senderName, bodyText);
    readList<s16>(package, attachments);
    readFields(package, amount1, amount2, detailState, taken, amount3);
}
