namespace Domain.Strongholds.Contributions;

/// <summary>Counts the warriors that a stronghold has taken in, against those that it needs.</summary>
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

    /// <summary>Sets other requirements. The warriors who have already come still count.</summary>
    public void ReplaceRequirements(UnitRequirementSet nextRequirements)
    {
        ArgumentNullException.ThrowIfNull(nextRequirements);
        Requirements = nextRequirements;
    }

    public int GetCount(UnitRoleId role) => counts.GetValueOrDefault(role);

    public int GetRemaining(UnitRoleId role) => Math.Max(0, Requirements.Required(role) - GetCount(role));

    /// <summary>Takes in all of the warriors or, where there isn't room for all, none.</summary>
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

    /// <summary>Sets counts that arrived from elsewhere, as far as the stronghold needs them.</summary>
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

/// <summary>Number of warriors of one role that have come so far.</summary>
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

/// <summary>The result of a contribution, and the counts of its role after it.</summary>
public readonly record struct ContributionResult(
    ContributionStatus Status, UnitRoleId Role, int AcceptedAmount, int CurrentCount, int RequiredCount)
{
    public bool WasAccepted => Status != ContributionStatus.Rejected;
}

public enum ContributionStatus
{
    Rejected = 0,
    Accepted = 1,

    /// <summary>The warriors were accepted, and no more are needed.</summary>
    RequirementsSatisfied = 2,
}
