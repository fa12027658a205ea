/*
 * Gathers the bodies' rigs into one lookup by name.
 */
namespace Content.Clips;

/// <summary>All rigs by their names.</summary>
public static class Rigs
{
    /// <summary>
    /// Names must differ, since ToDictionary throws on a repeated key and All would then never be
    /// set.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Rig> All = new[]
    {
        Swordsman.Rig, Bowman.Rig, Axeman.Rig, AbrekHero.Rig, Kinsman.Rig,
        Thrall.Rig, Slinger.Rig, Giant.Rig, Pkharmat.Rig, Seska.Rig,
    }.ToDictionary(rig => rig.Name);
}
