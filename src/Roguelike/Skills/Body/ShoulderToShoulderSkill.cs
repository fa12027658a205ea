namespace Roguelike.Skills;

/// <summary>Armour while a kinsman is close to the hero.</summary>
public sealed class ShoulderToShoulderSkill : CoverSkill
{
    protected override string Source => "shoulder_to_shoulder";

    protected override float Armor => ArmorAt(Level);

    protected override (string Shout, Colour Colour, string Payoff) Tell =>
        ("SHOULDER TO SHOULDER", new(.72f, .84f, .72f), "in line with the band");

    public static float ArmorAt(int level) => MathF.Min(.4f, .2f + .07f * (level - 1));

    protected override bool IsCovered()
    {
        var reach = 3.6f + .4f * (Level - 1);
        return Array.Exists(SceneQuery.All<AllyFollower>(), ally => ally != null && Ground.Distance(ally.Transform.Position, At) < reach);
    }
}
