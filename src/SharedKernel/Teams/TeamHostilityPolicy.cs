namespace SharedKernel.Teams;

/// <summary>The one rule that says who fights whom.</summary>
public static class TeamHostilityPolicy
{
    public static bool IsHostile(TeamId first, TeamId second) =>
        !first.IsEmpty && !second.IsEmpty && !first.IsNeutral && !second.IsNeutral && first != second;
}
