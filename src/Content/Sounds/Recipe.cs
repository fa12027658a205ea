using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds;

/// <summary>One slot of a sound kit: its name, how loud it is, how often it is made anew, and how.</summary>
/// <param name="Glitters">Much of it lies above 11 kHz, which takes twice the samples.</param>
public sealed record Recipe(string Slot, Role Role, int Takes, Func<Dice, Take, Sound> Make, bool Loop = false, bool Glitters = false)
{
    public Recipe(string slot, Role role, int takes, Func<Dice, Sound> make, bool loop = false, bool glitters = false)
        : this(slot, role, takes, (dice, _) => make(dice), loop, glitters) { }
}
