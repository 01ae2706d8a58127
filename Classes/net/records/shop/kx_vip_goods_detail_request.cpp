/*
 * Writes the request's body: a template id, with no instance id.
 */
#include "Classes/net/records/shop/kx_vip_goods_detail_request.h"

#include "Classes/net/records/wire_fields.h"

void KXVIPGoodsDetailRequest::write(NetDataPackage* package) { writeField(package, templateId); }
