namespace Content.Clips;

/// <summary>All rigs by their names.</summary>
public static class AllBodyClips
{
    public static readonly IReadOnlyDictionary<string, BodyClips> All = new[]
    {
        Swordsman.Rig, Bowman.Rig, Axeman.Rig, AbrekHero.Rig, Kinsman.Rig,
        Thrall.Rig, Slinger.Rig, Giant.Rig, Pkharmat.Rig, Seska.Rig,
    }.ToDictionary(rig => rig.Name);
}
