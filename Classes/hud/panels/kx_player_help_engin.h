#pragma once

/// The step of a help that is being run, and the one that waits behind it. 0 is none.
/// Only kept: nothing in the game uses it.
class KXPlayerHelpEngin {
  public:
    virtual ~KXPlayerHelpEngin() = default;

    // A derived class may keep the two elsewhere.
    [[nodiscard]] virtual int getCurrentHelpId() const { return current_; }
    virtual void setCurrentHelpId(int id) { current_ = id; }
    [[nodiscard]] virtual int getNextHelpId() const { return next_; }
    virtual void setNextHelpId(int id) { next_ = id; }

    /// The current step when there is none; else the next, in place of one that waited.
    void setHelpId(int id) {
        if (getCurrentHelpId() < 1)
            setCurrentHelpId(id);
        else
            setNextHelpId(id);
    }
    /// Goes on to the next step when none is being run. A step itself has nothing to do.
    void doPlayerHelp() {
        if (getCurrentHelpId() == 0 && getNextHelpId() != 0) doNextHelp();
    }
    void doNextHelp() {
        setCurrentHelpId(getNextHelpId());
        setNextHelpId(0);
    }

  private:
    int current_ = 0;
    int next_ = 0;
};
