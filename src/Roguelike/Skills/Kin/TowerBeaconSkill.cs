namespace Roguelike.Skills;

/// <summary>Warns the party of where the next foes come from.</summary>
public sealed class TowerBeaconSkill : SkillBehaviour
{
    /// <summary>Returns the seconds by which the warning comes before the foes.</summary>
    public static float SecondsAt(int level) => 2.2f + .5f * (level - 1);

    /// <summary>Lights a fire so high that players see it behind stones and trees.</summary>
    public static void ShowFire(Vector3 at, float seconds)
    {
        SceneObject beacon = new("Beacon") { Transform = { Position = at } };
        Burning.MakeFlame(beacon.Transform, width: 2.2f, height: 5.5f, count: 4);
        beacon.Destroy(seconds);
    }

    /// <summary>Returns the seconds of the longest warning that any hero gives; 0 for none.</summary>
    public static float PartyWarning()
    {
        var longest = 0f;
        foreach (var beacon in SceneQuery.All<TowerBeaconSkill>()) longest = MathF.Max(longest, SecondsAt(beacon.Level));
        return longest;
    }
}
