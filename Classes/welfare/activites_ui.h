#pragma once

/// The panel with the list of activities.
class ActivitesUI {
  public:
    /// Null while it isn't open.
    [[nodiscard]] static ActivitesUI* getActivitesUI() { return m_this; }

    /// For the destructor of each panel that the list can open, whoever has opened it.
    static void childClosed() {
        if (m_this && m_this->childPanelCount > 0) --m_this->childPanelCount;
    }

    int childPanelCount = 0;  // panels that were opened from it; each counts itself out

  protected:
    ~ActivitesUI() = default;
    inline static ActivitesUI* m_this = nullptr;
};
