#pragma once

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <map>
#include <string>

/// Work that counts from the start of its process: this program starts itself again for it.
///
///     const OwnProcess kStart("start", [] { ... });  // static
///     for (auto _ : state) state.SetIterationTime(kStart.run());
class OwnProcess {
  public:
    OwnProcess(const std::string& name, std::function<void()> work) : name_(name) { works()[name] = std::move(work); }

    /// Seconds from the start to the end of the process; none when it failed.
    [[nodiscard]] double run() const {
        setenv(kVariable, name_.c_str(), 1);
        char program[] = "/proc/self/exe";
        char* const arguments[] = {program, nullptr};
        const auto start = std::chrono::steady_clock::now();
        pid_t process = 0;
        int status = 1;
        if (posix_spawn(&process, program, nullptr, nullptr, arguments, environ) == 0) waitpid(process, &status, 0);
        unsetenv(kVariable);
        return status == 0 ? std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() : 0;
    }

    /// For main: does the work that this process was started for. False when it wasn't.
    static bool doWork() {
        const char* const name = std::getenv(kVariable);
        if (name) works().at(name)();
        return name != nullptr;
    }

  private:
    static constexpr char kVariable[] = "PELK_BENCH_WORK";
    static std::map<std::string, std::function<void()>>& works() {
        static std::map<std::string, std::function<void()>> all;
        return all;
    }

    const std::string name_;
};
