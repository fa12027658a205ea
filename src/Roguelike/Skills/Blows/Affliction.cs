namespace Roguelike.Skills;

/// <summary>The lasting damage of a treated edge or arrowhead. Both methods return whether the victim was free of it before.</summary>
internal static class Affliction
{
    public static bool Bleed(CombatTargetComponent victim, float perSecond, float seconds)
    {
        var fresh = victim.Get<BleedEffect>() == null;
        BleedEffect.Apply(victim, perSecond, seconds);
        return fresh;
    }

    public static bool Burn(CombatTargetComponent victim, float perSecond, float seconds)
    {
        var fire = victim.Get<Burning>();
        var fresh = fire == null || !fire.IsBurning;
        Burning.Ignite(victim, perSecond, seconds);
        return fresh;
    }
}
