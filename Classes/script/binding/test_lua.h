#pragma once

/// Shows a script writer that the binding works.
class TestLua {
  public:
    TestLua();
    void doSth();
};
