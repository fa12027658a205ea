namespace Roguelike.World;

/// <summary>What blows and falls do to trees, grass, birds and things that break.</summary>
public static partial class WorldImpacts
{
    public static void Strike(Vector3 origin, Vector3 forward, float range, float arc, bool heavy) { }

    public static void Ground(Vector3 at, float scale) { }

    public static void Reset() { }

    /// <summary>Lets thrown bodies break things and walkers startle birds.</summary>
    public static void Tick(List<CharacterBody> characters) { }
}
