#pragma once

#include <functional>
#include <vector>

namespace Sonwick {

class AudioSourceController;

/// Who wants to know of one thing that happens to a voice. Forgotten when its play has ended.
class VoiceCallbacks {
public:
    using Call = std::function<void(AudioSourceController&)>;

    int Add(Call call);  ///< gives a number for `Remove`
    void Remove(int id);
    void Clear() { calls_.clear(); }
    /// One that fails is logged, and the others are called.
    void Raise(AudioSourceController& voice) const;
    /// The same, for the last time.
    void RaiseAndClear(AudioSourceController& voice);

private:
    struct Entry {
        int id;
        Call call;
    };
    std::vector<Entry> calls_;
    int lastId_ = 0;
};

}  // namespace Sonwick
