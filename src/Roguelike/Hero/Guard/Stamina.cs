namespace Roguelike.Hero;

/// <summary>
/// The breath for blocks and pushes. It comes back when nothing was asked of it for a while. Who has spent all of it has no guard until
/// enough is back.
/// </summary>
public sealed class Stamina
{
    private const float RegenDelay = .8f, Regen = 25, RegenGuarding = 8, RecoverFraction = .3f;

    private double spentAt = -99;

    public float Left { get; private set; } = 100;

    public void Spend(float amount)
    {
        Left -= amount;
        spentAt = Clock.Now;
    }

    /// <summary>Takes a block's price, as the rules have it, and answers what is left of the damage.</summary>
    /// <param name="broken">The guard is broken, or breaks now.</param>
    public float Block(GuardResult result, BlowKind blow, bool fromBehind, float costScale, ref bool broken)
    {
        var left = Left;
        var passes = GuardRules.Block(result, blow, fromBehind, ref left, ref broken, costScale);
        if (left < Left) spentAt = Clock.Now;
        Left = left;
        return passes;
    }

    /// <summary>Answers whether there is enough for a broken guard to be raised again.</summary>
    public bool Recover(float most, float rate, bool guarding)
    {
        if (Clock.Now >= spentAt + RegenDelay && Left < most)
            Left = MathF.Min(Left + (guarding ? RegenGuarding : Regen) * rate * Clock.Delta, most);
        return Left >= most * RecoverFraction;
    }
}
