namespace Roguelike.Hero;

/// <summary>When a guard holds, what it costs, and when it is a parry. Heroes and kinsmen keep the same rules.</summary>
public static class GuardRules
{
    public const float Arc = 70, ParryWindow = .18f;

    /// <param name="sincePress">Seconds since the guard was freshly raised.</param>
    public static GuardResult Resolve(
        bool guarding, float degreesFromFacing, float sincePress, bool parryable, bool heavy, float arc = Arc) =>
        !guarding || degreesFromFacing > arc ? GuardResult.None
        : parryable && sincePress <= ParryWindow ? GuardResult.Parry
        : heavy ? GuardResult.HeavyBlock
        : GuardResult.Block;

    /// <summary>Takes the block's price from the stamina and answers what is left of the damage.</summary>
    /// <param name="broken">The guard is broken; a blow that empties the stamina breaks it, but is still stopped.</param>
    public static float Block(
        GuardResult result, BlowKind kind, bool fromBehind, ref float stamina, ref bool broken, float costScale = 1)
    {
        if (result == GuardResult.None || kind == BlowKind.Unblockable) return 1;
        if (result == GuardResult.Parry) return 0;
        if (!broken && stamina > 0)
        {
            stamina -= (fromBehind ? 2 : 1) * Cost(kind) * costScale;
            if (stamina > 0) return 0;
            (stamina, broken) = (0, true);
            return 0;
        }
        return fromBehind ? 1 : result == GuardResult.HeavyBlock ? .6f : .25f;
    }

    public static float Cost(BlowKind kind) => kind switch
    {
        BlowKind.Thrall => 10,
        BlowKind.Elite => 20,
        BlowKind.Giant => 45,
        _ => 0,
    };

    /// <summary>A large shield stops even what can't be blocked, unless it burns.</summary>
    public static bool ShieldTakesUnblockable(bool kiteShield, bool fireOrStorm, float degreesFromFacing, float arc) =>
        kiteShield && !fireOrStorm && degreesFromFacing <= arc;
}
