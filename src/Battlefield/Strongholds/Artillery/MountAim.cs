namespace Battlefield.Strongholds;

/// <summary>Turns a weapon on its mount toward its target.</summary>
public static class MountAim
{
    /// <summary>Shorter than this, the way along the deck is none: the target is right above or below.</summary>
    private const float Nothing = .01f;

    /// <summary>Turns by no more than so many degrees, only about up, and answers how many are left.</summary>
    public static float Turn(ref Quaternion rotation, Vector3 toTarget, Vector3 up, float degrees)
    {
        var way = toTarget.Along(up);
        if (way.Length() < Nothing) return 0;
        var goal = Turns.Look(way, up);
        rotation = Turns.Toward(rotation, goal, degrees);
        return Turns.Between(rotation, goal);
    }
}
