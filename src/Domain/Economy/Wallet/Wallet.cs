namespace Domain.Economy.Wallet;

/// <summary>
/// A village's resources. They grow by fractions but are shown and spent in whole units, so only changes of whole units are reported.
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

    /// <summary>The balance in whole units, up to the largest number that a long can hold.</summary>
    public long Balance => (long)PreciseBalance;

    public double PreciseBalance { get; private set; }

    public void Credit(double amount)
    {
        Require.NotNegative(amount);
        if (!double.IsFinite(PreciseBalance + amount)) throw new OverflowException("The wallet balance overflowed.");
        SetBalance(PreciseBalance + amount);
    }

    /// <summary>Pays the whole amount, or pays nothing and returns false.</summary>
    public bool TrySpend(long amount)
    {
        Require.NotNegative(amount);
        if (PreciseBalance < amount) return false;
        SetBalance(PreciseBalance - amount);
        return true;
    }

    private void SetBalance(double balance)
    {
        PreciseBalance = balance;
        if (Balance == publishedBalance) return;
        publishedBalance = Balance;
        BalanceChanged?.Invoke(publishedBalance);
    }
}
