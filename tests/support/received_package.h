#pragma once

#include <memory>
#include <string>

#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"

/// A packet as the connection hands it over: the five-byte head and the body.
inline std::unique_ptr<NetDataPackage> receivedPackage(u16 type, u8 result, const std::string& body) {
    NetDataCache* node = NetDataCache::memNodeWithSize(static_cast<u32>(5 + body.size()));
    node->pushNodeData(static_cast<u16>(5 + body.size()));
    node->pushNodeData(type);
    node->pushNodeData(result);
    node->pushNodeData(body.data(), static_cast<u32>(body.size()));
    node->setHeadLength(5);
    return NetDataPackage::packWithMemNode(node);
}
