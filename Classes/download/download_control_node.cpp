#include "Classes/download/download_control_node.h"

#include "Classes/download/part_download.h"
#include "Classes/download/scene_kit.h"

namespace {

std::unique_ptr<DownloadPartResources> m_sPartResources;

}  // namespace

DownloadControlNode* DownloadControlNode::create() { return engine::autoreleased(new DownloadControlNode); }

DownloadControlNode::DownloadControlNode()
    : download_(std::make_unique<PartDownload>(*this, m_sPartResources, [this] { giveUp(); })) {
    fillScreen(this);
    if (download_->start()) scheduleUpdate();
}

DownloadControlNode::~DownloadControlNode() = default;

void DownloadControlNode::update(float) { download_->update(); }

void DownloadControlNode::giveUp() {
    givenUp_ = true;
    endDownload();
}

bool DownloadControlNode::hasDownload() { return m_sPartResources != nullptr; }

void DownloadControlNode::endDownload() { m_sPartResources = nullptr; }

bool DownloadControlNode::endFinishedDownload() {
    if (!hasDownload() || !m_sPartResources->isFileSystemLoaded()) return false;
    endDownload();
    return true;
}

u64 DownloadControlNode::getDownloadTotalSize() { return hasDownload() ? m_sPartResources->getTotalFileSize() : 0; }

u64 DownloadControlNode::getDownloadCurrentSize() {
    return hasDownload() ? m_sPartResources->getDownLoadFileSize() : 0;
}

int DownloadControlNode::getTotalDownNum() { return hasDownload() ? m_sPartResources->getTotalDownNum() : 0; }

int DownloadControlNode::getCurrentIndex() { return hasDownload() ? m_sPartResources->getCurrentIndex() : 0; }
