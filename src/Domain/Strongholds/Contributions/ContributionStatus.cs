namespace Domain.Strongholds.Contributions;

public enum ContributionStatus
{
    Rejected = 0,
    Accepted = 1,

    /// <summary>Accepted, and nobody is missing any more.</summary>
    RequirementsSatisfied = 2,
}
