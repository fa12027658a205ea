namespace Roguelike.Skills;

/// <summary>Warns the party of where the next foes come from.</summary>
public sealed class TowerBeaconSkill : SkillBehaviour
{
    private float WarningSeconds => 2.2f + .5f * (Level - 1);

    /// <summary>Returns the seconds of the longest warning that any hero gives; 0 for none.</summary>
    public static float PartyWarning()
    {
        var longest = 0f;
        foreach (var beacon in SceneQuery.All<TowerBeaconSkill>()) longest = MathF.Max(longest, beacon.WarningSeconds);
        return longest;
    }
}
