using Content.Places;

namespace Roguelike.World;

/// <summary>The living world of a scene: plants, breakables, birds and mist belong to it.</summary>
public sealed partial class WorldLife : Component
{
    private readonly List<CharacterBody> characters = [];
    private float nextRefresh;

    /// <summary>An arena stands: whatever lives there belongs to it from now on.</summary>
    public static void OnArenaBuilt(int wave, ArenaMap? map, Transform? centre, float radius, Vector3 entrance, Transform root)
    {
        var life = Find.First<WorldLife>();
        if (life != null) life.BuildBreakables(wave, map, centre, radius, entrance);
    }

    public static void OnBrazierToppled(Vector3 brazier, Vector3 spill) { }

    protected override void OnCreate()
    {
        WorldImpacts.Reset();
        Breakable.Live.Clear();
        Breakable.ResetStats();
        (Breakable.Wood, Breakable.Clay) = (Surfaces.Wood, Surfaces.Clay);
    }

    protected override void OnUpdate()
    {
        if (Clock.RealNow >= nextRefresh)
        {
            nextRefresh = Clock.RealNow + .5f;
            characters.Clear();
            characters.AddRange(SceneQuery.All<CharacterBody>());
        }
        WorldImpacts.Tick(characters);
    }

    /// <summary>Whether a thing or anything that it hangs from has this name.</summary>
    private static bool Under(Transform? t, string name)
    {
        for (; t != null; t = t.Parent)
            if (t.Name == name) return true;
        return false;
    }
}
