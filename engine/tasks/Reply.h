#pragma once

#include "engine/base/Clock.h"
#include "engine/tasks/Task.h"

// An answer that a task waits for, such as the player's choice or a server's response. Other code gives the answer later, or never.
//
//     Reply<bool> signIn(false, 15);    // false if there is no answer within 15 seconds
//     MyAuthManager::SignIn(signIn.Callback());
//     const bool isSignedIn = co_await signIn;
//
// The task and the callback share ownership of the answer, so either may be destroyed first. If the task has ended, the answer is ignored.
// If all copies of the callback are destroyed without giving an answer, the task continues with the default value.
template <class T>
class [[nodiscard]] Reply
{
public:
    // If there is no answer within `seconds`, the default value is used. Without `seconds`, the task waits indefinitely.
    explicit Reply(T defaultValue = {}, double seconds = std::numeric_limits<double>::infinity())
        : _default(std::move(defaultValue)), _deadline(Clock::UnscaledTime() + seconds)
    {
    }

    Reply(Reply&&) = default;

    // Returns the callback that gives the answer. If the callback is called more than once, only the first answer counts.
    std::function<void(const T&)> Callback() const
    {
        return [answer = _answer](const T& value)
        {
            if (!*answer)
                *answer = value;
        };
    }

    bool await_ready() const { return IsOver(); }

    void await_suspend(std::coroutine_handle<>) const
    {
        WaitForCondition([](const void* self) { return static_cast<const Reply*>(self)->IsOver(); }, this);
    }

    T await_resume() const { return _answer->value_or(_default); }

private:
    // True once there is an answer, the deadline has passed, or no callback is left (this Reply is then the answer's only owner).
    bool IsOver() const { return *_answer || _answer.use_count() == 1 || Clock::UnscaledTime() > _deadline; }

    std::shared_ptr<std::optional<T>> _answer = std::make_shared<std::optional<T>>();
    T _default;
    double _deadline;
};
