namespace Roguelike.Hero;

/// <summary>Rules for when a guard holds, what it costs, and when it is a parry. They are the same for heroes and kinsmen.</summary>
public static class GuardRules
{
    /// <summary>Degrees to either side that a guard covers.</summary>
    public const float Arc = 70;

    /// <summary>Seconds after it was raised in which it parries.</summary>
    public const float ParryWindow = .18f;

    /// <param name="sincePress">Seconds since the guard was freshly raised.</param>
    public static GuardResult Resolve(
        bool guarding, float degreesFromFacing, float sincePress, bool parryable, bool heavy, float arc = Arc) =>
        !guarding || degreesFromFacing > arc ? GuardResult.None
        : parryable && sincePress <= ParryWindow ? GuardResult.Parry
        : heavy ? GuardResult.HeavyBlock
        : GuardResult.Block;

    /// <summary>Takes the cost of a block from the stamina, and returns the share of damage that gets through.</summary>
    /// <param name="broken">Whether the guard is broken. A blow that uses up the stamina breaks it, but is still stopped.</param>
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
        // A broken guard only softens a blow.
        return fromBehind ? 1 : result == GuardResult.HeavyBlock ? .6f : .25f;
    }

    /// <summary>Returns the stamina that a blocked blow costs.</summary>
    public static float Cost(BlowKind kind) => kind switch
    {
        BlowKind.Thrall => 10,
        BlowKind.Elite => 20,
        BlowKind.Giant => 45,
        BlowKind.Unblockable => 0,
    };

    /// <summary>Whether a large shield stops a blow that can't be blocked otherwise. Against fire it doesn't.</summary>
    public static bool ShieldTakesUnblockable(bool kiteShield, bool fireOrStorm, float degreesFromFacing, float arc) =>
        kiteShield && !fireOrStorm && degreesFromFacing <= arc;
}
