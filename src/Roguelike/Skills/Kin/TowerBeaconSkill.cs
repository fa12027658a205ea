namespace Roguelike.Skills;

/// <summary>Warns the party of where the next foes come from.</summary>
public sealed class TowerBeaconSkill : SkillBehaviour
{
    /// <summary>Returns the seconds by which the warning comes before the foes.</summary>
    public static float SecondsAt(int level) => 2.2f + .5f * (level - 1);

    /// <summary>Returns the seconds of the longest warning that any hero gives; 0 for none.</summary>
    public static float PartyWarning()
    {
        var longest = 0f;
        foreach (var beacon in SceneQuery.All<TowerBeaconSkill>()) longest = MathF.Max(longest, SecondsAt(beacon.Level));
        return longest;
    }
}
