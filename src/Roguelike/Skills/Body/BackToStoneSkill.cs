namespace Roguelike.Skills;

/// <summary>Armour while something solid is close behind the hero.</summary>
public sealed class BackToStoneSkill : CoverSkill
{
    /// <summary>
    /// Radius in metres of the ball that feels for it. It is slimmer than the hero, since a cast doesn't find what it touches at its start, and
    /// his back may lean against the wall.
    /// </summary>
    private const float ProbeRadius = .35f;

    /// <summary>Metres that the ball goes.</summary>
    private const float Reach = 1.4f;

    /// <summary>Degrees from straight backwards at which it is looked for.</summary>
    private static readonly float[] RearAngles = [0, 45, -45, 80, -80];

    protected override string Source => "back_to_stone";

    protected override float Armor => ArmorAt(Level);

    protected override (string Shout, Colour Colour, string Payoff) Tell =>
        ("STONE AT YOUR BACK", new(.7f, .72f, .78f), "stone at your back");

    public static float ArmorAt(int level) => MathF.Min(.45f, .22f + .08f * (level - 1));

    protected override bool IsCovered()
    {
        var backward = -Hero.Transform.Forward;
        foreach (var angle in RearAngles)
            if (Cast.Sphere(At + Vector3.UnitY * .9f, ProbeRadius, Vector3.Transform(backward, Rotations.About(Vector3.UnitY, angle)), Reach, out var hit)
                && !hit.Collider.IsTrigger && hit.Collider.Owner.GetInParents<CombatTargetComponent>() == null) return true;
        return false;
    }
}
