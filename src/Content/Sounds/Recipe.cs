using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds;

/// <summary>How the sound of one slot is made, how loud it is, and how many takes there are.</summary>
/// <param name="Slot">Name under which the game plays the sound. It also decides the sound's random numbers.</param>
/// <param name="HasHighTones">Whether much of it lies above 11 kHz, which needs twice the sample rate.</param>
public sealed record Recipe(string Slot, Role Role, int TakeCount, Func<Dice, Take, Sound> Make, bool Loop = false, bool HasHighTones = false)
{
    /// <summary>For sounds whose takes differ only by chance, and so needn't know their number.</summary>
    public Recipe(string slot, Role role, int takeCount, Func<Dice, Sound> make, bool loop = false, bool hasHighTones = false)
        : this(slot, role, takeCount, (dice, _) => make(dice), loop, hasHighTones) { }
}
