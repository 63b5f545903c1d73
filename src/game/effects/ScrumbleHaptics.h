#pragma once

namespace Scrumble {

class Barky;
class MergeEvent;

/// Short vibrations at moments of the game, if the player wants them and the device can.
class ScrumbleHaptics {
public:
    enum class HapticType {
        None = 0,
        Selection = 1,
        Warning = 2,
        Error = 3,
        Success = 4,
        Nope = 5,
        LightImpact = 6,
        MediumImpact = 7,
        HeavyImpact = 8,
        RigidImpact = 9,
        SoftImpact = 10
    };

    static void TriggerHaptic(HapticType type);
    static void Merge(const MergeEvent& merge);  ///< the larger the new dog, the stronger
    static void Bark(const Barky& barky);
    static void CoinParticle() { TriggerHaptic(HapticType::SoftImpact); }
    static void BoneParticle() { TriggerHaptic(HapticType::SoftImpact); }
    static void Select() { TriggerHaptic(HapticType::Selection); }

    /// By size of the new dog; 0 or less for none.
    static HapticType OfMerge(int size);
    static HapticType OfBark(int size, float additionalForce);
};

}  // namespace Scrumble
