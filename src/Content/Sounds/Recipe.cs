using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds;

/// <summary>How the sound of one slot is made, how loud it is, and how many takes there are.</summary>
/// <param name="HasHighTones">Whether much of it lies above 11 kHz, which needs twice the sample rate.</param>
public sealed record Recipe(string Slot, Role Role, int TakeCount, Func<Dice, Take, Sound> Make, bool Loop = false, bool HasHighTones = false)
{
    public Recipe(string slot, Role role, int takes, Func<Dice, Sound> make, bool loop = false, bool glitters = false)
        : this(slot, role, takes, (dice, _) => make(dice), loop, glitters) { }
}
