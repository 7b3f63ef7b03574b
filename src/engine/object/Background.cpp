/*
 * Hands jobs through a locked queue to worker threads and brings their results back through a
 * second list with a lock of its own. A worker runs a job's work, then posts its done call, which
 * waits there until RunPosted is called. Finish joins both halves: it blocks until no job is left,
 * then runs the posted calls.
 */
#include "engine/object/Background.h"

#include "base/Log.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {

struct Job {
    std::function<void()> work;
    Callback<> done;
};

struct Posted {
    std::mutex mutex;
    std::vector<std::function<void()>> calls;
};

Posted& ThePosted()
{
    // never freed: a thread that waits for the network may post while the process ends
    static Posted& posted = *std::make_unique<Posted>().release();
    return posted;
}

/// A few threads, all started with the first work, so that no later frame pays for starting one.
class Workers {
public:
    static Workers& Instance()
    {
        static Workers workers;
        return workers;
    }
    Workers()
    {
        // hardware_concurrency may return 0 when it can't tell; the clamp then leaves one worker.
        // Eight cores give 5 - 1 = 4.
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
        while (_threads.size() < count) {
            _threads.emplace_back([this] { Work(); });
        }
    }
    ~Workers()
    {
        {
            const std::lock_guard lock(_mutex);
            // Jobs still in the queue are dropped; one that is running is finished first, since
            // join waits for it.
            _stopping = true;
        }
        _changed.notify_all();
        for (std::thread& thread : _threads) {
            thread.join();
        }
    }

    void Add(Job job, bool next)
    {
        const std::lock_guard lock(_mutex);
        // Of two jobs added with `next`, the later one is taken first.
        _jobs.insert(next ? _jobs.begin() : _jobs.end(), std::make_shared<Job>(std::move(job)));
        ++_unfinished;
        if (_jobs.size() == 1) { // waking is dear: the worker that takes a job wakes the next one
            _changed.notify_one();
        }
    }

    void WaitUntilIdle()
    {
        std::unique_lock lock(_mutex);
        _finished.wait(lock, [this] { return _unfinished == 0; });
    }

private:
    void Work()
    {
        std::unique_lock lock(_mutex);
        while (true) {
            _changed.wait(lock, [this] { return _stopping || !_jobs.empty(); });
            if (_stopping) {
                return;
            }
            std::shared_ptr<Job> job = std::move(_jobs.front());
            _jobs.pop_front();
            const bool more = !_jobs.empty();
            // Work runs without the lock, so that others can add and take jobs meanwhile.
            lock.unlock();
            if (more) {
                _changed.notify_one();
            }
            Guarded("Background", [&] { job->work(); });
            // The job goes back whole, so that the main thread also frees it.
            Background::Post([job = std::move(job)] { job->done(); });
            lock.lock();
            // Counted down only after the post, so that whoever waits for 0 finds the done calls
            // already on the list.
            if (--_unfinished == 0) {
                _finished.notify_all();
            }
        }
    }

    std::mutex _mutex;
    std::condition_variable _changed;
    std::condition_variable _finished;
    std::deque<std::shared_ptr<Job>> _jobs;
    std::vector<std::thread> _threads;
    size_t _unfinished = 0;
    bool _stopping = false;
};

}

namespace Background {

void Run(std::function<void()> work, Callback<> done)
{
    Workers::Instance().Add({ std::move(work), std::move(done) }, false);
}

void RunNext(std::function<void()> work, Callback<> done)
{
    Workers::Instance().Add({ std::move(work), std::move(done) }, true);
}

void Post(std::function<void()> call)
{
    Posted& posted = ThePosted();
    const std::lock_guard lock(posted.mutex);
    posted.calls.push_back(std::move(call));
}

void RunPosted()
{
    std::vector<std::function<void()>> calls;
    {
        Posted& posted = ThePosted();
        const std::lock_guard lock(posted.mutex);
        // Swapped out so that the calls run unlocked: one that posts again doesn't block on the
        // mutex, and its call waits for the next RunPosted.
        calls.swap(posted.calls);
    }
    for (const auto& call : calls) {
        Guarded("Posted call", call);
    }
}

void Finish()
{
    Workers::Instance().WaitUntilIdle();
    // Work that these calls start in turn isn't waited for.
    RunPosted();
}

}
