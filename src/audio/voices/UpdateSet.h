#pragma once

#include <memory>
#include <vector>

#include "audio/voices/IAudioBehaviour.h"

namespace Sonwick {

/// Those who want one kind of update. Who comes or goes does so before the next walk, so that they may ask for it while
/// they are being updated; the last word counts.
class UpdateSet {
public:
    using Member = std::shared_ptr<IAudioBehaviour>;

    void Add(const Member& member);
    void Remove(const IAudioBehaviour& member);
    bool Contains(const IAudioBehaviour& member) const;
    const std::vector<Member>& Members() const { return members_; }

    void ApplyChanges();
    /// One that throws is logged, and the others are called.
    void Update(void (IAudioBehaviour::*update)(float), float seconds);
    static void Call(IAudioBehaviour& member, void (IAudioBehaviour::*update)(float), float seconds);
    void Clear();

private:
    struct Change {
        Member member;
        bool joins;
    };
    std::vector<Member> members_;
    std::vector<Change> changes_;
};

}  // namespace Sonwick
