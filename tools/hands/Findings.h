#pragma once

#include "platform/base/Log.h"

#include <deque>
#include <map>
#include <mutex>
#include <set>
#include <string>

// Prints each kind of problem once, with the steps that led there. Crashes and hangs count, too. There is only one
// instance at a time.
class Findings
{
public:
    // From frame `tellFrom` on, steps are printed as they happen.
    explicit Findings(long tellFrom);
    ~Findings();
    Findings(const Findings&) = delete;
    Findings& operator=(const Findings&) = delete;

    void BeginFrame(long frame);
    void SetScreens(std::string names);
    void Did(const std::string& step);
    // From now on, logged errors with these words aren't problems, because the monkey test causes them itself.
    void Expect(const std::string& words);
    void Add(const std::string& problem);

    int Count() const { return static_cast<int>(_problems.size()); }
    // Prints how often each screen, warning and problem came up.
    void PrintSummary() const;

private:
    void Hear(const Platform::Log::Entry& entry);
    void PrintTrail() const;

    static void Die(int signal);

    const long _tellFrom;
    const Platform::Log::Sink _formerSink;
    std::recursive_mutex _mutex; // any thread may log
    long _frame = 0;
    std::string _screens;
    std::deque<std::string> _trail;
    std::set<std::string> _expected;
    std::map<std::string, int> _problems;
    std::map<std::string, int> _heard;
};
