using Domain.Economy.Wallet;

namespace Application.Match.Kills;

/// <summary>Who is paid for a kill, and how many times over.</summary>
public readonly record struct KillRewardDestination
{
    public KillRewardDestination(Wallet wallet, double multiplier)
    {
        Wallet = Arguments.Required(wallet);
        if (!double.IsFinite(multiplier) || multiplier < 0) throw new ArgumentOutOfRangeException(nameof(multiplier));
        Multiplier = multiplier;
    }

    /// <summary>Nothing only in a default value.</summary>
    public Wallet? Wallet { get; }

    public double Multiplier { get; }

    public bool IsInitialized => Wallet is not null;
}
