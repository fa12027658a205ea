namespace Content.Clips;

/// <summary>Every rig by its name.</summary>
public static class Rigs
{
    public static readonly IReadOnlyDictionary<string, Rig> All = new[]
    {
        Swordsman.Rig, Bowman.Rig, Axeman.Rig, AbrekHero.Rig, Kinsman.Rig,
        Thrall.Rig, Slinger.Rig, Giant.Rig, Pkharmat.Rig, Seska.Rig,
    }.ToDictionary(rig => rig.Name);
}
