namespace Domain.Economy.Wallet;

/// <summary>
/// A village's resources. They trickle in by fractions and are shown and spent by whole units, so only whole units are told of.
/// </summary>
public sealed class Wallet
{
    private long publishedBalance;

    public Wallet(double initialBalance)
    {
        Require.NotNegative(initialBalance);
        PreciseBalance = initialBalance;
        publishedBalance = Balance;
    }

    public event Action<long>? BalanceChanged;

    /// <summary>The whole units, which stop at the largest number that there is.</summary>
    public long Balance => (long)PreciseBalance;

    public double PreciseBalance { get; private set; }

    public void Credit(double amount)
    {
        Require.NotNegative(amount);
        if (!double.IsFinite(PreciseBalance + amount)) throw new OverflowException("The wallet balance overflowed.");
        Become(PreciseBalance + amount);
    }

    /// <summary>Pays the whole amount, or nothing and answers false.</summary>
    public bool TrySpend(long amount)
    {
        Require.NotNegative(amount);
        if (PreciseBalance < amount) return false;
        Become(PreciseBalance - amount);
        return true;
    }

    private void Become(double balance)
    {
        PreciseBalance = balance;
        if (Balance == publishedBalance) return;
        publishedBalance = Balance;
        BalanceChanged?.Invoke(publishedBalance);
    }
}
