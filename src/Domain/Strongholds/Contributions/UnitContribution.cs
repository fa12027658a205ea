namespace Domain.Strongholds.Contributions;

/// <summary>How many warriors of one role have come so far.</summary>
public readonly record struct UnitContribution
{
    public UnitContribution(UnitRoleId role, int count)
    {
        if (role.IsEmpty) throw new ArgumentException("A contribution role cannot be empty.", nameof(role));
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        (Role, Count) = (role, count);
    }

    public UnitRoleId Role { get; }

    public int Count { get; }
}
