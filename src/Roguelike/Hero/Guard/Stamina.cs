namespace Roguelike.Hero;

/// <summary>
/// Stamina for blocks and pushes. It comes back when it hasn't been used for a while. A blocked blow that uses it up breaks the guard,
/// which then only softens blows from the front until enough is back.
/// </summary>
public sealed class Stamina
{
    /// <summary>Seconds without use after which stamina comes back.</summary>
    private const float RegenDelay = .8f;

    /// <summary>Stamina that comes back in a second: usually, and behind a raised guard.</summary>
    private const float Regen = 25, RegenGuarding = 8;

    /// <summary>Share of the stamina from which a broken guard is whole again.</summary>
    private const float RecoverFraction = .3f;

    private double spentAt = double.NegativeInfinity;

    public float Left { get; private set; } = 100;

    public void Spend(float amount)
    {
        Left -= amount;
        spentAt = Clock.Now;
    }

    /// <summary>Takes the cost of a block from the stamina, and returns the share of damage that gets through.</summary>
    /// <param name="broken">Whether the guard is broken, now or already before.</param>
    public float Block(GuardResult result, BlowKind blow, bool fromBehind, float costScale, ref bool broken)
    {
        var remaining = Left;
        var damageShare = GuardRules.Block(result, blow, fromBehind, ref remaining, ref broken, costScale);
        if (remaining < Left) spentAt = Clock.Now;
        Left = remaining;
        return damageShare;
    }

    /// <summary>Restores stamina over time. Returns whether there is enough for a broken guard to be whole again.</summary>
    public bool Recover(float max, float rate, bool guarding)
    {
        if (Clock.Now >= spentAt + RegenDelay && Left < max)
            Left = MathF.Min(Left + (guarding ? RegenGuarding : Regen) * rate * Clock.Delta, max);
        return Left >= max * RecoverFraction;
    }
}
