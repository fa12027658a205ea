namespace Domain.Strongholds.Contributions;

/// <summary>Counts the warriors that a stronghold has taken in towards what it needs.</summary>
public sealed class UnitContributionLedger
{
    private readonly Dictionary<UnitRoleId, int> counts = [];

    public UnitContributionLedger(UnitRequirementSet requirements)
    {
        ArgumentNullException.ThrowIfNull(requirements);
        Requirements = requirements;
    }

    public UnitRequirementSet Requirements { get; private set; }

    public bool IsComplete => Requirements.IsSatisfiedBy(GetCount);

    /// <summary>Asks for other warriors. Those who have come stay.</summary>
    public void ReplaceRequirements(UnitRequirementSet nextRequirements)
    {
        ArgumentNullException.ThrowIfNull(nextRequirements);
        Requirements = nextRequirements;
    }

    public int GetCount(UnitRoleId role) => counts.GetValueOrDefault(role);

    public int GetRemaining(UnitRoleId role) => Math.Max(0, Requirements.Required(role) - GetCount(role));

    /// <summary>Takes in all of them or, where there is no room for all, nobody.</summary>
    public ContributionResult Contribute(UnitRoleId role, int amount)
    {
        if (role.IsEmpty) throw new ArgumentException("A contribution role cannot be empty.", nameof(role));
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(amount);
        var accepted = GetRemaining(role) >= amount;
        if (accepted) counts[role] = GetCount(role) + amount;
        var status =
            !accepted ? ContributionStatus.Rejected
            : IsComplete ? ContributionStatus.RequirementsSatisfied
            : ContributionStatus.Accepted;
        return new(status, role, accepted ? amount : 0, GetCount(role), Requirements.Required(role));
    }

    public IReadOnlyList<UnitContribution> Snapshot() =>
        [.. Requirements.Requirements.Select(requirement => new UnitContribution(requirement.Role, GetCount(requirement.Role)))];

    /// <summary>Takes over counts that arrived from elsewhere, as far as they are asked for.</summary>
    public void Restore(IEnumerable<UnitContribution> contributions)
    {
        ArgumentNullException.ThrowIfNull(contributions);
        UnitContribution[] restored = [.. contributions];
        if (restored.DistinctBy(contribution => contribution.Role).Count() < restored.Length)
            throw new ArgumentException("A contribution snapshot can contain each role only once.", nameof(contributions));
        Reset();
        foreach (var contribution in restored)
            if (Requirements.Contains(contribution.Role))
                counts[contribution.Role] = Math.Min(contribution.Count, Requirements.Required(contribution.Role));
    }

    public void Reset() => counts.Clear();
}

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

/// <summary>What came of warriors who offered themselves, and how their role stands now.</summary>
public readonly record struct ContributionResult(
    ContributionStatus Status, UnitRoleId Role, int AcceptedAmount, int CurrentCount, int RequiredCount)
{
    public bool WasAccepted => Status != ContributionStatus.Rejected;
}

public enum ContributionStatus
{
    Rejected = 0,
    Accepted = 1,

    /// <summary>Accepted, and nobody is missing any more.</summary>
    RequirementsSatisfied = 2,
}
