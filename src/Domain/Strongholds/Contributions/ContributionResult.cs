namespace Domain.Strongholds.Contributions;

/// <summary>What came of warriors who offered themselves, and how their role stands now.</summary>
public readonly record struct ContributionResult(
    ContributionStatus Status, UnitRoleId Role, int AcceptedAmount, int CurrentCount, int RequiredCount)
{
    public bool WasAccepted => Status != ContributionStatus.Rejected;
}
