namespace Battlefield.Strongholds;

/// <summary>Turns a weapon on its mount toward its target.</summary>
public static class MountAim
{
    /// <summary>
    /// Distance along the deck below which a target is right above or below the weapon, so that there is no direction to turn to.
    /// </summary>
    private const float MinDistance = .01f;

    /// <summary>Turns by at most a number of degrees, only about the up axis. Returns how many degrees are left.</summary>
    public static float Turn(ref Quaternion rotation, Vector3 toTarget, Vector3 up, float degrees)
    {
        var direction = toTarget.Along(up);
        if (direction.Length() < MinDistance) return 0;
        var goal = Rotations.Look(direction, up);
        rotation = Rotations.Toward(rotation, goal, degrees);
        return Rotations.Between(rotation, goal);
    }
}
