using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds;

/// <summary>One slot of a sound kit: its name, how loud it is, how often it is made anew, and how.</summary>
public sealed record Recipe(string Slot, Role Role, int Takes, Func<Dice, Take, Sound> Make, bool Loop = false)
{
    public Recipe(string slot, Role role, int takes, Func<Dice, Sound> make, bool loop = false)
        : this(slot, role, takes, (dice, _) => make(dice), loop) { }
}
