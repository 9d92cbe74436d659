#pragma once

#include "engine/base/Clock.h"
#include "engine/tasks/Task.h"

// What a task waits for and somebody else gives, later or never: the player's choice, the word of a server.
//
//     Reply<bool> signIn(false, 15);    // no, unless it comes within 15 seconds
//     MyAuthManager::SignIn(signIn.Callback());
//     const bool isSignedIn = co_await signIn;
//
// Either side may go away first. The answer lies between them, in a place that both share: an answer to nobody is lost without harm, and a task
// goes on as soon as nobody is left who could answer.
template <class T>
class [[nodiscard]] Reply
{
public:
    explicit Reply(T otherwise = {}, double seconds = std::numeric_limits<double>::infinity())
        : _otherwise(std::move(otherwise)), _until(Clock::UnscaledTime() + seconds)
    {
    }

    Reply(Reply&&) = default;

    // For whoever answers, as a callback. The first answer counts.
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

    T await_resume() const { return _answer->value_or(_otherwise); }

private:
    bool IsOver() const { return *_answer || _answer.use_count() == 1 || Clock::UnscaledTime() > _until; }

    std::shared_ptr<std::optional<T>> _answer = std::make_shared<std::optional<T>>();
    T _otherwise;
    double _until;
};
